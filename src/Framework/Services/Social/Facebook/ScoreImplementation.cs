/*
 * Posts the player's score and answers questions about scores, from a cache where it can and
 * otherwise with one request for the scores of everybody the network returns. Those requests go
 * through Fetch, which fills the cache before the caller's callback runs, so a question about one
 * player also prepares the answers for others. The extension methods forward to the fbScore of an
 * IFacebook.
 */
namespace Quorvel.Framework;

/// <summary>The scores that players have posted in the social network. Those above 0 are remembered for an hour.</summary>
public sealed class ScoreImplementation(ISocialSdk sdk)
{
    private readonly HourCache<long> _scoreCache = new();

    private string Me => sdk.CurrentToken?.UserId ?? "";

    /// <summary>
    /// A positive score is in the cache before success and UpdateFBScore run, so a GetMyScore from
    /// either gets the new value without a request.
    /// </summary>
    public void SetScore(long score, Action? success, Action? failure) => FacebookRequests.SetScore(sdk, score, () =>
    {
        Store(Me, score);
        success?.Invoke();
        ServiceLocator.Instance.GetService<IFacebook>().UpdateFBScore();
    }, () => failure?.Invoke());

    public void GetMyScore(Action<long>? success, Action? failure) => GetScore(Me, success, failure);

    public void GetScore(string facebookId, Action<long>? success, Action? failure)
    {
        if (_scoreCache.TryGet(facebookId, out var known))
        {
            success?.Invoke(known);
            return;
        }
        Fetch(all =>
        {
            // Failure has two meanings here: the request failed, or it succeeded and its answer
            // has no entry for this id.
            if (all.TryGetValue(facebookId, out var score))
                success?.Invoke(score);
            else
                failure?.Invoke();
        }, failure);
    }

    /// <summary>Finds the friends who have a score, the best first.</summary>
    public void GetScoredFriends(IFacebook fbProvider, bool includeSelf, Action<ScoredFBUser[]>? success, Action? failure)
    {
        List<FBUser> people = [.. fbProvider.GetFriends() ?? []];
        if (includeSelf && fbProvider.GetMe() is { } me)
            people.Add(me);
        var known = new List<ScoredFBUser>();
        foreach (var person in people)
        {
            if (_scoreCache.TryGet(person.Id, out var score))
                known.Add(Scored(person, score));
        }
        // The cache serves only if it knows everybody: with 5 people and 4 known scores all are
        // fetched anew. A person without a positive score is never cached, so one such person
        // makes each call fetch. With no people at all, 0 equals 0 and success gets an empty array
        // at once.
        if (known.Count == people.Count)
        {
            success?.Invoke(Rank(known));
            return;
        }
        // The result is built from the answer alone, not from what was known. Entries of ids
        // outside the list are dropped, which also keeps the player out when includeSelf is false.
        Fetch(all => success?.Invoke(Rank(
            from entry in all
            let person = people.Find(person => person.Id == entry.Key)
            where person != null
            select Scored(person, entry.Value))), failure);
    }

    public void WarmupCache(IFacebook fb) => GetScoredFriends(fb, true, null, null);

    private static ScoredFBUser Scored(FBUser person, long score) => new() { Id = person.Id, Name = person.Name, Score = score };

    private static ScoredFBUser[] Rank(IEnumerable<ScoredFBUser> people) => [.. people.Order(new ScoreComparer())];

    private void Fetch(Action<OrderedDictionary<string, long>> success, Action? failure) => FacebookRequests.GetScores(sdk, all =>
    {
        foreach (var (id, score) in all)
            Store(id, score);
        success(all);
    }, () => failure?.Invoke());

    private void Store(string id, long score)
    {
        // A 0 is still passed on to the caller of Fetch, but the next question for it goes to the
        // network again.
        if (score > 0)
            _scoreCache.Store(id, score);
    }
}

public static class ScoreExtensions
{
    public static void SetScore(this IFacebook fb, long score, Action? success, Action? failure) => fb.fbScore.SetScore(score, success, failure);

    public static void GetScore(this IFacebook fb, string facebookId, Action<long>? success, Action? failure) =>
        fb.fbScore.GetScore(facebookId, success, failure);

    public static void GetScoredFriends(this IFacebook fb, bool includeSelf, Action<ScoredFBUser[]>? success, Action? failure) =>
        fb.fbScore.GetScoredFriends(fb, includeSelf, success, failure);

    public static void GetMyScore(this IFacebook fb, Action<long>? success, Action? failure) => fb.fbScore.GetMyScore(success, failure);

    public static void GetScore(this FBUser user, Action<long>? success, Action? failure) =>
        ServiceLocator.Instance.GetService<IFacebook>().GetScore(user.Id, success, failure);
}
