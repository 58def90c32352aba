namespace Quorvel.Pinegrove;

/// Play on a board.
public sealed class StageGameStateSystem(Contexts contexts) : GameStateSystem(contexts)
{
    public override GameState State => GameState.Stage;

    /// Counts the session's events from now on.
    public static void ResetCampSession()
    {
        if (Contexts.sharedInstance.game.campSessionEntity is { } session)
            session.ReplaceCampSession(new CampSessionComponent.Data { startTime = (float)Time.Now });
    }

    /// Lets the board live through the time since its last save.
    public static void AddOfflineTime() { }
}
