/*
 * Registers a function for each common field with the analytics configuration, so that the values
 * are read from the game, player, wallet, backend or device when an event asks for them; only the
 * conversation count is fixed beforehand. The tile counts come from two matchers over the game
 * context, and the Text helpers of the class turn numbers into texts. The contexts and the game's
 * services must be there by the time the functions run.
 */
using System.Globalization;
using Quorvel.Framework;
using Quorvel.Framework.Analytics;
using Names = Quorvel.Pinegrove.Constants.Analytics;

namespace Quorvel.Pinegrove;

public static partial class AnalyticsUtils
{
    /// <summary>
    /// Empty tiles count here, so the occupied ones are a subset: of 10 tiles with 3 locked and 2
    /// of the others empty, 7 are available and 5 occupied.
    /// </summary>
    private static readonly Matcher<GameEntity> Available = GameMatcher.AllOf(GameMatcher.Tile).NoneOf(GameMatcher.LockedTile);
    private static readonly Matcher<GameEntity> Occupied = GameMatcher.AllOf(GameMatcher.Tile).NoneOf(GameMatcher.LockedTile, GameMatcher.Empty);

    private static readonly Matcher<QuestEntity> WaitingConversation =
        QuestMatcher.AllOf(QuestMatcher.Conversation).NoneOf(QuestMatcher.ConversationUnlocked);

    /// <summary>
    /// Adds the fields that all later events have in common, once in a run. They are asked for at every event, except the
    /// conversations, which are counted now.
    /// </summary>
    public static void InitializePayload()
    {
        // Without a configuration there is nothing to add to, and the call ends quietly.
        if (QVA.config is not { } config)
            return;
        // The text is made here and captured below, so conversations unlocked later do not change
        // it. The quest entities must exist before this call, or the count is too low for the
        // whole run.
        var conversations = Text(Contexts.quest.GetGroup(WaitingConversation).Count);
        config
            .AddToPayload(Names.PLAYER_LEVEL, static () => Text(Player.playerLevel.value))
            .AddToPayload(Names.LEVEL_EXPERIENCE, static () => Text(Player.xp.point))
            .AddToPayload(Names.AVAILABLE_TILES, GetAvailableTiles)
            .AddToPayload(Names.OCCUPIED_TILES, GetOccupiedTiles)
            .AddToPayload(Names.ACTIVE_CONVERSATIONS, () => conversations)
            .AddToPayload(Names.MS_TIMESTAMP, static () => Time.UtcNow.Ticks.ToString(CultureInfo.CurrentCulture))
            .AddToPayload(Names.FPS, FPSUtil.GetFramesPerSecond)
            .AddToPayload(Names.GEM_AMOUNT, static () => Text(GameServices.Wallet.GetCurrency(Constants.Currencies.GEM)))
            .AddToPayload(Names.GOLD_AMOUNT, static () => Text(GameServices.Wallet.GetCurrency(Constants.Currencies.GOLD)))
            .AddToPayload(Names.ENERGY_AMOUNT, static () => Text(GameServices.Wallet.GetCurrency(Constants.Currencies.ENERGY)))
            .AddToPayload(Names.CONNECTION_TYPE, static () => GetInternetConnectivity((int)Backend.Current.Network))
            .AddToPayload(Names.BATTERY_LEVEL, static () => Text(App.BatteryLevel))
            .AddToPayload(Names.LEVEL, static () => Contexts.game is { hasStage: true } game ? game.stage.id : "");
    }

    public static string GetAvailableTiles() => Text(Contexts.game.GetGroup(Available).Count);

    public static string GetOccupiedTiles() => Text(Contexts.game.GetGroup(Occupied).Count);

    /// <param name="reachability">A <see cref="NetworkState"/>.</param>
    public static string GetInternetConnectivity(int reachability) => (NetworkState)reachability switch
    {
        NetworkState.Carrier => "carrier_data_network_connection",
        NetworkState.Local => "wifi_or_cable_connection",
        _ => "not_connected",
    };
}
