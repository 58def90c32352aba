namespace Quorvel.Pinegrove;

/// <summary>What is left of the mist when a cell is cleared: it swells and fades.</summary>
public sealed class LiftingMist : Behaviour
{
    private const float LiftTime = 0.6f;
    private const float LiftGrowth = 1.3f;

    /// <summary>The cells of a land are cleared one after the other.</summary>
    private const float LiftStep = 0.06f;

    /// <summary>Until the darkness behind a popup that has just closed is gone.</summary>
    private const float DarkTime = 0.35f;

    public SpriteRenderer picture = null!;

    public void Lift(Vector2Int cell, Color color)
    {
        picture.Sprite = Mist.Shape(cell);
        picture.Color = color;
        Tween.CancelAll(SceneObject);
        Transform.LocalScale = Vector3.One;
        picture.Alpha = 1;
        var wait = (cell.x * 7 + cell.y * 5) % 4 * LiftStep + (UIManager.Instance is { IsBoardInSight: false } ? DarkTime : 0);
        Tween.Scale(SceneObject, LiftGrowth, LiftTime).Delay(wait).Ease(Easing.Functions.SineEaseOut);
        Tween.Alpha(picture, 0, LiftTime).Delay(wait);
    }
}
