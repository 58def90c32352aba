namespace Quorvel.Pinegrove;

/// <summary>
/// What the player sees of each step: a short sentence on a card, a pointer, and usually a shade around the thing. It
/// takes no touches, so the game goes on below; only who says "Tap me" does.
/// </summary>
public static class StepTemplates
{
    public const float ArrowSize = 180;

    private const float HandSize = 250;
    private const float WidestCard = 1005;
    private const float CardMargin = 84;

    /// <summary>Seconds.</summary>
    private const double TimeForGift = 15;

    /// <summary>Where the hand's picture has its fingertip, from the lower left corner.</summary>
    private static readonly Vector2 Fingertip = new(29f / 128, 1 - 13f / 128);

    /// <summary>From where each land of the camp is in sight, in the order of their numbers.</summary>
    private static readonly Vector2[] Lands =
    [
        new(0, -3.4f), new(-4.2f, -3.4f), new(-4.2f, -3.4f), new(-4.2f, -3.4f), new(0, -0.9f), new(1.5f, -3.4f), new(4.2f, -3.4f),
        new(7.7f, -3.4f), new(7.7f, -3.4f), new(6.9f, -3.4f), new(-10, -3.4f), new(-10, -3.4f), new(-1.9f, 1.6f), new(-0.6f, 4.1f),
    ];

    /// <summary>The hand stays at the lower edge of mist, whose price it must not hide.</summary>
    private const float PriceIsAbove = 0.5f;

    /// <summary>The sign over a fire.</summary>
    private const float SignIsAbove = -0.2f;

    /// <summary>The same for the button that asks before the mist is bought, which reaches lower.</summary>
    private const float QuestionIsAbove = 0.78f;

    private static readonly AnimationClip Tap = new AnimationClip("Tap", 1, loops: true).MoveY("Hand", (0, 0), (0.175f, -12), (0.35f, 0), (1, 0));

    private static readonly AnimationClip Nudge = new AnimationClip("Nudge", 1, loops: true).MoveY("Arrow", (0, 0), (0.25f, 16), (0.5f, 0), (1, 0));

    private static readonly AnimationClip Drag = new AnimationClip("Drag", 1.6f, loops: true)
        .Scale("Hand", (0, 1.12f), (0.2f, 1), (1, 1), (1.2f, 1.12f), (1.6f, 1.12f))
        .Add("", [(0, 0), (0.2f, 0), (0.4f, 0.16f), (0.8f, 0.84f), (1, 1), (1.6f, 1)], static o => o.Need<DraggingHand>().Way, static (o, way) => o.Need<DraggingHand>().Way = way);

