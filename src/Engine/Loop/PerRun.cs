namespace Hollowmarch.Engine;

/// <summary>
/// What a static member keeps for one run of the game. It is made when somebody first asks for it and dropped when the run
/// ends, so that the next run in the same process begins afresh. Main thread only.
/// </summary>
public sealed class PerRun<T>(Func<T> create) : PerRun
    where T : class
{
    private T? value;

    public T Value
    {
        get
        {
            if (value != null)
                return value;
            value = create();
            Remember(this);
            return value;
        }
    }

    private protected override void Drop() => value = null;
}

/// <summary>Knows everything that lasts for the present run.</summary>
public abstract class PerRun
{
    private static readonly List<PerRun> made = [];

    /// <summary>Ends the run. The scene has to be gone already: its objects may still ask for what is dropped here.</summary>
    public static void End()
    {
        foreach (var member in made)
            member.Drop();
        made.Clear();
    }

    private protected static void Remember(PerRun member) => made.Add(member);

    private protected abstract void Drop();
}
