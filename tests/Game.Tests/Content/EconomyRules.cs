/*
 * Judges whether the economy in the loaded records holds together: levels, storage, notifications,
 * daily cards, shop products, orders, live events and the panel groups of stages. Check is the way
 * in and needs a Content whose records are already loaded; it does the short tests itself and
 * hands the longer ones to private methods. Findings go to content.Report and the run continues,
 * so one pass can name many mistakes. CheckEvents turns event records into Dates sorted by teaser,
 * an order on which Dates.Meets relies. OpenedLands is shared with callers outside this class and
 * reports nothing.
 */
using Quorvel.Pinegrove;

namespace Hollowmarch.Game.Tests;

/// <summary>Levels, storage, cards, shop and events.</summary>
internal static class EconomyRules
{
    /// <summary>
    /// The lowest number of records that passes: 9 are enough, 8 are reported.
    /// </summary>
    private const int DailyCards = 9;
    /// <summary>
    /// The highest number of records that passes: 15 are allowed, 16 are reported.
    /// </summary>
    private const int Notifications = 15;

    /// <summary>The card of the shop that shows the picture of Info; the others show a template.</summary>
    private const int SmallCard = 1;

    /// <summary>From here on a thing takes eight of the first step.</summary>
    private const int LateStep = 4;

    /// <summary>In seconds.</summary>
    private const int ShortestPack = 3600;

    /// <summary>
    /// Reflection reads the panel ids from the public constants of UIIDs.Panels, so a panel added
    /// there is known here at once. GetRawConstantValue throws for a field that is no constant, so
    /// that class may have public fields only of type const string.
    /// </summary>
    private static readonly string[] Panels =
        [.. typeof(UIIDs.Panels).GetFields().Select(field => (string)field.GetRawConstantValue()!)];

    public static void Check(Content content)
    {
        foreach (var record in content.With("PlayerLevelConfig"))
        {
            // Both lists are read by position: entry i of one belongs to entry i of the other.
            CheckColumns(content, record, "PlayerLevelConfig", "requiredXp", "rewardAction");
            var stars = record.Names("PlayerLevelConfig.requiredXp").Select(double.Parse).ToArray();
            // Each level is paired with the one after it. 10, 20, 15 gives (10, 20) and (20, 15),
            // and only the second is reported. Equal neighbours pass, and a single level makes no
            // pair.
            foreach (var (before, after) in stars.Zip(stars.Skip(1)).Where(levels => levels.Second < levels.First))
                content.Report(record, "PlayerLevelConfig.requiredXp", $"falls from {before} to {after}; a level should take no less than the one before");
        }
        foreach (var record in content.With("ObjectStorageConfig"))
            CheckColumns(content, record, "ObjectStorageConfig", "cost", "currency");
        foreach (var record in content.With("LocalNotificationConfig").Where(record => record.Names("LocalNotificationConfig.delay").Length != 4))
            content.Report(record, "LocalNotificationConfig.delay", "needs days, hours, minutes and seconds");
        // No single record is at fault when there are too few, so the report names the file.
        if (content.With("DailyBonusRewardConfig").Count() < DailyCards)
            content.Report("Data/GameData/DailyBonuses.json", "all", "", $"{DailyCards} cards are dealt, so as many records are needed");
        if (content.With("LocalNotificationConfig").Count() > Notifications)
            content.Report("Data/GameData/LocalNotification.json", "all", "", $"{Notifications} at most");
        CheckProducts(content);
        CheckOrders(content);
        CheckEvents(content);
        CheckPanels(content);
    }

    /// <summary>Lists that belong together like the columns of a table.</summary>
    private static void CheckColumns(Content content, Record record, string component, params string[] fields)
    {
        // Lengths of 5, 5 and 4 leave two distinct values and are reported; 5, 5 and 5 leave one.
        // The report goes to the component, since the lengths alone do not tell which list is
        // wrong.
        if (fields.Select(field => record.Names($"{component}.{field}").Length).Distinct().Count() > 1)
            content.Report(record, component, $"{string.Join(" and ", fields)} need the same length");
    }

