namespace Quorvel.Pinegrove;

/// <summary>Marks the place above a picture where its object speaks.</summary>
public sealed class TopAnchor : Behaviour;
