namespace Quorvel.Pinegrove;

public sealed partial class ConversationRewardPopup
{
    private const float BoxSize = 430;
    private const float BoxHeight = -330;
    private const float StumpSize = 560;

    /// <summary>Seconds in which the chest makes way for the board.</summary>
    private const float LeaveTime = 0.25f;

    public override void Build()
    {
        // The rewards are on their way already. The night hides the board, the counters and what flies to them, so the chest comes first.
        // Then its lanterns are lit: a picture of that size is not there from one frame to the next.
        (darkenBackground, defaultPriority) = (true, PopupPriority.Priority);
        SceneObject.Add<FadeTransition>(static fade => (fade.InDuration, fade.OutDuration) = (0.02f, Motion.WayOut));
        night = Kit.Curtain(SceneObject);
        night.Color = Color.FromHex("1e2140");
        button = night.SceneObject.Add<Button>();
        var place = Kit.Box(SceneObject, "Clearing");
        DialogueTemplates.BuildPlace(place, "scenes@gift-clearing");
        (clearing, fireflies) = (place.Need<CanvasGroup>(), place.Need<DriftingLights>());

        var stage = Kit.Box(SceneObject, "Stage", new Vector2(1080, 1440));
        // Chest, prompt and rewards are together in the middle, clear of the shelf.
        stage.Rect.AnchoredPosition = new Vector2(0, 180);
        SceneObject.Add<WideWindowScale>(scale => scale.Body = stage.Rect);
        stump = Kit.Icon(stage, "gift-stump", StumpSize);
        stump.Rect.AnchoredPosition = new Vector2(0, BoxHeight - BoxSize * 0.5f);
        var chest = Kit.Box(stage, "Chest", new Vector2(BoxSize, BoxSize));
        chest.Rect.AnchoredPosition = new Vector2(0, BoxHeight);
        var light = Kit.Icon(chest, "glow-soft", BoxSize * 3.2f);
        light.Color = Palette.Glow.WithAlpha(0.35f);
        var glow = Kit.Icon(chest, "ray-burst", BoxSize * 2.4f);
        glow.SceneObject.Name = "Rays";
        glow.Alpha = 0;
        closedBox = Kit.Icon(chest, (Sprite?)null, BoxSize, "Closed");
        openBox = Kit.Icon(chest, (Sprite?)null, BoxSize, "Open");
        var open = openBox.SceneObject;
        open.SetActive(false);
        Kit.Sound(open, Constants.Audio.Clip.CHEST_OPENED_3);
        Kit.Sound(chest, Constants.Audio.Clip.DAILY_QUEST_COMPLETED);
        confetti = Kit.Box(chest, "Confetti").Add<Confetti>();
        box = chest.Add<AnimationPlayer>(static player => player.Add(Intro()).Add(Idle()).Add(Opening()).Add(Leaving()));

        var rewards = Kit.Box(stage, "Rewards", new Vector2(1080, 260));
        rewards.Rect.AnchoredPosition = new Vector2(0, 190);
        // Five lie side by side, and a live event pays nine.
        rewards.Add<FlowLayout>(static lines =>
        {
            lines.Spacing = new Vector2(12, 12);
            lines.Align = TextAlign.Center;
        });
        rewards.Add<FitContent>();
        rewardList = rewards.Add<ListController>(static list => list.elementTemplate = UIConversationRewardEntry.Build);
        var prompt = Kit.Box(stage, "Prompt", new Vector2(800, 90));
        prompt.Rect.AnchoredPosition = new Vector2(0, -680);
        (textCanvasGroup, promptText) = (prompt.Add<CanvasGroup>(), Kit.Text(prompt, TextLook.Prompt));
        Motion.Breathe(prompt);
        prompt.SetActive(false);

        // The middle of the window, where the camp is seen below, or away from here to the one at home.
        collectTarget = Target(new Vector2(0.5f, 0.47f));
        collectCampTarget = Target(new Vector2(0.1f, 1));
        landing = Kit.Icon(SceneObject, "ring-burst", 420);
    }

    private Transform Target(Vector2 anchor)
    {
        var target = Kit.Box(SceneObject, "Target");
        target.Rect.CenterAt(anchor);
        return target.Transform;
    }

    /// <summary>The chest drops and bounces once before it can be opened: whoever has tapped through a talk sees it first.</summary>
    private static AnimationClip Intro() => new AnimationClip("Intro", 0.6f)
        .MoveY("", (0, 1500), (0.14f, BoxHeight), (0.2f, BoxHeight), (0.32f, BoxHeight + 70), (0.43f, BoxHeight), (0.6f, BoxHeight))
        .ScaleY("", (0, 1.1f), (0.14f, 1.1f), (0.19f, 0.8f), (0.26f, 1.07f), (0.43f, 1), (0.47f, 0.87f), (0.54f, 1.03f), (0.6f, 1))
        .ScaleX("", (0, 0.95f), (0.14f, 0.95f), (0.19f, 1.15f), (0.26f, 0.95f), (0.43f, 1), (0.47f, 1.1f), (0.54f, 0.98f), (0.6f, 1))
        .Rotate("", (0, 0))
        .Alpha("Rays", (0, 0))
        .Show("Closed", 0, 2)
        .Show("Open", 2, 3);

    private static AnimationClip Idle() => new AnimationClip("Idle", 1.6f, loops: true)
        .Rotate("", (0, 0), (1, 0), (1.1f, 5), (1.2f, -5), (1.3f, 4), (1.4f, -2), (1.5f, 0))
        .ScaleY("", (0, 1), (0.5f, 0.97f), (1, 1));

    private static AnimationClip Opening() => new AnimationClip("Open", 0.45f)
        .Rotate("", (0, 0))
        .ScaleY("", (0, 1), (0.08f, 0.78f), (0.18f, 1.16f), (0.3f, 0.97f), (0.4f, 1))
        .ScaleX("", (0, 1), (0.08f, 1.14f), (0.18f, 0.94f), (0.3f, 1.02f), (0.4f, 1))
        .Alpha("Rays", (0.08f, 0), (0.25f, 0.8f))
        .Show("Closed", 0, 0.12f)
        .Show("Open", 0.12f, 1);

    /// <summary>The chest sinks down to its foot, which stays where it stands.</summary>
    private static AnimationClip Leaving() => new AnimationClip("Leave", LeaveTime)
        .MoveY("", (0, BoxHeight), (0.06f, BoxHeight - BoxSize * 0.1f), (LeaveTime, BoxHeight - BoxSize * 0.4f))
        .ScaleY("", (0, 1), (0.06f, 0.8f), (LeaveTime, 0))
        .ScaleX("", (0, 1), (0.06f, 1.12f), (LeaveTime, 0))
        .Alpha("Rays", (0, 0.8f), (LeaveTime, 0));
}
