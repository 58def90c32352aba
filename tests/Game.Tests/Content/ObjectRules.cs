/*
 * Checks the things that stand on the board: what they need to be shown, how they merge, what a
 * tap or a generator gives and what they cost. Check takes each record with GridObject through
 * CheckMerge, CheckTap and CheckGenerator, and then makes the tests that need all objects
 * together, such as prices along a chain or two objects with the same next step. CheckReturning
 * follows everything that keeps coming after the story and looks for a way off the board.
 * ActionRules.Effects resolves actions and Ways walks from id to id, while findings go to
 * content.Report.
 */
using System.Globalization;

namespace Hollowmarch.Game.Tests;

/// <summary>Board objects: chains, taps, generators and chests.</summary>
internal static class ObjectRules
{
    /// <summary>From the price of one step to that of the next.</summary>
    private const double LargestRise = 5;

    public static void Check(Content content)
    {
        var objects = content.With("GridObject").ToArray();
        foreach (var record in objects)
        {
            foreach (var needed in new[] { "Info", "Prefab", "ObjectConfig" }.Where(needed => !record.Has(needed)))
                content.Report(record, "GridObject", $"needs {needed}");
            if (record.Text("Info.name") == "")
                content.Report(record, "Info.name", "is missing");
            // Concerns only things that can be dragged; others may have a description without
            // Tappable.
            if (record.Has("Draggable") && record.Text("Info.description") != "" && !record.Has("Tappable"))
                content.Report(record, "Info.description", "can only be read with Tappable");
            // Two things that show the same level look as if they merged.
            var merges = record.Has("MergeConfig") || objects.Any(other => other.Text("MergeConfig.next") == record.Id);
            // The last step of a chain has no MergeConfig but is the next of another object, so it
            // counts as merging too. A merging object at step 3 of its chain needs level 3, and
            // one that only belongs to a chain needs 0.
            if (record.Has("ObjectChain") && record.Number("ObjectConfig.level") != (merges ? record.Number("ObjectChain.level") : 0))
                content.Report(record, "ObjectConfig.level", merges ? "should be that of ObjectChain" : "should be 0, for the object never merges");
            // Prices are compared only within one currency. Equality is reported as well: buying
            // for 50 and selling for 50 would make the purchase free.
            if (record.Has("ObjectBuyConfig") && record.Text("ObjectBuyConfig.currency") == record.Text("ObjectConfig.sellCostCurrency")
                && record.Number("ObjectBuyConfig.currencyAmount") <= record.Number("ObjectConfig.sellCost"))
                content.Report(record, "ObjectConfig.sellCost", "pays back all that the shop asks for it");
            // Compared only when there is a price in coins. 5 gems against 5 coins is reported
            // already, 5 against 100 is not.
            if (record.Number("DuplicateObjectConfig.costs.gold") is > 0 and var coins && record.Number("DuplicateObjectConfig.costs.gem") is var gems && gems >= coins)
                content.Report(record, "DuplicateObjectConfig.costs", $"{gems} gems or {coins} coins: a gem is worth many coins, so they seem to be exchanged");
            CheckMerge(content, record);
            CheckTap(content, record);
            CheckGenerator(content, record);
            foreach (var currency in record.Names("DuplicateObjectConfig.costProbabilities"))
            {
                // Only a currency that exists and names no container is reported; an unknown one
                // gives null, which does not match.
                if (content.Find(currency, "CurrencyConfig")?.Text("CurrencyConfig.dupeContainerObjectId") is "")
                    content.Report(record, "DuplicateObjectConfig", $"'{currency}' has no bubble");
            }
        }
        // From here on the tests compare objects with each other, so they run once and not for
        // each record.
        CheckPrices(content);
        // Each object may be the next of one other only. There is one report for each shared next,
        // on the last of the group, and it lists all of them.
        foreach (var same in objects.Where(record => record.Text("MergeConfig.next") != "").GroupBy(record => record.Text("MergeConfig.next")).Where(same => same.Count() > 1))
            content.Report(same.Last(), "MergeConfig.next", $"'{same.Key}' is the next of {string.Join(" and ", same.Select(record => record.Id))}");
        // A split undoes a merge, so there has to be an object whose next is this one.
        foreach (var record in objects.Where(record => record.Has("SplitConfig") && !objects.Any(other => other.Text("MergeConfig.next") == record.Id)))
            content.Report(record, "SplitConfig", "nothing merges into this object");
        CheckReturning(content);
    }