    public static void Register()
    {
        var (twig, otherTwig) = (HintTargets.FirstOfPair("firewood_1"), HintTargets.SecondOfPair("firewood_1"));
        var stump = HintTargets.Object("stump_1");
        var waiting = HintTargets.On<CampPanel>(static panel => panel.incomingItemsButton is { Interactable: true, SceneObject: var button } ? button : null);
        var storage = HintTargets.On<CampPanel>(static panel => panel.storageButton);

        Register("merge_1", "Drag one twig onto the other.", twig, (step, hint) =>
        {
            hint.goal = otherTwig;
            hint.pointer = DraggingHand(hint.SceneObject, Kit.ObjectSprite("firewood_1"));
            Shade(hint);
        });
        Register("deliver_1", "Just what I wanted! Press \"Give\".", HintTargets.On<TasksPanel>(static panel => panel.ReadyTask), static (step, hint) =>
        {
            PointAt(step, hint);
            hint.surroundings = HintTargets.On<TasksPanel>(static panel => panel.ReadyCard);
            Shade(hint);
        });
        Register("deliver_2", "I have something to tell you. Tap me.", HintTargets.On<TasksPanel>(static panel => panel.WaitingVillager), static (step, hint) =>
        {
            PointAt(step, hint);
            hint.onSpeakerTapped = static () => UIManager.Instance!.SceneObject.GetInChildren<TasksPanel>()!.WaitingVillager?.Need<Button>().Click();
        });
        Register("stump_tap_1", "Tap the stump. See what it gives.", stump, static (step, hint) =>
        {
            hint.pointer = TappingHand(hint.SceneObject, Tap);
            Shade(hint);
        });
        // The hand lies to the right of what it taps, and below the star itself is the first villager.
        Register("level_1", "Your star is ready. Tap it.", HintTargets.On<CurrencyPanel>(static panel => PlayerLevelSystem.CanLevelUp() ? panel.xpBar.slider!.SceneObject : null), static (_, hint) =>
        {
            hint.surroundings = HintTargets.On<CurrencyPanel>(static panel => panel.levelObject);
            (hint.pointer, hint.isCardNear) = (TappingHand(hint.SceneObject, Tap), true);
            Shade(hint);
        });
        Register("level_2", "Tap the button for your gift.", HintTargets.On<LevelUpPopup>(static popup => popup.levelUpButton.Image.SceneObject), static (_, hint) =>
        {
            hint.popup = UIIDs.Popups.LEVEL_UP;
            hint.pointer = TappingHand(hint.SceneObject, Tap);
        });
        Register("waiting_1", "Something waits for you here. Tap it.", waiting, static (step, hint) =>
        {
            PointAt(step, hint);
            hint.canWait = true;
            Shade(hint);
        });
        Register("fog_1", "A few coins clear this mist. Tap it.", AfterGift(HintTargets.Mist()), static (step, hint) =>
        {
            hint.canWait = true;
            hint.pointer = TappingHand(hint.SceneObject, Tap, below: PriceIsAbove);
            Shade(hint);
        });
        Register("fog_2", "Tap it again to lift the mist.", HintTargets.Mist(),
            static (_, hint) => hint.pointer = TappingHand(hint.SceneObject, Tap, below: QuestionIsAbove));
        Register("storage_1", "Need room? Drag a thing to the backpack. Tap it to get things back.", HintTargets.Storable(), (_, hint) =>
        {
            (hint.goal, hint.isRemark, hint.canWait) = (storage, true, true);
            hint.pointer = DraggingHand(hint.SceneObject, null);
        });
        Register("feed_1", "Embers burn wood. Tap their sign.", AfterGift(HintTargets.Generator("campfire_1", "firewood_1", 2)), static (step, hint) =>
        {
            hint.canWait = true;
            hint.pointer = TappingHand(hint.SceneObject, Tap, below: SignIsAbove);
            Shade(hint);
        });
        Remark("orders_1", "The board pays for what you can spare.", HintTargets.On<TasksPanel>(static panel => panel.orderBoardButton.SceneObject));
        // The arrow has room on the event's own card, and beside that is the next button.
        Remark("lantern_1", "Tap the moon. It knows all about Lantern Night.", HintTargets.On<TasksPanel>(static panel => panel.LiveEvent?.Need<UIGameEventEntry>().iconContainer));
        Remark("vault_1", "The hedgehog saves coins for you.", HintTargets.On<TopButtonsPanel>(static panel => panel.goldVaultButton.SceneObject));
        Remark("villagers_1", "The heart tells what we all want.", HintTargets.On<CampPanel>(static panel => panel.socialButton.SceneObject));
        Register("isle_1", "This is Willow Isle. Drag the ground to get here.", HintTargets.LandForSale("land_willow_isle"), static (step, hint) =>
        {
            PointAt(step, hint);
            Glide(step, new Vector2(16.7f, -3.4f));
        });
        for (var i = 0; i < Lands.Length; i++)
        {
            var land = i;
            Templates.Register($"{TutorialPanel.StepsFolder}land_{land + 1}", step => BuildLand(step, land), inCanvas: true);
            Templates.Register($"{TutorialPanel.StepsFolder}land_{land + 1}_gift", static _ => { }, inCanvas: true);
        }
        Register("bubble_tap_1", "A copy, for sale!", HintTargets.Object("bubble_1"), static (step, hint) =>
        {
            PointAt(step, hint);
            (hint.isRemark, hint.canWait) = (true, true);
        });
    }

