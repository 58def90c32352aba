namespace Quorvel.Pinegrove;

/// <summary>Who asks most urgently for an object: a villager, then the board of orders, then a fire.</summary>
public sealed record Demand(QuestEntity? Quest = null, GameEntity? Generator = null)
{
    /// <summary>The picture that marks the object.</summary>
    public string Mark => Quest == null ? "mark-fire" : Quest.hasCampQuest ? "icon-tick" : "mark-order";

    public static Demand? For(GameEntity thing)
    {
        var quests = thing.hasCanBeUsedForQuest ? thing.canBeUsedForQuest.quests : [];
        if ((quests.Find(static quest => quest.hasCampQuest) ?? quests.FirstOrDefault()) is { } quest)
            return new(quest);
        return thing.hasCanBeUsedForGenerator && thing.canBeUsedForGenerator.generators is [var hungry, ..] ? new(Generator: hungry) : null;
    }
}