    /// <summary>Two of a thing make the next one, so the prices of a chain rise together.</summary>
    private static void CheckPrices(Content content)
    {
        // The currency is part of the key, so prices in gems are never held against prices in
        // coins.
        foreach (var wares in content.With("ObjectBuyConfig").GroupBy(ware => (ware.Text("ObjectChain.id"), ware.Text("ObjectBuyConfig.currency"))))
        {
            // Not all steps need to be for sale, so neighbours in this order may lie several
            // levels apart.
            var steps = wares.OrderBy(Level).ToArray();
            foreach (var (lower, higher) in steps.Zip(steps.Skip(1)))
            {
                if (Price(higher) < Price(lower))
                    content.Report(higher, "ObjectBuyConfig.currencyAmount", $"is {Price(higher)}, less than '{lower.Id}' costs, of which it takes two or more: {Price(lower)}");
                // The allowed rise is 5 for each level between the two. From level 2 at a price of
                // 10 to level 4, up to 10 * 5 * 5 = 250 passes. The report goes to the cheaper
                // step.
                if (Price(higher) > Price(lower) * Math.Pow(LargestRise, Level(higher) - Level(lower)))
                    content.Report(lower, "ObjectBuyConfig.currencyAmount", $"is {Price(lower)}, next to nothing beside '{higher.Id}', which is made of it and costs {Price(higher)}");
            }
        }

        static double Level(Record ware) => ware.Number("ObjectChain.level");

        static double Price(Record ware) => ware.Number("ObjectBuyConfig.currencyAmount");
    }

    /// <summary>Small talk, levels and daily cards go on after the story. What they give, and what comes of it, has to leave the board again, or it fills up for good.</summary>
    private static void CheckReturning(Content content)
    {
        // Gathers the actions of looped conversations, of the last entry in each level list and of
        // the daily cards, and resolves them to object ids. Earlier level rewards are left out, as
        // they do not return. A conversation that is not found adds no action of its own.
        var gifts = content.With("Tuning").SelectMany(record => record.Names("Tuning.loopedFillerConversations"))
            .Select(talk => content.Find(talk, "ConversationConfig")?.Text("ConversationConfig.completeAction") ?? "")
            .Concat(content.With("PlayerLevelConfig").Select(record => record.Names("PlayerLevelConfig.rewardAction").LastOrDefault("")))
            .Concat(content.With("DailyBonusRewardConfig").Select(record => record.Text("DailyBonusRewardConfig.rewardAction")))
            .SelectMany(action => Things(content, action)).ToArray();
        // The walk begins at an id that stands for no record and leads to the gifts, so one call
        // covers all of them. Ids without ObjectConfig are dropped afterwards.
        foreach (var record in Ways.Reach("", id => id == "" ? gifts : Following(id)).Select(id => content.Find(id, "ObjectConfig")).OfType<Record>())
        {
            // One way off the board is enough: merging, selling, a double tap or being a chest.
            if (!record.Has("MergeConfig") && record.Text("ObjectConfig.sellCostCurrency") == "" && record.Text("TapActionConfig.doubleTapAction") == ""
                && !record.Names("ObjectTag.tag").Contains("Chest"))
                content.Report(record, "ObjectConfig.sellCostCurrency", "is missing: this comes again and again, and nothing takes it away");
        }

        // Three things can come of an object: what it merges into, what a tap gives and what its
        // generator makes. An id without a record ends the walk there.
        IEnumerable<string> Following(string id) => content.Records.TryGetValue(id, out var record)
            ? record.Names("MergeConfig.next").Concat(Things(content, record.Text("TapActionConfig.tapAction"))).Concat(Things(content, record.Text("GeneratorConfig.action")))
            : [];
    }

