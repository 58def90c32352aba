namespace Quorvel.Pinegrove;

/// <summary>Writes a text letter by letter. All of it is laid out from the start, so no word jumps to the next line.</summary>
public sealed class RevealText : Behaviour
{
    /// <summary>Seconds that the whole text stands before it counts as read out.</summary>
    private const float Hold = 0.1f;

    private Routine? cr;

    public Label textMesh = null!;
    public bool animateOnAwake;

    /// <summary>Characters a second. Talks have a speed of their own.</summary>
    public float speed = 10;

    /// <summary>Also when the writing is cut short.</summary>
    public event Action? OnAnimationComplete;

    /// <summary>Nothing is written while nobody can see it.</summary>
    public bool IsAnimating => IsActive && cr is { IsRunning: true };

    public void SetText(string? text) => textMesh.Text = text;

    /// <param name="onComplete">Only when the writing comes to its own end.</param>
    public void Animate(string? text, Action? onComplete = null)
    {
        SetText(text);
        cr?.Stop();
        cr = StartRoutine(Write(onComplete));
    }

    /// <summary>Shows all of the text at once.</summary>
    public void CancelAnimation()
    {
        cr?.Stop();
        textMesh.VisibleCharacters = int.MaxValue;
        OnAnimationComplete?.Invoke();
    }

    protected override void OnAwake()
    {
        if (animateOnAwake)
            Animate(textMesh.Text);
    }

    private IEnumerator<Wait?> Write(Action? onComplete)
    {
        var length = textMesh.PlainText.Length;
        for (var timer = 0f; timer < length; timer += Time.DeltaTime * speed)
        {
            textMesh.VisibleCharacters = (int)timer;
            yield return null;
        }
        textMesh.VisibleCharacters = int.MaxValue;
        yield return Wait.Seconds(Hold);
        cr = null;
        OnAnimationComplete?.Invoke();
        onComplete?.Invoke();
    }
}
