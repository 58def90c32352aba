namespace Quorvel.Pinegrove;

/// <summary>A small text box that finds a side of its point where it fits on the canvas. Nothing shows it yet.</summary>
public sealed class UITooltip : Behaviour
{
    private static readonly Vector2 OutOfSight = new(-1000, -1000);

    private TooltipData currentData = null!;
    private RectTransform mainCanvas = null!;

    public LayoutElement layoutElement = null!;
    public Label text = null!;

    public void Show(RectTransform mainCanvas, TooltipData data)
    {
        this.mainCanvas = mainCanvas;
        currentData = data;
        Rect.AnchoredPosition = OutOfSight;
        SceneObject.SetActive(true);
        layoutElement.Preferred = new Vector2(data.width, data.height);
        text.Text = data.text;
        StartRoutine(PlaceNextFrame());
    }

    public void SetPosition()
    {
        var anchor = (currentData.screenPosition / Screen.Size - Vector2.One / 2) * mainCanvas.Size;
        var direction = currentData.preferredDirection;
        var place = anchor + Offset(direction);
        for (var tries = 1; tries < 4 && !Fits(place); tries++)
        {
            direction = (PositionDirection)(((int)direction + 1) % 4);
            place = anchor + Offset(direction);
        }
        Rect.AnchoredPosition = place;
    }

    private IEnumerator<Wait?> PlaceNextFrame()
    {
        yield return null;
        SetPosition();
    }

    private Vector2 Offset(PositionDirection direction)
    {
        var away = (Rect.Size + currentData.offsetSize) / 2;
        return direction switch
        {
            PositionDirection.Top => new Vector2(0, away.y),
            PositionDirection.Right => new Vector2(away.x, 0),
            PositionDirection.Left => new Vector2(-away.x, 0),
            PositionDirection.Bottom => new Vector2(0, -away.y),
            _ => throw new ArgumentOutOfRangeException(nameof(direction), direction, null),
        };
    }

    private bool Fits(Vector2 place)
    {
        var (room, half) = (mainCanvas.Size / 2, Rect.Size / 2);
        return place.x - half.x >= -room.x && place.x + half.x < room.x && place.y - half.y >= -room.y && place.y + half.y < room.y;
    }
}
