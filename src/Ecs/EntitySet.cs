namespace Hollowmarch.Ecs;

/// <summary>
/// Entities in the order in which they came, with quick adding, asking and removing. Each entity's place is found by its
/// slot; a place that holds another entity belongs to a later owner of the slot. Removing leaves a hole, which the next
/// snapshot or a full array closes.
/// </summary>
internal sealed class EntitySet<TEntity>
    where TEntity : Entity
{
    private TEntity?[] items = [];
    private int[] places = [];
    private int end;
    private TEntity[]? snapshot = [];

    public int Count { get; private set; }

    public bool Contains(TEntity entity) => PlaceOf(entity) >= 0;

    public bool Add(TEntity entity)
    {
        if (Contains(entity))
            return false;

        if (end == items.Length)
            MakeRoom();
        if (entity.Slot >= places.Length)
            Array.Resize(ref places, Math.Max(entity.Slot + 1, places.Length * 2));

        Put(entity, end++);
        Count++;
        snapshot = null;
        return true;
    }

    public bool Remove(TEntity entity)
    {
        var place = PlaceOf(entity);
        if (place < 0)
            return false;

        items[place] = null;
        Count--;
        snapshot = null;
        return true;
    }

    public void Clear()
    {
        Array.Clear(items, 0, end);
        end = 0;
        Count = 0;
        snapshot = [];
    }

    public TEntity[] ToArray()
    {
        if (snapshot == null)
        {
            CloseHoles();
            snapshot = items.AsSpan(0, end).ToArray()!;
        }

        return snapshot;
    }

    public void CopyTo(List<TEntity> list)
    {
        foreach (var entity in items.AsSpan(0, end))
        {
            if (entity != null)
                list.Add(entity);
        }
    }

    private int PlaceOf(TEntity entity)
    {
        if (entity.Slot >= places.Length)
            return -1;

        var place = places[entity.Slot];
        return place < end && items[place] == entity ? place : -1;
    }

    private void Put(TEntity entity, int place)
    {
        items[place] = entity;
        places[entity.Slot] = place;
    }

    private void MakeRoom()
    {
        if (Count > items.Length / 2 || items.Length == 0)
            Array.Resize(ref items, Math.Max(4, items.Length * 2));
        else
            CloseHoles();
    }

    private void CloseHoles()
    {
        if (Count == end)
            return;

        var next = 0;
        for (var place = 0; place < end; place++)
        {
            if (items[place] is { } entity)
                Put(entity, next++);
        }

        Array.Clear(items, next, end - next);
        end = next;
    }
}
