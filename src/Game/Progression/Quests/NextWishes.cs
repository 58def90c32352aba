namespace Quorvel.Pinegrove;

/// <summary>
/// What the villagers will want when their present wishes are granted. Every thing on the board asks for it, so it is worked out
/// only when the wishes have changed.
/// </summary>
public sealed class NextWishes : IExecuteSystem
{
    private static readonly PerRun<NextWishes> current = new(static () => new NextWishes());

    private readonly IGroup<QuestEntity> given;
    private readonly ICollector<QuestEntity> changed;
    private readonly Dictionary<string, string> wishers = [];

    private NextWishes()
    {
        var matcher = QuestMatcher.AllOf(QuestMatcher.QuestGiver, QuestMatcher.Id);
        given = Contexts.sharedInstance.quest.GetGroup(matcher);
        changed = Contexts.sharedInstance.quest.CreateCollector(matcher.AddedOrRemoved());
    }

    public event Action? Changed;

    public static NextWishes Current => current.Value;

    /// <summary>The villager whose next wish is such an object.</summary>
    public string? FindWisher(string objectId) => wishers.GetValueOrDefault(objectId);

    public void Execute()
    {
        if (changed.Count == 0)
            return;
        changed.Clear();
        wishers.Clear();
        foreach (var quest in given.GetEntities())
        {
            if (quest.FindGiver() is not { } villager)
                continue;
            foreach (var (wish, _) in quest.FindNextWishes())
                wishers.TryAdd(wish, villager);
        }
        Changed?.Invoke();
    }
}
