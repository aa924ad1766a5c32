namespace Tarrowind.Engine.Input;

/// <summary>
/// The keys that the game handles. Letters are only for shortcuts: text arrives through <see cref="IFocusable.Typed"/>.
/// </summary>
public enum Key
{
    Unknown, Escape, Enter, Tab, Space, Backspace, Delete, Left, Right, Up, Down, Home, End, PageUp, PageDown,
    A, C, V, X, Y, Z, F1, F2, F3, F4, F5, F6, F7, F8, F9, F10, F11, F12,
}

public readonly record struct KeyPress(Key Key, bool Shift = false, bool Control = false, bool IsRepeat = false);

/// <summary>Can have the focus, like a text field. Only one thing has it at a time.</summary>
public interface IFocusable
{
    void Focused() { }

    void Unfocused() { }

    /// <summary>
    /// Returns whether the key was handled. While text is being edited, handle Escape too, or it also closes the page.
    /// </summary>
    bool KeyPressed(KeyPress press) => false;

    void Typed(string text) { }

    /// <summary>What an input method is about to type: shown at the caret, not yet part of the text.</summary>
    void Composing(string text) { }
}
