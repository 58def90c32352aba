/*
 * Turns moments of play into named analytics events, each with fields kept in the order they are
 * added. The public methods give one of two Send methods a function that builds the fields. The
 * Send that takes an id looks up the configuration record first and then passes on to the other,
 * which runs the function and tracks the result inside a try block. The function runs before Send
 * returns, so it sees the entities as they are at the call. Events that describe an object in full
 * take its chain, name, id and level from AddObjectInfo.
 */
using System.Globalization;
using Quorvel.Framework;
using Fields = System.Collections.Generic.OrderedDictionary<string, object?>;
using Names = Quorvel.Pinegrove.Constants.Analytics;

namespace Quorvel.Pinegrove;

/// <summary>
/// What happens in play, told in one call for each kind of event. All values are texts. A fault in here costs the event and
/// never disturbs the caller.
/// </summary>
public static partial class AnalyticsUtils
{
    /// <summary>
    /// These four keys are shared by several events, so changing one renames the field in all of
    /// them. The merge event uses only the id and level keys and has its own names for chain and
    /// item name.
    /// </summary>
    private const string Chain = "chain_id";
    private const string ItemName = "item_name";
    private const string ItemId = "item_id";
    private const string ItemLevel = "item_level";

    /// <summary>
    /// Objects on the board lack the storage component and are not counted, so the number of
    /// matches is the number of places used in the storage.
    /// </summary>
    private static readonly Matcher<GameEntity> Stored = GameMatcher.AllOf(GameMatcher.CampObject, GameMatcher.InObjectStorage);

    /// <summary>
    /// Asked for at each use rather than kept in a field, so a replaced shared instance is picked
    /// up.
    /// </summary>
    private static Contexts Contexts => Contexts.sharedInstance;

    /// <summary>
    /// Expects the player entity to exist. Without it, the next member access throws; inside a
    /// function given to Send, that costs the event and is recorded.
    /// </summary>
    private static PlayerEntity Player => Contexts.player.playerDataEntity!;

    /// <param name="merge">The object that has carried the merge; the others are its equals.</param>
    public static void SendMergeEvent(GameEntity merge) => Send(Names.MERGE, merge.id.value, record => new()
    {
        ["item_fid"] = ChainOf(record),
        ["item"] = NameOf(record),
        [ItemId] = merge.id.value,
        [ItemLevel] = record is { hasObjectConfig: true } ? LevelOf(record) : "0",
        ["count"] = Text(merge.processMerge.removedObjects.Count + 1),
    });

    public static void SendOutOfEnergyEvent(string step) => Send(Names.OUT_OF_ENERGY, () => new() { ["step"] = step });

    /// <summary>What the platform cannot tell is sent as nothing.</summary>
    public static void SendDeviceInfoEvent() => Send(Names.DEVICE_INFO, static () =>
    {
        var device = App.Device;
        // Units times pixels per unit give real pixels, which are rounded to whole numbers below:
        // 540 by 960 units at 2 pixels each on a 60 Hz screen become "1080 x 1920 @ 60Hz".
        var pixels = Screen.Size * Screen.PixelsPerUnit;
        return new()
        {
            ["deviceName"] = device.Name,
            ["graphicsDeviceName"] = device.GraphicsName,
            ["graphicsDeviceType"] = device.GraphicsKind,
            ["graphicsDeviceVendor"] = device.GraphicsVendor,
            ["graphicsDeviceVersion"] = device.GraphicsVersion,
            ["graphicsMemorySize"] = "0",
            ["graphicsMultiThreaded"] = $"{false}",
            ["graphicsShaderLevel"] = "0",
            ["processorCount"] = Text(device.ProcessorCount),
            ["processorType"] = device.ProcessorType,
            ["systemMemorySize"] = Text(device.MemorySize),
            ["screen_dpi"] = Text(device.ScreenDpi),
            ["screen_res"] = $"{pixels.x:0} x {pixels.y:0} @ {device.RefreshRate:0}Hz",
        };
    });

    /// <summary>
    /// The item is optional. Without an id the event still goes out, with empty chain, name and
    /// level, while the id field keeps the null or empty text it was given. An id that has no
    /// record stops the event.
    /// </summary>
    public static void SendStoreFunnelEvent(string storeType, string type, string? itemId, string screen) =>
        Send(Names.STORE_FUNNEL, itemId, record => new()
        {
            ["store_type"] = storeType,
            ["type"] = type,
            [Chain] = ChainOf(record),
            [ItemName] = NameOf(record),
            [ItemId] = itemId,
            [ItemLevel] = LevelOf(record),
            ["screen"] = screen,
        });

    /// <summary>
    /// The id is needed twice: Send finds the record by it, and ObjectInfo writes it into the
    /// fields, because the record is null when the id is empty.
    /// </summary>
    public static void SendDiscoverEvent(string objectId) => Send(Names.DISCOVER, objectId, record => ObjectInfo(record, objectId));

