using Quorvel.Framework;

namespace Quorvel.Pinegrove;

public static partial class ActionExtensions
{
    /// <summary>Content that runs in a circle would otherwise end the program.</summary>
    private const int DeepestNesting = 32;

    /// <summary>What an action gives: amounts by the ids of currencies and objects. Conditions are not asked.</summary>
    /// <param name="seed">The seed that the action will run with. Without one a random choice gives all it can give.</param>
    public static OrderedDictionary<string, double> GetActionContent(string? id, int? seed = null)
    {
        var content = new OrderedDictionary<string, double>();
        Collect(content, id, seed, isSure: false, times: 1, depth: 0);
        return content;
    }

    /// <summary>What an action gives whatever chance says.</summary>
    public static OrderedDictionary<string, double> GetSureContent(string? id)
    {
        var content = new OrderedDictionary<string, double>();
        Collect(content, id, seed: null, isSure: true, times: 1, depth: 0);
        return content;
    }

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
    public static bool OpensNextLand(string? id) => !string.IsNullOrEmpty(id) && GetActionConfig(id)?.deserializedActionData switch
    {
        UnlockFog unlock => unlock.next,
        ExecuteActions list => list.actions.Any(OpensNextLand),
        _ => false,
    };

    private static void Collect(OrderedDictionary<string, double> content, string? id, int? seed, bool isSure, int times, int depth)
    {
        if (depth > DeepestNesting)
        {
            ErrorReporting.RecordException("Invalid action", $"'{id}' runs in a circle");
            return;
        }
        switch (GetActionConfig(id)?.deserializedActionData)
        {
            case ExecuteRandomAction when isSure:
                break;
            case ExecuteRandomAction random when seed is not null:
                Include(Draw(random, seed));
                break;
            case ExecuteRandomAction random:
                foreach (var choice in random.actions.Keys)
                    Include(choice);
                break;
            case ExecuteActions list:
                foreach (var part in list.actions)
                    Include(part);
                break;
            case ActionSequence sequence:
                foreach (var (step, count) in sequence.actions.Where(static step => step.Value > 0))
                    Include(step, count);
                break;
            case AddCurrency currency:
                Add(currency.id, currency.amount);
                break;
            case SpawnObjects spawn:
                foreach (var (objectId, count) in spawn.objects)
                    Add(objectId, count);
                break;
        }

        void Include(string? inner, int count = 1) => Collect(content, inner, seed, isSure, times * count, depth + 1);

        void Add(string key, double amount) => content[key] = content.GetValueOrDefault(key) + amount * times;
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
