namespace Quorvel.Pinegrove;

/// <summary>One reward in a list: its picture, name and number.</summary>
public sealed class UIRewardEntry : Behaviour, IListElement
{
    private const float PictureHeight = 42;

    public ObjectPreview objectPreview = null!;
    public Image image = null!;
    public Label text = null!;

    /// <summary>Holds the picture, which can fly away.</summary>
    public SceneObject previewContainer = null!;
    public float tweenDuration = 0.5f;

    public override void Build()
    {
        Rect.SizeDelta = new Vector2(212, 290);
        Rect.Pivot = new Vector2(0.5f, 0.5f + PictureHeight / Rect.SizeDelta.y); // the picture rests there
        var slot = Kit.Slot(SceneObject, 200);
        slot.Rect.AnchoredPosition = new Vector2(0, PictureHeight);
        previewContainer = Kit.Box(SceneObject, "Container", new Vector2(170, 170));
        previewContainer.Add<LayoutElement>(static element => element.Ignore = true);
        (objectPreview, image) = Kit.RecordPicture(previewContainer, 160);
        text = Kit.TextAt(SceneObject, TextLook.Body with { Size = 36 }, new Vector2(0, -106), new Vector2(210, 84));
    }

    public void Set(string id, double amount)
    {
        BringBack();
        RecordPicture.Show(id, objectPreview, image);
        var name = ConfigManager.GetConfigEntity(id) is { hasInfo: true } record ? record.info.name : "";
        text.Text = amount > 1 ? $"{name} x{(int)amount}" : name;
    }

    /// <summary>Lets the picture fly to a place below another object.</summary>
    public IEnumerator<Wait?> MoveTo(SceneObject parent, Vector2 target)
    {
        previewContainer.SetParent(parent, keepPlace: true);
        var start = previewContainer.Transform.LocalPosition;
        for (var elapsed = 0f; elapsed < tweenDuration;)
        {
            yield return null;
            elapsed = MathF.Min(elapsed + Time.DeltaTime, tweenDuration);
            previewContainer.Transform.LocalPosition = Easing.Vector3Tween(start, target, elapsed, tweenDuration, Easing.Functions.Linear);
        }
        previewContainer.SetActive(false);
    }

    public void Pooled() => BringBack();

    private void BringBack()
    {
        previewContainer.SetActive(true);
        previewContainer.SetParent(SceneObject);
        previewContainer.Transform.LocalPosition = Vector3.Zero;
    }
}
