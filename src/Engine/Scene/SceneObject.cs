using System.Diagnostics.CodeAnalysis;
using System.Runtime.InteropServices;

namespace Hollowmarch.Engine;

/// <summary>
/// A node of the scene: a name, a place, children drawn in their order, and behaviours that make it do something.
/// </summary>
public sealed class SceneObject
{
    private readonly List<SceneObject> children = [];
    private readonly List<Behaviour> behaviours = [];
    private bool destroyed;
    private bool left;

    /// <summary>Makes an object below <paramref name="parent"/>, or at the scene's root.</summary>
    /// <param name="active">Templates build inactive objects, so that behaviours wake with all their fields set.</param>
    public SceneObject(string name, SceneObject? parent = null, bool active = true)
        : this(name, parent, active, inCanvas: false) { }

    private SceneObject(string name, SceneObject? parent, bool active, bool inCanvas)
    {
        Name = name;
        ActiveSelf = active;
        Transform = inCanvas ? new RectTransform(this) : new Transform(this);
        Scene = Scene.Current;
        Attach(parent);
        ActiveInHierarchy = active && (parent?.ActiveInHierarchy ?? true);
    }

    /// <summary>Makes an object with a <see cref="RectTransform"/>, for everything that lives in a canvas.</summary>
    public static SceneObject InCanvas(string name, SceneObject? parent = null, bool active = true) =>
        new(name, parent, active, inCanvas: true);

    public string Name { get; set; }

    /// <summary>Finds the object by role ("MainCanvas"); only active objects are found.</summary>
    public string Tag { get; set; } = "";

    /// <summary>Physics layer, chosen by name; overlap queries ask for some layers only.</summary>
    public string Layer { get; set; } = "Default";

    public Transform Transform { get; }

    /// <summary>The transform of an object in a canvas; an error for objects of the world.</summary>
    public RectTransform Rect => Transform as RectTransform
        ?? throw new InvalidOperationException($"\"{Name}\" stands in the world, not in a canvas");

    public Scene Scene { get; }

    public SceneObject? Parent { get; private set; }

    /// <summary>The object above all others around this one; itself when it stands alone.</summary>
    public SceneObject Root => Parent?.Root ?? this;

    public IReadOnlyList<SceneObject> Children => children;

    public IReadOnlyList<Behaviour> Behaviours => behaviours;

    /// <summary>The game entity that this object shows, if any.</summary>
    public object? Entity { get; set; }

    /// <summary>
    /// True from the call of <see cref="Destroy"/> on, here or on a parent, although the object leaves only at the
    /// frame's end. A child that moves elsewhere until then is saved.
    /// </summary>
    public bool IsDestroyed => destroyed || Parent is { IsDestroyed: true };

    public bool ActiveSelf { get; private set; }

    /// <summary>Active, and so are all parents.</summary>
    public bool ActiveInHierarchy { get; private set; }

    /// <summary>Children without the cost of an interface, for the engine's inner loops.</summary>
    internal ReadOnlySpan<SceneObject> ChildList => CollectionsMarshal.AsSpan(children);

    internal ReadOnlySpan<Behaviour> BehaviourList => CollectionsMarshal.AsSpan(behaviours);

    public void SetActive(bool active)
    {
        if (ActiveSelf == active || left)
            return;
        ActiveSelf = active;
        Scene.OrderChanged(this);
        RefreshActive();
        if (ActiveSelf)
            return;
        Scene.Routines.StopAll(this);
        foreach (var behaviour in BehaviourList)
            behaviour.SwitchedOff();
    }

    /// <summary>Switches the object off for its next use. The routines below it would else only wait, and then go on.</summary>
    public void PutAside()
    {
        SetActive(false);
        Scene.Routines.StopBelow(this);
    }

    /// <summary>Adds a behaviour, which builds itself and wakes inside this call when the object is active.</summary>
    /// <param name="setUp">Tells it what it has to know before.</param>
    public T Add<T>(Action<T>? setUp = null) where T : Behaviour, new()
    {
        var behaviour = new T();
        behaviour.Join(this);
        behaviours.Add(behaviour);
        setUp?.Invoke(behaviour);
        behaviour.Build();
        behaviour.Complete();
        return behaviour;
    }

    public T? Get<T>() where T : class
    {
        foreach (var behaviour in behaviours)
        {
            if (behaviour is T found)
                return found;
        }
        return null;
    }

    /// <summary>The behaviour that must be there; an error names the object and the missing kind.</summary>
    public T Need<T>() where T : class =>
        Get<T>() ?? throw new InvalidOperationException($"\"{Path}\" has no {typeof(T).Name}");

    /// <summary>First match on this object or below, parents before children.</summary>
    public T? GetInChildren<T>(bool includeInactive = false) where T : class
    {
        if (!includeInactive && !ActiveInHierarchy)
            return null;
        if (Get<T>() is { } own)
            return own;
        foreach (var child in children)
        {
            if (child.GetInChildren<T>(includeInactive) is { } found)
                return found;
        }
        return null;
    }

