using System.Diagnostics;
using System.Reflection;
using System.Runtime.InteropServices;
using Hollowmarch.Engine;
using Quorvel.Framework;
using Quorvel.Pinegrove;

const string help = """
    Hollowmarch, a merge game. Options:
      --data FOLDER     keep the saved game and the settings there
      --content FOLDER  play with the records, maps, pictures and sounds from there
      --console         with the developers' console
      --help            show this and end
    """;

// The game starts itself with it, to remind the player while it is away.
const string remind = "--remind";

string? dataPath = null, contentPath = null;
var (hasConsole, onlyReminds) = (false, false);
for (var i = 0; i < args.Length; i++)
{
    switch (args[i])
    {
        // Reminders get the same options and run in another folder.
        case "--data" when args[(i + 1)..] is [not "", ..]:
            dataPath = args[++i] = Path.GetFullPath(args[i]);
            break;
        case "--content" when args[(i + 1)..] is [not "", ..]:
            contentPath = args[++i] = Path.GetFullPath(args[i]);
            break;
        case "--console":
            hasConsole = true;
            break;
        case remind:
            onlyReminds = true;
            break;
        case "--help":
            FindConsole();
            Console.WriteLine(help);
            return 0;
        default:
            FindConsole();
            Console.Error.WriteLine($"{args[i]} is no option, or its folder is missing.\n\n{help}");
            return 2;
    }
}

var options = new AppOptions("hollowmarch")
{
    Title = "Hollowmarch",
    Icon = "ui@ic_launcher",
    Version = Assembly.GetExecutingAssembly().GetName().Version!.ToString(3),
    ContentPath = contentPath,
    DataPath = dataPath,
    HasConsole = hasConsole,
    ReminderArguments = [.. args, remind],
};
if (onlyReminds)
{
    // The terminal ends the game with these, but not what the game has left to do.
    using var interrupt = PosixSignalRegistration.Create(PosixSignal.SIGINT, static signal => signal.Cancel = true);
    using var hangup = PosixSignalRegistration.Create(PosixSignal.SIGHUP, static signal => signal.Cancel = true);
    ReminderKeeper.Run(options, () => Process.Start(Environment.ProcessPath!, args.Where(static arg => arg != remind)).Dispose()).Wait();
    return 0;
}
return DesktopHost.Run(options, GameProgram.Start, prepare: static () =>
{
    LogFile.Open(App.PersistentDataPath);
    // They name the player and the device.
    if (!App.HasConsole)
        QVLogger.SetFilterRule("*.info=false");
    GameProgram.Prepare();
});

// Windows gives a program with a window no console, not even the one from which it was started.
static void FindConsole()
{
    const int ofWhoeverStartedIt = -1;
    if (OperatingSystem.IsWindows())
        AttachConsole(ofWhoeverStartedIt);

    [DllImport("kernel32")]
    static extern int AttachConsole(int process);
}
