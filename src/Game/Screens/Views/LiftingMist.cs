using System.Runtime.CompilerServices;

namespace Quorvel.Pinegrove;

/// <summary>What is left of the mist when a cell is cleared. It parts, and the thing that lay in it is seen through the rest.</summary>
public sealed class LiftingMist : Behaviour
{
    /// <summary>A land takes its time: the player has worked for it. What is bought is wanted at once.</summary>
    private const float LiftTime = 1.1f, RevealTime = 0.35f;

    /// <summary>The talk that opens a land still fades, and the view glides there: until then the mist stays.</summary>
    private const float LandPause = 0.75f;

    /// <summary>The cells of a land are not clear all at the same moment.</summary>
    private const float LiftStep = 0.2f;
    private const float LiftGrowth = 1.15f;

    /// <summary>Through so much mist a thing is seen as soon as its signs are.</summary>
    private const float HalfOpen = 0.6f, Closed = 0.88f;

    /// <summary>When the last land will be clear.</summary>
    private static readonly PerRun<StrongBox<double>> end = new(static () => new StrongBox<double>());

    public SpriteRenderer cloud = null!;

    /// <summary>The ground that was seen through the cloud.</summary>
    public SpriteRenderer clearing = null!;

    /// <summary>Drift away.</summary>
    public SceneObject wisps = null!;

    /// <summary>A land is being cleared. Nothing should darken that.</summary>
    public static bool IsSeen => Time.Now < end.Value.Value;

    public void Lift(GameEntity tile, Mist mist)
    {
        var cell = tile.gridElement.position;
        var isBought = tile.hasFogClearRequirement;
        var thickness = isBought ? HalfOpen : Closed;
        (cloud.Sprite, cloud.Color, cloud.Transform.LocalScale) = (Mist.Shape(cell), mist.cover.body.Color.WithAlpha(thickness), Vector3.One);
        clearing.SceneObject.SetActive(mist.detail.SceneObject.ActiveSelf);
        clearing.Transform.LocalPosition = mist.detail.Transform.LocalPosition;
        (clearing.Sprite, clearing.Look, clearing.Color) = (mist.detail.Sprite, mist.detail.Look, mist.detail.Color.WithAlpha(thickness));
        wisps.SetActive(false);
        Tween.CancelAll(cloud.SceneObject);
        Tween.CancelAll(clearing.SceneObject);
        var pause = isBought ? 0 : LandPause + (cell.x * 7 + cell.y * 5) % 4 * LiftStep;
        if (!isBought)
            end.Value.Value = Math.Max(end.Value.Value, Time.Now + pause + LiftTime);
        StartRoutine(Part(pause, isBought ? RevealTime : LiftTime));
    }

    private IEnumerator<Wait?> Part(float pause, float seconds)
    {
        if (pause > 0)
            yield return Wait.Seconds(pause);
        wisps.SetActive(true);
        Tween.Scale(cloud.SceneObject, LiftGrowth, seconds).Ease(Easing.Functions.SineEaseOut);
        Tween.Alpha(cloud, 0, seconds).Ease(Easing.Functions.QuadraticEaseOut);
        Tween.Alpha(clearing, 0, seconds).Ease(Easing.Functions.QuadraticEaseOut);
    }
}