    /// <summary>Whoever unpacks the gift of a new level is left alone for a while.</summary>
    private static HintTarget AfterGift(HintTarget target)
    {
        var gift = HintTargets.Object("levelup_chest_1");
        double? start = null;
        return () =>
        {
            start = gift() == null ? null : start ?? Time.UnscaledNow;
            return Time.UnscaledNow < start + TimeForGift ? null : target();
        };
    }

    /// <summary>An arrow shows a thing. The hint asks for nothing, so it is gone once it has been read.</summary>
    private static void Remark(string id, string text, HintTarget target) => Register(id, text, target, static (step, hint) =>
    {
        PointAt(step, hint);
        (hint.isRemark, hint.canWait) = (true, true);
    });

    /// <summary>The view is there while the mist lifts, and a ribbon tells its number.</summary>
    private static void BuildLand(SceneObject step, int land)
    {
        step.Rect.Stretch();
        step.Add<CanvasGroup>(static group => (group.Alpha, group.BlocksRaycasts) = (0, false));
        step.Add<FadeTransition>(static fade => (fade.InDelay, fade.InDuration) = (0.5f, 0.2f));
        step.Add<TutorialTransitionController>();
        var room = Kit.Box(step, "Room");
        room.Rect.Stretch();
        room.Add<WideWindowScale>();
        var (ribbon, _) = Kit.Ribbon(room, $"Mist {land + 1} is gone!", 700);
        ribbon.Rect.CenterAt(new Vector2(0.5f, 1), new Vector2(0, Screen.IsWide ? -90 : -Rail.Height - 10));
        Glide(step, Lands[land]);
    }

    /// <summary>A wide window shows more to both sides, so there the view has a shorter way.</summary>
    private static void Glide(SceneObject step, Vector2 place) => step.Add<SetCamera>(view =>
    {
        view.position = Screen.IsWide ? place with { x = place.x < -9 ? -5 : place.x > 12 ? 6.5f : 0 } : place;
        (view.zoom, view.animated, view.duration) = (Constants.Game.ZOOM, true, 0.7f);
    });

    /// <summary>The part of a screen that the hand takes when its fingertip lies there.</summary>
    internal static Rect HandRect(Vector2 fingertip, float scale)
    {
        var size = new Vector2(HandSize, HandSize) * scale;
        var corner = fingertip - Fingertip * size;
        return Rect.FromMinMax(corner, corner + size);
    }

    /// <param name="build">Gives the hint its pointer, and whatever else the step has.</param>
    private static void Register(string id, string text, HintTarget target, Action<SceneObject, StepHint> build) =>
        Templates.Register(TutorialPanel.StepsFolder + id, step => Build(step, text, target, build), inCanvas: true);

