using System.Collections;
using System.Reflection;
using Hollowmarch.Ecs;
using Hollowmarch.Engine;
using Quorvel.Pinegrove;
using Xunit;

namespace Hollowmarch.Game.Tests;

public sealed class ScreenTests
{
    /// <summary>What a popup is shown with, where it needs more than the default.</summary>
    private static readonly Dictionary<string, Func<PopupProperties>> Samples = new()
    {
        [UIIDs.Popups.CHAIN_INFO] = static () => new ChainInfoPopupProperties { chainId = "Firewood" },
        [UIIDs.Popups.DIALOGUE] = static () => new DialoguePopupProperties { dialogueId = "Dialogues/talk_tea_2" },
        [UIIDs.Popups.GAME_EVENT] = static () => new GameEventPopupProperties { eventId = LanternNight.Id },
        [UIIDs.Popups.BUY_GAME_EVENT_REWARDS] = static () => new BuyGameEventRewardsPopupProperties { eventId = LanternNight.Id },
        [UIIDs.Popups.GENERIC] = static () => new GenericPopupProperties { title = "Hello", description = "A message", showCloseButton = true },
        [UIIDs.Popups.OUT_OF_TAP] = static () => new OutOfTapPopupProperties { entity = Create("tree_3", static tree => tree.AddTapCounter(4, 0)) },
        [UIIDs.Popups.GENERATOR] = static () => new GeneratorPopupProperties { entity = Create("campfire_1") },
        [UIIDs.Popups.FINISH_GENERATOR] = static () => new FinishGeneratorPopupProperties { entity = Create("campfire_1", static fire => fire.AddGenerating(600, 0)) },
        [UIIDs.Popups.CHEST_OPENING] = static () => new ChestOpeningPopupProperties { entity = Create("energy_chest_1") },
        [UIIDs.Popups.PREMIUM_LAND] = static () => new PremiumLandPopupProperties { iapConfigId = "land_willow_isle" },
        [UIIDs.Popups.TIMED_CHEST] = static () => new TimedChestPopupProperties { entity = Create("chest_1", static chest => chest.AddChestTimer(0, 10)) },
        [UIIDs.Popups.TIMED_CHEST_UNLOCK] = static () => new TimedChestUnlockPopupProperties { entity = Create("chest_1") },
        [UIIDs.Popups.SPLIT_OBJECT] = static () => new SplitObjectPopupProperties { objectUid = Create("firewood_4").uniqueId.id },
        [UIIDs.Popups.UNLOCK_DUPE] = static () => new UnlockDupePopupProperties
        {
            objectUid = Create("bubble_1", static bubble => bubble.AddDuplicateObject("firewood_4", 10, "gem")).uniqueId.id,
        },
    };

    private static UIManager Ui => UIManager.Instance!;

