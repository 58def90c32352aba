namespace Quorvel.Pinegrove;

/// <summary>What is left of the mist when a cell is cleared. It parts at once, and the thing that lay in it is seen through the rest.</summary>
public sealed class LiftingMist : Behaviour
{
    /// <summary>A land takes its time: the player has worked for it. What is bought is wanted at once.</summary>
    private const float LiftTime = 0.9f, RevealTime = 0.35f;

    /// <summary>The cells of a land are not clear all at the same moment.</summary>
    private const float LiftStep = 0.15f;
    private const float LiftGrowth = 1.15f;

    /// <summary>Through so much mist a thing is seen as soon as its signs are.</summary>
    private const float HalfOpen = 0.6f;

    public SpriteRenderer cloud = null!;

    /// <summary>The ground that was seen through the cloud.</summary>
    public SpriteRenderer clearing = null!;

    /// <summary>Drift away.</summary>
    public SceneObject wisps = null!;

    public void Lift(GameEntity tile, Mist mist)
    {
        var cell = tile.gridElement.position;
        (cloud.Sprite, cloud.Color, cloud.Transform.LocalScale) = (Mist.Shape(cell), mist.cover.body.Color.WithAlpha(HalfOpen), Vector3.One);
        clearing.SceneObject.SetActive(mist.detail.SceneObject.ActiveSelf);
        clearing.Transform.LocalPosition = mist.detail.Transform.LocalPosition;
        (clearing.Sprite, clearing.Look, clearing.Color) = (mist.detail.Sprite, mist.detail.Look, mist.detail.Color.WithAlpha(HalfOpen));

        var seconds = tile.hasFogClearRequirement ? RevealTime : LiftTime + (cell.x * 7 + cell.y * 5) % 4 * LiftStep;
        wisps.SetActive(false);
        wisps.SetActive(true);
        Tween.CancelAll(cloud.SceneObject);
        Tween.CancelAll(clearing.SceneObject);
        Tween.Scale(cloud.SceneObject, LiftGrowth, seconds).Ease(Easing.Functions.SineEaseOut);
        Tween.Alpha(cloud, 0, seconds).Ease(Easing.Functions.QuadraticEaseOut);
        Tween.Alpha(clearing, 0, seconds).Ease(Easing.Functions.QuadraticEaseOut);
    }
}
