namespace Quorvel.Pinegrove;

/// <summary>One place in the storage. What lies there is taken out by a press.</summary>
public sealed class UIObjectStorageEntry : Behaviour, UIMultiListController.IUIListElement
{
    public const float Size = 184;

    private SceneObject boardTarget = null!;

    public Button button = null!;
    public ObjectPreview preview = null!;

    /// <summary>Unique id of the object; none for a free place.</summary>
    public string? objectUid;

    public override void Build()
    {
        Rect.SizeDelta = new Vector2(Size, Size);
        Frame.Slot.ApplyTo(SceneObject.Add<Image>());
        preview = Kit.Preview(SceneObject, Size * 0.8f);
        button = Kit.Pressable(SceneObject);
    }

    /// <param name="target">Where an object flies that is taken out.</param>
    public void Create(string? uid, SceneObject target)
    {
        (objectUid, boardTarget) = (uid, target);
        var entity = Find();
        preview.SceneObject.SetActive(entity != null);
        button.Interactable = entity != null;
        if (entity != null)
            preview.SetObjectId(entity.id.value);
    }

    public void Pooled() => objectUid = null;

    protected override void OnAwake() => button.Clicked += () =>
    {
        if (Find() is { hasRemoveObjectFromStorage: false } entity)
            entity.AddRemoveObjectFromStorage(Rect.Position, boardTarget.Transform.Position);
    };

    private GameEntity? Find() => string.IsNullOrEmpty(objectUid) ? null : Contexts.sharedInstance.game.GetEntityWithUniqueId(objectUid);
}
