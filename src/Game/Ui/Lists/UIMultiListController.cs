using Quorvel.Framework;

namespace Quorvel.Pinegrove;

/// <summary>
/// A list of elements of several kinds. Those that were taken out wait for their next use, the first one first. One that cannot be filled costs
/// only itself.
/// </summary>
public sealed class UIMultiListController : Behaviour
{
    private readonly List<List<SceneObject>> objectPool = [];
    private readonly List<(SceneObject element, int templateIndex)> listElements = [];
    private SceneObject? poolTransform;

    public Action<SceneObject>[] templates = [];

    /// <summary>Hears when its list element comes into use and when it is put aside for later.</summary>
    public interface IUIListElement
    {
        void Showed() { }

        void Pooled() { }
    }

    public int Length => listElements.Count;

    public SceneObject this[int index] => listElements[index].element;

    public void AddElement(Action<SceneObject>? onCreate, int templateIndex = 0, bool addToFront = false)
    {
        var element = Take(templateIndex);
        listElements.Add((element, templateIndex));
        element.SetParent(SceneObject);
        element.Transform.LocalScale = Vector3.One;
        element.SiblingIndex = addToFront ? 0 : int.MaxValue;
        element.SetActive(true);
        try
        {
            onCreate?.Invoke(element);
        }
        catch (Exception exception)
        {
            ErrorReporting.RecordException(exception);
            RemoveElement(element);
            return;
        }
        foreach (var listener in element.GetAllInChildren<IUIListElement>(includeInactive: true))
            listener.Showed();
    }

    public void AddElement<T>(Action<T>? onCreate, int templateIndex = 0, bool addToFront = false) where T : class =>
        AddElement(element => onCreate?.Invoke(element.Need<T>()), templateIndex, addToFront);

    /// <summary>Fills the list anew with elements of one kind.</summary>
    public void CreateList(int count, Action<int, SceneObject> onCreate, Action<SceneObject>? onElementPooled = null, int templateIndex = 0)
    {
        ClearList(onElementPooled);
        for (var i = 0; i < count; i++)
            AddElement(element => onCreate(i, element), templateIndex);
    }

    public void CreateList<T>(int count, Action<int, T> onCreate, Action<SceneObject>? onElementPooled = null, int templateIndex = 0) where T : class =>
        CreateList(count, (index, element) => onCreate(index, element.Need<T>()), onElementPooled, templateIndex);

    public void ClearList(Action<SceneObject>? onElementPooled = null)
    {
        for (var i = listElements.Count - 1; i >= 0; i--)
        {
            var element = this[i];
            RemoveAt(i);
            onElementPooled?.Invoke(element);
        }
    }

    public void RemoveElement(SceneObject element)
    {
        var index = listElements.FindIndex(entry => entry.element == element);
        if (index >= 0)
            RemoveAt(index);
        else
            Log.Warning($"{element} is not in the list, so it cannot be pooled");
    }

    /// <summary>Changes the order in which the elements are seen, not their indices.</summary>
    public void Sort<T>(Func<SceneObject, T> key, bool desc = false) =>
        Sort(entries => desc ? entries.OrderByDescending(entry => key(entry.element)) : entries.OrderBy(entry => key(entry.element)));

    public void Sort(Func<IReadOnlyList<(SceneObject element, int templateIndex)>, IEnumerable<(SceneObject element, int templateIndex)>> sortFunc)
    {
        foreach (var (element, _) in sortFunc(listElements).ToArray())
            element.SetAsLastSibling();
    }

    private SceneObject Take(int templateIndex)
    {
        while (objectPool.Count <= templateIndex)
            objectPool.Add([]);
        var parked = objectPool[templateIndex];
        if (parked is [var first, ..])
        {
            parked.RemoveAt(0);
            return first;
        }
        var template = templates[templateIndex];
        var element = SceneObject.InCanvas("Element", SceneObject, active: false);
        template(element);
        return element;
    }

    private void RemoveAt(int index)
    {
        var (element, templateIndex) = listElements[index];
        listElements.RemoveAt(index);
        if (poolTransform == null)
        {
            poolTransform = SceneObject.InCanvas("_pool", SceneObject);
            poolTransform.SetAsFirstSibling();
            poolTransform.Add<LayoutElement>(static layout => layout.Ignore = true);
        }
        objectPool[templateIndex].Add(element);
        element.PutAside();
        element.SetParent(poolTransform);
        foreach (var listener in element.GetAllInChildren<IUIListElement>(includeInactive: true))
            listener.Pooled();
    }
}
