namespace Tarrowind.Engine.Input;

/// <summary>
/// Answers the back key (Escape) while its object is active: <c>Components = [new BackKey(Close)]</c>. Of several, the one in
/// front is asked first, whichever came last.
/// </summary>
/// <param name="answer">Returns whether it had a use for the key; if not, the next one is asked.</param>
public sealed class BackKey(Func<bool> answer) : Component
{
    public BackKey(Action answer) : this(() => { answer(); return true; }) { }

    internal bool Press() => answer();
}
