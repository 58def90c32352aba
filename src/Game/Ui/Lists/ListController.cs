namespace Quorvel.Pinegrove;

/// <summary>A list of equal elements. Those that were taken out wait for their next use, the last one first.</summary>
public sealed class ListController : Behaviour
{
    private readonly List<SceneObject> pooledListElements = [];
    private readonly List<SceneObject> listElements = [];

    public Action<SceneObject> elementTemplate = null!;

    public SceneObject this[int index] => listElements[index];

    /// <summary>The live list, in the order of adding.</summary>
    public IReadOnlyList<SceneObject> GetElements() => listElements;

    public void AddElement(Action<SceneObject> onElementCreated, bool addToFront = false)
    {
        var element = Take();
        listElements.Add(element);
        element.SiblingIndex = addToFront ? 0 : int.MaxValue;
        element.SetActive(true);
        onElementCreated(element);
        foreach (var listener in element.GetAllInChildren<IListElement>())
            listener.Showed();
    }

    public void AddElement<T>(Action<T> onElementCreated, bool addToFront = false) where T : class =>
        AddElement(element => onElementCreated(element.Need<T>()), addToFront);

    /// <summary>Fills the list anew.</summary>
    public void CreateList(int amount, Action<int, SceneObject>? onElementCreated, Action<SceneObject>? onElementPooled = null)
    {
        ClearList(onElementPooled);
        for (var i = 0; i < amount; i++)
            AddElement(element => onElementCreated?.Invoke(i, element));
    }

    public void CreateList<T>(int amount, Action<int, T>? onElementCreated, Action<SceneObject>? onElementPooled = null) where T : class =>
        CreateList(amount, (index, element) => onElementCreated?.Invoke(index, element.Need<T>()), onElementPooled);

    public void ClearList(Action<SceneObject>? onElementPooled = null)
    {
        for (var i = listElements.Count - 1; i >= 0; i--)
            Park(listElements[i], onElementPooled);
        listElements.Clear();
    }

    public void RemoveElement(SceneObject element)
    {
        if (listElements.Remove(element))
            Park(element, null);
        else
            Log.Warning($"{element} is already pooled");
    }

    /// <summary>Changes the order in which the elements are seen, not their indices. Nothing uses it yet.</summary>
    public void Sort<T>(Func<SceneObject, T> key, bool desc = false)
    {
        foreach (var element in desc ? listElements.OrderByDescending(key) : listElements.OrderBy(key))
            element.SetAsLastSibling();
    }

    private SceneObject Take()
    {
        if (pooledListElements is [var parked, ..])
        {
            pooledListElements.RemoveAt(0);
            return parked;
        }
        var element = SceneObject.InCanvas("Element", SceneObject, active: false);
        elementTemplate(element);
        return element;
    }

    private void Park(SceneObject element, Action<SceneObject>? onElementPooled)
    {
        element.PutAside();
        pooledListElements.Insert(0, element);
        element.SetAsLastSibling();
        onElementPooled?.Invoke(element);
        foreach (var listener in element.GetAllInChildren<IListElement>(includeInactive: true))
            listener.Pooled();
    }
}
