namespace Quorvel.Pinegrove;

/// <summary>What is left of the mist when a cell is cleared: as soon as the player sees the board, it swells and fades.</summary>
public sealed class LiftingMist : Behaviour
{
    private const float LiftTime = 0.8f;
    private const float LiftGrowth = 1.3f;

    /// <summary>The cells of a land are cleared one after the other.</summary>
    private const float LiftStep = 0.12f;

    /// <summary>Whoever has just closed a popup looks at the board first.</summary>
    private const float TimeToLook = 0.3f;

    public SpriteRenderer picture = null!;

    public void Lift(Vector2Int cell, Color color)
    {
        picture.Sprite = Mist.Shape(cell);
        picture.Color = color;
        Tween.CancelAll(SceneObject);
        Transform.LocalScale = Vector3.One;
        picture.Alpha = 1;
        StartRoutine(Lift((cell.x * 7 + cell.y * 5) % 4 * LiftStep));
    }

    private IEnumerator<Wait?> Lift(float delay)
    {
        if (UIManager.Instance is { IsBoardInSight: false } screens)
        {
            yield return Wait.Until(() => screens.IsBoardInSight);
            delay += TimeToLook;
        }
        Tween.Scale(SceneObject, LiftGrowth, LiftTime).Delay(delay).Ease(Easing.Functions.SineEaseOut);
        Tween.Alpha(picture, 0, LiftTime).Delay(delay);
    }
}
