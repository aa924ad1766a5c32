namespace Tarrowind.Engine.Input;

/// <summary>
/// Handles the back key (Escape) while its object is active: <c>Components = [new BackKey(Close)]</c>. If several active
/// objects have a <see cref="BackKey"/>, the frontmost object is asked first.
/// </summary>
/// <param name="answer">Returns whether it has handled the key; if not, the next one is asked.</param>
public sealed class BackKey(Func<bool> answer) : Component
{
    public BackKey(Action answer) : this(() => { answer(); return true; }) { }

    internal bool Press() => answer();
}