    /// <summary>What an action may put on the board.</summary>
    private static IEnumerable<string> Things(Content content, string action) =>
        ActionRules.Effects(content, action).SelectMany(static effect => effect.Names("ActionConfig.actionData.objects"));

    /// <summary>
    /// Objects without MergeConfig are left alone here: they are last steps or never merge.
    /// </summary>
    private static void CheckMerge(Content content, Record record)
    {
        if (!record.Has("MergeConfig"))
            return;
        var next = record.Text("MergeConfig.next");
        if (next == "")
            content.Report(record, "MergeConfig.next", "is missing; the last step of a chain has no MergeConfig");
        // What makers give takes a tap for each first step, and taps take energy.
        var (taps, energy) = (Math.Pow(2, record.Number("ObjectChain.level")), record.Names("MergeConfig.actions").Sum(action => TuningRules.Energy(content, action)));
        // A merge at level n uses two things of 2 to the power of n-1 first steps each, so level 3
        // takes 8 taps. If its actions give 8 energy or more, the merge pays for itself. Only
        // things tagged T1 or T2 are measured.
        if (energy >= taps && record.Names("ObjectTag.tag").Intersect(["T1", "T2"]).Any())
            content.Report(record, "MergeConfig.actions", $"each merge pays for {energy:0} taps, but takes {taps}, so nothing has a price any more; give it once, by Discoverable");
        // The step and circle tests need a next object that belongs to a chain; without one they
        // end here.
        if (content.Find(next, "ObjectChain") is not { } following)
            return;
        // The next object has to be in the same chain and exactly one level higher.
        if (following.Text("ObjectChain.id") != record.Text("ObjectChain.id")
            || following.Number("ObjectChain.level") != record.Number("ObjectChain.level") + 1)
            content.Report(record, "MergeConfig.next", $"'{next}' is not the next step of the chain");
        // Follows MergeConfig.next from record to record until it ends or comes back to an id. A
        // result that is not null describes the circle.
        if (Ways.Circle(record.Id, id => content.Find(id, "MergeConfig")?.Names("MergeConfig.next") ?? []) is { } circle)
            content.Report(record, "MergeConfig.next", $"runs in a circle: {circle}");
    }

