namespace Quorvel.Pinegrove;

/// <summary>An order on the board, a note that hangs from its pin.</summary>
public sealed class OrderNote : UITaskEntry
{
    public static readonly Vector2 Size = new(424, 392);

    /// <summary>Seconds until the button comes at a place where another order hung, when the new one could be seen before and pays at once.</summary>
    public const float NextButtonTimeIfKnown = 0.45f;

    /// <param name="reward">What every order pays, as a text.</param>
    public static void Build(SceneObject entry, string reward)
    {
        var note = Kit.Framed(entry, Frame.OrderNote, Size, "Note");
        note.Rect.PlaceAt(new Vector2(0.5f, 1), Size);
        var wishes = Wishes(note.SceneObject, 150, 24);
        wishes.Rect.PlaceAt(new Vector2(0.5f, 1), default, new Vector2(0, -62));
        Kit.TextAt(note.SceneObject, new TextLook(36, Palette.Title), new Vector2(0, -94), new Vector2(360, 60)).Text = reward;
        Kit.Icon(note.SceneObject, "pin", 66).Rect.CenterAt(new Vector2(0.5f, 1), new Vector2(0, -8));
        var button = UIGiveButton.Build(note.SceneObject, new Vector2(264, 108));
        entry.Add<OrderNote>(order =>
        {
            order.container = note.SceneObject;
            order.requirementList = wishes;
            order.give = button;
            order.onReady = () => Frame.ReadyOrderNote.ApplyTo(note);
            order.onProgressing = () => Frame.OrderNote.ApplyTo(note);
        });
    }

    /// <param name="delay">In seconds; without one it is there at once.</param>
    public void ShowButton(float delay)
    {
        var hand = give.SceneObject.Parent!;
        Kit.SpringUp(hand, delay);
        if (delay <= 0)
            Tween.CancelAll(hand, complete: true);
    }
}
