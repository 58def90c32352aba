namespace Quorvel.Pinegrove;

public partial class GameEntity;

public partial class ConfigEntity;

public partial class QuestEntity;
