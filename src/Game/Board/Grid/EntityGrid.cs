namespace Quorvel.Pinegrove;

/// The board as a grid of entities.
public class EntityGrid;
