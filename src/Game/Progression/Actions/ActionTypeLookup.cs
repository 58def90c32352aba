namespace Quorvel.Pinegrove;

/// <summary>The types of action that content may name.</summary>
public static class ActionTypeLookup
{
    private static readonly ComponentTypes Types =
        new("action", ActionComponentsLookup.componentNames, ActionComponentsLookup.componentTypes);

    public static ComponentInfo GetInfo(string id) => Types[id];
}
