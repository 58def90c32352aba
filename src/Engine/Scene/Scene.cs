using System.Runtime.InteropServices;

namespace Hollowmarch.Engine;

/// <summary>Everything that exists in the running program. One scene is current; the static helpers speak to it.</summary>
public sealed class Scene
{
    private readonly List<SceneObject> leaving = [];

    internal Scene() => DrawOrder = new DrawOrder(Roots);

    /// <summary>The scene that new objects join.</summary>
    public static Scene Current { get; internal set; } = new();

    internal List<SceneObject> Roots { get; } = [];

    internal BehaviourList Behaviours { get; } = new();

    internal RoutineRunner Routines { get; } = new();

    internal DrawOrder DrawOrder { get; }

    public IReadOnlyList<SceneObject> RootObjects => Roots;

    /// <summary>The first active object of that name, or nothing.</summary>
    public SceneObject? FindByName(string name) => Find(CollectionsMarshal.AsSpan(Roots), name, static (candidate, wanted) => candidate.Name == wanted);

    /// <summary>The first active object with that tag, or nothing.</summary>
    public SceneObject? FindByTag(string tag) => Find(CollectionsMarshal.AsSpan(Roots), tag, static (candidate, wanted) => candidate.Tag == wanted);

    internal void OrderChanged(SceneObject sceneObject)
    {
        Layout.ChildrenChanged(sceneObject.Parent);
        if (sceneObject.Transform is RectTransform)
            Canvas.HierarchyChanged();
        else
            DrawOrder.Changed();
    }

    /// <summary>Something has been destroyed in this frame. Asking each object for its parents' sake costs more.</summary>
    internal bool HasDestroyed => leaving.Count > 0;

    internal void DestroyLater(SceneObject sceneObject) => leaving.Add(sceneObject);

    /// <summary>Lets the destroyed objects go. Objects destroyed by their last callbacks go in the same round.</summary>
    internal void RemoveDestroyed()
    {
        for (var i = 0; i < leaving.Count; i++)
            leaving[i].Leave();
        leaving.Clear();
    }

    /// <summary>Destroys everything at once.</summary>
    internal void Clear()
    {
        // Objects may make new ones while they end, but not for ever.
        for (var round = 0; Roots.Count > 0 && round < 10; round++)
        {
            foreach (var root in Roots.ToArray())
                root.Destroy();
            RemoveDestroyed();
        }
    }

    internal void Pause(bool paused) => Tell(Roots, paused, static (behaviour, state) => behaviour.Pause(state));

    internal void Quit() => Tell(Roots, true, static (behaviour, _) => behaviour.Quit());

    private static SceneObject? Find(ReadOnlySpan<SceneObject> objects, string wanted, Func<SceneObject, string, bool> fits)
    {
        foreach (var candidate in objects)
        {
            if (!candidate.ActiveInHierarchy || candidate.IsDestroyed)
                continue;
            if (fits(candidate, wanted))
                return candidate;
            if (Find(candidate.ChildList, wanted, fits) is { } found)
                return found;
        }
        return null;
    }

    private static void Tell(IReadOnlyList<SceneObject> objects, bool state, Action<Behaviour, bool> call)
    {
        foreach (var sceneObject in objects.ToArray())
        {
            if (!sceneObject.ActiveInHierarchy)
                continue;
            foreach (var behaviour in sceneObject.Behaviours.ToArray())
            {
                if (behaviour.IsActive)
                    call(behaviour, state);
            }
            Tell(sceneObject.Children, state, call);
        }
    }
}
