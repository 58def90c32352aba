namespace Quorvel.Pinegrove;

/// <summary>Shows short texts that rise and fade. It makes itself on the main canvas when it is first needed.</summary>
public sealed class FloatingTextManager : Behaviour
{
    private const int MostTexts = 50;

    private static FloatingTextManager? instance;
    private static RectTransform uiLayer = null!;
    private static RectTransform worldLayer = null!;

    private int activeFloatingTexts;

    public static FloatingTextManager Instance => instance.Exists() ? instance : instance = CreateManager();

    /// <summary>One text to show, somewhere in the world or else on the screen.</summary>
    public sealed class FloatingTextData
    {
        public string resource = "FloatingTexts/GenericFloatingText";
        public string text = "";
        public Vector2? screenPosition;
        public Vector2? worldPosition;

        /// <summary>Font size; a negative one leaves the template's.</summary>
        public float size = 40;

        /// <summary>None leaves the template's.</summary>
        public Color? color = Color.White;

        /// <summary>In seconds.</summary>
        public float duration = 0.6f;

        public Layer layer = Layer.UI;

        /// <summary>Below or above the screens.</summary>
        public enum Layer
        {
            World = 0,
            UI = 1,
        }
    }

    public void Create(FloatingTextData data)
    {
        if (activeFloatingTexts > MostTexts)
            return;
        var layer = data.layer == FloatingTextData.Layer.UI ? uiLayer : worldLayer;
        var floating = SceneObjectPool.Instance.GetObject(data.resource);
        floating.SetParent(layer.SceneObject);
        var screenPoint = data.worldPosition is { } place ? WorldCamera.Main!.WorldToScreen(place) : data.screenPosition ?? Vector2.Zero;
        var text = floating.Need<BaseFloatingText>();
        floating.Rect.AnchoredPosition = layer.ScreenToLocal(screenPoint);
        text.Set(data, () => Complete(floating));
        activeFloatingTexts++;
    }

    /// <summary>Says on a plate why a tap did nothing.</summary>
    public void Answer(string text, Vector2 screenPosition, float duration) => Create(new()
    {
        resource = "FloatingTexts/Answer",
        text = text,
        screenPosition = screenPosition,
        size = -1,
        color = null,
        duration = duration,
    });

    /// <summary>Answers whoever wants something onto a full board.</summary>
    public void SayNoSpaceLeft(Vector2 worldPosition)
    {
        Create(new FloatingTextData
        {
            text = "No space left!",
            worldPosition = worldPosition,
            duration = 1,
            color = Constants.UI.FLOATING_TEXT_COLOR,
        });
    }

    private void Complete(SceneObject floating)
    {
        activeFloatingTexts--;
        SceneObjectPool.Instance.PoolObject(floating);
    }

    private static FloatingTextManager CreateManager()
    {
        var root = Stretched("_FloatingTextManager", Scene.Current.FindByTag("MainCanvas")!);
        uiLayer = Stretched("UILayer", root).Add<Canvas>(static canvas => canvas.Order = 1000).Rect;
        worldLayer = Stretched("WorldLayer", root).Add<Canvas>(static canvas => canvas.Order = -1).Rect;
        return root.Add<FloatingTextManager>();
    }

    private static SceneObject Stretched(string name, SceneObject parent)
    {
        var layer = SceneObject.InCanvas(name, parent);
        layer.Rect.Stretch();
        return layer;
    }
}
