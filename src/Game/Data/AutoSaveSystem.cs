namespace Quorvel.Pinegrove;

/// <summary>Saves everything once a minute of real time while a stage is loaded.</summary>
public sealed class AutoSaveSystem(Contexts contexts, DataService dataService) : IInitializeSystem, IExecuteSystem
{
    private const float INTERVAL = 60;

    public void Initialize() => contexts.player.SetAutoSave(INTERVAL);

    public void Execute()
    {
        var autoSave = contexts.player.autoSave;
        autoSave.countdown -= Time.UnscaledDeltaTime;
        if (autoSave.countdown > 0)
            return;
        // First, so that a save that fails is tried again in a minute and not in every frame.
        autoSave.countdown = INTERVAL;
        if (contexts.game.hasStage)
            dataService.SaveAll(aside: true);
    }
}
