namespace Hollowmarch.Engine;

/// <summary>
/// Lays the active children in a row or a column. Texts, fitted boxes and layout elements get the size they ask
/// for; all others keep theirs.
/// </summary>
public sealed class StackLayout : LayoutGroup
{
    public bool Vertical { get => field; set => Set(ref field, value); }

    /// <summary>Free space between neighbours.</summary>
    public float Spacing { get => field; set => Set(ref field, value); }

    /// <summary>Children take the whole width of a column or height of a row.</summary>
    public bool StretchAcross { get => field; set => Set(ref field, value); }

    /// <summary>The last child stands first.</summary>
    public bool Reversed { get => field; set => Set(ref field, value); }

    private int Along => Vertical ? 1 : 0;

    internal override Wish Measure(int axis)
    {
        FindMembers();
        var (min, preferred, flexible) = (0f, 0f, 0f);
        // Measuring a member may measure members of its own, each in its own list.
        foreach (var member in Members)
        {
            var wish = Layout.Measure(member, axis);
            var sum = axis == Along;
            min = sum ? min + wish.Min : MathF.Max(min, wish.Min);
            preferred = sum ? preferred + wish.Preferred : MathF.Max(preferred, wish.Preferred);
            flexible = sum ? flexible + wish.Flexible : MathF.Max(flexible, wish.Flexible);
        }
        var free = Padding.Both(axis) + (axis == Along ? Spacing * Math.Max(0, Members.Count - 1) : 0);
        return new Wish(min + free, preferred + free, flexible);
    }

    internal override void Arrange(int axis)
    {
        var wanted = Measure(axis);
        var length = Layout.OfAxis(Rect.OwnSize, axis);
        if (axis == Along)
            ArrangeAlong(axis, length, wanted);
        else
            ArrangeAcross(axis, length - Padding.Both(axis));
        foreach (var member in Members)
            Layout.Arrange(member, axis);
    }

    private void ArrangeAlong(int axis, float length, Wish wanted)
    {
        var spare = length - wanted.Preferred;
        var kept = 1f; // how much of the way from minimum to preferred size there is room for
        if (spare < 0 && wanted.Preferred > wanted.Min)
            kept = Math.Clamp((length - wanted.Min) / (wanted.Preferred - wanted.Min), 0f, 1f);
        var share = spare > 0 && wanted.Flexible > 0 ? spare / wanted.Flexible : 0;
        var place = Padding.Before(axis);
        if (share == 0 && kept == 1)
            place += spare * AlignedShare(axis);
        for (var i = 0; i < Members.Count; i++)
        {
            var member = Members[Reversed ? Members.Count - 1 - i : i];
            var wish = Layout.Measure(member, axis);
            var size = wish.Min + (wish.Preferred - wish.Min) * kept + wish.Flexible * share;
            member.PlaceByLayout(axis, place, size);
            place += size + Spacing;
        }
    }

    private void ArrangeAcross(int axis, float room)
    {
        foreach (var member in Members)
        {
            var wish = Layout.Measure(member, axis);
            var size = StretchAcross || wish.Flexible > 0 ? room : MathF.Max(wish.Min, MathF.Min(wish.Preferred, room));
            member.PlaceByLayout(axis, Padding.Before(axis) + (room - size) * AlignedShare(axis), size);
        }
    }
}
