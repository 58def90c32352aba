namespace Quorvel.Framework;

/// <summary>Takes the player into at most one test of the server's and remembers it.</summary>
public interface IABTestService : IService
{
    ABTestInstanceData? GetRegisteredTest();

    bool IsInABTest();

    /// <summary>The server is still being asked.</summary>
    bool IsABTestLoading();

    /// <summary>Whether there is a test is settled for this run.</summary>
    bool IsABTestLoaded();

    /// <summary>Leaves the test for good. Always true.</summary>
    bool ForceToExitCurrentTest();
}