    /// <param name="screen">Name of the class that sends it.</param>
    public static void SendUIEvent(string type, string screen) => Send(Names.UI, () => new() { ["type"] = type, ["screen"] = screen });

    /// <param name="choiceIndex">Null when no answer was chosen.</param>
    public static void SendDialogEvent(string dialogueId, string step, float timeSpent, string? choiceIndex, bool skipped) =>
        Send(Names.DIALOG, () => new()
        {
            ["dialog_id"] = dialogueId,
            ["step"] = step,
            ["choice_index"] = choiceIndex,
            ["time_spent"] = Text(timeSpent),
            ["is_skipped"] = skipped ? "1" : "0",
        });

    /// <summary>
    /// The session is checked again although PingEventSystem has done so, because this method can
    /// be called by others too. Without a session the ping still goes out, with an empty duration.
    /// </summary>
    public static void SendPingEvent() => Send(Names.PING, static () => new()
    {
        ["duration"] = Contexts.game is { hasCampSession: true } game ? SecondsSince(game.campSession.data.startTime) : "",
    });

    public static void SendEconEarnEvent(string currency, string type, double amount, string? itemId) =>
        SendEconEvent(Names.ECON_EARN, currency, type, amount, itemId);

    public static void SendEconSpendEvent(string currency, string type, double amount, string? itemId) =>
        SendEconEvent(Names.ECON_SPEND, currency, type, amount, itemId);

    /// <summary>
    /// The record belongs to the object that is split. The lists of conversations and tasks are
    /// taken at the moment of the split.
    /// </summary>
    public static void SendSplitEvent(string currency, double amount, string itemId) => Send(Names.SPLIT, itemId, record =>
    {
        var fields = new Fields { ["currency"] = currency, ["amount"] = Text(amount) };
        AddObjectInfo(fields, record, itemId);
        // This matcher has no exclusions, so conversations are listed whether unlocked or not,
        // unlike the count in the common fields.
        fields["active_conversation"] = Ids(QuestMatcher.Conversation);
        fields["active_task"] = Ids(QuestMatcher.CampQuest);
        return fields;

        // Gives a JSON array of ids. Entities without an id component are filtered out first,
        // because reading the id of one would fail and cost the whole event.
        static string Ids(Matcher<QuestEntity> kind) => QVJson.Serialize(
            Contexts.quest.GetGroup(kind).GetEntities().Where(static entity => entity.hasId).Select(static entity => entity.id.value));
    });

    public static void SendStorageEvent(string action, string itemId) => Send(Names.STORAGE, itemId, record =>
    {
        // Both numbers are taken once, so that the three capacities below agree with each other:
        // 12 objects in a storage of 20 give 12 used, 8 free and 20 in all.
        var (used, size) = (Contexts.game.GetGroup(Stored).Count, Player.objectStorageSize.size);
        // Starts from the four object fields and appends the rest, so the object comes first in
        // the event.
        var fields = ObjectInfo(record, itemId);
        fields["action"] = action;
        fields["used_capacity"] = Text(used);
        fields["free_capacity"] = Text(size - used);
        fields["storage_capacity"] = Text(size);
        return fields;
    });

    /// <summary>Tells what is in the chest, too.</summary>
    public static void SendChestEvent(string status, GameEntity chest) => Send(Names.CHEST, chest.id.value, record => new()
    {
        ["chest_id"] = chest.id.value,
        ["payload"] = ContentText(record!.tapActionConfig.tapAction, chest) + ContentText(record.tapActionConfig.doubleTapAction, chest),
        ["status"] = status,
    });

    public static void SendTutorialFunnelEvent(string? groupId, string stepId, float timeSpent) => Send(Names.TUTORIAL_FUNNEL, () => new()
    {
        ["tutorial_group_id"] = groupId,
        ["step_id"] = stepId,
        ["time_spent"] = Text(timeSpent),
    });

    /// <param name="time">Seconds since the start of the game.</param>
    public static void SendLoadEvent(string step, float time) =>
        Send(Names.LOAD, () => new() { ["step"] = step, ["timeDelta"] = Text((int)(time * 1000)) });

    public static void SendStoragePathEvent() => Send(Names.STORAGE_PATH, static () => new() { ["p"] = App.PersistentDataPath });

    /// <summary>
    /// The number of tasks is counted from the configuration, as the records that share the
    /// required quest chain. A conversation with a null or empty chain has 0 tasks. The count is
    /// made inside the function, so a failure there is caught by Send.
    /// </summary>
    public static void SendConversationEvent(ConfigEntity conversation, string step) => Send(Names.CONVERSATION_PROGRESS, () => new()
    {
        ["conversation_id"] = conversation.id.value,
        ["step"] = step,
        ["task_amount"] = Text(conversation.conversationConfig.requiredTaskChainId is { Length: > 0 } chain
            ? Contexts.config.GetEntitiesWithQuestChain(chain).Count()
            : 0),
    });

