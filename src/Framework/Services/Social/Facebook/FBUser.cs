namespace Quorvel.Framework;

/// <summary>Somebody in the social network: the player or a friend.</summary>
public class FBUser
{
    public string Name { get; init; } = "";

    public string Id { get; init; } = "";

    /// <summary>The whole profile as JSON; friends have none.</summary>
    public string? RawData { get; init; }

    public bool IsSelf() => Id == ServiceLocator.Instance.GetService<IFacebook>().GetUserId();
}

public sealed class ScoredFBUser : FBUser
{
    public long Score { get; init; }
}

/// <summary>Puts the best first.</summary>
public sealed class ScoreComparer : IComparer<ScoredFBUser>
{
    public int Compare(ScoredFBUser? x, ScoredFBUser? y) => (y?.Score ?? 0).CompareTo(x?.Score ?? 0);
}
