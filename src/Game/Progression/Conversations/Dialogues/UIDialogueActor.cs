namespace Quorvel.Pinegrove;

/// <summary>
/// A villager in a talk. Whoever speaks stands large and clear in front; the others listen, smaller and in the shade.
/// </summary>
public sealed class UIDialogueActor : Behaviour
{
    private const float WalkTime = 0.5f;
    private const float LeaveTime = 0.2f;
    private const float TurnTime = 0.2f;
    private const float FaceTime = 0.1f;
    private const float ListenerSize = 0.8f;
    private const float GlowAlpha = 0.5f;

    private static readonly Vector2 Size = new(850, 1062);
    private static readonly Color Shade = new(0.5f, 0.5f, 0.5f);

    private readonly Dictionary<string, SceneObject> emotionObjectMap = [];
    private ActorData actorData = null!;
    private SceneObject? currentEffect;
    private string? currentEmotion;
    private Vector2 initialPosition;
    private bool active;

    /// <summary>The name plate has been told of this speaker.</summary>
    private bool isNamed;

    public SceneObject effectParent = null!;
    public Image glow = null!;

    /// <summary>Wears the faces.</summary>
    public LivingBody body = null!;

    public event EventHandler<ActiveActorChanged>? OnActiveActorChanged;

    /// <summary>None for a mood that the talk has not announced.</summary>
    private SceneObject? Face => emotionObjectMap.GetValueOrDefault(currentEmotion ?? "");

    public override void Build()
    {
        Rect.PlaceAt(new Vector2(0.5f, 0), Size);
        glow = Kit.Icon(SceneObject, "glow-soft", Size.x * 1.5f);
        glow.Alpha = 0;
        body = Kit.Box(SceneObject, "Body").Add<LivingBody>();
        body.Rect.Pivot = new Vector2(0.5f, 0);
        body.Rect.Stretch();
        effectParent = Kit.Box(SceneObject, "Effects");
    }

    public void Initialize(string actorId, IEnumerable<string> emotions, Vector2 initialPosition)
    {
        this.initialPosition = initialPosition;
        actorData = ActorData.GetActorData(actorId);
        foreach (var emotion in emotions)
        {
            var face = actorData.GetEmotionPrefab(emotion)!.Instantiate(body.SceneObject, active: false);
            face.Add<CanvasGroup>(); // it fades, whatever it is made of
            emotionObjectMap.Add(emotion, face);
        }
    }

    public void Show(string emotion, Vector2 position, bool isActive, string? effect, bool isRight)
    {
        Tween.CancelAll(SceneObject);
        ShowEmotion(emotion);
        SceneObject.SetActive(true);
        active = body.IsSpeaking = isActive;
        if (isActive)
            body.LeanIn(isRight);
        else
            StepBack();
        if (isActive && !isNamed)
            SceneObject.SetAsLastSibling();

        if (Vector2.Distance(Transform.LocalPosition, position) > 0.01f)
            Tween.MoveLocal(SceneObject, position, WalkTime).Ease(Easing.Functions.QuarticEaseOut).OnComplete(TellName);
        else
            Tween.DelayedCall(SceneObject, TurnTime, TellName);

        PoolEffect();
        Tween.Scale(SceneObject, isActive ? 1 : ListenerSize, TurnTime).OnComplete(() => ShowEffect(effect, isRight));
        Tween.CancelAll(glow.SceneObject);
        Tween.Alpha(glow, isActive ? GlowAlpha : 0, TurnTime);
        foreach (var picture in emotionObjectMap.Values.Where(static picture => picture.ActiveSelf))
            SetColor(picture, isActive ? Color.White : Shade);
    }

    public void Hide()
    {
        if (!SceneObject.ActiveSelf)
            return;
        StepBack();
        active = false;
        Tween.CancelAll(SceneObject);
        Tween.MoveLocal(SceneObject, initialPosition, LeaveTime).Ease(Easing.Functions.QuarticEaseOut)
            .OnComplete(() => SceneObject.SetActive(false));
    }

    /// <summary>The talk is over; borrowed things go back.</summary>
    public void Dismiss()
    {
        PoolEffect();
        SceneObject.Destroy();
    }

    public static void SetColor(SceneObject picture, Color color)
    {
        foreach (var part in picture.GetAllInChildren<Graphic>(includeInactive: true))
        {
            var from = part.Color;
            Tween.Value(0, 1, FaceTime, t => part.Color = Color.Lerp(from, color, t), part.SceneObject);
        }
    }

    private void StepBack()
    {
        if (isNamed)
            OnActiveActorChanged?.Invoke(this, new ActiveActorChanged(null, default));
        isNamed = false;
    }

    private void TellName()
    {
        if (!active || isNamed)
            return;
        isNamed = true;
        OnActiveActorChanged?.Invoke(this, new ActiveActorChanged(actorData.name, Transform.Position));
    }

    private void ShowEmotion(string emotion)
    {
        if (emotion == currentEmotion)
            return;
        if (Face is { } old)
        {
            old.SetAsLastSibling();
            Tween.Alpha(old.Need<CanvasGroup>(), 0, FaceTime).OnComplete(() => old.SetActive(false));
        }
        currentEmotion = emotion;
        if (Face is { } next)
        {
            Tween.CancelAll(next);
            next.Need<CanvasGroup>().Alpha = 1;
            next.SetActive(true);
        }
        body.Lids?.SetActive(false);
        body.Lids = Face?.Find(DialogueTemplates.Lids);
    }

    private void ShowEffect(string? path, bool isRight)
    {
        currentEffect = SceneObjectPool.Instance.Borrow(path, effectParent);
        currentEffect?.Transform.LocalScale = new Vector3(isRight ? -1 : 1, 1, 1);
        currentEffect?.Transform.Rotation = 0;
    }

    private void PoolEffect()
    {
        SceneObjectPool.Instance.PoolObject(currentEffect);
        currentEffect = null;
    }
}
