using Newtonsoft.Json;
using Quorvel.Framework;

namespace Quorvel.Pinegrove;

/// <summary>A feature that opens when the player reaches, or has done, a part of the tutorial.</summary>
public sealed class TutorialLockedFeature : LockedGameFeature
{
    private readonly Data data;
    private readonly ITutorialProgress tutorial;

    public TutorialLockedFeature(string id, Data data, ITutorialProgress tutorial) : base(id)
    {
        (this.data, this.tutorial) = (data, tutorial);
        IsUnlocked = Unlocked(null, null);
        if (!IsUnlocked)
            EventDispatcher.AddEventListener(Constants.Game.TUTORIAL_STEP_CHANGED, OnStepChanged);
    }

    /// <summary>What the lock waits for.</summary>
    public enum IdType
    {
        Group = 0,
        Step = 1,
    }

    /// <summary>Whether the lock opens, with the step and group that the tutorial now shows.</summary>
    public bool Unlocked(string? stepId, string? groupId) => data.type switch
    {
        IdType.Group => data.current && groupId == data.id || tutorial.IsGroupCompleted(data.id),
        IdType.Step => data.current && stepId == data.id || tutorial.IsStepCompleted(data.id),
        _ => false,
    };

    private void OnStepChanged(string eventType, IReadOnlyDictionary<string, object?>? payload)
    {
        IsUnlocked = Unlocked(payload?.GetValueOrDefault("newStepId") as string, payload?.GetValueOrDefault("newGroupId") as string);
        if (IsUnlocked)
            EventDispatcher.RemoveEventListener(Constants.Game.TUTORIAL_STEP_CHANGED, OnStepChanged);
    }

    public sealed class Data
    {
        public IdType type;

        [JsonProperty(Required = Required.Always)]
        public string id = "";

        /// <summary>Open as soon as the tutorial gets there, not when it is through.</summary>
        public bool current;
    }
}
