namespace Quorvel.Pinegrove;

/// <summary>One kind of object that a task asks for.</summary>
public sealed class UITaskRequirementEntry : Behaviour
{
    private static readonly Curve Pop = new((0, 0), (0.6f, 1.2f), (1, 1));
    private static readonly Curve Nudge = new((0, 1), (0.4f, 1.2f), (0.7f, 0.94f), (1, 1));

    private string id = "";

    public ObjectPreview preview = null!;
    public Label requirementText = null!;

    /// <summary>How many of it "Give" takes, once they are there. On the picture alone it could not be read.</summary>
    public Label amountText = null!;
    public SceneObject amountPlate = null!;
    public SceneObject completedTick = null!;

    /// <summary>Has its place where the tick comes.</summary>
    public SceneObject infoMark = null!;
    public Button infoButton = null!;

    /// <summary>The face of a villager who waits for the same, and what that means.</summary>
    private Image? rival;
    private Label? rivalText;

    public string ID => id;

    /// <summary>Somebody else waits for the same, and shows it.</summary>
    public bool HasRival => rival is { SceneObject.ActiveInHierarchy: true };

    /// <summary>How an entry of that size is built; everything in it keeps its proportions.</summary>
    public static Action<SceneObject> Template(float size) => entry =>
    {
        var slot = Kit.Framed(entry, Frame.Slot with { Scale = size / 97 }, default);
        slot.Rect.Stretch();
        slot.RaycastTarget = false;
        entry.Rect.SizeDelta = new Vector2(size, size);
        var picture = Kit.Preview(entry, size * 0.76f);
        var text = Kit.Text(entry, TextLook.Outlined(MathF.Max(34, size * 0.25f)));
        text.Rect.PlaceAt(new Vector2(0.5f, 0), new Vector2(size * 1.2f, size * 0.42f));
        text.AutoSize = false;
        var plate = Kit.Framed(entry, Frame.Pill with { Scale = size / 160 }, new Vector2(size * 0.54f, size * 0.38f), "Amount");
        plate.RaycastTarget = false;
        plate.Rect.CenterAt(new Vector2(0, 1), new Vector2(0.33f, -0.1f) * size);
        var amount = Kit.Text(plate.SceneObject, TextLook.Number with { Size = size * 0.3f });
        amount.Rect.Stretch(bottom: size * 0.04f);
        amount.AutoSize = false;
        var tick = Kit.Icon(entry, "icon-tick", size * 0.55f);
        tick.Rect.CenterAt(Vector2.One, new Vector2(-size * 0.12f, -size * 0.12f));

        // All of the slot answers; the mark only says so.
        var info = Kit.Box(entry, "Info");
        info.Rect.Stretch();
        info.Add<Image>(static image => image.Color = Color.Clear);
        var mark = Kit.RoundIcon(info, "icon-info", size * 0.36f).Frame;
        mark.Rect.CenterAt(Vector2.One, new Vector2(-size * 0.08f, -size * 0.05f));
        mark.RaycastTarget = true; // it reaches over the corner
        var press = Kit.Pressable(info, moves: mark.SceneObject);
        entry.Add<UITaskRequirementEntry>(row =>
        {
            row.preview = picture;
            row.requirementText = text;
            row.amountPlate = plate.SceneObject;
            row.amountText = amount;
            row.completedTick = tick.SceneObject;
            row.infoMark = mark.SceneObject;
            row.infoButton = press;
            row.PlaceNumber(isAboveButton: false);
        });
    };

    /// <summary>Makes room for a face on the lower edge, beside the number.</summary>
    public void BuildRival()
    {
        var size = Rect.SizeDelta.x;
        rival = Kit.Portrait(SceneObject, null, size * 0.5f);
        FrameOf(rival).Rect.CenterAt(Vector2.Zero, new Vector2(size * 0.16f, 0));
        rivalText = Kit.Text(SceneObject, TextLook.Outlined(size * 0.24f), "too", TextAlign.Left);
        rivalText.AutoSize = false;
        rivalText.Rect.PlaceAt(Vector2.Zero, new Vector2(size * 0.7f, size * 0.42f), new Vector2(size * 0.44f, -size * 0.18f));
    }

    public void ShowRival(Sprite? face)
    {
        if (rival == null)
            return;
        rival.Sprite = face;
        FrameOf(rival).SetActive(face != null);
        requirementText.Rect.AnchoredPosition = requirementText.Rect.AnchoredPosition with { x = face != null ? Rect.SizeDelta.x * 0.21f : 0 };
        rivalText!.SceneObject.SetActive(face != null && completedTick.ActiveSelf);
    }

    public void Set(string id, int requirement, int current)
    {
        this.id = id;
        preview.SetObjectId(id);
        SetInfoButton(true);
        UpdateProgression(requirement, current);
    }

    public void UpdateProgression(int requirement, int current)
    {
        var isThere = current >= requirement;
        completedTick.SetActive(isThere);
        infoMark.SetActive(!isThere);
        requirementText.SceneObject.SetActive(!isThere);
        requirementText.Text = $"{current}/{requirement}";
        amountPlate.SetActive(isThere && requirement > 1);
        amountText.Text = $"x{requirement}";
        // The number stands below the picture.
        preview.Rect.AnchoredPosition = new Vector2(0, isThere ? 0 : Rect.SizeDelta.y * 0.07f);
    }

    /// <summary>The number stands on the lower edge, and higher where the button that gives a part would cover it.</summary>
    public void PlaceNumber(bool isAboveButton) =>
        requirementText.Rect.AnchoredPosition = requirementText.Rect.AnchoredPosition with { y = Rect.SizeDelta.y * (isAboveButton ? 0.1f : -0.16f) };

    public void SetInfoButton(bool isActive) => infoButton.SceneObject.SetActive(isActive);

    /// <summary>Shows once more that this is there.</summary>
    public void PopTick(float delay)
    {
        Tween.CancelAll(completedTick);
        completedTick.Transform.LocalScale = Vector3.Zero;
        Tween.Value(0, 1, 0.2f, t => completedTick.Transform.LocalScale = Vector3.One * Pop.At(t), completedTick).Delay(delay);
    }

    /// <summary>Reminds the player that this is still missing.</summary>
    public void Ask()
    {
        if (completedTick.ActiveSelf)
            return;
        Tween.CancelAll(preview.SceneObject);
        Tween.Value(0, 1, 0.3f, t => preview.Transform.LocalScale = Vector3.One * Nudge.At(t), preview.SceneObject);
    }

    /// <summary>The round wood around a portrait.</summary>
    private static SceneObject FrameOf(Image portrait) => portrait.Rect.Parent!.Parent!.SceneObject;

    protected override void OnAwake() => infoButton.Clicked += OnInfoButtonClicked;

    private void OnInfoButtonClicked()
    {
        if (ConfigManager.GetConfigEntity(id) is { hasObjectChain: true } record)
            ChainInfoPopup.Show(record.objectChain.id);
        AnalyticsUtils.SendUIEvent("info", nameof(UITaskRequirementEntry));
    }
}
