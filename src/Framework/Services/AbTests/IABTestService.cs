namespace Quorvel.Framework;

/// <summary>Takes the player into at most one test of the server's and remembers it.</summary>
public interface IABTestService : IService
{
    ABTestInstanceData? GetRegisteredTest();

    bool IsInABTest();

    /// <summary>The server is still being asked.</summary>
    bool IsABTestLoading();

    /// <summary>It is settled for this run whether there is a test.</summary>
    bool IsABTestLoaded();

    /// <summary>Leaves the test for good. Always true.</summary>
    bool ForceToExitCurrentTest();
}
