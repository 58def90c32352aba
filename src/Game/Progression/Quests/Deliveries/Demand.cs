namespace Quorvel.Pinegrove;

/// <summary>
/// Who asks most urgently for an object: a villager, then the board of orders, then a fire that has gone out, and last a villager
/// who will want it next, so that nobody merges, splits or sells it just before.
/// </summary>
public sealed record Demand(QuestEntity? Quest = null, GameEntity? Generator = null, string? NextWisher = null)
{
    /// <summary>The picture that marks the object.</summary>
    public string Mark => NextWisher != null ? "mark-next" : Quest == null ? "mark-fire" : Quest.hasCampQuest ? "icon-tick" : "mark-order";

    /// <summary>Whether a villager asks, now or next.</summary>
    public bool IsVillagers => NextWisher != null || Quest is { hasCampQuest: true };

    public static Demand? For(GameEntity thing)
    {
        var quests = thing.hasCanBeUsedForQuest ? thing.canBeUsedForQuest.quests : [];
        if ((quests.Find(static quest => quest.hasCampQuest) ?? quests.FirstOrDefault()) is { } quest)
            return new(quest);
        // One that works takes nothing until it is done.
        var hungry = thing.hasCanBeUsedForGenerator ? thing.canBeUsedForGenerator.generators.Find(static generator => !generator.hasGenerating) : null;
        if (hungry != null)
            return new(Generator: hungry);
        return thing is { isInteractable: true, hasId: true } && NextWishes.Current.FindWisher(thing.id.value) is { } wisher ? new(NextWisher: wisher) : null;
    }

    /// <summary>What the mark on that thing means, in a few words.</summary>
    public string Explain(GameEntity thing) =>
        NextWisher != null ? $"{ActorData.GetActorData(NextWisher).name} wants it next"
        : Quest == null ? $"Feeds the {ConfigManager.GetConfigEntity(Generator!)!.info.name}"
        : !Quest.hasCampQuest ? "For the Order Board"
        : FindVillagers(thing) is { Length: > 0 } villagers ? $"For {string.Join(" and ", villagers)}"
        : "For a villager";

    /// <summary>Whoever gives it to one of them should know of the others.</summary>
    private static string[] FindVillagers(GameEntity thing) =>
        [.. thing.canBeUsedForQuest.quests.Where(static quest => quest.hasCampQuest).Select(QuestExtensions.FindGiver).OfType<string>()
            .Distinct().Select(static villager => ActorData.GetActorData(villager).name)];
}
