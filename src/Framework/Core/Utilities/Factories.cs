namespace Quorvel.Framework;

/// <summary>A set of ready objects under keys.</summary>
public interface IFactory
{
    bool Init(bool storeAsSingleton);

    bool Destroy();

    bool IsInitialized();
}

/// <summary>An object that knows under which name it is to be found.</summary>
public interface ISingletonInstance
{
    string GetSingletonKey();
}

/// <summary>Brings the objects that a factory begins with.</summary>
public interface IFactoryInitalizer<V>
{
    void Init();

    List<V> GetAllData();
}

/// <summary>Keeps nothing before <see cref="Init"/>. A key that is taken keeps its object.</summary>
public abstract class AbstractFactory<K, V> : IFactory where K : notnull
{
    private KeyValueContainer<K, V>? factoryDataMap;

    public bool storeAsSingleton { get; private set; }

    public virtual bool Init(bool storeAsSingleton)
    {
        this.storeAsSingleton = storeAsSingleton;
        factoryDataMap = new KeyValueContainer<K, V>();
        return true;
    }

    public virtual bool Destroy() => true;

    public bool IsInitialized() => factoryDataMap != null;

    public void Add(K key, V value) => factoryDataMap?.Put(key, value, updateIfExists: false);

    public V? Get(K key) => factoryDataMap == null ? default : factoryDataMap.Get(key);

    public void Remove(K key) => factoryDataMap?.Remove(key);

    public bool Contains(K? key) => factoryDataMap?.Contains(key) == true;

    public int Count() => factoryDataMap?.Count() ?? 0;
}

/// <summary>Offers one object of each kind under its own name. Nothing uses it yet.</summary>
public sealed class SingletonFactory(IFactoryInitalizer<ISingletonInstance> initializer) : AbstractFactory<string, ISingletonInstance>
{
    public override bool Init(bool storeAsSingleton)
    {
        base.Init(storeAsSingleton);
        foreach (var instance in initializer.GetAllData())
            Add(instance.GetSingletonKey(), instance);
        return true;
    }
}

/// <summary>All factories of the program by their names. Nothing uses it yet.</summary>
public static class FactoryContainer
{
    private static readonly Dictionary<string, IFactory> factoryMap = [];

    /// <returns>False when something is missing, or the name is taken and may not be given to another.</returns>
    public static bool Register(string? key, IFactory? factory, bool @override = true)
    {
        if (string.IsNullOrEmpty(key) || factory == null || !@override && factoryMap.ContainsKey(key))
            return false;
        factoryMap[key] = factory;
        return true;
    }

    public static IFactory? Get(string? key) => key == null ? null : factoryMap.GetValueOrDefault(key);

    /// <returns>The factory that stood there.</returns>
    public static IFactory? Remove(string key)
    {
        factoryMap.Remove(key, out var factory);
        return factory;
    }

    /// <returns>Always false.</returns>
    public static bool Remove(string? key, bool destroyFactory)
    {
        if (key != null && Remove(key) is { } factory && destroyFactory)
            factory.Destroy();
        return false;
    }

    public static void Clear() => factoryMap.Clear();

    public static int Size() => factoryMap.Count;
}
