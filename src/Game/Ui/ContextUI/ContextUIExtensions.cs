namespace Quorvel.Pinegrove;

/// <summary>Gives bubbles to board objects and takes them away.</summary>
public static class ContextUIExtensions
{
    /// <param name="id">Path of the bubble's template.</param>
    /// <param name="offset">From the object, in world units.</param>
    public static void AssignUi(this GameEntity entity, string id, Vector3? offset = null)
    {
        var objects = entity.hasContextUI ? entity.contextUI.objects : [];
        objects.Add(new ContextUIComponent.Data { id = id, worldOffset = offset ?? Vector3.Zero });
        entity.ReplaceContextUI(objects);
    }

    /// <summary>Gives or takes away a bubble that an object of the board has once at most. Without a view there is none.</summary>
    public static void SetUi(this GameEntity entity, string id, bool isWanted)
    {
        isWanted &= entity is { hasView: true, isDestroyed: false, isDestroyView: false };
        var isThere = entity.hasContextUI && entity.contextUI.objects.Exists(bubble => bubble.id == id && !bubble.deassign);
        if (isWanted && !isThere)
            entity.AssignUi(id);
        else if (isThere && !isWanted)
            entity.DeassignUi(id);
    }

    /// <summary>The bubbles of that kind go at the next update.</summary>
    public static void DeassignUi(this GameEntity entity, string id)
    {
        if (!entity.hasContextUI)
            return;
        var withdrawn = entity.contextUI.objects.FindAll(bubble => bubble.id == id);
        foreach (var bubble in withdrawn)
            bubble.deassign = true;
        if (withdrawn.Count > 0)
            entity.ReplaceContextUI(entity.contextUI.objects);
    }
}
