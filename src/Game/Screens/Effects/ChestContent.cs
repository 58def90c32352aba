namespace Quorvel.Pinegrove;

/// <summary>
/// What a chest on the screen holds. The player owns all of it already, but sees it on the board and in the counters only
/// when the chest has been unpacked.
/// </summary>
public sealed class ChestContent
{
    private readonly Dictionary<string, double> expected = [];
    private readonly Dictionary<string, double> amounts = [];
    private readonly List<GameEntity> things = [];
    private readonly List<(GameEntity Thing, Action<GameEntity> Tell)> news = [];

    /// <summary>A chest appears. Its rewards are on their way to the player, and go into it when they come.</summary>
    public void Expect(IEnumerable<KeyValuePair<string, double>> rewards)
    {
        Release();
        foreach (var (id, amount) in rewards)
            expected[id] = amount;
    }

    /// <summary>Puts a currency into the chest, if that is for it.</summary>
    public bool Take(string currency, double amount)
    {
        if (!IsExpected(currency, amount))
            return false;
        amounts[currency] = AmountOf(currency) + amount;
        return true;
    }

    /// <summary>Puts a new object into the chest, if that is for it.</summary>
    public void Take(GameEntity thing)
    {
        if (IsExpected(thing.id.value, 1))
            things.Add(thing);
    }

    /// <summary>Tells something about a thing as soon as the player may see it.</summary>
    public void TellWhenSeen(GameEntity thing, Action<GameEntity> tell)
    {
        if (things.Contains(thing))
            news.Add((thing, tell));
        else
            tell(thing);
    }

    public double AmountOf(string currency) => amounts.GetValueOrDefault(currency);

    public double TakeOut(string currency) => amounts.Remove(currency, out var amount) ? amount : 0;

    /// <summary>The last of the things in the chest that have this id.</summary>
    public GameEntity? Find(string id) => things.FindLast(thing => thing is { IsEnabled: true, hasId: true } && thing.id.value == id);

    /// <summary>Views come and wake after their entities, so this is for every frame.</summary>
    public void HideThings()
    {
        foreach (var thing in things)
            Show(thing, false);
    }

    /// <summary>Nothing is in the chest any more.</summary>
    public void Release()
    {
        foreach (var thing in things)
            Show(thing, true);
        foreach (var (thing, tell) in news.Where(static entry => entry.Thing is { IsEnabled: true, hasGridElement: true }))
            tell(thing);
        news.Clear();
        things.Clear();
        amounts.Clear();
        expected.Clear();
    }

    private static void Show(GameEntity thing, bool isSeen)
    {
        if (!thing.IsEnabled)
            return;
        if (thing.hasView)
            thing.view.controller.sceneObject.SetActive(isSeen);
        foreach (var bubble in thing.hasContextUI ? thing.contextUI.objects : [])
            bubble.obj?.SceneObject.SetActive(isSeen);
    }

    private bool IsExpected(string id, double amount)
    {
        if (expected.GetValueOrDefault(id) < amount)
            return false;
        expected[id] -= amount;
        return true;
    }
}
