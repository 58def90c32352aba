using Quorvel.Framework;

namespace Quorvel.Pinegrove;

/// <summary>Starts the tools of the developers: console, options page, snapshots. An ordinary player's game has none of them.</summary>
internal static class DebugTools
{
    public static void Start()
    {
        Templates.Register("Terminal", TerminalView.Build, inCanvas: true);
        Templates.Register("TerminalListener", TerminalListener.Build, inCanvas: true);
        Templates.Register("DebugOptionsPanel", DebugOptionsPanel.Build, inCanvas: true);
        Templates.Register("LogSnapshotSceneObject", LogSnapshotSceneObject.Build, inCanvas: true);

        Terminal.Instance.Initialize(typeof(DebugTools).Assembly);
        foreach (var part in (ISnapshot[])[new AppSnapshot(), new DatabaseSnapshot(), new EntitySnapshot(), new SSSnapshot(), new LogSnapshot()])
            Snapshot.Instance.AddSnapshot(part);
    }
}