    /// <summary>All matches on this object and below, in hierarchy order.</summary>
    public List<T> GetAllInChildren<T>(bool includeInactive = false) where T : class
    {
        var found = new List<T>();
        Collect(found, includeInactive);
        return found;
    }

    public T? GetInParents<T>() where T : class
    {
        for (var place = this; place != null; place = place.Parent)
        {
            if (place.Get<T>() is { } found)
                return found;
        }
        return null;
    }

    /// <summary>The entity linked to this object or to the nearest parent that has one.</summary>
    public object? FindEntity()
    {
        for (var place = this; place != null; place = place.Parent)
        {
            if (place.Entity != null)
                return place.Entity;
        }
        return null;
    }

    /// <summary>First object of that name below this one, at any depth, inactive ones included.</summary>
    public SceneObject? Find(string name)
    {
        foreach (var child in children)
        {
            if (child.Name == name)
                return child;
            if (child.Find(name) is { } found)
                return found;
        }
        return null;
    }

    /// <summary>Moves the object below another one, as its last child.</summary>
    /// <param name="keepPlace">True keeps it where it is seen, false keeps its local place, turn and size.</param>
    public void SetParent(SceneObject? parent, bool keepPlace = false)
    {
        if (parent == Parent)
            return;
        for (var above = parent; above != null; above = above.Parent)
        {
            if (above == this)
                throw new InvalidOperationException($"\"{Name}\" cannot stand below itself");
        }
        var place = keepPlace ? Transform.Position : default;
        var matrix = keepPlace ? Transform.RootMatrix : default;
        Detach();
        Attach(parent);
        (Transform as RectTransform)?.ParentResized();
        Transform.Moved();
        if (keepPlace)
        {
            Transform.KeepShape(matrix);
            Transform.Position = place;
        }
        RefreshActive();
    }

    /// <summary>Place among the siblings; later siblings are drawn on top.</summary>
    public int SiblingIndex
    {
        get => Siblings.IndexOf(this);
        set
        {
            var siblings = Siblings;
            siblings.Remove(this);
            siblings.Insert(Math.Clamp(value, 0, siblings.Count), this);
            Scene.OrderChanged(this);
        }
    }

    public void SetAsFirstSibling() => SiblingIndex = 0;

    public void SetAsLastSibling() => SiblingIndex = int.MaxValue;

    /// <summary>Takes the object out of play. It tests as absent at once and is gone at the end of the frame.</summary>
    public void Destroy()
    {
        if (destroyed)
            return;
        destroyed = true;
        Scene.DestroyLater(this);
    }

    /// <summary>The names from the root down to this object, for messages.</summary>
    public string Path => Parent == null ? Name : $"{Parent.Path}/{Name}";

    public override string ToString() => Path;

    internal void Leave()
    {
        if (left)
            return;
        left = destroyed = true;
        LeaveChildren();
        ActiveInHierarchy = false;
        foreach (var behaviour in behaviours.ToArray())
            behaviour.End();
        LeaveChildren(); // those that the last callbacks have made
        Scene.Routines.StopAll(this);
        Detach();
        Parent = null;
    }

    private List<SceneObject> Siblings => Parent?.children ?? Scene.Roots;

    private void Attach(SceneObject? parent)
    {
        Parent = parent;
        Siblings.Add(this);
        Scene.OrderChanged(this);
    }

    private void Detach()
    {
        Siblings.Remove(this);
        Scene.OrderChanged(this);
    }

    private void LeaveChildren()
    {
        foreach (var child in children.ToArray())
            child.Leave();
    }

    private void RefreshActive()
    {
        var active = ActiveSelf && (Parent?.ActiveInHierarchy ?? true);
        if (active == ActiveInHierarchy)
            return;
        ActiveInHierarchy = active;
        Scene.OrderChanged(this);
        foreach (var behaviour in behaviours.ToArray())
            behaviour.RefreshActive();
        foreach (var child in children.ToArray())
            child.RefreshActive();
    }

    private void Collect<T>(List<T> found, bool includeInactive) where T : class
    {
        if (!includeInactive && !ActiveInHierarchy)
            return;
        foreach (var behaviour in behaviours)
        {
            if (behaviour is T match)
                found.Add(match);
        }
        foreach (var child in children)
            child.Collect(found, includeInactive);
    }
}

public static class ExistenceExtensions
{
    /// <summary>False for nothing and for an object that has been destroyed.</summary>
    public static bool Exists([NotNullWhen(true)] this SceneObject? sceneObject) => sceneObject is { IsDestroyed: false };

    /// <summary>False for nothing and for a behaviour whose object has been destroyed.</summary>
    public static bool Exists([NotNullWhen(true)] this Behaviour? behaviour) => behaviour is { SceneObject.IsDestroyed: false };
}
