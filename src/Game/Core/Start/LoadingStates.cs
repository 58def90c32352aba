using Microsoft.Data.Sqlite;
using Quorvel.Framework;

namespace Quorvel.Pinegrove;

public enum InitFSMState
{
    LoadGameData = 0,
    LoadSaveData = 1,
    TimeCheckState = 2,
    Fail = 3,
}

public enum InitFSMTransitionEvents
{
    Success = 0,
    Fail = 1,
}

/// <summary>Reads the configuration files; the splash screen counts them.</summary>
public sealed class LoadGameDataState : FSMState<InitFSMState, InitFSMTransitionEvents>
{
    public override void Execute()
    {
        ActionConditionFunctions.Initialize();
        UIManager.Instance!.SplashScreen.Show(showBar: true);
        new ContentLoader().LoadGameData(ShowProgress, OnLoaded, OnFailed);
    }

    private static void ShowProgress(int file, int count, float progress) =>
        UIManager.Instance!.SplashScreen.SetProgression(file + progress, $"{file} / {count}");

    private static void OnFailed(Exception fault) => StartErrorScreen.Show(fault.Message);

    private void OnLoaded()
    {
        AnalyticsUtils.SendLoadEvent("load_game_data", (float)Time.SinceStart);
        ObjectTagLookup.Initialize();
        SendEvent(InitFSMTransitionEvents.Success);
    }
}

/// <summary>Opens the save. All that follows, up to the first frame of the game, runs inside its last call.</summary>
public sealed class LoadSaveDataState : FSMState<InitFSMState, InitFSMTransitionEvents>
{
    /// <summary>SQLite's word for a file that another program has locked.</summary>
    private const int Busy = 5;

    /// <summary>SQLite's word for a disk without room.</summary>
    private const int Full = 13;

    private static string SavePath => SqliteUtilities.GetPathToDatabaseFile(Constants.App.DB_NAME);

    private static bool IsWriteProtected => File.GetAttributes(SavePath).HasFlag(FileAttributes.ReadOnly);

    public override void Execute()
    {
        try
        {
            GameServices.Data.LoadDB();
            GameServices.Data.DB.WriteFailed += TellThatSavingFails;
            GameServices.Data.StageLost += TellThatStageIsLost;
            if (!GameServices.Data.CanReadStage(Constants.Game.CAMP_STAGE))
            {
                AskAboutCamp();
                return;
            }
            AnalyticsUtils.SendLoadEvent("load_save_data", (float)Time.SinceStart);
            AppServices.Tutorial.Initialize();
            AnalyticsUtils.SendStoragePathEvent();
            UIManager.Instance!.SplashScreen.IncreaseProgression("");
            SendEvent(InitFSMTransitionEvents.Success);
        }
        catch (UnauthorizedAccessException exception) when (IsWriteProtected)
        {
            Log.Exception(exception, "opening the save");
            AskToTryAgain("Write-protected", $"Your saved game can be read but not changed. Copies from a backup are often like that.\n\nAllow changes, and try again:\n{SavePath}");
        }
        catch (Exception exception) when (exception is SqliteException { SqliteErrorCode: Busy } || HeldFile.IsCause(exception))
        {
            Log.Exception(exception, "opening the save");
            AskToTryAgain("One moment", "Another program is using your saved game.\n\nClose it, or wait until it is done, and try again.");
        }
        catch (SqliteException exception) when (exception.SqliteErrorCode == Full)
        {
            Log.Exception(exception, "opening the save");
            AskToTryAgain("No room left", "Your disk is full, so your game cannot be saved.\n\nMake some room and try again.");
        }
        catch (Exception exception) when (exception is SqliteException or UnreadableSaveException)
        {
            Log.Exception(exception, "reading the save");
            ErrorReporting.RecordException("Error load", "Error load save data!");
            AskWhatToDo();
            SQLiteDB.BackupDatabase();
        }
        catch (Exception exception)
        {
            StartErrorScreen.Show(exception.Message);
            throw;
        }
    }

    private static void AskToTryAgain(string title, string text) =>
        PlainDialog.Show(title, text, ("Try again", GameProgram.Restart), ("Quit", App.Quit));

    /// <summary>Nothing has been written to the save, and nothing will be before the player has decided.</summary>
    private static void AskWhatToDo() => PlainDialog.Show(
        "Oh no!",
        "Your saved game cannot be read.\n\nYou can begin a new one. The old one is kept in the game's data folder.",
        ("Try again", GameProgram.Restart),
        ("Begin a new game", BeginAnew),
        ("Quit", App.Quit));

    /// <summary>Level, purse and discoveries are another part of the save, and need not go with the board.</summary>
    private static void AskAboutCamp() => PlainDialog.Show(
        "Oh no!",
        "Your camp cannot be read. Your level and your purse are safe.\n\nYou can begin the camp anew. The old one is kept in your saved game.",
        ("Try again", GameProgram.Restart),
        ("Begin the camp anew", BeginCampAnew),
        ("Quit", App.Quit));

    private static void BeginCampAnew()
    {
        GameServices.Data.SetAside(Constants.Game.CAMP_STAGE);
        GameProgram.Restart();
    }

    private static void TellThatStageIsLost() => PlainDialog.Show(
        "Oh no!",
        "What you have built here cannot be read, so this place begins anew.\n\nThe old one is kept in your saved game.",
        ("All right", null));

    private static void BeginAnew()
    {
        SQLiteDB.SetAside();
        GameProgram.Restart();
    }

    private static bool IsDiskFull()
    {
        const int whatASaveTakes = 1 << 20;
        try
        {
            return Util.GetAvailableBytes(App.PersistentDataPath) < whatASaveTakes;
        }
        catch (IOException)
        {
            return false;
        }
    }

    private static void TellThatSavingFails() => PlainDialog.Show(
        "Not saved",
        $"Your game cannot be saved at the moment{(IsDiskFull() ? ": the disk is full" : "")}.\n\nYou can play on: the game will keep trying.",
        ("All right", null));
}

/// <summary>Asks the server for the time. The answer comes when it comes.</summary>
public sealed class TimeCheckState : FSMState<InitFSMState, InitFSMTransitionEvents>
{
    public override void Execute()
    {
        GameServices.TimeService.FetchServerTime();
        SendEvent(InitFSMTransitionEvents.Success);
        UIManager.Instance!.SplashScreen.IncreaseProgression("");
    }
}

/// <summary>Begins again.</summary>
public sealed class FailState : FSMState<InitFSMState, InitFSMTransitionEvents>
{
    public override void Execute() => SendEvent(InitFSMTransitionEvents.Success);
}