    /// <summary>Entries of lists are made only when there is something to show, so this makes one of each.</summary>
    [Fact]
    public void Neither_screens_nor_the_board_have_forgotten_one_of_their_parts()
    {
        using var game = new GameDriver();
        var known = new NullabilityInfoContext();
        foreach (var list in Ui.SceneObject.GetAllInChildren<ListController>(includeInactive: true))
            list.elementTemplate(SceneObject.InCanvas("Element", list.SceneObject, active: false));
        foreach (var list in Ui.SceneObject.GetAllInChildren<UIMultiListController>(includeInactive: true))
        {
            foreach (var template in list.templates)
                template(SceneObject.InCanvas("Element", list.SceneObject, active: false));
        }

        var all = Scene.Current.RootObjects.SelectMany(static root => root.GetAllInChildren<Behaviour>(includeInactive: true));
        Assert.Empty(all.SelectMany(Forgotten).Distinct());

        IEnumerable<string> Forgotten(Behaviour behaviour) =>
            from field in behaviour.GetType().GetFields()
            where typeof(Behaviour).IsAssignableFrom(field.FieldType) || field.FieldType == typeof(SceneObject)
            where known.Create(field).ReadState == NullabilityState.NotNull && field.GetValue(behaviour) == null
            select $"{behaviour.GetType().Name}.{field.Name}";
    }

    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    [InlineData(3)]
    public void Whatever_opens_and_closes_the_head_up_display_is_complete_in_the_end(int seed)
    {
        using var game = new GameDriver();
        game.Run(1);
        var before = Ui.GetActivePanels();
        var random = new Random(seed);
        var popups = Ui.GetPopups();
        var waiting = new Queue<string>(popups.OrderBy(_ => random.Next()));

        for (var i = 0; i < 150; i++)
        {
            switch (random.Next(8))
            {
                case < 4:
                    Show(waiting.TryDequeue(out var next) ? next : popups[random.Next(popups.Count)], random);
                    break;
                case < 6 when Ui.GetActivePopups() is { Count: > 0 } open:
                    Ui.HidePopup(open[random.Next(open.Count)]);
                    break;
                case 6:
                    game.Host.Resize(random.Next(300, 1400), random.Next(300, 1400));
                    break;
                case 7 when random.Next(4) == 0:
                    Ui.HideAllPopups();
                    break;
            }
            game.Run(random.Next(3) * 0.15f);
        }
        Ui.HideAllPopups();
        game.Run(1);

        Assert.Empty(waiting);
        Assert.False(Ui.HasActivePopup);
        Assert.Empty(Ui.GetActivePopups());
        Assert.Equal(before.OrderBy(static panel => panel.Key), Ui.GetActivePanels().OrderBy(static panel => panel.Key));
        Assert.All(before.Keys, panel => Assert.True(Ui.IsActive(panel), panel));
        Assert.Empty(ListenersAtRest());
        Assert.Empty(game.Faults);
    }

    [Fact]
    public void A_popup_that_is_called_back_on_its_way_out_is_complete()
    {
        using var game = new GameDriver();
        game.Run(1);
        Assert.All(Ui.GetPopups(), id =>
        {
            var properties = PropertiesFor(id);
            var first = Look(id, properties);
            Ui.HidePopup(id);
            game.Step();
            game.Step();
            Assert.Equal(first, Look(id, properties));
            Assert.Equal(first, Look(id, properties));
            Ui.HideAllPopups();
            game.Run(1);
        });

        int Look(string id, PopupProperties properties)
        {
            Ui.ShowPopup(id, properties);
            game.Run(0.8f);
            return Ui.popupLayer.GetPopups()[id].SceneObject.GetAllInChildren<Graphic>().Count(static part => IsSeen(part.SceneObject));
        }

        static bool IsSeen(SceneObject part) => part.Transform.LocalScale.x != 0 && part.Get<CanvasGroup>() is not { Alpha: 0 }
            && (part.Parent == null || IsSeen(part.Parent));
    }

    [Fact]
    public void A_panel_that_turns_back_on_its_way_in_hears_no_more_than_any_hidden_one()
    {
        using var game = new GameDriver();
        game.Run(1);
        Ui.HidePanel(UIIDs.Panels.CAMP);
        game.Run(1);
        var listeners = ListenersAtRest().ToArray();

        Ui.ShowPanel(UIIDs.Panels.CAMP);
        game.Step();
        Ui.HidePanel(UIIDs.Panels.CAMP);
        game.Run(1);

        Assert.Equal(listeners, ListenersAtRest());
    }

    private static GameEntity Create(string id, Action<GameEntity>? prepare = null)
    {
        var entity = GameDriver.Put(id);
        prepare?.Invoke(entity);
        return entity;
    }

    private static PopupProperties PropertiesFor(string id) => Samples.TryGetValue(id, out var sample) ? sample()
        : (PopupProperties)Activator.CreateInstance(Ui.popupLayer.GetPopups()[id].GetPropertiesType())!;

