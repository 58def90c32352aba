using System.Collections.Concurrent;
using Hollowmarch.Engine;
using Quorvel.Pinegrove;

namespace Hollowmarch.Game.Tests;

/// <summary>
/// Plays the real game without a window: frames on a hand-turned clock, fingers on the screen, entities through the
/// contexts. It starts in the camp.
/// </summary>
public sealed class GameDriver : IDisposable
{
    private const float LongestWait = 30;

    private readonly (int Width, int Height) window;
    private readonly bool hasTutorial;
    private readonly bool hasConsole;
    private readonly bool acceptsTerms;
    private readonly DirectoryInfo folder = Directory.CreateTempSubdirectory("hollowmarch-");
    private readonly ConcurrentQueue<LogEntry> log = []; // any thread may log

    /// <param name="save">A folder with the files of a saved game to start from; by default a new player starts.</param>
    /// <param name="enterCamp">False stops before the first frame.</param>
    /// <param name="hasTutorial">The tutorial leads the player; else it is switched off, and nothing waits for it.</param>
    /// <param name="hasConsole">With the tools of the developers.</param>
    /// <param name="start">When it is played; by default now.</param>
    /// <param name="acceptsTerms">False leaves it to the test to answer the privacy notice.</param>
    public GameDriver(
        string? save = null, int width = 1125, int height = 2436, bool enterCamp = true, bool hasTutorial = false, bool hasConsole = false, bool acceptsTerms = true,
        DateTime? start = null)
    {
        (this.hasTutorial, this.hasConsole) = (hasTutorial, hasConsole);
        window = (width, height);
        this.acceptsTerms = acceptsTerms;
        // Another game may be running there and writing a file, and its reminders are in use.
        foreach (var file in save == null ? [] : Directory.GetFiles(save).Where(static file => Path.GetExtension(file) is not (".lock" or ".tmp")
            && Path.GetFileName(file) != Reminders.FileName))
            File.Copy(file, Path.Combine(folder.FullName, Path.GetFileName(file)));
        Log.Written += log.Enqueue;
        Host = Start(start);
        if (enterCamp)
            EnterCamp();
    }

    public HeadlessHost Host { get; private set; }

    public string DataFolder => folder.FullName;

    public static Contexts Contexts => Contexts.sharedInstance;

    /// <summary>Everything logged so far, over restarts too.</summary>
    public IReadOnlyCollection<LogEntry> Messages => log;

    /// <summary>Errors and unhandled exceptions so far.</summary>
    public IEnumerable<LogEntry> Faults => log.Where(static entry => entry.Kind is LogKind.Error or LogKind.Exception);

    public bool IsInCamp => Contexts.game is { hasGameState: true, gameState.currentState: GameState.Stage }
        && UIManager.Instance is { SplashScreen.IsGone: true };

    /// <summary>Closes the game and copies all that it has saved.</summary>
    public void Store(string targetFolder)
    {
        Host.Quit();
        foreach (var file in Directory.GetFiles(DataFolder, "*", SearchOption.AllDirectories))
        {
            var target = Path.Combine(targetFolder, Path.GetRelativePath(DataFolder, file));
            Directory.CreateDirectory(Path.GetDirectoryName(target)!);
            File.Copy(file, target, overwrite: true);
        }
    }

    public void Step(float seconds = 1 / 60f) => Host.Step(seconds);

    public void Run(float seconds) => Host.Run(seconds);

    /// <summary>Steps until it holds; fails with the log when that takes longer than anybody would wait.</summary>
    public void RunUntil(Func<bool> condition, string what = "what the test waits for")
    {
        for (var time = 0f; !condition(); time += 1 / 60f)
        {
            if (time > LongestWait)
                throw new TimeoutException($"Still not there after {LongestWait} s: {what}\n{string.Join('\n', Faults.Take(10).Select(static entry => $"{entry.Kind} {entry.Text}\n{entry.Exception}"))}");
            Step();
        }
    }

