namespace Quorvel.Pinegrove;

/// <summary>One kind of object that a task asks for.</summary>
public sealed class UITaskRequirementEntry : Behaviour
{
    private static readonly Curve Pop = new((0, 0), (0.6f, 1.2f), (1, 1));

    /// <summary>Shares of the width.</summary>
    private const float Height = 1.14f, Picture = 0.76f;

    /// <summary>The width.</summary>
    public float size;
    public ObjectPreview preview = null!;
    public Label requirementText = null!;
    public SceneObject completedTick = null!;

    /// <summary>How many they are when all are there, so that everybody can tell what the button takes.</summary>
    private Label amount = null!;

    /// <summary>Has its place where the tick comes.</summary>
    public SceneObject infoMark = null!;
    public Button infoButton = null!;

    public string ID { get; private set; } = "";

    public int Requirement { get; private set; }

    /// <summary>How many of them are there, as far as they are wanted.</summary>
    public int Current { get; private set; }

    /// <summary>Everything in it keeps its proportions. The number stands below the picture.</summary>
    public override void Build()
    {
        Rect.SizeDelta = new Vector2(size, size * Height);
        var slot = Kit.Framed(SceneObject, Frame.Slot with { Scale = size / 97 }, default);
        slot.Rect.Stretch();
        slot.RaycastTarget = false;
        preview = Kit.Preview(SceneObject, size * Picture);
        requirementText = Number("Text");
        amount = Number("Amount");
        amount.Rect.CenterAt(new Vector2(0, 1), new Vector2(size * 0.34f, -size * 0.16f));
        completedTick = Kit.Icon(SceneObject, "icon-tick", size * 0.55f).SceneObject;
        completedTick.Rect.CenterAt(Vector2.One, new Vector2(-size * 0.12f, -size * 0.12f));

        // All of the slot answers; the mark only says so.
        var info = Kit.Box(SceneObject, "Info");
        info.Rect.Stretch();
        info.Add<Image>(static image => image.Color = Color.Clear);
        var mark = Kit.RoundIcon(info, "icon-info", size * 0.36f).Frame;
        mark.Rect.CenterAt(Vector2.One, new Vector2(-size * 0.08f, -size * 0.05f));
        mark.RaycastTarget = true; // it reaches over the corner
        infoMark = mark.SceneObject;
        infoButton = Kit.Pressable(info, moves: infoMark);

        Label Number(string name)
        {
            var number = Kit.Text(SceneObject, TextLook.Outlined(MathF.Max(33, size * 0.27f)), name: name);
            number.Rect.PlaceAt(new Vector2(0.5f, 0), new Vector2(size * 1.2f, size * 0.36f), new Vector2(0, size * 0.03f));
            number.AutoSize = false;
            return number;
        }
    }

    public void Set(string id, int requirement, int current)
    {
        ID = id;
        preview.SetObjectId(id);
        SetInfoButton(true);
        UpdateProgression(requirement, current);
    }

    public void UpdateProgression(int requirement, int current)
    {
        (Requirement, Current) = (requirement, Math.Min(current, requirement));
        var isThere = current >= requirement;
        completedTick.SetActive(isThere);
        infoMark.SetActive(!isThere);
        requirementText.SceneObject.SetActive(!isThere);
        requirementText.Text = $"{current}/{requirement}";
        amount.Text = isThere && requirement > 1 ? $"×{requirement}" : "";
        preview.Rect.AnchoredPosition = new Vector2(0, isThere ? 0 : Rect.SizeDelta.x * (Height - Picture) * 0.42f);
    }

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
        if (!completedTick.ActiveSelf)
            Motion.Nudge(preview.SceneObject);
    }

    protected override void OnAwake() => infoButton.Clicked += OnInfoButtonClicked;

    private void OnInfoButtonClicked()
    {
        if (ConfigManager.GetConfigEntity(ID) is { hasObjectChain: true } record)
            ChainInfoPopup.Show(record.objectChain.id);
        AnalyticsUtils.SendUIEvent("info", nameof(UITaskRequirementEntry));
    }
}