    /// <summary>
    /// Products are collected into an array first, because the search for shared store ids at the
    /// end has to compare them with each other.
    /// </summary>
    private static void CheckProducts(Content content)
    {
        var products = content.With("ShopProductConfig").ToArray();
        foreach (var record in products)
        {
            if (!record.Has("IAPConfig"))
                content.Report(record, "ShopProductConfig", "needs IAPConfig, or its row shows no price");
            // Has is asked again so that a product without IAPConfig gets the report above and not
            // a second one about its type.
            if (record.Has("IAPConfig") && record.Text("IAPConfig.storeProductType") is not ("Consumable" or "NonConsumable"))
                content.Report(record, "IAPConfig.storeProductType", "should be Consumable or NonConsumable");
            // Each entry of requiredXp leads to one more level, and the first level needs none.
            // With 30 entries the highest level is 31, so a pack for 31 passes and one for 32 is
            // reported.
            if (record.Number("TimedShopProductConfig.unlockPlayerLevel")
                > content.With("PlayerLevelConfig").Max(levels => levels.Names("PlayerLevelConfig.requiredXp").Length) + 1)
                content.Report(record, "TimedShopProductConfig.unlockPlayerLevel", "nobody reaches this level");
            // Has comes first, so that only timed packs are measured. A duration of 3600 passes,
            // 3599 does not.
            if (record.Has("TimedShopProductConfig") && record.Number("TimedShopProductConfig.duration") < ShortestPack)
                content.Report(record, "TimedShopProductConfig.duration", $"is {record.Number("TimedShopProductConfig.duration")} seconds; whoever is away for an hour never sees the pack");
            CheckPackOfEvent(content, record);
            // Effects is asked for what each reward action leads to, so the test looks at the
            // resulting effects for SpawnObjects, not only at the actions named by the product.
            if (record.Text("ShopProductConfig.stageId") == "" && record.Names("ShopProductConfig.rewardActions")
                .SelectMany(action => ActionRules.Effects(content, action)).Any(effect => effect.Text("ActionConfig.actionType") == "SpawnObjects"))
                content.Report(record, "ShopProductConfig.stageId", "is missing: a thing that is bought and placed at a live event goes with it");
            // A missing showInShop casts to null, which is not true, so such a product does not
            // count as a large card.
            var isLargeCard = (bool?)record["ShopProductConfig.showInShop"] == true && record.Number("ShopProductConfig.shopElementSize") != SmallCard;
            // A template is needed in two cases: for a large card, and for a product that opens
            // land, even if the shop does not show it.
            if (!record.Has("Prefab") && (isLargeCard || OpenedLands(content, record).Any()))
                content.Report(record, "Prefab", "is missing; without it there is no picture");
        }
        // The two stores are looked at separately, so one product may use the same id in both.
        foreach (var field in new[] { "IAPConfig.androidBundleId", "IAPConfig.iosBundleId" })
        {
            // Products without an id are dropped first, or they would form a group of their own.
            // If A, B and C share an id, there is one report, on C, and it names A.
            foreach (var same in products.Where(record => record.Text(field) != "").GroupBy(record => record.Text(field)).Where(same => same.Count() > 1))
                content.Report(same.Last(), field, $"'{same.Key}' is {same.First().Id}, which would be sold in its place");
        }
    }

