namespace Hollowmarch.Engine;

/// <summary>Rules for everything below an object: how solid it looks and whether it can be touched.</summary>
public sealed class CanvasGroup : Behaviour, IFading
{
    /// <summary>Fades the whole subtree as one picture, so that overlapping parts do not shine through.</summary>
    public float Alpha { get; set => field = Math.Clamp(value, 0f, 1f); } = 1;

    /// <summary>False rests every button below; they still take the touches.</summary>
    public bool Interactable { get; set; } = true;

    /// <summary>False lets touches through to what lies behind.</summary>
    public bool BlocksRaycasts { get; set; } = true;

    internal override void Join(SceneObject sceneObject)
    {
        base.Join(sceneObject);
        Rect.Group = this;
    }
}
