namespace Tarrowind.Bulwarth.Battle.View;

/// <summary>Keeps those who have left the field, hidden, for whoever comes next. New ones are told where they will go.</summary>
public sealed class Pool<T>(Func<Pool<T>, T> create) where T : SceneObject
{
    private readonly Stack<T> free = new();

    public T Take()
    {
        if (!free.TryPop(out var view))
            return create(this);
        view.Active = true;
        return view;
    }

    public void Return(T view)
    {
        view.Active = false;
        free.Push(view);
    }
}