    public static void SendTaskProgressEvent(string type, string conversationId, string taskId) => Send(Names.TASK_PROGRESS, () => new()
    {
        ["conversation_id"] = conversationId,
        ["task_id"] = taskId,
        ["type"] = type,
    });

    /// <param name="level">The new one.</param>
    public static void SendLevelUpEvent(int level) => Send(Names.LEVEL_UP, () => new() { ["level_id"] = Text(level) });

    /// <summary>Sent when the player has the experience already.</summary>
    public static void SendLevelProgressEvent(int gainedXp) => Send(Names.LEVEL_PROGRESS, () => new()
    {
        ["level_id"] = Text(Player.playerLevel.value),
        ["current_xp"] = Text(Player.xp.point),
        ["amount"] = Text(gainedXp),
        ["goal"] = Text(PlayerLevelSystem.GetRequiredXpToLevelUp(Player.playerLevel.value)),
    });

    /// <param name="rewardId">Null, like the currency, and the amount -1, as long as none is chosen.</param>
    public static void SendDailyRewardEvent(string step, string? rewardId, string? currency, int amount) => Send(Names.DAILY_REWARD, () => new()
    {
        ["step"] = step,
        ["reward_id"] = rewardId,
        ["currency"] = currency,
        ["amount"] = Text(amount),
    });

    /// <summary>A player who has never heard of the vault sends nothing.</summary>
    public static void SendGoldVaultEvent(string step)
    {
        // The pattern fails both when there is no player entity and when the entity has no vault,
        // so Player, which insists on an entity, is not used here.
        if (Contexts.player.playerDataEntity is not { hasGoldVault: true } player)
            return;
        // The checkpoint is worked out from the same amount that is sent, so the two fields belong
        // together.
        Send(Names.PIGGY_VAULT, () => new()
        {
            ["step"] = step,
            ["amount"] = Text(player.goldVault.amount),
            ["checkpoint"] = Text(OpenGoldVaultSystem.GetPayout(player.goldVault.amount)),
        });
    }

    public static void SendEnergyBoosterEvent(string step, float duration, int actionCount) => Send(Names.ENERGY_BOOSTER, () => new()
    {
        ["step"] = step,
        ["duration"] = Text(duration),
        ["action_count"] = Text(actionCount),
    });

    /// <summary>
    /// The field level_index holds the player's play count for the stage, not the stage's id. The
    /// duration runs from the start of the session up to this call.
    /// </summary>
    public static void SendEventEndgameEvent(string stageId, CampSessionComponent.Data session) => Send(Names.EVENT_ENDGAME, () => new()
    {
        ["level_index"] = Text(Player.GetStagePlayCount(stageId)),
        ["duration"] = SecondsSince(session.startTime),
        ["merge_count"] = Text(session.mergeCount),
        ["coin_earned"] = Text(session.coinEarned),
        ["gem_earned"] = Text(session.gemEarned),
    });

    public static void SendEventStartEvent(string stageId) =>
        Send(Names.EVENT_START, () => new() { ["level_index"] = Text(Player.GetStagePlayCount(stageId)) });

    /// <param name="tier">Index of the reward that has been reached.</param>
    public static void SendEventRewardEvent(string eventId, int tier) => Send(Names.EVENT_REWARD, eventId, record =>
    {
        // These two fields are always present; the four object fields follow only if the reward's
        // action has content.
        var fields = new Fields { ["event_name"] = eventId, ["tier_id"] = Text(tier) };
        // The tier counts from 0 and must lie within the rewards, and the event id must not be
        // empty: otherwise this line throws, and Send records the error instead of the event. Only
        // the first entry of the content is described, so a reward of several objects is told by
        // its first one.
        if (ActionExtensions.GetActionContent(record!.eventConfig.rewards[tier].actionId) is { Count: > 0 } content)
            AddObjectInfo(fields, content.GetAt(0).Key);
        return fields;
    });

    /// <summary>
    /// The event id is not looked up here, so an id without a record is sent as it is, unlike in
    /// the reward event.
    /// </summary>
    public static void SendEventFunnelEvent(string eventId, string step) =>
        Send(Names.EVENT_FUNNEL, () => new() { ["event_name"] = eventId, ["step"] = step });

    /// <param name="content">Amounts of the wanted objects.</param>
    public static void SendOrderProgressEvent(string type, IReadOnlyDictionary<string, int>? content) => Send(Names.ORDER_PROGRESS, () => new()
    {
        ["order_request"] = content == null ? "" : QVJson.Serialize(content),
        ["type"] = type,
    });

