using Quorvel.Pinegrove;
using Xunit;

namespace Hollowmarch.Game.Tests;

/// <summary>What players get who updated from a version that let them skip conversations.</summary>
public sealed class SkippedConversationsTests
{
    private const string Records = """
        { "new_gen_wood_1": { "ObjectChain": { "id": "gen_wood", "level": 1 }, "ObjectTag": { "tag": "OGenerator" } },
          "new_gen_wood_2": { "ObjectChain": { "id": "gen_wood", "level": 2 }, "ObjectTag": { "tag": "OGenerator" } },
          "new_gen_cow_1": { "ObjectChain": { "id": "gen_cow", "level": 1 }, "ObjectTag": { "tag": "OGenerator" } } }
        """;

    [Theory]
    [InlineData("0.5.0", null, "new_gen_wood_1")]
    [InlineData("0.5.0", "new_gen_wood_2")]
    [InlineData("0.5.0", "ng_progression_chest_wood")]
    [InlineData("0.1.1", null)]
    [InlineData("0.9.0", null)]
    public void A_generator_that_is_missing_comes_as_a_gift(string savedBy, string? onBoard, string? gift = null)
    {
        using var game = new GameDriver();
        var contexts = Contexts.sharedInstance;
        ConfigManager.LoadJSON(Records);
        contexts.player.ReplaceCompletedConversations(["elder_oak_3_reed_intro", "another"]);
        if (onBoard != null)
            contexts.game.CreateEntity().AddId(onBoard);
        GameServices.Data.DB.Set(DataService.UPDATED_FROM, savedBy, flush: true);

        SkippedConversationsFix.CheckMissingOgens();

        var gifts = contexts.action.GetGroup(ActionMatcher.SpawnObjects).GetEntities();
        Assert.Equal(gift == null ? [] : [gift], gifts.SelectMany(action => action.spawnObjects.objects.Keys));
        Assert.All(gifts, action => Assert.Equal((true, "gift"), (action.spawnObjects.incomingItem, action.actionInfo.info.source)));
        Assert.Equal(savedBy == "0.5.0", UIManager.Instance!.IsActive(UIIDs.Popups.SORRY_MESSAGE));
    }
}
