namespace Quorvel.Framework;

/// <summary>Something that the <see cref="ServiceLocator"/> wakes, starts and hands out by its interface.</summary>
public interface IService
{
    void Awake();

    void Start();

    void Destroy();
}

public enum EnumServiceStatus
{
    NOT_STARTED,
    AWAKING,
    AWAKE,
    STARTING,
    STARTED,
    DESTROYING,
    DESTROYED,
}

/// <summary>Marks a service's field; the locator puts the service of that type there before the owner wakes.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class ServiceDependencyAttribute(Type dependency) : Attribute
{
    public Type Dependency { get; } = dependency;
}
