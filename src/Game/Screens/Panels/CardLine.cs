namespace Quorvel.Pinegrove;

/// <summary>
/// Keeps the cards on the rail of a tall window in one line. When there are too many for it, all of them become a little smaller.
/// </summary>
public sealed class CardLine : Behaviour
{
    /// <summary>The share of the way that is left after a second, as a power of e.</summary>
    private const float Speed = 14;

    private const float Near = 0.002f;

    private float shown;

    public UIMultiListController Cards { get; set; } = null!;

    public float Gap { get; set; }

    /// <summary>The width that they may take; without a limit they keep their size.</summary>
    public float Room { get; set; } = float.PositiveInfinity;

    /// <summary>Hears how large the cards are now, 1 for their full size.</summary>
    public Action<float> Resized { get; set; } = static _ => { };

    /// <summary>Takes the right size at once.</summary>
    public void Settle() => Show(FindSize());

    protected override void OnFrame()
    {
        var size = FindSize();
        if (size != shown)
            Show(MathF.Abs(size - shown) < Near ? size : size + (shown - size) * MathF.Exp(-Speed * Time.UnscaledDeltaTime));
    }

    private void Show(float size)
    {
        shown = size;
        Transform.LocalScale = new Vector3(size, size, 1);
        Resized(size);
    }

    private float FindSize()
    {
        var width = -Gap;
        for (var i = 0; i < Cards.Length; i++)
        {
            if (Cards[i] is { ActiveSelf: true } card && card.Get<LayoutElement>() is not { Ignore: true })
                width += card.Rect.Size.x + Gap;
        }
        return width > Room ? Room / width : 1;
    }
}
