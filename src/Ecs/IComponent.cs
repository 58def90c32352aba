namespace Hollowmarch.Ecs;

/// <summary>
/// Data that an entity can carry. A component is a class with public fields; one without fields is a flag.
/// Its name is the class name without "Component".
/// </summary>
public interface IComponent;
