namespace Quorvel.Pinegrove;

/// <summary>The kinds of quest that content may name.</summary>
public static class QuestTypeLookup
{
    private static readonly ComponentTypes Types =
        new("quest", QuestComponentsLookup.componentNames, QuestComponentsLookup.componentTypes);

    public static ComponentInfo GetInfo(string id) => Types[id];
}
