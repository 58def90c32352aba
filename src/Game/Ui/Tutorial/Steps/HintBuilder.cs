namespace Quorvel.Pinegrove;

/// <summary>
/// Puts a hint together: a short sentence that Bram says, what points at the thing, and usually a shade around it. It takes no
/// touches, so the game goes on below.
/// </summary>
public sealed class HintBuilder
{
    private const float CardMargin = 84;

    private static readonly AnimationClip Tapping = new AnimationClip("Tap", 1, loops: true).MoveY("Hand", (0, 0), (0.175f, -12), (0.35f, 0), (1, 0));

    private static readonly AnimationClip Nudge = new AnimationClip("Nudge", 1, loops: true).MoveY("Arrow", (0, 0), (0.25f, 16), (0.5f, 0), (1, 0));

    private static readonly AnimationClip Dragging = new AnimationClip("Drag", 1.6f, loops: true)
        .Scale("Hand", (0, 1.12f), (0.2f, 1), (1, 1), (1.2f, 1.12f), (1.6f, 1.12f))
        .Add("", [(0, 0), (0.2f, 0), (0.4f, 0.16f), (0.8f, 0.84f), (1, 1), (1.6f, 1)], static o => o.Need<DraggingHand>().Way, static (o, way) => o.Need<DraggingHand>().Way = way);

    private readonly SceneObject step;
    private readonly StepHint hint;

    /// <summary>What the hint or one of its others finds.</summary>
    private HintTarget found;

    public HintBuilder(SceneObject step, string text, HintTarget target, bool isRemark)
    {
        (this.step, found) = (step, target);
        var room = Room(step);
        room.Add<CanvasGroup>(static group => group.Alpha = 0);
        var speaker = Kit.Icon(room, Resources.LoadSprite("actors@bram_portrait"), 250, "Speaker");
        var card = Kit.Framed(room, Frame.TextBox, new Vector2(0, text.Contains('\n') ? 226 : 176), "Card");
        card.RaycastTarget = false;
        var words = Kit.Text(card.SceneObject, new TextLook(44, Palette.Title), text);
        words.Rect.Stretch(left: CardMargin, bottom: 34, right: CardMargin, top: 30);
        // No wider than its words, so that it hides little.
        card.Rect.SizeDelta += new Vector2(words.PreferredSize.x + 2 * CardMargin + 4, 0);
        hint = room.Add<StepHint>(hint => (hint.target, hint.card, hint.speaker, hint.isRemark) = (target, card.Rect, speaker.Rect, isRemark));
    }

    /// <summary>What every step stands in: it fades in, fills the window and lets touches through.</summary>
    public static SceneObject Room(SceneObject step, float delay = 0)
    {
        step.Rect.Stretch();
        step.Add<CanvasGroup>(static group => (group.Alpha, group.BlocksRaycasts) = (0, false));
        step.Add<FadeTransition>(fade => (fade.InDelay, fade.InDuration) = (delay, 0.2f));
        step.Add<TutorialTransitionController>();
        step.Add<LetOthersHear>();
        var room = Kit.Box(step, "Room");
        room.Rect.Stretch();
        room.Add<WideWindowScale>();
        return room;
    }

    /// <summary>Another villager says it in Bram's place.</summary>
    public HintBuilder By(string actor)
    {
        hint.speaker.SceneObject.Need<Image>().Sprite = Resources.LoadSprite($"actors@{actor}_portrait");
        return this;
    }

    /// <summary>A hand taps the thing.</summary>
    /// <param name="below">From the thing's middle to the fingertip, as a part of its height.</param>
    public HintBuilder Tap(float below = 0.15f)
    {
        var place = Pointer(Tapping);
        Hand(place);
        hint.pointer = place.Add<TappingHand>(hand => hand.below = below);
        return this;
    }

    /// <summary>An arrow shows the thing, and the text stands beside it.</summary>
    public HintBuilder Point()
    {
        var place = Pointer(Nudge);
        var turned = Kit.Box(place, "Turned");
        Kit.Icon(turned, Kit.UiSprite("arrow-hint"), HintArrow.Size, "Arrow");
        hint.pointer = place.Add<HintArrow>(arrow => arrow.turned = turned.Transform);
        return Near();
    }

