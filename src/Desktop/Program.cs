using System.Reflection;
using Hollowmarch.Engine;
using Quorvel.Framework;
using Quorvel.Pinegrove;

var options = new AppOptions("hollowmarch")
{
    Title = "Hollowmarch",
    Version = Assembly.GetExecutingAssembly().GetName().Version!.ToString(3),
    ContentPath = Argument("--content"),
    DataPath = Argument("--data"),
};
return DesktopHost.Run(options, static () =>
{
    LogFile.Open(App.PersistentDataPath);
    GameProgram.Start();
});

string? Argument(string name)
{
    var place = Array.IndexOf(args, name);
    return place >= 0 && place + 1 < args.Length ? args[place + 1] : null;
}
