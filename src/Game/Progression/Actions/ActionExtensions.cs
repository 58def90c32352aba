using System.Diagnostics.CodeAnalysis;

namespace Quorvel.Pinegrove;

/// <summary>Running actions, and asking what they would give.</summary>
public static partial class ActionExtensions
{
    /// <summary>
    /// Runs an action, which takes effect when its system has its turn, in this frame or the next. False when there is no
    /// such action or its condition does not hold; then nothing has happened.
    /// </summary>
    public static bool ExecuteAction(this ActionContext context, string? id, ActionInfoComponent.Info info) =>
        context.ExecuteAction(id, info.activator, info);

    /// <summary>The same for an action whose condition is about another object than the one that started it.</summary>
    public static bool ExecuteAction(this ActionContext context, string? id, GameEntity? subject, ActionInfoComponent.Info info)
    {
        if (!ExecuteAction(context, id, subject, out var entity))
            return false;
        entity.AddActionInfo(info);
        return true;
    }

    /// <summary>Makes the entity of an action whose condition holds. Whoever calls this has to tell it by whom and why it runs.</summary>
    public static bool ExecuteAction(ActionContext context, string? id, GameEntity? activator, [NotNullWhen(true)] out ActionEntity? entity)
    {
        entity = null;
        if (GetActionConfig(id) is not { } config)
            return false;
        if (config.compiledCondition is { } condition && !GameServices.Expression.Evaluate(activator, condition))
            return false;
        entity = Execute(context, id!);
        return true;
    }

    /// <summary>Makes the entity of an action, whatever its condition says.</summary>
    public static ActionEntity Execute(ActionContext context, string actionId)
    {
        var config = GetActionConfig(actionId)!;
        var type = config.actionClassInfo;
        var component = type.Create(null);
        if (config.deserializedActionData is { } data)
            ActionComponentsLookup.CopyPublicMembers(type.index, data, component);

        var entity = context.CreateEntity();
        entity.AddComponent(type.index, component);
        entity.isDestroyActivator = config.destroy;
        if (!entity.hasId)
            entity.AddId(actionId);
        return entity;
    }

    /// <summary>Lets an object give the same again until it is tapped once more.</summary>
    public static int GetSeedOfObject(GameEntity entity) =>
        GetSeedFromUniqueId(entity.uniqueId.id) + (entity.hasTapCounter ? entity.tapCounter.counter : 0);

    public static int GetSeedFromUniqueId(string uid) => uid.Sum(static character => character);

    /// <summary>Null, and a report, for an id that names no action.</summary>
    private static ActionConfig? GetActionConfig(string? id) =>
        ConfigManager.GetConfigEntity(id) is { hasActionConfig: true } record ? record.actionConfig : null;
}
