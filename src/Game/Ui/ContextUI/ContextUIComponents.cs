namespace Quorvel.Pinegrove;

/// <summary>Templates of the bubbles that float over an object.</summary>
[Config]
public sealed class ContextUIConfig : IComponent
{
    public string[] prefabs;
}

/// <summary>Bubbles that float over the object.</summary>
[Game]
public sealed class ContextUIComponent : IComponent
{
    public List<Data> objects;

    /// <summary>One bubble; <see cref="id"/> is the path of its template.</summary>
    public sealed class Data
    {
        public string id;
        public ContextUIObject? obj;
        public bool deassign;
        public bool isShowing;
        public Vector2 worldOffset;
    }
}
