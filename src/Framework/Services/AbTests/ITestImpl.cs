namespace Quorvel.Framework;

/// <summary>What the game does in a test. The server names it by its slug.</summary>
public interface ITestImpl
{
    string TestSlug { get; }

    void RegisterSuccessHandler(ABTestInstanceData i_testInstanceData);

    void ExitTestHandler(string i_testKey, string i_testSlug);
}

public abstract class AbstractTestImpl(string i_testSlug) : ITestImpl
{
    public string TestSlug { get; } = i_testSlug;

    public abstract void RegisterSuccessHandler(ABTestInstanceData i_testInstanceData);

    public abstract void ExitTestHandler(string i_testKey, string i_testSlug);
}

/// <summary>For trying the way of a test: it only says what it is told.</summary>
public sealed class MockTestImpl() : AbstractTestImpl("mock_test_impl_key")
{
    public override void RegisterSuccessHandler(ABTestInstanceData i_testInstanceData) =>
        Log.Info($"AB TEST REGISTERED [key{i_testInstanceData.TestKey}, slug:{i_testInstanceData.TestSlug}]");

    public override void ExitTestHandler(string i_testKey, string i_testSlug) => Log.Info($"AB TEST EXITED [key{i_testKey}, slug:{i_testSlug}]");
}
