using System.Runtime.CompilerServices;
using Quorvel.Framework;

namespace Quorvel.Pinegrove;

/// <summary>Puts a property or a method without parameters onto the page of debug options. The page follows the order in the file.</summary>
[AttributeUsage(AttributeTargets.Property | AttributeTargets.Method)]
public sealed class DebugOptionAttribute(string category, [CallerLineNumber] int line = 0) : Attribute
{
    public string Category => category;

    public int Line => line;

    /// <summary>What it does cannot be undone, so it wants a second tap.</summary>
    public bool IsDangerous { get; init; }
}

/// <summary>The page of debug options: properties are its fields, methods its buttons.</summary>
public sealed class DebugOptions
{
    private const string EarnSource = "DebugOptions";

    private static readonly PerRun<DebugOptions> instance = new(static () => new DebugOptions());

    public static DebugOptions Instance => instance.Value;

    [DebugOption("Terminal")]
    public void OpenTerminal() => Terminal.Instance.Toggle();

    [DebugOption("Snapshot")]
    public void TakeSnapshot() => Snapshot.Instance.Take();

    [DebugOption("Snapshot")]
    public void ErrorTest() => Log.Exception(new InvalidOperationException("Test Exception"));

    [DebugOption("Log")]
    public void TestLog()
    {
        ErrorReporting.RecordLog("Test Record");
        ErrorReporting.RecordException("Test", "Test Exception");
    }

    [DebugOption("Objects")]
    public string ObjectId { get; set; } = "";

    [DebugOption("Objects")]
    public int ObjectAmount { get; set; }

    [DebugOption("Objects")]
    public void SpawnObject()
    {
        if (ObjectId == "" || ConfigManager.GetConfigEntity(ObjectId) == null)
            return;
        for (var i = 0; i < ObjectAmount; i++)
            GameTerminalCommands.CreateObject(ObjectId);
    }

    [DebugOption("Daily Quests")]
    public int QuestIndex { get; set; }

    /// <summary>The task is done; the player still collects it.</summary>
    [DebugOption("Daily Quests")]
    public void CompleteQuest()
    {
        if (Contexts.sharedInstance.quest.GetGroup(QuestMatcher.CampQuest).GetEntities().ElementAtOrDefault(QuestIndex) is not { } entity)
            return;
        var data = entity.quest.data;
        data.current = data.goal;
        entity.ReplaceQuest(data);
    }

    [DebugOption("Currency")]
    public int CurrencyAmount { get; set; }

    [DebugOption("Currency")]
    public void AddGold() => AddCurrency(Constants.Currencies.GOLD);

    [DebugOption("Currency")]
    public void AddGem() => AddCurrency(Constants.Currencies.GEM);

    [DebugOption("Currency")]
    public void AddEnergy() => AddCurrency(Constants.Currencies.ENERGY);

    [DebugOption("Time")]
    public void PrintTime()
    {
        var now = GameServices.TimeService.ServerTime;
        Log.Info($"Time: {now} | {UIUtils.FormatTime(now)}");
    }

    [DebugOption("Game", IsDangerous = true)]
    public void ResetGame() => GameTerminalCommands.ResetGame();

    [DebugOption("Level")]
    public int PlayedLevelCount => GameTerminalCommands.PlayedLevelCount;

    private void AddCurrency(string id) => GameTerminalCommands.AddCurrency(id, CurrencyAmount, EarnSource);
}
