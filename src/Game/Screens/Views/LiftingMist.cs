namespace Quorvel.Pinegrove;

/// <summary>
/// What is left of the mist when a cell is cleared. As soon as the player sees the board, it parts; until then it looks as before,
/// so that the thing in it never goes out of sight.
/// </summary>
public sealed class LiftingMist : Behaviour
{
    /// <summary>A land takes its time: the player has worked for it. What is bought is wanted at once.</summary>
    private const float LiftTime = 0.8f, RevealTime = 0.35f;
    private const float LiftGrowth = 1.15f;

    /// <summary>The cells of a land are cleared one after the other.</summary>
    private const float LiftStep = 0.12f;

    /// <summary>Whoever has just closed a popup looks at the board first.</summary>
    private const float TimeToLook = 0.4f;

    /// <summary>Through so much mist the thing is seen that springs up in it.</summary>
    private const float HalfOpen = 0.6f;

    public SpriteRenderer cloud = null!;

    /// <summary>What was seen through the cloud: the ground, and the thing that lies there.</summary>
    public SpriteRenderer clearing = null!, hint = null!;

    /// <summary>Drift away.</summary>
    public SceneObject wisps = null!;

    private SpriteRenderer[] Parts => [cloud, clearing, hint];

    public void Lift(GameEntity tile, Mist mist)
    {
        var cell = tile.gridElement.position;
        foreach (var part in Parts)
            Tween.CancelAll(part.SceneObject);
        (cloud.Sprite, cloud.Color, cloud.Transform.LocalScale) = (Mist.Shape(cell), mist.cover.body.Color, Vector3.One);
        Copy(mist.detail, clearing);
        Copy(mist.hint, hint);
        wisps.SetActive(false);
        StartRoutine(tile.hasFogClearRequirement ? Reveal(tile) : Lift((cell.x * 7 + cell.y * 5) % 4 * LiftStep));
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
        yield return Wait.Seconds(delay);
        Part(LiftTime);
    }

    /// <summary>The player has asked for a cell with a price and sees at once what is in it.</summary>
    private IEnumerator<Wait?> Reveal(GameEntity tile)
    {
        (cloud.Alpha, clearing.Alpha, hint.Alpha) = (HalfOpen, 0, 0);
        Part(RevealTime);
        yield return null; // the thing is seen from the next frame on
        if (tile.gridElement.entityGrid.Get(EntityGrid.OBJECTS, tile.gridElement.position, out var thing) && !thing.isDeadObject)
            thing.FindView()?.Hop();
    }

    private void Part(float seconds)
    {
        wisps.SetActive(true);
        Tween.Scale(cloud.SceneObject, LiftGrowth, seconds).Ease(Easing.Functions.SineEaseOut);
        foreach (var part in Parts)
            Tween.Alpha(part, 0, seconds);
    }
}
