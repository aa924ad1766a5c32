namespace Tarrowind.GameCore.Ui.Kit;

/// <summary>A framed text field. If something is wrong with the text, a message below the field says so.</summary>
public sealed class Field : TextField
{
    private readonly Picture frame = new(Sprites.Kit.Field) { Anchor = Anchor.Fill };
    private readonly Label fault = new()
    {
        Style = new TextStyle(9) { Color = Theme.Fault }, Anchor = Anchor.BottomLeft with { Pivot = new Vector2(0, 1) },
        Position = new Vector2(4, -2),
    };

    private readonly Label counter = new() { Style = Theme.Note };
    private Color titleColor;

    public Field(Phrase hint = default)
    {
        Width = 140;
        Height = 36;
        Style = new TextStyle(13) { Color = Theme.TypedInk };
        Hint = hint;
        Accent = Color.Hex(0x2196EF);
        Padding = new Insets(12, 0, 12, 0);
        Add(frame).SiblingIndex = 0;
        Add(fault);
        Add(counter);
        Changed += _ =>
        {
            ShowLength();
            ShowState();
        };
    }

    /// <summary>Shown before the text, as in a search field.</summary>
    public SpriteId Icon
    {
        init
        {
            Padding = new Insets(30, 0, 12, 0);
            Add(new Picture(value) { Width = 20, Anchor = Anchor.Left, Position = new Vector2(7, 0) });
        }
    }

    /// <summary>Shows the length of the text when at most this many letters are left; 0 to never show it.</summary>
    public int CountedLetters { get; init; }

    /// <summary>The label that names the field, wherever it is. It turns red while there is a <see cref="Fault"/>.</summary>
    public Label? Title
    {
        get;
        set
        {
            field = value;
            titleColor = value?.Color ?? default;
            ShowState();
        }
    }

    /// <summary>What is wrong with the text; empty when nothing is.</summary>
    public Phrase Fault
    {
        get => fault.Text;
        set
        {
            fault.Text = value;
            ShowState();
        }
    }

    protected override void OnPressed(PointerEvent pointer)
    {
        // A press that only moves the caret is silent.
        if (IsInteractable && !IsEdited)
            Stage.Sound.Play(Sounds.Tap);
        base.OnPressed(pointer);
    }

    protected override void ShowState(ControlState state)
    {
        var isFaulty = !Fault.IsEmpty;
        frame.Sprite = isFaulty ? Sprites.Kit.FieldError
            : IsEdited ? Sprites.Kit.FieldFocus
            : Text == "" ? Sprites.Kit.Field
            : Sprites.Kit.FieldFilled;
        HintColor = isFaulty ? Theme.Fault : Theme.Hint;
        Title?.Color = isFaulty ? Theme.Fault : titleColor;
        Alpha = state == ControlState.Disabled ? 0.5f : 1;
    }

    /// <summary>Shows the counter inside a single-line field, which makes room for it, but below a multi-line one.</summary>
    private void ShowLength()
    {
        var isShown = CountedLetters > 0 && Text.Length >= Limit - CountedLetters;
        counter.Text = isShown ? $"{Text.Length}/{Limit}" : "";
        (counter.Anchor, counter.Position) = IsMultiline
            ? (Anchor.BottomRight with { Pivot = new Vector2(1, 1) }, new Vector2(-4, -2))
            : (Anchor.Right, new Vector2(-10, 0));
        if (CountedLetters > 0 && !IsMultiline)
            Padding = Padding with { Right = isShown ? 54 : 12 };
    }
}
