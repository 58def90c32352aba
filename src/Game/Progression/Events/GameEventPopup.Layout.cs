using static Quorvel.Pinegrove.GameEventMoment;

namespace Quorvel.Pinegrove;

public sealed partial class GameEventPopup
{
    private static readonly Vector2 Size = new(1020, 1560);

    public override void Build()
    {
        var panel = Frame(Size, windowHeight: 560, closes: true).Panel.SceneObject;
        description = Kit.TextAt(panel, new TextLook(36, Palette.Title), FromTop(730), new Vector2(860, 90));
        rewardProgression = Kit.Box(panel, "Track", new Vector2(722, 56)).Add<UIGameEventRewardProgression>(static track => (track.tierSize, track.lastTierSize) = (116, 142));
        rewardProgression.Rect.AnchoredPosition = FromTop(968) + new Vector2(-3, 0);
        var track = rewardProgression.SceneObject.Add<CanvasGroup>();

        time = Kit.Clock(panel, FromTop(1072), new Vector2(600, 76));
        var clock = time.SceneObject.Parent!;
        var play = Button(panel, ButtonColor.Green, "");
        var notify = Button(panel, ButtonColor.Blue, "Tell me when it starts", "icon-notifications");
        var claim = Button(panel, ButtonColor.Green, "", "icon-gift");
        playButton = play.Button;
        openNotificationsButton = notify.Button;
        claimButton = claim.Button;
        claimText = claim.Label;
        playText = play.Label;
        playButton.SceneObject.Need<QuorvelButton>().clickAudioId = "";
        Motion.Breathe(claim.Button.SceneObject);
        var search = Kit.Icon(panel, "icon-loading", 120);
        search.Rect.AnchoredPosition = FromTop(1114);
        search.SceneObject.Add<LoadingIndicator>();

        state = SceneObject.Add<UIState>(looks => looks.states =
        [
            new(NoConnection, search.SceneObject),
            new(Teaser, clock),
            new(Started, clock, playButton.SceneObject),
            new(StoryEnd, clock),
            new(Ended, claimButton.SceneObject),
        ]);
        state.AddEnterListener(NoConnection, () => track.Alpha = 0.5f);
        state.AddExitListener(NoConnection, () => track.Alpha = 1);
    }

    private static Vector2 FromTop(float y) => new(0, Size.y / 2 - y);

    private static TextButton Button(SceneObject panel, ButtonColor color, string text, string? icon = null)
    {
        var button = Kit.Button(panel, color, text, new Vector2(icon == null ? 480 : 560, 150));
        button.Image.Rect.AnchoredPosition = FromTop(1388);
        if (icon == null)
            return button;
        Kit.Icon(button.Button.SceneObject, icon, 74).Rect.CenterAt(new Vector2(0, 0.5f), new Vector2(70, 10));
        button.Label.Rect.OffsetMin += new Vector2(86, 0);
        return button;
    }
}