    private static void CheckTap(Content content, Record record)
    {
        if (!record.Has("TapActionConfig"))
            return;
        if (!record.Has("Tappable"))
            content.Report(record, "TapActionConfig", "needs Tappable");
        if (record.Names("ObjectTag.tag").Contains("OGenerator") && record.Text("ObjectConfig.sellCostCurrency") != "")
            content.Report(record, "ObjectConfig.sellCostCurrency", "whoever sells the last maker of its kind can go on no more");
        // Costs are held against the initial amount of the currency, for energy only. With 100 at
        // the start, a cost of 100 passes and 101 does not. If the currency has no record, the
        // comparison with null is false.
        if (record.Text("TapActionConfig.tapCostCurrency") is { Length: > 0 } currency
            && record.Number("TapActionConfig.tapCost") > content.Find(currency, "CurrencyConfig")?.Number("CurrencyConfig.initialAmount") && currency == "energy")
            content.Report(record, "TapActionConfig.tapCost", "is more energy than a new keeper can hold");
        // Only makers at level 1 that can still merge are held to this; later ones may take more.
        if (record.Names("ObjectTag.tag").Contains("OGenerator") && record.Has("MergeConfig") && record.Number("ObjectChain.level") == 1
            && record.Text("TapActionConfig.tapCostCurrency") == "energy" && record.Number("TapActionConfig.tapCost") > 1)
            content.Report(record, "TapActionConfig.tapCost", "should be 1 for the first maker of a chain, or all energy is gone after a few taps");
        // Both parts are needed, a currency to pay in and the confirmation popup. A missing
        // showConfirmationPopup counts as no popup.
        if (record.Has("TimedChestConfig") && !(record.Text("TapActionConfig.tapCostCurrency") != "" && (bool?)record["TapActionConfig.showConfirmationPopup"] == true))
            content.Report(record, "TapActionConfig", "a timed chest needs a price and the question before it");
        // Charges come back only if both the time and the amount are above 0. Without maxTapCharge
        // there is nothing to refill.
        if (record.Number("TapActionConfig.maxTapCharge") > 0
            && !(record.Number("TapActionConfig.tapChargeDuration") > 0 && record.Number("TapActionConfig.tapChargeAmount") > 0))
            content.Report(record, "TapActionConfig", "its charges never come back");
        // The action itself is examined here and not its effects, because the two flags that
        // remove the chest stand on it.
        var action = content.Find(record.Text("TapActionConfig.tapAction"), "ActionConfig");
        // Either flag is enough to remove the chest. If the action is not found, this test is
        // skipped.
        if (record.Names("ObjectTag.tag").Contains("Chest") && action is not null
            && (bool?)action["ActionConfig.destroy"] != true && (bool?)action["ActionConfig.actionData.destroyActivatorAfterLastAction"] != true)
            content.Report(record, "TapActionConfig.tapAction", "this chest never gets empty");
        // Many tap a thing only to learn what it is.
        if (record.Has("ObjectChain") && ActionRules.Effects(content, record.Text("TapActionConfig.tapAction"))
            .Any(static effect => effect.Text("ActionConfig.actionType").StartsWith("Add", StringComparison.Ordinal)))
            content.Report(record, "TapActionConfig.tapAction", "takes it before anybody has read what it is; make it the doubleTapAction");
        // A bag has no chain: it holds what did not fit, so nobody knows how much.
        foreach (var money in ActionRules.Effects(content, record.Text("TapActionConfig.doubleTapAction"))
            .Where(effect => record.Has("ObjectChain") && effect.Text("ActionConfig.actionType") == "AddCurrency"))
        {
            // The spaces on both sides make the amount a word of its own: for 50, neither '150'
            // nor '50.' counts, so the sentence has to go on after the number.
            if (!record.Text("Info.description").Contains($" {money.Number("ActionConfig.actionData.amount")} ", StringComparison.Ordinal))
                content.Report(record, "Info.description", $"should say that a tap gives {money.Number("ActionConfig.actionData.amount")}");
        }
    }

    private static void CheckGenerator(Content content, Record record)
    {
        if (!record.Has("GeneratorConfig"))
            return;
        // These times are written as text; the invariant culture reads 0.5 the same on every
        // machine.
        if (record.Names("GeneratorConfig.timeToProduceStr").Any(time => double.Parse(time, CultureInfo.InvariantCulture) <= 0))
            content.Report(record, "GeneratorConfig.timeToProduceStr", "should be above 0");
        // Either a capacity or required input is enough of a limit, since a generator that has to
        // be fed stops by itself.
        if (record.Number("GeneratorConfig.actionCapacity") <= 0 && !record.Names("GeneratorConfig.objectInputRequirements").Any())
            content.Report(record, "GeneratorConfig.actionCapacity", "without a limit a month away gives thousands of things");
        // FirstOrDefault gives null when no product is a timed chest, so the pattern fails and
        // nothing is reported. Otherwise the first such chest is named.
        if (Things(content, record.Text("GeneratorConfig.action")).FirstOrDefault(id => content.Records.TryGetValue(id, out var thing) && thing.Has("TimedChestConfig")) is { } chest)
            content.Report(record, "GeneratorConfig.action", $"brings '{chest}' by itself, but only one chest is unlocked at a time");
    }
}
