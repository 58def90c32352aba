namespace Quorvel.Pinegrove;

/// <summary>Holds the place of a popup that does not exist yet: a villager says what is still missing.</summary>
public sealed class PromisePopup : Popup
{
    private const float FaceSize = 270;

    public string title = "";
    public string villager = "";
    public string words = "";

    public override void Build()
    {
        var frame = Frame(title, new Vector2(920, 530));
        var place = Kit.Box(frame.Content, "Villager");
        place.Rect.PlaceAt(new Vector2(0, 0.5f), new Vector2(FaceSize, FaceSize), new Vector2(0, 14));
        Kit.Portrait(place, Resources.LoadSprite($"actors@{villager}_portrait"), FaceSize);
        Kit.Text(frame.Content, TextLook.Body with { Size = 38 }, words, TextAlign.Left).Rect.Stretch(left: FaceSize + 36, bottom: 26);
    }

    /// <summary>Whoever waits for a talk to end need not wait for its own screen.</summary>
    protected override void OnBeforeDisappear() => (Properties as DialoguePopupProperties)?.onFinished?.Invoke();
}