    private static void Build(SceneObject step, string text, HintTarget target, Action<SceneObject, StepHint> build)
    {
        step.Rect.Stretch();
        step.Add<CanvasGroup>(static group => (group.Alpha, group.BlocksRaycasts) = (0, false));
        step.Add<FadeTransition>(static fade => fade.InDuration = 0.2f);
        step.Add<TutorialTransitionController>();
        var room = Kit.Box(step, "Room");
        room.Rect.Stretch();
        room.Add<CanvasGroup>(static group => group.Alpha = 0);
        room.Add<WideWindowScale>();
        var hint = room.Add<StepHint>(hint => hint.target = target);
        build(step, hint);
        var speaker = Kit.Icon(room, Resources.LoadSprite("actors@bram_portrait"), 250, "Speaker");
        var card = Kit.Framed(room, Frame.TextBox, new Vector2(WidestCard, 176), "Card");
        card.RaycastTarget = false;
        var words = Kit.Text(card.SceneObject, new TextLook(44, Palette.Title), text);
        words.Rect.Stretch(left: CardMargin, bottom: 34, right: CardMargin, top: 30);
        // No wider than its words, so that it hides little.
        var width = words.PreferredSize.x + 2 * CardMargin + 4;
        card.Rect.SizeDelta = width > WidestCard ? new Vector2(WidestCard, 226) : card.Rect.SizeDelta with { x = width };
        hint.card = card.Rect;
        hint.speaker = speaker.Rect;
        if (hint.onSpeakerTapped == null)
            return;
        step.Need<CanvasGroup>().BlocksRaycasts = true;
        foreach (var part in (Image[])[speaker, card])
        {
            part.RaycastTarget = true;
            part.SceneObject.Add<Button>().Clicked += hint.onSpeakerTapped;
        }
    }

    private static void Shade(StepHint hint)
    {
        var hole = Kit.Box(hint.SceneObject, "Hole");
        hole.SetAsFirstSibling();
        hint.shade = hole.Add<ShadeMaskController>(shade =>
        {
            shade.parent = hint.Rect;
            shade.color = Palette.Curtain.WithAlpha(0.35f);
            shade.radius = 0.03f;
            shade.feather = 0.4f;
        });
    }

    private static HintPointer TappingHand(SceneObject room, AnimationClip clip, float below = 0.15f)
    {
        var place = Pointer(room, clip);
        Hand(place);
        return place.Add<TappingHand>(hand => hand.below = below);
    }

    /// <summary>An arrow shows the thing, and the text stands beside it.</summary>
    private static void PointAt(SceneObject step, StepHint hint)
    {
        var place = Pointer(hint.SceneObject, Nudge);
        var turned = Kit.Box(place, "Turned");
        Kit.Icon(turned, Kit.UiSprite("arrow-hint"), ArrowSize, "Arrow");
        hint.pointer = place.Add<HintArrow>(arrow => arrow.turned = turned.Transform);
        hint.isCardNear = true;
    }

    /// <param name="thing">What rides with the hand.</param>
    private static HintPointer DraggingHand(SceneObject room, Sprite? thing)
    {
        var place = Pointer(room, Drag);
        var mark = Kit.Icon(place, "highlight-cell-go", 0);
        mark.PreserveAspect = false;
        var beads = Enumerable.Range(0, 8).Select(_ => Kit.Box(place, "Bead", new Vector2(20, 20))).ToArray();
        foreach (var bead in beads)
            bead.Add<RoundedBox>(static dot => (dot.Color, dot.Radius) = (Color.FromHex("fff7c8"), 10));
        var hand = Kit.Box(place, "Carried");
        if (thing != null)
            Kit.Icon(hand, thing, 170, "Thing").Rect.AnchoredPosition = new Vector2(0, 30);
        Hand(hand);
        return place.Add<DraggingHand>(drag =>
        {
            drag.hand = hand.Rect;
            drag.beads = [.. beads.Select(static bead => bead.Rect)];
            drag.goalMark = mark.Rect;
        });
    }

    private static SceneObject Pointer(SceneObject room, AnimationClip clip)
    {
        var place = Kit.Box(room, "Pointer");
        place.Add<CanvasGroup>();
        place.Add<AnimationPlayer>(player => (player.Add(clip).StartsWith, player.Unscaled) = (clip.Name, true));
        place.Add<HideOnInput>();
        return place;
    }

    /// <summary>Its fingertip lies on the middle of the place.</summary>
    private static void Hand(SceneObject place)
    {
        var hand = Kit.Icon(Kit.Box(place, "Fingertip"), Kit.UiSprite("hand-point"), HandSize, "Hand");
        hand.Rect.Parent!.SceneObject.Rect.Size = Vector2.Zero;
        hand.Rect.Pivot = Fingertip;
    }
}
