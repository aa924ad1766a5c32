namespace Tarrowind.Engine.Text;

/// <summary>How editing ended.</summary>
public enum EndOfEdit
{
    /// <summary>The player pressed Enter to confirm the text.</summary>
    Submitted,

    /// <summary>The field lost the focus, for instance to a tap, or the player pressed Escape and the text was kept.</summary>
    Left,

    /// <summary>The player pressed Escape, which restored the earlier text.</summary>
    Cancelled,
}

/// <summary>
/// A field to write in. Enter submits; in a field with several lines, Shift+Enter starts a new one. Subclasses add the frame
/// and colours.
/// </summary>
public class TextField : Control, IFocusable, IDragHandler
{
    /// <summary>Space between the caret and the hint's first letter.</summary>
    private const float CaretRoom = 2;

    private readonly Draft draft = new();
    private readonly Writing writing;
    private readonly Label hint;

    /// <summary>The text that <see cref="Changed"/> last reported, and the one that Escape brings back.</summary>
    private string told = "", before = "";
    private EndOfEdit end;
    private Rect shownCaret;

    public TextField()
    {
        Add(hint = new Label { Anchor = Anchor.Fill, MaxLines = 1 });
        Add(writing = new Writing(draft));
    }

    /// <summary>Raised on every change, whether the player or the game makes it.</summary>
    public event Action<string>? Changed;

    /// <summary>Raised when the player has stopped writing.</summary>
    public event Action<EndOfEdit>? Ended;

    public string Text
    {
        get => draft.Text;
        set
        {
            if (value == draft.Text)
                return;
            draft.Begin(value);
            Renew();
        }
    }

    /// <summary>Shown while the field is empty.</summary>
    public Phrase Hint
    {
        get => hint.Text;
        set => hint.Text = value;
    }

    public Color HintColor
    {
        get => hint.Color;
        set => hint.Color = value;
    }

    public TextStyle Style
    {
        get => writing.Style;
        set
        {
            writing.Style = value;
            hint.Style = value;
            writing.Renew();
        }
    }

    /// <summary>Colour of the caret and the selection.</summary>
    public Color Accent
    {
        get => writing.Accent;
        set => writing.Accent = value;
    }

    public Align Align
    {
        get => writing.Align;
        set => writing.Align = hint.Align = value;
    }

    /// <summary>Space between the edges and the text.</summary>
    public Insets Padding
    {
        get => writing.Margins;
        set
        {
            writing.Margins = value;
            hint.Margins = value with { Left = value.Left + CaretRoom };
        }
    }

    /// <summary>Most characters that the player may write. Some emoji count as several.</summary>
    public int Limit
    {
        get => draft.Limit;
        set => draft.Limit = value;
    }

    /// <summary>Lines break at the edge, and the player can start new ones.</summary>
    public bool IsMultiline
    {
        get => draft.IsMultiline;
        set
        {
            draft.IsMultiline = value;
            writing.Renew();
        }
    }

    /// <summary>Whether Escape keeps the text, as a tap elsewhere does. Fields with several lines always keep it.</summary>
    public bool KeepsText { get; init; }

    /// <summary>Whether the player is writing in it.</summary>
    public bool IsEdited => writing.IsEdited;

    /// <summary>Gives it the focus, so that the player can write.</summary>
    public void Edit() => Stage.Input.SetFocus(this);

    public void EndEdit(EndOfEdit reason)
    {
        if (!IsEdited)
            return;
        end = reason;
        Stage.Input.SetFocus(null);
    }

    void IFocusable.Focused()
    {
        before = draft.Text;
        end = EndOfEdit.Left;
        writing.IsEdited = true;
        draft.MoveTo(draft.Text.Length);
    }

    void IFocusable.Unfocused()
    {
        writing.IsEdited = false;
        shownCaret = default;
        Stage.Window.EndTyping();
        if (end == EndOfEdit.Cancelled)
            Text = before;
        Renew();
        Ended?.Invoke(end);
    }

    void IFocusable.Typed(string text)
    {
        draft.Insert(text);
        Renew();
    }

    void IFocusable.Composing(string text)
    {
        if (text.Length > 0)
            draft.EraseTo(draft.Caret);
        writing.Composition = text;
        Renew();
    }

    bool IDragHandler.Follows(Vector2 pull) => MathF.Abs(pull.X) >= 1 || IsMultiline;

    void IDragHandler.Dragged(PointerEvent pointer) => draft.MoveTo(PlaceAt(pointer), select: true);

