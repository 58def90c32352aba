namespace Quorvel.Pinegrove;

/// <summary>A tap that can do nothing says why: what lifts the mist, and what wakes a sleeping thing.</summary>
public sealed class SilentTaps : Behaviour
{
    private readonly Contexts contexts = Contexts.sharedInstance;

    protected override void OnEnabled() => Input.Arrived += OnInput;

    protected override void OnDisabled() => Input.Arrived -= OnInput;

    private void OnInput()
    {
        if (Input.Fingers is not [{ Phase: FingerPhase.Up, IsOverScreens: false } finger] || contexts.game.Board is not { } board
            || (finger.Position - finger.StartPosition).LengthSquared() >= TapInputSystem.DragThresholdSqr)
            return;
        var cell = board.Presenter.GetGridPosition(WorldCamera.Main!.ScreenToWorld(finger.Position));
        if (Explain(board, cell) is { } text)
            FloatingTextManager.Instance.Answer(text, WorldCamera.Main.WorldToScreen(board.Presenter.GetWorldPosition(cell)), duration: 2.4f);
    }

    private string? Explain(EntityGrid board, Vector2Int cell)
    {
        if (!board.Get(EntityGrid.TILES, cell, out var tile) || tile.isUnlockable)
            return null;
        if (tile.hasLockedTile)
            return ExplainMist(tile.lockedTile.fogIndex, contexts.player.GetLastUnlockedFogIndex(contexts.game.stage.id) + 1);
        return board.Get(EntityGrid.OBJECTS, cell, out var thing) && thing.isDeadObject ? "An equal one wakes it." : null;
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
        return opener == null ? null : $"{ActorData.GetActorData(opener.conversationConfig.actorId).name}'s talk lifts this mist.";
    }
}
