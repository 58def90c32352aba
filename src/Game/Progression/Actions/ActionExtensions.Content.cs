using Quorvel.Framework;

namespace Quorvel.Pinegrove;

public static partial class ActionExtensions
{
    /// <summary>Content that runs in a circle would otherwise end the program.</summary>
    private const int DeepestNesting = 32;

    /// <summary>What an action gives: amounts by the ids of currencies and objects. Conditions are not asked.</summary>
    /// <param name="seed">The seed that the action will run with. Without one a random choice gives all it can give.</param>
    public static OrderedDictionary<string, double> GetActionContent(string? id, int? seed = null) =>
        Sum(Unfold(id, random => seed == null ? random.actions.Keys : [Draw(random, seed)]));

    /// <summary>What an action gives whatever chance says.</summary>
    public static OrderedDictionary<string, double> GetSureContent(string? id) => Sum(GetSureEffects(id));

    /// <summary>The same for a text: amounts of currencies, and pictures of things.</summary>
    public static IEnumerable<string> TellActionContent(string? id) => GetSureContent(id)
        .Select(static gift => ConfigManager.GetConfigEntity(gift.Key) is { hasCurrencyConfig: false }
            ? Constants.UI.SpriteTags.GetRichText(gift.Key) : Constants.UI.SpriteTags.FormatCurrency(gift.Key, (int)gift.Value));

    /// <summary>The first store product that opens the land, or null.</summary>
    public static string? GetPremiumLandIAPId(int fogIndex)
    {
        return ConfigManager.GetConfigEntities(ConfigMatcher.AllOf(ConfigMatcher.IAPConfig, ConfigMatcher.ShopProductConfig))
            .FirstOrDefault(product => product.shopProductConfig.rewardActions?.Any(OpensLand) == true)?.id.value;

        bool OpensLand(string actionId) =>
            ConfigManager.TryGetConfigEntity(actionId, out var action)
            && action is { hasActionConfig: true, actionConfig.deserializedActionData: UnlockFog unlock }
            && unlock.fogIndex == fogIndex;
    }

    /// <summary>Whether the action, or one that it runs, opens the land whose turn it is.</summary>
    public static bool OpensNextLand(string? id) =>
        !string.IsNullOrEmpty(id) && GetSureEffects(id).Any(static part => part.Effect is UnlockFog { next: true });

    /// <summary>What an action does whatever chance says, itself and through those that it runs, and how often.</summary>
    internal static IEnumerable<(IComponent Effect, int Times)> GetSureEffects(string? id) => Unfold(id, static _ => []);

    /// <param name="choose">Of a random choice those that count.</param>
    private static IEnumerable<(IComponent Effect, int Times)> Unfold(
        string? id, Func<ExecuteRandomAction, IEnumerable<string?>> choose, int times = 1, int depth = 0)
    {
        if (depth > DeepestNesting)
        {
            ErrorReporting.RecordException("Invalid action", $"'{id}' runs in a circle");
            return [];
        }
        return GetActionConfig(id)?.deserializedActionData switch
        {
            null => [],
            ExecuteRandomAction random => choose(random).SelectMany(choice => Inner(choice)),
            ExecuteActions list => list.actions.SelectMany(part => Inner(part)),
            ActionSequence sequence => sequence.actions.Where(static step => step.Value > 0).SelectMany(step => Inner(step.Key, step.Value)),
            var effect => [(effect, times)],
        };

        IEnumerable<(IComponent, int)> Inner(string? inner, int count = 1) => Unfold(inner, choose, times * count, depth + 1);
    }

    private static OrderedDictionary<string, double> Sum(IEnumerable<(IComponent Effect, int Times)> effects)
    {
        var content = new OrderedDictionary<string, double>();
        foreach (var (effect, times) in effects)
        {
            switch (effect)
            {
                case AddCurrency currency:
                    Add(currency.id, currency.amount * times);
                    break;
                case SpawnObjects spawn:
                    foreach (var (id, count) in spawn.objects)
                        Add(id, count * times);
                    break;
            }
        }
        return content;

        void Add(string id, double amount) => content[id] = content.GetValueOrDefault(id) + amount;
    }

    /// <summary>Draws one of the actions by weight. With a seed the global sequence then goes on as if nothing had been drawn.</summary>
    internal static string? Draw(ExecuteRandomAction choice, int? seed)
    {
        var state = RandomGenerator.Global;
        if (seed is { } start)
            RandomGenerator.Global.Reseed(start);
        var index = RandomUtils.WeightedRandom([.. choice.actions.Values]);
        if (seed != null)
            RandomGenerator.Global = state;
        return index < 0 ? null : choice.actions.GetAt(index).Key;
    }
}
