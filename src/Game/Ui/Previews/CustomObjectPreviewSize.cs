namespace Quorvel.Pinegrove;

/// <summary>Tells how an object is framed where it is shown as a picture.</summary>
public sealed class CustomObjectPreviewSize : Behaviour
{
    /// <summary>In world units around the object's place.</summary>
    public Data rect = new(-1, 1, -1, 1);

    /// <summary>Cuts off what stands out of the frame.</summary>
    public bool crop;

    public readonly record struct Data(float xMin, float xMax, float yMin, float yMax)
    {
        public Data(Vector2 min, Vector2 max) : this(min.x, max.x, min.y, max.y) { }

        public Vector2 min => new(xMin, yMin);

        public Vector2 max => new(xMax, yMax);

        public float width => xMax - xMin;

        public float height => yMax - yMin;

        public Vector2 size => new(width, height);

        /// <summary>The centre.</summary>
        public Vector2 offset => (min + max) / 2;
    }
}