    /// <summary>Adds what an object is: its chain, name, id and level. Without an id all four are empty.</summary>
    public static void AddObjectInfo(IDictionary<string, object?> map, string? objectId) =>
        AddObjectInfo(map, string.IsNullOrEmpty(objectId) ? null : ConfigManager.GetConfigEntity(objectId), objectId);

    /// <summary>
    /// Sets the keys by index, so fields already in the map are overwritten and do not throw. With
    /// an id but no record, the id is kept and the other three are empty. A null id becomes an
    /// empty text.
    /// </summary>
    private static void AddObjectInfo(IDictionary<string, object?> map, ConfigEntity? record, string? objectId)
    {
        map[Chain] = ChainOf(record);
        map[ItemName] = NameOf(record);
        map[ItemId] = objectId ?? "";
        map[ItemLevel] = LevelOf(record);
    }

    /// <summary>
    /// Each call makes a new dictionary, so callers may add their own fields to the result.
    /// </summary>
    private static Fields ObjectInfo(ConfigEntity? record, string? objectId)
    {
        var fields = new Fields();
        AddObjectInfo(fields, record, objectId);
        return fields;
    }

    /// <summary>
    /// Earning and spending share this layout and differ only in the event's name. A change of
    /// currency that concerns no object passes no id and gets four empty object fields.
    /// </summary>
    private static void SendEconEvent(string name, string currency, string type, double amount, string? itemId) => Send(name, itemId, record =>
    {
        var fields = new Fields { ["currency"] = currency, ["type"] = type };
        AddObjectInfo(fields, record, itemId);
        fields["amount"] = Text(amount);
        return fields;
    });

    /// <summary>For events about a record: one that does not exist is reported, and nothing is sent.</summary>
    /// <param name="id">Without one the event is about no record.</param>
    private static void Send(string name, string? id, Func<ConfigEntity?, Fields> describe)
    {
        // There are three outcomes: an empty id gives a null record and the event is sent; a known
        // id passes its record on; an unknown id ends here. So a describing function may rely on
        // the record only if its id is never empty.
        var record = string.IsNullOrEmpty(id) ? null : ConfigManager.GetConfigEntity(id);
        if (record != null || string.IsNullOrEmpty(id))
            Send(name, () => describe(record));
    }

    private static void Send(string name, Func<Fields> describe)
    {
        try
        {
            // The fields are built inside the try block. Work that may fail therefore belongs in
            // the describing function and not in the arguments of Send, which are evaluated before
            // it.
            AppServices.Analytics.TrackEvent(name, describe());
        }
        catch (Exception exception)
        {
            // The event's name goes along, because the same handler serves all events and the
            // exception alone may not tell which one was lost.
            ErrorReporting.RecordException(exception, new Dictionary<string, string> { ["event"] = name });
        }
    }

    /// <summary>
    /// A missing record and a record without a chain both give an empty text, so callers need no
    /// check of their own.
    /// </summary>
    private static string ChainOf(ConfigEntity? record) => record is { hasObjectChain: true } ? record.objectChain.id : "";

    private static string NameOf(ConfigEntity? record) => record is { hasInfo: true } ? record.info.name ?? "" : "";

    /// <summary>
    /// Without a configured level the text is empty, whereas the merge event writes "0" in that
    /// case.
    /// </summary>
    private static string LevelOf(ConfigEntity? record) => record is { hasObjectConfig: true } ? Text(record.objectConfig.level) : "";

    /// <summary>
    /// Gives the action's content as JSON, or an empty text when the action is null or empty or has
    /// no content. The seed comes from the entity itself, so the content is asked for with regard
    /// to this one object.
    /// </summary>
    private static string ContentText(string? action, GameEntity entity) =>
        !string.IsNullOrEmpty(action) && ActionExtensions.GetActionContent(action, ActionExtensions.GetSeedOfObject(entity)) is { Count: > 0 } content
            ? QVJson.Serialize(content)
            : "";

    /// <summary>
    /// The start must be on the clock of Time.Now. The cast drops the fraction: a start at 10 and a
    /// present of 135.9 give "125".
    /// </summary>
    private static string SecondsSince(float start) => Text((int)(Time.Now - start));

    private static string Text(int number) => number.ToString(CultureInfo.CurrentCulture);

    /// <summary>
    /// Seven significant digits hide the rounding noise of a float. From eight digits before the
    /// decimal point on, the text turns to an exponent: 12345678 becomes "1.234568E+07".
    /// </summary>
    private static string Text(float number) => number.ToString("G7", CultureInfo.CurrentCulture);

    /// <summary>
    /// Fifteen digits hide the noise of a double, so 0.1 + 0.2 gives "0.3".
    /// </summary>
    private static string Text(double number) => number.ToString("G15", CultureInfo.CurrentCulture);
}
