namespace Quorvel.Pinegrove;

/// The board: tiles, objects, camera, and the commands between input, screens and systems.
public sealed class GameAttribute : ContextAttribute;

/// The player's own state and requests to the player systems.
public sealed class PlayerAttribute : ContextAttribute;

/// Quests, orders and conversations of the current stage.
public sealed class QuestAttribute : ContextAttribute;

/// Static content, one entity for each record of the configuration files.
public sealed class ConfigAttribute : ContextAttribute;

/// Running actions; the component names are the action types that content may name.
public sealed class ActionAttribute : ContextAttribute;

/// Touches, gestures and input locks.
public sealed class InputAttribute : ContextAttribute;
