namespace Quorvel.Pinegrove;

/// <summary>
/// A tap that can do nothing says why: whose talk lifts the mist and whose comes before it, and what a sleeping thing is. So does a thing that
/// is dropped there and goes back. Dropped on a card that wants it, it is shown the button that takes it.
/// </summary>
public sealed class SilentTaps : Behaviour
{
    private readonly Contexts contexts = Contexts.sharedInstance;

    protected override void OnEnabled() => Input.Arrived += OnInput;

    protected override void OnDisabled() => Input.Arrived -= OnInput;

    private void OnInput()
    {
        if (Input.Fingers is not [{ Phase: FingerPhase.Up } finger] || contexts.game.Board is not { } board)
            return;
        var held = contexts.game.pickUpEntity;
        if (finger.IsOverScreens)
        {
            if (held != null)
                ScreenRay.First(finger.Position)?.SceneObject.GetInParents<UITaskEntry>()?.TurnDown(held);
            return;
        }
        if (held == null && finger.HasStrayed)
            return;
        var cell = board.Presenter.GetGridPosition(WorldCamera.Main!.ScreenToWorld(Screen.Inside(finger.Position)));
        FloatingTextManager.Instance.Answer(Explain(board, cell, held), WorldCamera.Main.WorldToScreen(board.Presenter.GetWorldPosition(cell)));
    }

    private string? Explain(EntityGrid board, Vector2Int cell, GameEntity? held)
    {
        if (!board.Get(EntityGrid.TILES, cell, out var tile))
            return null;
        if (tile.isUnlockable)
            return held != null && tile is { hasFogClearRequirement: true, fogClearRequirement: var price }
                ? $"{Constants.UI.SpriteTags.FormatCurrency(price.currencyId, price.amount)} clears this mist first."
                : null;
        if (tile.hasLockedTile)
            return ExplainMist(tile.lockedTile.fogIndex, contexts.player.GetLastUnlockedFogIndex(contexts.game.stage.id) + 1);
        return board.Get(EntityGrid.OBJECTS, cell, out var thing) && thing.isDeadObject && held?.MergesOnto(thing) != true
            ? $"{ConfigManager.GetConfigEntity(thing)!.info.name}. Another one wakes it."
            : null;
    }

    /// <summary>Each of the talks that open a land opens the next one, whichever of them is heard first.</summary>
    private string? ExplainMist(int land, int next)
    {
        if (contexts.game.GetEntityWithLockedLand(land) is { hasPremiumLand: true, premiumLand.iapConfigId: var product })
            return product == null ? null : $"The sign opens {ConfigManager.GetConfigEntity(product)!.info.name}.";
        if (land > next)
            return $"Mist {next} lifts first.";
        var first = ConfigManager.GetConfigEntity(contexts.game.stage.id)!.stageConfig.introConversation;
        var heard = contexts.player.completedConversations.ids;
        var opener = ConfigManager.GetConfigEntities(ConfigMatcher.ConversationConfig).SkipWhile(talk => talk.id.value != first)
            .FirstOrDefault(talk => ActionExtensions.OpensNextLand(talk.conversationConfig.completeAction) && !heard.Contains(talk.id.value));
        return opener == null ? null : ExplainTalk(opener);
    }

    /// <summary>Whoever opens the land may be a stranger yet: then only whoever waits with a talk that leads there is named.</summary>
    private string ExplainTalk(ConfigEntity opener)
    {
        var waiting = FindWaiting(opener);
        return waiting == null || waiting == opener ? $"{GetName(opener)}'s talk lifts this mist." : $"{GetName(waiting)}'s talk comes first.";

        static string GetName(ConfigEntity talk) => ActorData.GetActorData(talk.conversationConfig.actorId).name;
    }

    /// <summary>The talk itself once its tasks are there, or else one that comes before it.</summary>
    private ConfigEntity? FindWaiting(ConfigEntity talk) => contexts.quest.FindConversation(talk.id.value) != null ? talk
        : (talk.conversationConfig.requiredConversationsList ?? []).Except(contexts.player.completedConversations.ids)
            .Select(id => FindWaiting(ConfigManager.GetConfigEntity(id)!)).FirstOrDefault(static found => found != null);
}
