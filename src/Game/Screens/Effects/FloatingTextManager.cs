namespace Quorvel.Pinegrove;

/// <summary>Shows short texts that rise and fade. It makes itself on the main canvas when it is first needed.</summary>
public sealed class FloatingTextManager : Behaviour
{
    private const int MostTexts = 50;

    /// <summary>Seconds that it takes to notice an answer and to read each of its letters.</summary>
    private const float AnswerTime = 1.4f, LetterTime = 0.04f;

    private static FloatingTextManager? instance;
    private static RectTransform uiLayer = null!;
    private static RectTransform worldLayer = null!;

    private int activeFloatingTexts;
    private PlateText? answer;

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
        Show(data, floating.Need<BaseFloatingText>(), layer, () => Complete(floating));
        activeFloatingTexts++;
    }

    /// <summary>
    /// Says why a press did nothing, if anything is to be said. A double click is one press: what its first half was told stays, and what that has
    /// just been given needs no words. Another answer shows that it was a quick tap on the neighbour.
    /// </summary>
    public void Answer(string? text, Vector2 screenPosition)
    {
        var said = answer is { IsActive: true } ? answer.text.Text : null;
        if (Input.IsSecondClick && (said == null || said == text))
            return;
        HideAnswer();
        if (text != null)
            Answer(new() { text = text, screenPosition = screenPosition, size = -1, color = null, duration = AnswerTime + text.Length * LetterTime });
    }

    /// <summary>Answers whoever wants something onto a full board, also by a double tap.</summary>
    public void SayNoSpaceLeft(Vector2 worldPosition) =>
        Answer(new() { text = "No space left!", worldPosition = worldPosition, duration = 1, color = Constants.UI.FLOATING_TEXT_COLOR });

    /// <summary>What somebody says goes on below an answer, and can be read again when that has gone.</summary>
    public bool IsAnswerOver(PlateText other) =>
        answer is { IsActive: true } && answer != other && answer.Rect.AreaOnScreen.Overlaps(other.Rect.AreaOnScreen);

    protected override void OnFrame()
    {
        if (Input.Fingers is [.., { Phase: FingerPhase.Down }] && !Input.IsSecondClick)
            HideAnswer();
    }

    private static void Show(FloatingTextData data, BaseFloatingText text, RectTransform layer, Action complete)
    {
        var screenPoint = data.worldPosition is { } place ? WorldCamera.Main!.WorldToScreen(place) : data.screenPosition ?? Vector2.Zero;
        text.Rect.AnchoredPosition = layer.ScreenToLocal(screenPoint);
        text.Set(data, complete);
    }

    /// <summary>There is only one plate for answers, and the next press takes it away.</summary>
    private void Answer(FloatingTextData data)
    {
        answer ??= SceneObjectPool.Instance.GetObject("FloatingTexts/Answer", uiLayer.SceneObject).Need<PlateText>();
        Show(data, answer, uiLayer, HideAnswer);
    }

    private void HideAnswer() => answer?.SceneObject.SetActive(false);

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
