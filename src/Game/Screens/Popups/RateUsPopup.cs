using Quorvel.Framework;

namespace Quorvel.Pinegrove;

/// <summary>Asks after certain talks whether the player likes the game, and leads those who do to its page.</summary>
public sealed class RateUsPopup : Popup
{
    public Button likeButton = null!;
    public Button dislikeButton = null!;

    public override void Build()
    {
        var frame = Frame("A Word from Pip", new Vector2(900, 850));
        frame.Title!.FontSize = 54;
        frame.Visitor(SceneObject, "pip", 320);
        Kit.TextAt(frame.Content, TextLook.Name with { Size = 50 }, new Vector2(0, 270), new Vector2(740, 70)).Text = "Do you like it here?";
        Kit.TextAt(frame.Content, TextLook.Body, new Vector2(0, 172), new Vector2(740, 90)).Text =
            "Then show it to somebody!\nYou can share it! It isn't jam!";
        var glow = Kit.Icon(frame.Content, "glow-soft", 340);
        glow.Color = Palette.Glow.WithAlpha(0.6f);
        glow.Rect.AnchoredPosition = new Vector2(186, -10);
        dislikeButton = Answer(frame.Content, -1, "icon-dislike", ButtonColor.Blue, "Not so much");
        likeButton = Answer(frame.Content, 1, "icon-like", ButtonColor.Green, "I do");
        frame.Content.Find("icon-like")!.Add<PulsatingAnimation>(static beat =>
        {
            beat.playOnEnable = true;
            beat.count = 1;
            beat.curve = new Curve((0, 1), (0.4f, 1), (0.6f, 1.12f), (0.8f, 1));
        });
    }

    protected override void OnInitialized()
    {
        likeButton.Clicked += Like;
        dislikeButton.Clicked += () =>
        {
            Close();
            AnalyticsUtils.SendUIEvent("dislike", nameof(RateUsPopup));
        };
    }

    private static Button Answer(SceneObject parent, int side, string icon, ButtonColor color, string text)
    {
        var picture = Kit.Icon(parent, icon, 190);
        picture.Rect.AnchoredPosition = new Vector2(side * 186, -10);
        picture.RaycastTarget = true;
        var button = Kit.Button(parent, color, text, new Vector2(344, 136));
        button.Image.Rect.AnchoredPosition = new Vector2(side * 186, -250);
        foreach (var part in (Image[])[picture, button.Image])
            part.SceneObject.Add<ButtonRest>(static rest => (rest.whenShown, rest.isUnasked) = (ButtonRest.Answer, true));
        // Many press what they feel in place of its name.
        Kit.Pressable(picture.SceneObject).Clicked += button.Button.Click;
        return button.Button;
    }

    private void Like()
    {
        Close();
        Backend.Current.OpenPage(Constants.Links.STORE_PAGE);
        Player.metrics.data.ratedUs = true;
        AnalyticsUtils.SendUIEvent("like", nameof(RateUsPopup));
    }
}
