using Quorvel.Framework;

namespace Quorvel.Pinegrove;

/// <summary>Gives the button of its object weight and a sound: it shrinks under the finger and springs back.</summary>
public sealed class QuorvelButton : Behaviour, IPointerDown, IPointerUp, IPointerClick
{
    private Tween? currentTween;
    private Vector3 initialScale;

    /// <summary>The button could take the last press. One that is heard may well send it to rest.</summary>
    private bool isDown;

    /// <summary>What shrinks; the button itself unless something else is given.</summary>
    public SceneObject? target;
    public Vector3 downScale = new(0.9f, 0.9f, 1);
    public float downTime = 0.05f;
    public Easing.Functions downEasing = Easing.Functions.Linear;
    public float upTime = 0.8f;
    public Easing.Functions upEasing = Easing.Functions.ElasticEaseOut;
    public string clickAudioId = "tap";

    /// <summary>A button that rests shakes its head when it is pressed.</summary>
    public bool wiggleIfDisabled;

    /// <summary>What it says then, if the screen around it does not tell.</summary>
    public string? whyNot;

    /// <summary>In degrees.</summary>
    public float wiggleScale = 5;
    public float wiggleDuration = 0.5f;

    private Button? button => field ??= SceneObject.Get<Button>();

    private SceneObject Target => target ?? SceneObject;

    public bool Interactable
    {
        get => button is { Interactable: true };
        set
        {
            if (button == null)
                return;
            button.Interactable = value;
            if (button.TargetGraphic is { } graphic)
                graphic.Look = value ? Look.Normal : Look.Grey;
        }
    }

    public void OnPointerDown(PointerEvent pointer)
    {
        currentTween?.Cancel();
        isDown = button is not { IsInteractable: false };
        if (isDown)
            Scale(initialScale, downScale, downTime, downEasing);
    }

    public void OnPointerUp(PointerEvent pointer)
    {
        currentTween?.Cancel();
        if (isDown)
            Scale(downScale, initialScale, upTime, upEasing);
    }

    public void OnPointerClick(PointerEvent pointer)
    {
        if (button == null)
            PlaySound();
        // While its screen comes or goes, the screen waits for the button's own motion.
        if (isDown || !wiggleIfDisabled || !Selectable.CanReach(SceneObject))
            return;
        Tween.CancelAll(Target);
        Wiggle(new[] { 2, -2, 1, -1, 0 });
        if (whyNot != null)
            FloatingTextManager.Instance.Answer(whyNot, pointer.Position);
    }

    protected override void OnAwake()
    {
        initialScale = Target.Transform.LocalScale;
        // Keys click buttons too, and are heard as well.
        if (button != null)
            button.Clicked += PlaySound;
    }

    /// <summary>A button that goes while it is pressed must not come back small.</summary>
    protected override void OnDisabled()
    {
        currentTween?.Cancel();
        Target.Transform.LocalScale = initialScale;
    }

    /// <summary>The privacy notice is answered before there are any sounds.</summary>
    private void PlaySound()
    {
        if (clickAudioId != "" && ServiceLocator.Instance.HasService<IAudioService>())
            AppServices.Audio.PlayEffect(clickAudioId);
    }

    private void Scale(Vector3 from, Vector3 to, float seconds, Easing.Functions easing)
    {
        Target.Transform.LocalScale = from;
        currentTween = Tween.Scale(Target, to, seconds).Ease(easing).Unscaled();
    }

    private void Wiggle(ReadOnlyMemory<int> turns)
    {
        if (!turns.IsEmpty)
            Tween.Rotate(Target, turns.Span[0] * wiggleScale, wiggleDuration / 5).OnComplete(() => Wiggle(turns[1..]));
    }
}
