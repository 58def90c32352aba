namespace Quorvel.Pinegrove;

/// <summary>Runs all systems of the game, once a frame, and saves when the program pauses or ends.</summary>
public sealed class GameController : Behaviour
{
    /// <summary>So many exceptions of a run reach the engine as unhandled errors; the rest is only logged.</summary>
    private const int ExceptionsToThrow = 5;

    /// <summary>What is not written when the program ends is lost.</summary>
    private const int LastTries = 10;

    private readonly Contexts contexts = Contexts.sharedInstance;
    private readonly AutoSaveSystem autoSave;
    private Feature? systems;
    private bool isInitialized;
    private bool isPaused;
    private int exceptionCounter;

    public GameController() => autoSave = new(contexts, GameServices.Data);

    public void Initialize()
    {
        systems = CreateSystems(contexts, UIManager.Instance!, autoSave);
        systems.Initialize();
        // Until here a failed start has touched nothing of the save, and it must stay so: no frame, no pause, no quit.
        isInitialized = true;
        TutorialEvents.OnApplicationStarted.Dispatch();
    }

    internal void RunSystems()
    {
        systems!.Execute();
        systems.Cleanup();
    }

    protected override void OnFrame()
    {
        if (!isInitialized)
            return;
        try
        {
            RunSystems();
        }
        catch (Exception exception)
        {
            // It comes last, and a fault that returns in every frame must not cost the player what they build meanwhile.
            autoSave.Execute();
            exceptionCounter++;
            if (exceptionCounter <= ExceptionsToThrow)
                throw;
            Log.Error(exception.ToString());
        }
    }

    protected override void OnPause(bool paused)
    {
        if (!isInitialized)
            return;
        isPaused = paused;
        if (paused)
        {
            GameServices.Data.SaveAll();
            GameServices.Notification.ClearNotifications();
            GameServices.Notification.ScheduleAllNotifications();
        }
        else
        {
            GameServices.TimeService.FetchServerTime();
            StageGameStateSystem.ResetCampSession();
            StageGameStateSystem.AddOfflineTime();
            InitializeGameSystem.AddOfflineTime();
        }
    }

    protected override void OnQuit()
    {
        if (!isInitialized)
            return;
        // Nothing has changed since the pause, and a second save would hide the time that has passed from the next start.
        if (!isPaused)
            GameServices.Data.SaveAll();
        // Only what could not be written is tried again: each time waits a second for another program that holds the file.
        for (var tries = LastTries; tries > 0 && GameServices.Data.DB.HasUnwrittenChanges; tries--)
            GameServices.Data.DB.Flush();
    }

    protected override void OnDestroyed()
    {
        if (systems == null)
            return;
        systems.TearDown();
        foreach (var context in contexts.allContexts)
            context.StopCollectors();
    }

    /// <summary>
    /// The order is behaviour: the player exists before all else, views appear before events reach them, what is
    /// destroyed goes when everybody has heard of it, and the save comes last.
    /// </summary>
    private static Feature CreateSystems(Contexts contexts, UIManager screens, AutoSaveSystem autoSave)
    {
        var systems = new Feature("_Systems");

        systems.Add(new InitializeGameSystem(contexts));
        systems.Add(new GameStateSystems(contexts, screens));
        systems.Add(new InputSystems(contexts));
        systems.Add(new CameraSystems(contexts));
        systems.Add(new CampSystems(contexts, screens));
        systems.Add(new PlayerSystems(contexts, screens));
        systems.Add(new QuestSystems(contexts, screens));
        systems.Add(new GeneratorRequirementProgressionSystem(contexts));
        systems.Add(new AddViewSystem(contexts));
        systems.Add(new GameEventSystems(contexts));
        systems.Add(new PlayerEventSystems(contexts));
        systems.Add(new QuestEventSystems(contexts));
        systems.Add(new CampObjectUISystem(contexts));
        systems.Add(new ContextUISystem(contexts, screens));
        systems.Add(new VFXSystem(contexts));
        systems.Add(new DestroyViewSystem(contexts));
        systems.Add(new DestroyEntitySystem(contexts));
        systems.Add(new DestroyTimerSystem(contexts));
        systems.Add(new PingEventSystem(contexts));
        systems.Add(new GameCleanupSystems(contexts));
        systems.Add(new QuestCleanupSystems(contexts));
        systems.Add(new DeliverPurchasesSystem());
        systems.Add(autoSave);

        return systems;
    }
}
