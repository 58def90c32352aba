namespace Quorvel.Pinegrove;

/// <summary>
/// A small feast for the first find of something valuable: light behind it, and a ribbon with its name above it. Play goes on meanwhile.
/// </summary>
public sealed class FirstFind : BaseFloatingText
{
    public const string Path = "FloatingTexts/FirstFind";
    public const string LightPath = "Prefabs/VFX/FirstFind";
    internal const float Duration = 1.2f;

    /// <summary>Of the ribbons of popups.</summary>
    private const float Size = 0.42f;

    /// <summary>The ends of the ribbon beside the words.</summary>
    private const float Ends = 105;

    protected override Vector2 Extent => Rect.SizeDelta;

    public static void Build(SceneObject root)
    {
        root.Rect.Pivot = new Vector2(0.5f, 0);
        root.Add<CanvasGroup>(static group => group.BlocksRaycasts = false);
        var (ribbon, words) = Kit.Ribbon(root, "");
        root.Rect.SizeDelta = ribbon.Rect.SizeDelta;
        ribbon.Rect.Stretch();
        root.Add<FirstFind>(find =>
        {
            find.text = words;
            find.translation = 0;
        });
    }

    public static void Celebrate(GameEntity thing)
    {
        // That has a feast of its own, and a name would spoil the surprise.
        if (ViewTemplates.IsRenovated(thing.id.value))
            return;
        var ground = thing.gridElement.AreaInWorld();
        GameServices.VFX.Play(LightPath, ground.Center, scale: Vector2.One * (ground.Height / EntityService.TileSize));
        FloatingTextManager.Instance.Create(new FloatingTextManager.FloatingTextData
        {
            resource = Path,
            text = $"New! {ConfigManager.GetConfigEntity(thing.id.value)!.info.name}",
            worldPosition = new Vector2(ground.Center.x, ground.YMax),
            layer = FloatingTextManager.FloatingTextData.Layer.UI, // before the stars that the find brings
            size = -1,
            color = null,
            duration = Duration,
            roomAbove = CurrencyPanel.HeightWithNews,
        });
    }

    public override void Set(FloatingTextManager.FloatingTextData data, Action complete)
    {
        scaleFactor = Size * WideWindowScale.OfPanels;
        text.Text = data.text;
        Rect.SizeDelta = new Vector2(text.PreferredSize.x + 2 * Ends, Rect.SizeDelta.y);
        base.Set(data, complete);
        SceneObject.SetActive(true);
    }

    /// <summary>The view may be on its way there, as to a land that has just opened.</summary>
    protected override void OnFrame()
    {
        // It stands before everything, but must not cover a popup.
        if (UIManager.Instance!.IsBoardCovered)
        {
            Tween.CancelAll(SceneObject, complete: true);
            return;
        }
        var top = data.worldPosition!.Value;
        var place = StandAt(top);
        // At the upper edge of the window it would cover what it names.
        if (Rect.AnchoredPosition.y < place.y && Contexts.sharedInstance.game.Board?.FindObject(top - new Vector2(0, EntityService.TileSize / 2)) is { } thing)
            StandAt(new Vector2(top.x, thing.gridElement.AreaInWorld().Y), below: Rect.SizeDelta.y * scaleFactor);
    }

    /// <returns>The place that it has asked for.</returns>
    private Vector2 StandAt(Vector2 place, float below = 0)
    {
        var wish = ((RectTransform)Transform.Parent!).ScreenToLocal(WorldCamera.Main!.WorldToScreen(place)) - new Vector2(0, below);
        Rect.AnchoredPosition = wish;
        KeepInside();
        return wish;
    }

    protected override void Animate(Action complete)
    {
        var group = SceneObject.Need<CanvasGroup>();
        Tween.CancelAll(SceneObject);
        Transform.LocalScale = Vector3.Zero;
        group.Alpha = 1;
        Tween.Scale(SceneObject, scaleFactor, 0.2f).Ease(Easing.Functions.BackEaseOut);
        Tween.Alpha(group, 0, 0.2f).Delay(data.duration - 0.2f).OnComplete(complete);
    }
}
