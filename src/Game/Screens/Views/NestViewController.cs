namespace Quorvel.Pinegrove;

/// <summary>Shows as many things as the object still has to give.</summary>
public sealed class NestViewController : Behaviour, ICampObjectView, IActionSequenceCounterListener
{
    /// <summary>In the order in which they are shown.</summary>
    public List<SceneObject> objects = [];

    public void Show(GameEntity entity)
    {
        entity.AddListeners(this);
        SetObject(entity is { hasActionSequenceCounter: true, actionSequenceCounter: var counter } ? counter.max - counter.currentAction : objects.Count);
    }

    public void OnActionSequenceCounter(GameEntity entity, int currentAction, int max) => SetObject(max - currentAction);

    private void SetObject(int remaining)
    {
        for (var i = 0; i < objects.Count; i++)
            objects[i].SetActive(i < remaining);
    }
}
