namespace Quorvel.Pinegrove;

/// <summary>Shows how far the player is on the way to the next level, what it gives, and lets the player take it.</summary>
public sealed class LevelUpPopup : Popup, IAnyPlayerLevelListener, IAnyXpListener
{
    public TextButton levelUpButton;
    public ListController list = null!;
    public Label levelText = null!;
    public Label xpText = null!;
    public Slider bar = null!;

    /// <summary>Invites to take a level that has been earned.</summary>
    public UIShineEffect shine = null!;

    private int shownLevel;

    private static PlayerEntity Player => Contexts.sharedInstance.player.playerDataEntity!;

    public override void Build()
    {
        var frame = Frame("Next Level", new Vector2(940, 1020));
        (bar, xpText) = Kit.Bar(frame.Content, 560, 66);
        bar.Rect.AnchoredPosition = new Vector2(50, 250);
        var star = Kit.Icon(frame.Content, Kit.ObjectSprite("xp_3"), 190);
        star.Rect.AnchoredPosition = new Vector2(-270, 258);
        levelText = Kit.TextAt(star.SceneObject, TextLook.PopupTitle, new Vector2(0, -6), new Vector2(110, 80));
        Kit.TextAt(frame.Content, TextLook.Name, new Vector2(0, 130), new Vector2(700, 70)).Text = "Rewards";
        var rewards = Kit.Box(frame.Content, "Rewards", new Vector2(800, 260));
        rewards.Rect.AnchoredPosition = new Vector2(0, -40);
        rewards.Add<StackLayout>(static stack => stack.Spacing = 24);
        list = rewards.Add<ListController>(static list => list.elementTemplate = UIRewardEntry.Build);
        levelUpButton = Kit.FootButton(frame, ButtonColor.Orange, "Level up!");
        shine = Kit.Shine(levelUpButton);
    }

    /// <summary>Told when the level is paid for, so the experience is what is left for the next one.</summary>
    public void OnAnyPlayerLevel(PlayerEntity entity, int value)
    {
        if (PlayerLevelSystem.CanLevelUp())
            Draw();
        else
            Close();
    }

    /// <summary>Stars that still flew when the player opened this. What a level costs is left to the news of the level.</summary>
    public void OnAnyXp(PlayerEntity entity, int point)
    {
        if (shownLevel == Player.playerLevel.value)
            Draw();
    }

    protected override void OnInitialized()
    {
        levelUpButton.Button.Clicked += static () =>
        {
            Player.isLevelUpCmd = true;
            AnalyticsUtils.SendUIEvent("level_up", nameof(LevelUpPopup));
        };
    }

    protected override void OnBeforeAppear()
    {
        Subscriptions.ListenAll(Player, this);
        Draw();
    }

    private void Draw()
    {
        var (level, points) = (Player.playerLevel.value, Player.xp.point);
        var required = PlayerLevelSystem.GetRequiredXpToLevelUp(level);
        shownLevel = level;
        levelText.Text = $"{level}";
        xpText.Text = $"{points}/{required}";
        bar.Value = MathF.Min(1, (float)points / required);
        var rewards = ActionExtensions.GetActionContent(PlayerLevelSystem.GetLevelUpAction(level));
        list.CreateList<UIRewardEntry>(rewards.Count, (i, entry) => entry.Set(rewards.GetAt(i).Key, rewards.GetAt(i).Value));
        levelUpButton.SetInteractable(PlayerLevelSystem.CanLevelUp(), ButtonColor.Orange);
        shine.SceneObject.SetActive(PlayerLevelSystem.CanLevelUp());
    }
}
