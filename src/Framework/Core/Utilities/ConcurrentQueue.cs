namespace Quorvel.Framework;

/// <summary>
/// Hands work from thread to thread, oldest first. Each operation is safe on its own; asking for the count and then
/// taking an item is safe only for a single taker.
/// </summary>
public sealed class ConcurrentQueue<T>
{
    private readonly Lock syncLock = new();
    private readonly Queue<T> queue = new();

    public int Count
    {
        get
        {
            lock (syncLock)
                return queue.Count;
        }
    }

    public static ConcurrentQueue<T> InitFromArray(IEnumerable<T>? items)
    {
        var made = new ConcurrentQueue<T>();
        foreach (var item in items ?? [])
            made.queue.Enqueue(item);
        return made;
    }

    public void Enqueue(T item)
    {
        lock (syncLock)
            queue.Enqueue(item);
    }

    public T Dequeue()
    {
        lock (syncLock)
            return queue.Dequeue();
    }

    public T Peek()
    {
        lock (syncLock)
            return queue.Peek();
    }

    public void Clear()
    {
        lock (syncLock)
            queue.Clear();
    }

    public T[] CopyToArray()
    {
        lock (syncLock)
            return queue.ToArray();
    }
}
