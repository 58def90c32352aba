namespace Quorvel.Pinegrove;

/// <summary>The reward track of a live event: its tiers stand on a bar that fills with the points.</summary>
public sealed class UIGameEventRewardProgression : Behaviour
{
    /// <summary>The bar begins before the track does, under the picture of what is collected, and goes on after its end.</summary>
    private const float Before = 34;
    private const float After = 35;

    /// <summary>Kind 0 is for all tiers but the last one, which is kind 1.</summary>
    public UIMultiListController rewardsList = null!;
    public Slider progressBar = null!;

    /// <summary>The picture of what is collected.</summary>
    public SceneObject spark = null!;

    /// <summary>The sizes of the first tiers and of the last one.</summary>
    public float tierSize, lastTierSize;

    /// <summary>The track's own rectangle goes from where the points begin to the last tier.</summary>
    public override void Build()
    {
        var barHeight = Rect.SizeDelta.y;
        var bar = Kit.Framed(SceneObject, Frame.Track, default, "Bar");
        bar.Rect.Stretch(left: -Before, right: -After);
        var edge = barHeight * 9 / 48;
        var value = Kit.Box(SceneObject, "Value");
        value.Rect.AnchorMin = Vector2.Zero;
        value.Rect.AnchorMax = new Vector2(0, 1);
        var fill = Kit.Framed(value, Frame.OrangeFill, default, "Fill");
        fill.Rect.Stretch(left: edge - Before, bottom: edge * 1.1f, right: -4, top: edge * 0.9f);
        fill.RaycastTarget = false;
        progressBar = SceneObject.Add<Slider>(slider => slider.Fill = value.Rect);
        var list = Kit.Box(SceneObject, "Tiers");
        list.Rect.Stretch();
        rewardsList = list.Add<UIMultiListController>(tiers => tiers.templates =
        [
            tier => UIGameEventRewardEntry.Build(tier, tierSize, barHeight, edge),
            tier => UIGameEventRewardEntry.Build(tier, lastTierSize, barHeight, edge),
        ]);
        spark = Kit.Icon(SceneObject, Kit.ObjectSprite("event_spark"), barHeight * 2, "Spark").SceneObject;
        spark.Rect.CenterAt(new Vector2(0, 0.5f), new Vector2(-Before, 12));
    }

    /// <summary>Shows the track of an event anew.</summary>
    public void UpdateContent(string gameEventId, bool highlightUncompletedRewards)
    {
        if (Find(gameEventId) is not { } gameEvent)
            return;
        progressBar.Value = GetProgress(gameEvent, out var last);
        var config = ConfigManager.GetConfigEntity(gameEventId)!.eventConfig;
        var rewards = config.rewards;
        var parentSize = rewardsList.Rect.Size.x;
        rewardsList.ClearList();
        foreach (var (i, reward) in rewards.Index())
        {
            rewardsList.AddElement<UIGameEventRewardEntry>(entry =>
            {
                entry.IsForLater = !gameEvent.isGameEventEnded;
                entry.Set(ActionExtensions.GetActionContent(reward.actionId).Keys.FirstOrDefault(), last >= i, highlightUncompletedRewards);
                entry.explain = () => Explain(gameEvent, reward.actionId, rewards.Take(i + 1).Sum(static tier => tier.requirement));
                entry.Rect.AnchoredPosition = new Vector2((i + 1f) / rewards.Length * parentSize, 0);
            }, templateIndex: i == rewards.Length - 1 ? 1 : 0);
        }
    }

    /// <summary>Moves the bar and marks the tiers that have been reached.</summary>
    public void UpdateProgression(string gameEventId, bool highlightUncompletedRewards)
    {
        if (Find(gameEventId) is not { } gameEvent)
            return;
        progressBar.Value = GetProgress(gameEvent, out var last);
        for (var i = 0; i < rewardsList.Length; i++)
        {
            var entry = rewardsList[i].Need<UIGameEventRewardEntry>();
            if (last >= i && !entry.IsCompleted)
                entry.Celebrate(isLast: i == rewardsList.Length - 1);
            entry.Set(last >= i, highlightUncompletedRewards);
        }
    }

    /// <summary>The part of the track that is done; all tiers are equally long, whatever they ask for.</summary>
    internal static float GetProgress(PlayerEntity gameEvent, out int last)
    {
        last = GameEventHelper.GetLastCompletedRewardIndex(gameEvent, out var left);
        var rewards = ConfigManager.GetConfigEntity(gameEvent.gameEvent.eventId)!.eventConfig.rewards;
        var done = last + 1;
        return done == rewards.Length ? 1 : (done + (float)left / rewards[done].requirement) / rewards.Length;
    }

    private static string Explain(PlayerEntity gameEvent, string? gift, int requirement)
    {
        var missing = requirement - gameEvent.GetPoints();
        var points = ConfigManager.GetConfigEntity(gameEvent.gameEvent.eventId)!.eventConfig.words.points;
        return string.Join(' ', ActionExtensions.TellActionContent(gift))
            + (gameEvent.isGameEventEnded ? "" : missing > 0 ? $" for {missing} more {points}" : " when the night is over");
    }

    private static PlayerEntity? Find(string id) => Contexts.sharedInstance.player.GetEntityWithGameEvent(id);
}
