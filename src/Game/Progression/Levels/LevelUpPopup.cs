namespace Quorvel.Pinegrove;

/// <summary>Shows how far the player is on the way to the next level, what it gives, and lets the player take it.</summary>
public sealed class LevelUpPopup : Popup, IAnyPlayerLevelListener
{
    public TextButton levelUpButton;
    public ListController list = null!;
    public Label levelText = null!;
    public Label xpText = null!;
    public Slider bar = null!;

    /// <summary>What the level brings besides its rewards.</summary>
    public Label news = null!;

    /// <summary>Invites to take a level that has been earned.</summary>
    public UIShineEffect shine = null!;

    private Label title = null!;

    /// <summary>Are there while a level can be taken.</summary>
    private SceneObject feast = null!;
    private Confetti confetti = null!;
    private int shownPoints;

    public override void Build()
    {
        var rays = Kit.Icon(SceneObject, "ray-burst", 1900);
        rays.Alpha = 0.4f;
        rays.SceneObject.Add<RotateTransform>(static turn => turn.speed = 8);
        feast = rays.SceneObject;
        var frame = Frame("Next Level", new Vector2(1000, 1060));
        title = frame.Title!;
        (bar, xpText) = Kit.Bar(frame.Content, 580, 70);
        bar.Rect.AnchoredPosition = new Vector2(70, 270);
        var star = Kit.Icon(frame.Content, Kit.ObjectSprite("xp_3"), 230);
        star.Rect.AnchoredPosition = new Vector2(-270, 284);
        levelText = Kit.TextAt(star.SceneObject, TextLook.Outlined(74), new Vector2(0, -7), new Vector2(130, 96));
        news = Kit.TextAt(frame.Content, TextLook.SmallName, new Vector2(0, 104), new Vector2(780, 116));
        news.Balances = true;
        var rewards = Kit.Box(frame.Content, "Rewards", new Vector2(876, 290));
        rewards.Rect.AnchoredPosition = new Vector2(0, -108);
        rewards.Add<StackLayout>(static stack => stack.Spacing = 8);
        list = rewards.Add<ListController>(static list => list.elementTemplate = UIRewardEntry.Build);
        levelUpButton = frame.FootButton(ButtonColor.Orange, "Level up!", width: 860);
        shine = UIShineEffect.Over(levelUpButton);
        confetti = Kit.Box(star.SceneObject, "Confetti").Add<Confetti>();
    }

    /// <summary>Told when the level is paid for, so the experience is what is left for the next one.</summary>
    public void OnAnyPlayerLevel(PlayerEntity entity, int value)
    {
        if (PlayerLevelSystem.CanLevelUp())
            Draw();
        else
            Close();
    }

    /// <summary>Points may have been on their way when the star was tapped.</summary>
    public override void Renew()
    {
        if (Player.xp.point != shownPoints)
            Draw();
    }

    protected override void OnInitialized()
    {
        levelUpButton.Button.Clicked += () =>
        {
            Player.isLevelUpCmd = true;
            AnalyticsUtils.SendUIEvent("level_up", nameof(LevelUpPopup));
        };
    }

    protected override void OnBeforeAppear()
    {
        Subscriptions.ListenAll(Player, this);
        Draw();
        if (PlayerLevelSystem.CanLevelUp())
            confetti.Throw();
    }

    private void Draw()
    {
        var (level, points) = (Player.playerLevel.value, shownPoints = Player.xp.point);
        var required = PlayerLevelSystem.GetRequiredXpToLevelUp(level);
        levelText.Text = $"{level}";
        xpText.Text = $"{points}/{required}";
        bar.Value = MathF.Min(1, (float)points / required);
        news.Text = PlayerLevelSystem.GetNews(level + 1) is { Length: > 0 } words ? words : "Rewards";
        var rewards = ActionExtensions.GetActionContent(PlayerLevelSystem.GetLevelUpAction(level));
        list.CreateList<UIRewardEntry>(rewards.Count, (i, entry) => entry.Set(rewards.GetAt(i).Key, rewards.GetAt(i).Value));

        var isEarned = PlayerLevelSystem.CanLevelUp();
        title.Text = isEarned ? $"On to level {level + 1}!" : "Next Level";
        levelUpButton.SetInteractable(isEarned, ButtonColor.Orange);
        shine.SceneObject.SetActive(isEarned);
        feast.SetActive(isEarned);
    }
}
