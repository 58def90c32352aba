namespace Quorvel.Pinegrove;

/// <summary>Gives a sign of life now and then while a board is played.</summary>
public sealed class PingEventSystem(Contexts contexts) : IExecuteSystem
{
    private readonly GameContext gameContext = contexts.game;
    private float deltaTime;

    public void Execute()
    {
        if (!gameContext.hasCampSession)
            return;
        deltaTime -= Time.DeltaTime;
        if (deltaTime > 0)
            return;
        deltaTime = Constants.Analytics.pingTime;
        AnalyticsUtils.SendPingEvent();
    }
}