    public override void LateUpdate()
    {
        if (!IsInteractable)
            EndEdit(EndOfEdit.Left);
        // After EndEdit, which changes how the field looks.
        base.LateUpdate();
        if (!IsEdited)
            return;
        // Input methods show their choices beside the caret, so the window must know where it is.
        var caret = writing.Caret;
        var corner = writing.ToScreen(new Vector2(caret.X, caret.Y));
        var opposite = writing.ToScreen(new Vector2(caret.Right, caret.Top));
        var onScreen = new Rect(corner.X, corner.Y, opposite.X - corner.X, opposite.Y - corner.Y);
        if (onScreen == shownCaret)
            return;
        shownCaret = onScreen;
        Stage.Window.BeginTyping(onScreen);
    }

    protected override void OnPressed(PointerEvent pointer)
    {
        if (!IsInteractable)
            return;
        Edit();
        if (writing.Composition != "")
        {
            // The composed text stays where it is, and the input method starts again at the new position.
            Stage.Input.CompleteText();
            Stage.Window.EndTyping();
            shownCaret = default;
        }

        if (pointer.Clicks == 1)
            draft.MoveTo(PlaceAt(pointer));
        else if (pointer.Clicks == 2)
            draft.SelectWord(PlaceAt(pointer));
        else
            draft.Select(0, draft.Text.Length);
    }

    protected override bool OnKey(KeyPress press)
    {
        // Function keys are for the game, all others for the text.
        if (press.Key >= Key.F1)
            return false;
        if (Target(press) is { } place)
            draft.MoveTo(place, press.Shift);
        else
            Obey(press);
        Renew();
        return true;
    }

    private int PlaceAt(PointerEvent pointer) => writing.PlaceAt(writing.FromScreen(pointer.Position));

    /// <summary>Where a key moves the caret; null if it doesn't.</summary>
    private int? Target(KeyPress press)
    {
        var isForwards = press.Key == Key.Right != writing.IsRightToLeft;
        return press.Key switch
        {
            Key.Left or Key.Right when draft.Start != draft.End && !press.Shift => isForwards ? draft.End : draft.Start,
            Key.Left or Key.Right when isForwards => press.Control ? draft.NextWord(draft.Caret) : draft.Next(draft.Caret),
            Key.Left or Key.Right => press.Control ? draft.PreviousWord(draft.Caret) : draft.Previous(draft.Caret),
            Key.Up => writing.PlaceBelow(-1),
            Key.Down => writing.PlaceBelow(1),
            Key.Home => press.Control ? 0 : writing.EdgeOfLine(last: false),
            Key.End => press.Control ? draft.Text.Length : writing.EdgeOfLine(last: true),
            _ => null,
        };
    }

    private void Obey(KeyPress press)
    {
        switch (press.Key, press.Control)
        {
            case (Key.Escape, _):
                EndEdit(KeepsText || IsMultiline ? EndOfEdit.Left : EndOfEdit.Cancelled);
                break;
            case (Key.Enter, _) when press.Shift && IsMultiline:
                draft.Insert("\n");
                break;
            case (Key.Enter, _):
                EndEdit(EndOfEdit.Submitted);
                break;
            case (Key.Backspace, var wholeWord):
                draft.EraseTo(wholeWord ? draft.PreviousWord(draft.Caret) : draft.Previous(draft.Caret));
                break;
            case (Key.Delete, var wholeWord):
                draft.EraseTo(wholeWord ? draft.NextWord(draft.Caret) : draft.Next(draft.Caret));
                break;
            case (Key.A, true):
                draft.Select(0, draft.Text.Length);
                break;
            case (Key.C or Key.X, true) when draft.Start != draft.End:
                Stage.Window.Clipboard = draft.Selected;
                if (press.Key == Key.X)
                    draft.EraseTo(draft.Caret);
                break;
            case (Key.V, true):
                draft.Insert(Stage.Window.Clipboard);
                break;
            case (Key.Z, true) when !press.Shift:
                draft.Undo();
                break;
            case (Key.Y or Key.Z, true):
                draft.Redo();
                break;
        }
    }

    /// <summary>Shows the current text, and reports it if it has changed.</summary>
    private void Renew()
    {
        writing.Renew();
        hint.Active = draft.Text.Length + writing.Composition.Length == 0;
        if (told == draft.Text)
            return;
        told = draft.Text;
        Changed?.Invoke(told);
    }
}
