namespace Quorvel.Pinegrove;

/// <summary>One of the cards of the daily bonus. It lies face down until one of them has been picked.</summary>
public sealed partial class UIDailyBonusCard : Behaviour
{
    /// <summary>So much later than the picked card the others turn over.</summary>
    private const float OthersDelay = 0.5f;

    private int index;
    private bool isOpen;

    public Button button = null!;
    public Image image = null!;
    public ObjectPreview objectPreview = null!;
    public Label text = null!;
    public SceneObject coverQuestionMarkBlue = null!;
    public SceneObject coverQuestionMarkOrange = null!;

    /// <summary>The light around the picked card.</summary>
    public SceneObject selectedBg = null!;
    public SceneObject selectedLine = null!;
    public AnimationPlayer anim = null!;
    public string idleAnimationClipName = "Idle";
    public string normalAnimationClipName = "Turn";
    public string selectedAnimationClipName = "Turn and grow";

    /// <summary>The cards begin to move within that time, so that they do not move in step.</summary>
    public float idleAnimationWaitDuration = IdleLength;

    /// <summary>Something for the board, which waits there for its place.</summary>
    public bool IsThing => objectPreview.SceneObject.ActiveSelf;

    private static PlayerEntity Player => Contexts.sharedInstance.player.playerDataEntity!;

    public void Set(int index, string id)
    {
        this.index = index;
        isOpen = false;
        var record = ConfigManager.GetConfigEntity(id)!;
        var reward = record.dailyBonusRewardConfig;
        text.Text = record.info.name;
        var isSprite = !string.IsNullOrEmpty(reward.imageSprite);
        var isObject = !isSprite && !string.IsNullOrEmpty(reward.imageObject);
        image.SceneObject.SetActive(isSprite);
        objectPreview.SceneObject.SetActive(isObject);
        if (isSprite)
            image.Sprite = SpriteManager.GetSprite(reward.imageSprite);
        if (isObject)
            objectPreview.SetObjectId(reward.imageObject!);

        coverQuestionMarkBlue.SetActive(index % 2 == 1);
        coverQuestionMarkOrange.SetActive(index % 2 == 0);
        ShowPicked(false);
        anim.StartsWith = idleAnimationClipName;
        anim.Pose(idleAnimationClipName);
        anim.SetTime(idleAnimationClipName, Random.Shared.NextSingle() * idleAnimationWaitDuration);
    }

    /// <summary>Turns the card over.</summary>
    public void Open(bool isSelected)
    {
        isOpen = true;
        StartRoutine(Turn(isSelected));
    }

    protected override void OnAwake() => button.Clicked += Pick;

    private void Pick()
    {
        // Two fingers may pick two cards in one frame.
        if (!isOpen && !Player.hasSelectDailyBonus)
            Player.AddSelectDailyBonus(index, Rect.Position);
    }

    private IEnumerator<Wait?> Turn(bool isPicked)
    {
        anim.StartsWith = null;
        if (!isPicked)
            yield return Wait.Seconds(OthersDelay);
        ShowPicked(isPicked);
        if (isPicked)
            SceneObject.SetAsLastSibling();
        anim.Play(isPicked ? selectedAnimationClipName : normalAnimationClipName);
        AppServices.Audio.PlayEffect(Constants.Audio.Clip.OBJECT_PICKED_UP);
        if (!isPicked)
            yield break;
        yield return Wait.Seconds(TurnLength);
        AppServices.Audio.PlayEffect(Constants.Audio.Clip.DAILY_QUEST_COMPLETED);
    }

    private void ShowPicked(bool isPicked)
    {
        selectedBg.SetActive(isPicked);
        selectedLine.SetActive(isPicked);
    }
}