    private static void Show(string id, Random random)
    {
        var properties = PropertiesFor(id);
        if (random.Next(2) == 0)
        {
            string[] panels = [UIIDs.Panels.CAMP, UIIDs.Panels.TASKS, UIIDs.Panels.SELECTED_OBJECT];
            properties.panelData = new PopupPanelData
            {
                overridePanels = true,
                panels = [new PopupPanels { priority = (PanelPriority)random.Next(1, 3), panels = [panels[random.Next(3)]] }],
            };
        }
        Ui.ShowPopup(id, properties);
    }

    /// <summary>Parts of hidden screens that still hear of entities.</summary>
    private static IEnumerable<string> ListenersAtRest() =>
        from entity in GameDriver.Contexts.game.GetEntities().Concat<Entity>(GameDriver.Contexts.player.GetEntities()).Concat(GameDriver.Contexts.quest.GetEntities())
        from index in entity.GetComponentIndices()
        let component = entity.GetComponent(index)
        where component.GetType().BaseType is { IsGenericType: true } kind && kind.GetGenericTypeDefinition() == typeof(ListenerComponent<>)
        from listener in ((IEnumerable)component.GetType().GetField("value")!.GetValue(component)!).OfType<Behaviour>()
        where listener.SceneObject.GetInParents<IScreen>() is { SceneObject.ActiveInHierarchy: false }
        select $"{listener.SceneObject}: {component.GetType().Name}";

    [Fact]
    public void A_press_is_seen_and_its_release_answers_the_message()
    {
        using var game = new GameDriver();
        var (answers, closings) = (0, 0);
        Ui.ShowPopup(UIIDs.Popups.GENERIC, new GenericPopupProperties
        {
            buttons = [new ButtonData("Yes", ButtonColor.Orange, () => answers++)],
            onClose = () => closings++,
        });
        game.Run(0.7f);
        var button = Ui.SceneObject.GetInChildren<GenericButton>()!.button;
        var place = button.Rect.LocalToScreen(Vector2.Zero);

        game.Host.Touch(0, place);
        game.Step();
        game.Step();
        Assert.True(button.Transform.LocalScale.x < 1);
        game.Host.Release(0, place);
        game.Run(0.5f);
        Assert.Equal(1, button.Transform.LocalScale.x);

        // A message that offers no close button still has one when there is no other way out, and not otherwise.
        Assert.False(Ui.popupLayer.Top!.CloseButton!.IsActive);
        Ui.HideAllPopups();
        game.Run(0.5f);
        Assert.Equal((1, 1), (answers, closings));
        Ui.ShowPopup(UIIDs.Popups.GENERIC);
        Assert.True(Ui.popupLayer.Top.CloseButton.IsActive);
    }

    [Theory]
    [InlineData(1)]
    [InlineData(3)]
    [InlineData(5)]
    public void All_buttons_of_a_message_stand_within_its_frame(int count)
    {
        using var game = new GameDriver();
        Ui.ShowPopup(UIIDs.Popups.GENERIC, new GenericPopupProperties
        {
            title = "Choose",
            description = "What shall we cook?",
            buttons = [.. Enumerable.Range(1, count).Select(static i => new ButtonData($"Soup {i}", ButtonColor.Orange, null))],
        });
        game.Run(0.5f);

        var popup = Ui.SceneObject.GetInChildren<GenericPopup>()!;
        var frame = popup.containerRectTransform;
        Assert.All(popup.buttonListController.GetElements(), element =>
        {
            foreach (var corner in (Vector2[])[element.Rect.Rect.Min, element.Rect.Rect.Max])
                Assert.True(frame.Rect.Contains(frame.ScreenToLocal(element.Rect.LocalToScreen(corner))));
        });
    }

