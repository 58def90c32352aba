namespace Quorvel.Pinegrove;

/// <summary>A tap that can do nothing says why: whose talk lifts the mist, and what wakes a sleeping thing.</summary>
public sealed class SilentTaps : Behaviour
{
    private readonly GameContext game = Contexts.sharedInstance.game;
    private FloatingTextManager.FloatingTextData? said;

    protected override void OnEnabled() => Input.Arrived += OnInput;

    protected override void OnDisabled() => Input.Arrived -= OnInput;

    private void OnInput()
    {
        if (Input.Fingers is not [{ Phase: FingerPhase.Up, IsLost: false, IsOverScreens: false } finger] || game.Board is not { } board
            || (finger.Position - finger.StartPosition).LengthSquared() >= TapInputSystem.DragThresholdSqr)
            return;
        var cell = board.Presenter.GetGridPosition(WorldCamera.Main!.ScreenToWorld(finger.Position));
        if (Explain(board, cell) is not { } text)
            return;
        if (said != null)
            FloatingTextManager.Instance.Remove(said);
        said = new() { resource = "FloatingTexts/Answer", text = text, worldPosition = board.Presenter.GetWorldPosition(cell), size = -1, color = null, duration = 2.4f };
        FloatingTextManager.Instance.Create(said);
    }

    private string? Explain(EntityGrid board, Vector2Int cell)
    {
        if (!board.Get(EntityGrid.TILES, cell, out var tile) || tile.isUnlockable || tile.isPremiumLandTile)
            return null;
        if (tile.hasLockedTile)
            return FindOpener(tile.lockedTile.fogIndex) is { } talk ? $"{ActorData.GetActorData(talk.actorId).name}'s talk lifts this mist." : null;
        return board.Get(EntityGrid.OBJECTS, cell, out var thing) && thing.isDeadObject ? "An equal one wakes it." : null;
    }

    /// <summary>Each talk that opens a land opens the next one, from the first talk of the stage on.</summary>
    private ConversationConfig? FindOpener(int land) => ConfigManager.GetConfigEntities(ConfigMatcher.ConversationConfig)
        .SkipWhile(talk => talk.id.value != ConfigManager.GetConfigEntity(game.stage.id)!.stageConfig.introConversation)
        .Select(static talk => talk.conversationConfig).Where(static talk => ActionExtensions.OpensNextLand(talk.completeAction)).ElementAtOrDefault(land - 1);
}
