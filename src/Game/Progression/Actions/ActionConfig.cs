using System.Runtime.Serialization;
using NCalc;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Quorvel.Pinegrove;

/// <summary>An action: when it may run, what it does, and whether the object that started it goes with it.</summary>
[Config]
public sealed class ActionConfig : IComponent
{
    [JsonProperty]
    private string? condition = null;

    [JsonProperty(Required = Required.Always)]
    public string actionType = null!;

    [JsonProperty]
    private JToken? actionData = null;

    public bool destroy;

    [JsonIgnore]
    public ComponentInfo actionClassInfo;

    /// <summary>What a running action is filled from; null when all its fields keep their defaults.</summary>
    [JsonIgnore]
    public IComponent? deserializedActionData;

    /// <summary>Null when the action may always run.</summary>
    [JsonIgnore]
    public LogicalExpression? compiledCondition;

    [OnDeserialized]
    private void OnDeserialized(StreamingContext context)
    {
        actionClassInfo = ActionTypeLookup.GetInfo(actionType);
        if (actionData is not null)
            deserializedActionData = actionClassInfo.Create(actionData);
        if (!string.IsNullOrEmpty(condition))
            compiledCondition = ExpressionService.Compile(condition);
        actionData = null;
        condition = null;
    }
}
