namespace Quorvel.Pinegrove;

/// <summary>
/// What is left of the mist when a cell is cleared. As soon as the player sees the board, it parts; until then it looks as before,
/// so that the thing in it never goes out of sight.
/// </summary>
public sealed class LiftingMist : Behaviour
{
    private const float LiftTime = 0.35f;
    private const float LiftGrowth = 1.15f;

    /// <summary>The cells of a land are cleared one after the other.</summary>
    private const float LiftStep = 0.12f;

    /// <summary>Whoever has just closed a popup looks at the board first.</summary>
    private const float TimeToLook = 0.3f;

    public SpriteRenderer cloud = null!;

    /// <summary>What was seen through the cloud: the ground, and the thing that lies there.</summary>
    public SpriteRenderer clearing = null!, hint = null!;

    /// <summary>Drift away.</summary>
    public SceneObject wisps = null!;

    /// <param name="isBought">The player has asked for this cell and wants it at once.</param>
    public void Lift(Vector2Int cell, Mist mist, bool isBought)
    {
        Tween.CancelAll(SceneObject);
        (cloud.Sprite, cloud.Color, cloud.Transform.LocalScale) = (Mist.Shape(cell), mist.cover.body.Color, Vector3.One);
        Copy(mist.detail, clearing);
        Copy(mist.hint, hint);
        wisps.SetActive(false);
        StartRoutine(Lift(isBought ? 0 : (cell.x * 7 + cell.y * 5) % 4 * LiftStep));
    }

    private static void Copy(SpriteRenderer seen, SpriteRenderer copy)
    {
        copy.SceneObject.SetActive(seen.SceneObject.ActiveSelf);
        copy.Transform.LocalPosition = seen.Transform.LocalPosition;
        (copy.Sprite, copy.Look, copy.Color) = (seen.Sprite, seen.Look, seen.Color);
    }

    private IEnumerator<Wait?> Lift(float delay)
    {
        if (UIManager.Instance is { IsBoardInSight: false } screens)
        {
            yield return Wait.Until(() => screens.IsBoardInSight);
            delay += TimeToLook;
        }
        if (delay > 0)
            yield return Wait.Seconds(delay);
        wisps.SetActive(true);
        Tween.Scale(cloud.SceneObject, LiftGrowth, LiftTime).Ease(Easing.Functions.SineEaseOut);
        foreach (var part in (ReadOnlySpan<SpriteRenderer>)[cloud, clearing, hint])
            Tween.Alpha(part, 0, LiftTime);
    }
}