    /// <summary>A pack that comes with a level does not wait for the event on whose stage it is sold.</summary>
    private static void CheckPackOfEvent(Content content, Record pack)
    {
        // The pack is compared with the first event on its stage; without such an event nothing is
        // reported. The start belongs to the event and the end does not: for an event from 1000 to
        // 2000, an unlockEpoch of 1000 passes and 2000 is reported. Any level above 0 is reported
        // whatever the date.
        var date = pack.Number("TimedShopProductConfig.unlockEpoch");
        if (pack.Has("TimedShopProductConfig")
            && content.With("EventConfig").FirstOrDefault(live => live.Text("EventConfig.stageId") == pack.Text("ShopProductConfig.stageId")) is { } live
            && (pack.Number("TimedShopProductConfig.unlockPlayerLevel") > 0 || date < live.Number("EventConfig.eventStartDateAndroid")
                || date >= live.Number("EventConfig.eventEndDateAndroid")))
            content.Report(pack, "TimedShopProductConfig", $"needs an unlockEpoch within '{live.Id}' and no level, or it is not there with its event");
    }

    /// <summary>The lands that a product opens. What its actions run in turn is not looked at, neither here nor in the game.</summary>
    public static IEnumerable<int> OpenedLands(Content content, Record product) => product.Names("ShopProductConfig.rewardActions")
        .Select(id => content.Find(id, "ActionConfig")).OfType<Record>().Where(action => action.Text("ActionConfig.actionType") == "UnlockFog")
        .Select(action => (int)action.Number("ActionConfig.actionData.fogIndex"));

    /// <summary>Orders ask for the first chain that a maker gives, also for the late steps unless these wait for a level.</summary>
    private static void CheckOrders(Content content)
    {
        // Goes from the makers tagged OrderOGen to the effects of their tap, on to the objects
        // these give, and keeps the chain ids of those tagged T1. Ids without an ObjectTag drop
        // out at OfType. The set makes the lookup for each chain step below cheap.
        var asked = content.With("TapActionConfig").Where(maker => maker.Names("ObjectTag.tag").Contains("OrderOGen"))
            .SelectMany(maker => ActionRules.Effects(content, maker.Text("TapActionConfig.tapAction")))
            .SelectMany(effect => effect.Names("ActionConfig.actionData.objects")).Select(id => content.Find(id, "ObjectTag"))
            .OfType<Record>().Where(thing => thing.Names("ObjectTag.tag").Contains("T1")).Select(thing => thing.Text("ObjectChain.id")).ToHashSet();
        foreach (var step in content.With("ObjectChain").Where(step => asked.Contains(step.Text("ObjectChain.id"))))
        {
            // Steps 1 to 3 of an asked chain are free; from step 4 on the record needs
            // OrderRequirementConfig.
            if (step.Number("ObjectChain.level") >= LateStep && !step.Has("OrderRequirementConfig"))
                content.Report(step, "OrderRequirementConfig", "is missing: new keepers would get orders for it");
        }
    }

    private static void CheckEvents(Content content)
    {
        // Sorted by teaser, because Meets expects an event that began no later than its own. In
        // another order the distance between both could be negative and its remainder would mean
        // nothing.
        var events = content.With("EventConfig").Select(Dates.Of).OrderBy(dates => dates.Teaser).ToArray();
        foreach (var (record, teaser, start, end, _) in events)
        {
            CheckColumns(content, record, "EventConfig", "rewardActions", "rewardRequirements", "buyGemCosts");
            if (record.Names("EventConfig.rewardRequirements").Contains("0"))
                content.Report(record, "EventConfig.rewardRequirements", "every step needs points");
            // Both comparisons are strict, so a teaser at the very moment of the start is reported
            // too.
            if (!(teaser < start && start < end))
                content.Report(record, "EventConfig", "its dates are not in order");
        }
        for (var i = 0; i < events.Length; i++)
        {
            // A repeat of 0 means that the event comes once. Repetitions are counted from teaser
            // to teaser, so one that is exactly as long as the event passes: the next run begins
            // as the last one ends.
            if (events[i].Repeat > 0 && events[i].Repeat < events[i].End - events[i].Teaser)
                content.Report(events[i].Record, "EventConfig.repeatAfter", "comes again before it is over");
            // Looking only at the events before this one compares each pair once and keeps the
            // earlier one as the argument of Meets.
            foreach (var other in events.Take(i).Where(events[i].Meets))
                content.Report(events[i].Record, "EventConfig", $"takes place at the same time as '{other.Record.Id}', now or in one of its repetitions");
        }
    }

