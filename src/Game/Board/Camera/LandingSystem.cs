namespace Quorvel.Pinegrove;

/// <summary>When the hand rests, the view shows for a moment what has gone to cells out of sight, so that nobody wonders where it is.</summary>
public sealed class LandingSystem(Contexts contexts) : IExecuteSystem
{
    /// <summary>For so many seconds the hand rests before. A busy one goes on with what it sees.</summary>
    private const float Stillness = 1.2f;

    private readonly GameContext gameContext = contexts.game;
    private readonly ICollector<GameEntity> flying = contexts.game.CreateCollector(GameMatcher.AllOf(GameMatcher.GridElement, GameMatcher.MoveToPosition));
    private readonly HashSet<GameEntity> unseen = [];
    private readonly RestingHand hand = new();

    public void Execute()
    {
        if (flying.Count > 0)
            unseen.UnionWith(flying.GetEntities());
        flying.Clear();
        if (gameContext.cameraEntity is not { } camera)
            return;
        if (unseen.Count > 0)
            ForgetSeen(camera);
        hand.Watch(counts: unseen.Count > 0 && camera.IsAtRest() && gameContext.IsCameraFree() && !UIManager.Instance!.HasActivePopup);
        if (hand.Seconds < Stillness)
            return;
        camera.Reveal(Rect.Around(unseen.AreasInWorld()));
        unseen.Clear();
    }

    private void ForgetSeen(GameEntity camera) => unseen.RemoveWhere(thing =>
        !camera.hasCameraBounds || thing is not { IsEnabled: true, isDestroyed: false, hasGridElement: true }
        || camera.CountHidden([Rect.FromCenter(thing.gridElement.AreaInWorld().Center, Vector2.Zero)], camera.position.value) == 0);
}
