using System.Reflection;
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

string? dataPath = null, contentPath = null;
var hasConsole = false;
for (var i = 0; i < args.Length; i++)
{
    switch (args[i])
    {
        case "--data" when i + 1 < args.Length:
            dataPath = args[++i];
            break;
        case "--content" when i + 1 < args.Length:
            contentPath = args[++i];
            break;
        case "--console":
            hasConsole = true;
            break;
        case "--help":
            Console.WriteLine(help);
            return 0;
        default:
            Console.Error.WriteLine($"{args[i]} is no option, or its folder is missing.\n\n{help}");
            return 2;
    }
}

var options = new AppOptions("hollowmarch")
{
    Title = "Hollowmarch",
    Version = Assembly.GetExecutingAssembly().GetName().Version!.ToString(3),
    ContentPath = contentPath,
    DataPath = dataPath,
    HasConsole = hasConsole,
};
return DesktopHost.Run(options, GameProgram.Start, prepare: static () =>
{
    LogFile.Open(App.PersistentDataPath);
    GameProgram.Prepare();
});