    /// <summary>When a live event is seen, in seconds since 1970.</summary>
    private readonly record struct Dates(Record Record, long Teaser, long Start, long End, long Repeat)
    {
        public static Dates Of(Record record) => new(
            record, Date(record, "teaserDateEpochAndroid"), Date(record, "eventStartDateAndroid"), Date(record, "eventEndDateAndroid"), Date(record, "repeatAfter"));

        /// <summary>Whether this event and one that began earlier are ever there together.</summary>
        public bool Meets(Dates earlier)
        {
            // The first runs of both overlap. An end at the same second as this teaser is no
            // overlap.
            if (earlier.End > Teaser)
                return true;
            // The earlier event is over and does not come back, and repetitions of this one only
            // lie further on.
            if (earlier.Repeat == 0)
                return false;
            // The times between the beginnings of both differ by whatever divides their repetitions.
            var (rhythm, rest) = (Repeat, earlier.Repeat);
            // Euclid's algorithm for the greatest common divisor: 6 and 4 become 4 and 2, then 2
            // and 0, so the rhythm is 2. If this event never repeats, its 0 leaves the repetition
            // of the earlier one as the rhythm. It cannot end as 0, because earlier.Repeat is not
            // 0 here.
            while (rest != 0)
                (rhythm, rest) = (rest, rhythm % rest);
            // How long after a beginning of the earlier event this one begins. Take a rhythm of
            // 10, the earlier event from 0 to 3 and this one from 25 to 29: later is 5, the
            // earlier run is over after 3, and its next beginning is 5 away while this one lasts
            // 4, so they do not meet. If this one lasted until 31, they would.
            var later = (Teaser - earlier.Teaser) % rhythm;
            return later < earlier.End - earlier.Teaser || rhythm - later < End - Teaser;
        }

        private static long Date(Record record, string name) => (long)record.Number($"EventConfig.{name}");
    }

    private static void CheckPanels(Content content)
    {
        const string file = "Data/UIPanelGroups.json";
        // Flattens the layers of each group into one list of panel ids, so a panel in two layers
        // counts as standing there twice. Group ids have to be unique for ToDictionary. Without
        // the file or its panels there are no groups, and the stages are reported below.
        var groups = content.ReadJson(file)?["panels"]?.ToDictionary(
            group => (string)group["id"]!, group => group["panels"]!.SelectMany(layer => layer["panelIds"]!).Select(id => (string)id!).ToArray()) ?? [];
        foreach (var (group, panels) in groups)
        {
            // Distinct turns the two or more places of a repeated panel into one report.
            foreach (var panel in panels.Where(panel => !Panels.Contains(panel) || panels.Count(other => other == panel) > 1).Distinct())
                content.Report(file, group, panel, "is no panel, or stands here twice");
        }
        var eventStages = content.With("EventConfig").Select(record => record.Text("EventConfig.stageId")).ToHashSet();
        foreach (var stage in content.With("StageConfig"))
        {
            // Comparing the two answers catches both mistakes: an event stage without the progress
            // panel, and an ordinary stage with it. Only a stage whose group exists gets that far.
            if (!groups.TryGetValue(stage.Text("StageConfig.uiPanelGroup"), out var panels))
                content.Report(stage, "StageConfig.uiPanelGroup", $"there is no panel group '{stage.Text("StageConfig.uiPanelGroup")}'");
            else if (panels.Contains("event_progression_panel") != eventStages.Contains(stage.Id))
                content.Report(stage, "StageConfig.uiPanelGroup", "the progress of an event belongs to event stages, and only there");
        }
    }
}
