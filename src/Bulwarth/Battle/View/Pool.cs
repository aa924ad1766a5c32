namespace Tarrowind.Bulwarth.Battle.View;

/// <summary>Keeps hidden views for reuse. The factory receives the pool, so that a view can return itself.</summary>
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
