namespace Quorvel.Pinegrove;

/// <summary>
/// Versions after 0.1.1 and before 0.9.0 let players skip conversations whose generators they then never got. Once after
/// the update, whoever lacks one is given it, with an apology.
/// </summary>
public static class SkippedConversationsFix
{
    private const string GeneratorTag = "OGenerator";

    private static readonly Version LastBefore = new(0, 1, 1);
    private static readonly Version FirstAfter = new(0, 9, 0);

    private static readonly OgenData[] ConversationOgenMap =
    [
        new("elder_oak_3_reed_intro", "new_gen_wood_1", "ng_progression_chest_wood"),
        new("fern_1_intro", "new_gen_paint_1", "ng_progression_chest_paint"),
        new("hazel_1_intro", "new_gen_rock_1", "ng_progression_chest_stone"),
        new("willow_1_intro", "new_gen_nc1_2_1", "ng_progression_chest_nc1_2"),
        new("hazel_5_rowan_intro", "new_gen_nc3_4_1", "ng_progression_chest_nc3_4"),
        new("maple_1", "new_gen_cow_1", "ng_progression_chest_milk"),
    ];

    /// <summary>Looks at the stage that has just been loaded, when the game was updated from one of those versions.</summary>
    public static void CheckMissingOgens()
    {
        if (!Version.TryParse(GameServices.Data.DB.Get(DataService.UPDATED_FROM), out var savedBy) || savedBy <= LastBefore || savedBy >= FirstAfter)
            return;
        if (!AppServices.Tutorial.IsGroupCompleted("trash_tutorial"))
            return;

        var contexts = Contexts.sharedInstance;
        var completed = contexts.player.completedConversations.ids;
        var missing = ConversationOgenMap.Where(row => completed.Contains(row.conversationId) && IsMissing(contexts, row)).Select(row => row.objectId).ToList();
        var gift = new ActionInfoComponent.Info { source = "gift" };
        if (missing.Count > 0)
        {
            var spawn = contexts.action.CreateEntity();
            spawn.AddSpawnObjects(new(missing.Select(id => KeyValuePair.Create(id, 1))), false, true);
            spawn.AddActionInfo(gift);
        }
        var reward = GeneralVariablesConfig.Instance.sorryMessageRewardAction;
        var hasReward = !string.IsNullOrEmpty(reward);
        if (hasReward)
            contexts.action.ExecuteAction(reward, gift);
        UIManager.Instance!.ShowPopup(UIIDs.Popups.SORRY_MESSAGE, new SorryMessagePopupProperties
        {
            actionRewards = hasReward ? ActionExtensions.GetActionContent(reward) : null,
            objects = missing,
        });
    }

    /// <summary>Neither a generator of the chain, at any level, nor the chest that holds it is there.</summary>
    private static bool IsMissing(Contexts contexts, OgenData row)
    {
        var game = contexts.game;
        return game.GetEntitiesWithId(row.chestId).Length == 0
            && ConfigManager.GetConfigEntity(row.objectId) is { } generator
            && !contexts.config.GetEntitiesWithObjectChain(generator.objectChain.id)
                .Any(record => record.HasTag(GeneratorTag) && game.GetEntitiesWithId(record.id.value).Length > 0);
    }

    private readonly record struct OgenData(string conversationId, string objectId, string chestId);
}
