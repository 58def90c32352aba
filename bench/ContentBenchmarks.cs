using BenchmarkDotNet.Attributes;
using Quorvel.Pinegrove;

namespace Hollowmarch.Bench;

/// <summary>All configuration files become records. The first time in a process, which is the player's, costs compilation too.</summary>
[MemoryDiagnoser]
public class ContentLoading
{
    [Benchmark]
    public void AllFiles()
    {
        Contexts.sharedInstance = null;
        foreach (var file in Constants.ResourceKey.DATA_FILES)
        {
            var records = ConfigManager.LoadFile(file.path);
            file.postFunction?.Invoke(records);
        }
    }
}
