namespace Quorvel.Pinegrove;

/// <summary>An order on the board, a note that hangs from its pin.</summary>
public sealed class OrderNote : UITaskEntry
{
    public static readonly Vector2 Size = new(424, 392);

    /// <summary>What every order pays.</summary>
    public string reward = "";

    public override void Build()
    {
        var note = Kit.Framed(SceneObject, Frame.OrderNote, Size, "Note");
        note.Rect.PlaceAt(new Vector2(0.5f, 1), Size);
        container = note.SceneObject;
        requirementList = Wishes(container, 150, 24);
        requirementList.Rect.PlaceAt(new Vector2(0.5f, 1), default, new Vector2(0, -62));
        Kit.TextAt(container, new TextLook(36, Palette.Title), new Vector2(0, -94), new Vector2(360, 60)).Text = reward;
        Kit.Icon(container, "pin", 66).Rect.CenterAt(new Vector2(0.5f, 1), new Vector2(0, -8));
        give = UIGiveButton.Build(container, new Vector2(264, 108));
        onReady = () => Frame.ReadyOrderNote.ApplyTo(note);
        onProgressing = () => Frame.OrderNote.ApplyTo(note);
    }
}
