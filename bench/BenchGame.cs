using Hollowmarch.Engine;
using Hollowmarch.Game.Tests;
using Quorvel.Pinegrove;

namespace Hollowmarch.Bench;

/// <summary>The game of somebody who has accepted the terms and needs no tutorial: neither covers the camp.</summary>
internal static class BenchGame
{
    /// <summary>Needs a host.</summary>
    public static void Start()
    {
        Prepare();
        GameProgram.Start();
    }

    public static void Prepare()
    {
        AcceptedTerms.Store();
        Preferences.SetInt(TutorialService.DisabledKey, 1);
    }
}