    /// <summary>A hand carries the thing to its goal.</summary>
    /// <param name="thing">What rides with the hand.</param>
    public HintBuilder Drag(HintTarget goal, Sprite? thing = null)
    {
        var place = Pointer(Dragging);
        var mark = Kit.Icon(place, "highlight-cell-go", 0);
        mark.PreserveAspect = false;
        var beads = Enumerable.Range(0, 8).Select(_ => Kit.Box(place, "Bead", new Vector2(20, 20))).ToArray();
        foreach (var bead in beads)
            bead.Add<RoundedBox>(static dot => (dot.Color, dot.Radius) = (Color.FromHex("fff7c8"), 10));
        var hand = Kit.Box(place, "Carried");
        if (thing != null)
            Kit.Icon(hand, thing, 170, "Thing").Rect.AnchoredPosition = new Vector2(0, 30);
        Hand(hand);
        hint.goal = goal;
        hint.pointer = place.Add<DraggingHand>(drag =>
        {
            drag.hand = hand.Rect;
            drag.beads = [.. beads.Select(static bead => bead.Rect)];
            drag.goalMark = mark.Rect;
        });
        return this;
    }

    /// <summary>A hand pulls the ground towards what is out of sight. No event tells when somebody has done it, but the view does.</summary>
    public HintBuilder Pull()
    {
        Vector2? start = null;
        hint.isDone = () =>
        {
            Vector2 view = WorldCamera.Main!.Transform.Position;
            return Vector2.Distance(start ??= view, view) > 1;
        };
        return Drag(HintTargets.PullFrom(hint.target));
    }

    /// <summary>The hint comes as often as it finds something, and ends no step of the tutorial.</summary>
    public HintBuilder Always()
    {
        hint.isLasting = true;
        return this;
    }

    /// <summary>Whoever has wasted what the hint speaks of is shown how to get more. The first that finds something speaks.</summary>
    public HintBuilder Else(string text, HintTarget target, Func<HintBuilder, HintBuilder> build)
    {
        var before = found;
        found = () => before() ?? target();
        hint.others.Add(build(new HintBuilder(Kit.Box(step, "Else"), text, () => before() == null ? target() : null, isRemark: false)).Shade().Always().hint);
        return this;
    }

    /// <summary>The text stands beside the thing, not at its usual place below the board.</summary>
    public HintBuilder Near()
    {
        hint.isCardNear = true;
        return this;
    }

    /// <summary>Darkens everything else.</summary>
    /// <param name="surroundings">Stands in the light together with the thing.</param>
    public HintBuilder Shade(HintTarget? surroundings = null)
    {
        var hole = Kit.Box(hint.SceneObject, "Hole");
        hole.SetAsFirstSibling();
        hint.surroundings = surroundings;
        hint.shade = hole.Add<ShadeMaskController>(shade =>
        {
            shade.parent = hint.Rect;
            shade.color = Palette.Curtain.WithAlpha(0.35f);
            shade.radius = 0.03f;
            shade.feather = 0.4f;
        });
        return this;
    }

    /// <summary>For a speaker who speaks of himself: what a tap on him or on his words does.</summary>
    public HintBuilder Answer(Action action)
    {
        step.Need<CanvasGroup>().BlocksRaycasts = true;
        foreach (var part in (Image[])[hint.speaker.SceneObject.Need<Image>(), hint.card.SceneObject.Need<Image>()])
        {
            part.RaycastTarget = true;
            part.SceneObject.Add<Button>().Clicked += action;
        }
        return this;
    }

    /// <summary>Behind the text.</summary>
    private SceneObject Pointer(AnimationClip clip)
    {
        var place = Kit.Box(hint.SceneObject, "Pointer");
        place.SetAsFirstSibling();
        place.Add<CanvasGroup>();
        place.Add<AnimationPlayer>(player => (player.Add(clip).StartsWith, player.Unscaled) = (clip.Name, true));
        place.Add<HideOnInput>();
        return place;
    }

    /// <summary>Puts a hand with its fingertip on the middle of the place.</summary>
    private static void Hand(SceneObject place)
    {
        var hand = Kit.Icon(Kit.Box(place, "Fingertip"), Kit.UiSprite("hand-point"), HintPointer.HandSize, "Hand");
        hand.Rect.Parent!.SceneObject.Rect.Size = Vector2.Zero;
        hand.Rect.Pivot = HintPointer.Fingertip;
    }
}
