namespace Quorvel.Pinegrove;

/// Tells how an object is framed where it is shown as a picture.
public sealed class CustomObjectPreviewSize : Behaviour
{
    /// In world units around the object's place.
    public Data rect = new(-1, 1, -1, 1);

    /// Cuts off what stands out of the frame.
    public bool crop;

    public readonly record struct Data(float xMin, float xMax, float yMin, float yMax)
    {
        public Data(Vector2 min, Vector2 max) : this(min.x, max.x, min.y, max.y) { }

        public Vector2 min => new(xMin, yMin);

        public Vector2 max => new(xMax, yMax);

        public float width => xMax - xMin;

        public float height => yMax - yMin;

        public Vector2 size => new(width, height);

        /// The centre.
        public Vector2 offset => (min + max) / 2;
    }
}
