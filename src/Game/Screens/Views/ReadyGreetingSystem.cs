namespace Quorvel.Pinegrove;

/// <summary>Whoever comes back sees what has become ready meanwhile: it hops, one thing after the other, as soon as the board is in sight.</summary>
public sealed class ReadyGreetingSystem(Contexts contexts) : IExecuteSystem
{
    private const float FirstHop = 0.5f;

    /// <summary>Seconds from one thing to the next; many together take no longer than a few.</summary>
    private const float Step = 0.14f;
    private const float LongestRound = 1.5f;
    private const float Rest = 1;
    private const int Rounds = 2;

    private readonly GameContext gameContext = contexts.game;
    private readonly IGroup<GameEntity> makers = contexts.game.GetGroup(GameMatcher.AllOf(GameMatcher.Generator, GameMatcher.View, GameMatcher.GridElement));
    private readonly IGroup<GameEntity> chests = contexts.game.GetGroup(GameMatcher.AllOf(GameMatcher.UnlockedChest, GameMatcher.View, GameMatcher.GridElement));
    private readonly Queue<(double Time, GameEntity Thing)> hops = [];
    private GameEntity? greetedStage;

    public void Execute()
    {
        if (gameContext.stageEntity != greetedStage && UIManager.Instance is { HasActivePopup: false, SplashScreen.IsGone: true })
        {
            greetedStage = gameContext.stageEntity;
            Plan();
        }
        while (hops.TryPeek(out var next) && next.Time <= Time.Now)
        {
            hops.Dequeue();
            if (next.Thing is { IsEnabled: true, hasView: true, hasDragging: false })
                next.Thing.FindView()?.Hop();
        }
    }

    /// <summary>Begins in the middle of the view, where the player looks.</summary>
    private void Plan()
    {
        hops.Clear();
        if (greetedStage == null)
            return;
        var middle = WorldCamera.Main!.View.Center;
        var ready = makers.GetEntities().Where(static maker => maker.generator.actionStorage.Count > 0).Concat(chests.GetEntities())
            .OrderBy(thing => ((Vector2)thing.position.value - middle).LengthSquared()).ToArray();
        var step = MathF.Min(Step, LongestRound / Math.Max(1, ready.Length));
        for (var round = 0; round < Rounds; round++)
        {
            for (var i = 0; i < ready.Length; i++)
                hops.Enqueue((Time.Now + FirstHop + round * (ready.Length * step + Rest) + i * step, ready[i]));
        }
    }
}
