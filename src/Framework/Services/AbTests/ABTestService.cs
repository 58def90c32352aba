namespace Quorvel.Framework;

/// <summary>Takes the player into at most one test of the server's and remembers it.</summary>
public static class ABTestService
{
    public delegate void RegisterSuccessCallback(ABTestInstanceData i_testInstanceData);

    public delegate void RegisterErrorCallback(int i_errorCode, string i_errorMessage);

    public delegate void ExitTestCallback(string i_testKey, string? i_extraPayload);

    public delegate void ABTestBootFlowCompletedCallback();
}
