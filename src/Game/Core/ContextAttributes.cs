namespace Quorvel.Pinegrove;

/// <summary>The board: tiles, objects, camera, and the commands between input, screens and systems.</summary>
public sealed class GameAttribute : ContextAttribute;

/// <summary>The player's own state and requests to the player systems.</summary>
public sealed class PlayerAttribute : ContextAttribute;

/// <summary>Quests, orders and conversations of the current stage.</summary>
public sealed class QuestAttribute : ContextAttribute;

/// <summary>Static content, one entity for each record of the configuration files.</summary>
public sealed class ConfigAttribute : ContextAttribute;

/// <summary>Running actions; the component names are the action types that content may name.</summary>
public sealed class ActionAttribute : ContextAttribute;

/// <summary>Touches, gestures and input locks.</summary>
public sealed class InputAttribute : ContextAttribute;
