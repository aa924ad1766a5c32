namespace Tarrowind.Engine.Entities;

/// <summary>Numbers the component types of the program in the order of their first use.</summary>
internal static class ComponentType
{
    private static int last = -1;

    public static int Next() => Interlocked.Increment(ref last);
}

internal static class ComponentType<T>
{
    public static readonly int Number = ComponentType.Next();
}

/// <summary>All components of one type in a world.</summary>
internal abstract class Store(int type)
{
    /// <summary>Slot of each entity's component, counted from 1; 0 if it has none.</summary>
    private int[] places = new int[64];

    public int Type { get; } = type;

    /// <summary>Name of the component type.</summary>
    public abstract string Name { get; }

    public bool Has(int index) => index < places.Length && places[index] != 0;

    public abstract bool Remove(int index);

    protected int Place(int index) => places[index] - 1;

    protected void SetPlace(int index, int place)
    {
        if (index >= places.Length)
            Array.Resize(ref places, Math.Max(index + 1, places.Length * 2));
        places[index] = place + 1;
    }
}

internal sealed class Store<T>(int type) : Store(type) where T : struct
{
    private const int PageSize = 64;

    // Pages never move, so references into them stay valid when components are added.
    private readonly List<T[]> pages = [];
    private readonly Stack<int> free = new();
    private int count;

    public override string Name => typeof(T).Name;

    public ref T At(int index) => ref AtPlace(Place(index));

    public ref T Add(int index)
    {
        if (!free.TryPop(out var place))
            place = count++;
        if (place / PageSize == pages.Count)
            pages.Add(new T[PageSize]);
        SetPlace(index, place);
        return ref AtPlace(place);
    }

    public override bool Remove(int index)
    {
        if (!Has(index))
            return false;
        At(index) = default;
        free.Push(Place(index));
        SetPlace(index, -1);
        return true;
    }

    private ref T AtPlace(int place) => ref pages[place / PageSize][place % PageSize];
}
