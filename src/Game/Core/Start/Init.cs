using Quorvel.Framework;

namespace Quorvel.Pinegrove;

/// <summary>Starts the game from the first scene: the framework, then content and save, then the frame loop and the camp.</summary>
public sealed class Init : Behaviour
{
    /// <summary>Frames that are to be seen each second, at least one.</summary>
    public static void SetTargetFrameRate(int fps) => App.TargetFrameRate = Math.Max(1, fps);

    protected override void OnStart()
    {
        FPSUtil.CreateFPSCounter();
        SetTargetFrameRate(App.UsualFrameRate);
        ContextInitializer.Initialize();
        AppServices.Initialize(Initiate);
    }

    private void Initiate()
    {
        ErrorReporting.Initialize();
        UIManager.Instance!.SplashScreen.SetRequiredSteps(Constants.ResourceKey.DATA_FILES.Length + 2);

        var machine = new FSM<InitFSMState, InitFSMTransitionEvents>();
        machine.AddOnCompleteHandler(OnComplete);
        machine.AddState(InitFSMState.LoadGameData, new LoadGameDataState(), isStart: true);
        machine.AddState(InitFSMState.LoadSaveData, new LoadSaveDataState());
        machine.AddState(InitFSMState.TimeCheckState, new TimeCheckState());
        machine.AddState(InitFSMState.Fail, new FailState());
        machine.AddTransition(InitFSMState.Fail, InitFSMTransitionEvents.Success, InitFSMState.LoadGameData);
        machine.AddTransition(InitFSMState.LoadGameData, InitFSMTransitionEvents.Success, InitFSMState.LoadSaveData);
        machine.AddTransition(InitFSMState.LoadGameData, InitFSMTransitionEvents.Fail, InitFSMState.Fail);
        machine.AddTransition(InitFSMState.LoadSaveData, InitFSMTransitionEvents.Success, InitFSMState.TimeCheckState);
        machine.AddTransition(InitFSMState.LoadSaveData, InitFSMTransitionEvents.Fail, InitFSMState.LoadSaveData);
        machine.AddEndTransition(InitFSMState.TimeCheckState, InitFSMTransitionEvents.Success);
        machine.AddEndTransition(InitFSMState.TimeCheckState, InitFSMTransitionEvents.Fail);
        machine.Start();
    }

    private void OnComplete()
    {
        var game = new SceneObject("_Game");
        var controller = game.Add<GameController>();
        game.Add<InputController>();
        game.Add<SilentTaps>();
        controller.Initialize();
        StateExtensions.LoadStageState(Contexts.sharedInstance.game, Constants.Game.CAMP_STAGE, -1);
        if (App.HasConsole)
            DebugTools.Start();
        SceneObject.Destroy();
    }
}