    /// <summary>A new player has heard the talk that opens the story, and sees the board.</summary>
    public void EnterCamp()
    {
        RunUntil(() => IsInCamp, "the camp");
        if (Contexts.quest.GetGroup(QuestMatcher.StartConversation).GetEntities() is not [var talk])
            return;
        StartConversationSystem.OnDialogueFinished(talk);
        // Soon, as the test begins before the first hint comes.
        var fade = UIManager.Instance!.SceneObject.GetInChildren<DialoguePopup>()!.SceneObject.Need<FadeTransition>();
        (var wayOut, fade.OutDuration) = (fade.OutDuration, 0.2f);
        UIManager.Instance.HidePopup(UIIDs.Popups.DIALOGUE);
        RunUntil(static () => !UIManager.Instance!.IsActive(UIIDs.Popups.DIALOGUE), "the end of the first talk");
        fade.OutDuration = wayOut;
    }

    /// <summary>A short tap on a point of the screen.</summary>
    public void Touch(Vector2 point) => Host.Click(point);

    /// <summary>A short tap on a cell of the board.</summary>
    public void Touch(Vector2Int cell) => Touch(ScreenPoint(cell));

    /// <summary>Taps the button with that text, as it stands on top of the screen.</summary>
    public void Press(string text)
    {
        var label = Scene.Current.RootObjects.SelectMany(static root => root.GetAllInChildren<Label>()).LastOrDefault(label => label.Text == text)
            ?? throw new InvalidOperationException($"No text \"{text}\" can be seen");
        Touch(label.Rect.LocalToScreen(label.Rect.Rect.Center));
    }

    /// <summary>Moves a finger from one point of the screen to another in so many frames, and lets go.</summary>
    public void Drag(Vector2 from, Vector2 to, int frames = 10)
    {
        Host.Touch(0, from);
        Step();
        for (var i = 1; i <= frames; i++)
        {
            Host.Move(0, from + (to - from) * ((float)i / frames));
            Step();
        }
        Host.Release(0, to);
        Step();
    }

    /// <summary>Drags what stands in one cell of the board to another one.</summary>
    public void Drag(Vector2Int from, Vector2Int to, int frames = 10) => Drag(ScreenPoint(from), ScreenPoint(to), frames);

    /// <summary>Where the middle of a cell is seen.</summary>
    public static Vector2 ScreenPoint(Vector2Int cell) => WorldCamera.Main!.WorldToScreen(
        Contexts.game.GetGroup(GameMatcher.Tile).GetEntities().Single(tile => tile.gridElement.position == cell).position.value);

    /// <summary>Places a thing on the free cell nearest to the middle of the camp.</summary>
    public static GameEntity Put(string id) => GameServices.Entity.CreateCampObject(id, Vector2.Zero, isDead: false, spawnInIncomingItems: false)!;

    /// <summary>Closes the game as a player does and starts it again with the same save.</summary>
    /// <param name="away">How long the game stays closed.</param>
    /// <param name="crash">The game ends without a chance to save.</param>
    public void Restart(TimeSpan away = default, bool crash = false, bool enterCamp = true)
    {
        var now = Time.UtcNow;
        if (!crash)
            Host.Quit();
        End();
        Host = Start(now + away);
        if (enterCamp)
            EnterCamp();
    }

    /// <summary>Saves what a player would see as a PNG file.</summary>
    public void Picture(string path) => Host.Picture(path);

    /// <summary>Ends everything and puts all that is static back, so that no test sees another one.</summary>
    public void Dispose()
    {
        End();
        Log.Written -= log.Enqueue;
        folder.Delete(recursive: true);
    }

    private HeadlessHost Start(DateTime? now = null)
    {
        // Tests without a driver may have left records behind.
        GameProgram.Reset();
        var host = new HeadlessHost(window.Width, window.Height, new AppOptions("hollowmarch") { DataPath = DataFolder, HasConsole = hasConsole });
        if (now is { } time)
            host.PassTime(time - Time.UtcNow);
        if (!hasTutorial)
            Preferences.SetInt(TutorialService.DisabledKey, 1);
        if (acceptsTerms)
            AcceptedTerms.Store();
        GameProgram.Start();
        return host;
    }

    private void End()
    {
        // First the scene: what ends with it still uses the rest.
        Host.Dispose();
        GameProgram.Reset();
    }
}