    /// <summary>Quick taps must not close what has just opened, and a question without a cross waits for its answer.</summary>
    [Theory]
    [InlineData(1125, 2436)]
    [InlineData(1600, 900)]
    public void A_press_beside_a_popup_closes_it_when_it_has_been_seen(int width, int height)
    {
        using var game = new GameDriver(width: width, height: height);
        game.Run(1);
        var beside = new Vector2(Screen.Size.x - 20, 20);
        Assert.All(Ui.GetPopups(), id =>
        {
            game.Touch(beside);
            Ui.ShowPopup(id, PropertiesFor(id));
            game.Run(0.4f);
            if (Ui.popupLayer.Top!.CloseButton is not { IsActive: var hasCross })
                hasCross = false;
            for (var i = 0; i < 2; i++)
            {
                if (id is not (UIIDs.Popups.DIALOGUE or UIIDs.Popups.CONVERSATION_REWARD)) // there each tap leads on, wherever it is
                    game.Touch(beside);
                Assert.True(Ui.IsOpen(id));
                game.Run(0.4f);
            }
            game.Run(0.3f);
            if (hasCross)
                game.Touch(beside);
            Assert.NotEqual(hasCross, Ui.IsOpen(id));
            Ui.HideAllPopups();
            game.Run(0.5f);
        });
    }

    /// <summary>Whoever has opened it by mistake wants it gone at once, and presses again and again.</summary>
    [Fact]
    public void An_impatient_hand_closes_a_popup_after_a_second()
    {
        using var game = new GameDriver();
        game.Touch(new Vector2(20, 20));
        Ui.ShowPopup(UIIDs.Popups.SETTINGS);
        for (var presses = 0; presses < 5; presses++)
        {
            game.Run(0.3f);
            game.Touch(new Vector2(20, 20));
        }
        Assert.False(Ui.IsOpen(UIIDs.Popups.SETTINGS));
    }

    /// <summary>Only where a hand has just pressed something is kept for a moment.</summary>
    [Fact]
    public void What_leaves_lets_presses_through_at_once()
    {
        using var game = new GameDriver();
        game.Run(1);
        Assert.All(Ui.GetPopups(), id =>
        {
            Ui.ShowPopup(id, PropertiesFor(id));
            game.Run(1.5f);
            var place = Screen.Size / 2;
            game.Touch(new Vector2(1, 1));
            Ui.HidePopup(id);
            game.Step();
            Assert.False(ScreenRay.Hits(place));
            game.Run(1);
        });
    }

    [Fact]
    public void Escape_closes_the_message_on_top_and_nothing_below_it()
    {
        using var game = new GameDriver();
        Ui.ShowPopup(UIIDs.Popups.SHOP);
        GenericPopup.ShowGenericPopup("Hello", "A message", "OK");
        game.Run(1);

        game.Host.Key(Key.Escape);
        game.Run(1);

        Assert.Equal([UIIDs.Popups.SHOP], Ui.GetActivePopups());
        Assert.Empty(game.Faults);
    }

    /// <summary>The chest of a reward hides the message that came after it.</summary>
    [Fact]
    public void Escape_leaves_alone_what_lies_behind_a_chest()
    {
        using var game = new GameDriver();
        Ui.ShowPopup(UIIDs.Popups.CONVERSATION_REWARD);
        GenericPopup.ShowGenericPopup("Hello", "A message", "OK");
        game.Run(1);
        game.Host.Key(Key.Escape);
        game.Run(1);
        Assert.True(Ui.IsOpen(UIIDs.Popups.GENERIC));
    }

    [Fact]
    public void One_press_of_Escape_does_one_thing()
    {
        using var game = new GameDriver();
        Ui.ShowPopup(UIIDs.Popups.SETTINGS);
        game.Run(1);
        game.Press("Privacy");
        game.RunUntil(static () => PrivacyShade.Current != null);
        game.Run(0.7f);
        game.Press("SHOW MY DATA");
        game.RunUntil(static () => PrivacyShade.Current?.SceneObject.GetInChildren<TextField>() != null);
        PrivacyShade.Current!.SceneObject.GetInChildren<TextField>()!.Focus();
        game.Step();
        (bool isWriting, bool hasDialog, bool hasPopup)[] expected = [(false, true, true), (false, false, true), (false, false, false)];
        Assert.All(expected, state =>
        {
            game.Host.Key(Key.Escape);
            game.Run(1);
            Assert.Equal(state, (Selectable.Selected is TextField, PrivacyShade.Current != null, Ui.HasActivePopup));
        });
    }
}
