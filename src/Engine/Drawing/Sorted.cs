namespace Hollowmarch.Engine;

/// <summary>
/// Something with a place in the order of drawing, decided by the sorting layer, then by the order, then by the place
/// in the hierarchy.
/// </summary>
public abstract class Sorted : Behaviour
{
    private int layer = SortingLayers.IndexOf(SortingLayers.Objects);

    public string SortingLayer
    {
        get => SortingLayers.All[layer];
        set => Set(ref layer, SortingLayers.IndexOf(value));
    }

    /// <summary>Order within the layer; higher is nearer.</summary>
    public int Order { get; set => Set(ref field, value); }

    internal long SortingKey => ((long)layer << 32) + Order;

    protected override void OnEnabled() => SceneObject.Scene.DrawOrder.Changed();

    protected override void OnDisabled() => SceneObject.Scene.DrawOrder.Changed();

    private void Set(ref int field, int value)
    {
        if (field == value)
            return;
        field = value;
        SceneObject.Scene.DrawOrder.Changed();
    }
}

/// <summary>Draws everything below its object as one, at one place in the order; inside, the usual order holds.</summary>
public sealed class SortingGroup : Sorted;
