namespace Quorvel.Pinegrove;

/// <summary>Finds the conversations that wait for another one.</summary>
public sealed class ConversationConfigRequiredIndex()
    : MultiKeyEntityIndex<ConfigEntity, string>(Contexts.ConversationConfigRequiredIndex, ConfigComponentsLookup.ConversationConfig)
{
    public ConfigEntity[] GetConversationsWithRequirement(string requiredConversationId) => GetEntities(requiredConversationId);

    protected override IEnumerable<string> GetKeys(IComponent component) =>
        ((ConversationConfig)component).requiredConversationsList ?? [];
}

public sealed partial class Contexts
{
    public const string ConversationConfigRequiredIndex = "ConversationConfigRequiredIndex";

    partial void InitializeCustomEntityIndices() => config.AddEntityIndex(new ConversationConfigRequiredIndex());
}

public static partial class ContextsExtensions
{
    public static ConfigEntity[] GetConversationsWithRequirement(this ConfigContext context, string requiredConversationId) =>
        ((ConversationConfigRequiredIndex)context.GetEntityIndex(Contexts.ConversationConfigRequiredIndex))
            .GetConversationsWithRequirement(requiredConversationId);
}
