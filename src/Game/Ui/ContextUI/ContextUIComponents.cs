namespace Quorvel.Pinegrove;

/// Templates of the bubbles that float over an object.
[Config]
public sealed class ContextUIConfig : IComponent
{
    public string[] prefabs;
}

/// Bubbles that float over the object.
[Game]
public sealed class ContextUIComponent : IComponent
{
    public List<Data> objects;

    /// One bubble; <see cref="id"/> is the path of its template.
    public sealed class Data
    {
        public string id;
        public ContextUIObject? obj;
        public bool deassign;
        public bool isShowing;
        public Vector2 worldOffset;
    }
}
