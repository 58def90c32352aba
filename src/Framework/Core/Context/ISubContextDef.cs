namespace Quorvel.Framework;

/// <summary>The settings that a service needs: it puts its own values and checks that the rest is there.</summary>
public interface ISubContextDef
{
    void Init();

    /// <param name="reason">Names what is missing when the answer is false.</param>
    bool Validate(out string reason);
}
