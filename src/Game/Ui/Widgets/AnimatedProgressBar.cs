namespace Quorvel.Pinegrove;

/// <summary>
/// Shows a value between the two limits around it, as experience within a level. It moves from segment to segment, each
/// in the same time, and tells when the value has passed into another one.
/// </summary>
public sealed class AnimatedProgressBar : Behaviour
{
    // Large values lose their last digits in single precision, and a player would change level too early.
    private Func<int, double>? getLimit;
    private double duration;
    private double currentDuration;
    private double target;
    private double start;
    private double current;
    private int maxIndex;
    private int lastIndex = -1;

    /// <summary>The bar is one of these.</summary>
    public Image? progressbar;
    public Slider? slider;

    /// <summary>Segments a second.</summary>
    public float speed = 1;

    /// <param name="index">The segment that the value has entered.</param>
    public delegate void OnLimitsChangedDelegate(int index);

    /// <param name="value">Within its segment.</param>
    /// <param name="length">Of the segment.</param>
    public delegate void OnValueChangedDelegate(float value, float length);

    public event OnLimitsChangedDelegate? OnLimitsChanged;

    public event OnValueChangedDelegate? OnValueChanged;

    public bool IsAnimating { get; private set; }

    public float Value => (float)current;

    public int CurrentFLimit => lastIndex;

    public int StartingLimitIndex => FindLimit(target) - 1;

    public double this[int index] =>
        (getLimit ?? throw new InvalidOperationException("Animated progressbar is not initialized"))(index);

    public void Initialize(float[] limits, double initial) =>
        Initialize(initial, index => index < 0 ? 0 : index < limits.Length ? limits[index] : float.MaxValue, limits.Length);

    /// <param name="getLimit">Gives the lower limit of a segment; the first one begins at 0, and -1 is asked for too.</param>
    /// <param name="maxIndex">The number of limits.</param>
    public void Initialize(double initial, Func<int, double> getLimit, int maxIndex)
    {
        this.getLimit = getLimit;
        this.maxIndex = maxIndex;
        SetValue(initial, isAnimated: false);
    }

    public void SetValue(double value, bool isAnimated)
    {
        if (!double.IsFinite(value))
            throw new ArgumentOutOfRangeException(nameof(value), value, null);
        target = value;
        start = current;
        duration = Math.Abs(value - current);
        currentDuration = 0;
        IsAnimating = isAnimated && duration > 0;
        if (IsAnimating)
            return;
        start = current = value;
        Draw();
    }

    /// <summary>Arrives in the next frame. Nothing uses it yet.</summary>
    public void CompleteAnimation() => currentDuration = IsAnimating ? duration : currentDuration;

    protected override void OnFrame()
    {
        if (!IsAnimating)
            return;
        var (from, to) = Segment(lastIndex + 1);
        currentDuration += Time.DeltaTime * Math.Abs(to - from) * speed;
        IsAnimating = currentDuration < duration;
        current = IsAnimating ? start + (target - start) * (currentDuration / duration) : target;
        Draw();
    }

    private void Draw()
    {
        var limit = FindLimit(current);
        var (from, to) = Segment(limit);
        var position = (float)((current - from) / (to - from));
        if (progressbar != null)
            progressbar.FillAmount = position;
        else
            slider!.Value = position;
        OnValueChanged?.Invoke((float)(current - from), (float)(to - from));
        if (limit - 1 == lastIndex)
            return;
        OnLimitsChanged?.Invoke(limit - 1);
        lastIndex = limit - 1;
    }

    private (double from, double to) Segment(int limit)
    {
        var end = Math.Min(limit, maxIndex - 1);
        return (this[end - 1], this[end]);
    }

    /// <summary>The first limit above a value.</summary>
    private int FindLimit(double value)
    {
        var index = 0;
        while (index < maxIndex && this[index] <= value)
            index++;
        return index;
    }
}
