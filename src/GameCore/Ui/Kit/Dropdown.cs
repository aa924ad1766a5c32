/*
 * Shows the option at the chooser's current index in a closed box, and builds a list of all
 * options when MakeList is called. Each row remembers the index it was last given, and a click
 * passes that index to Choose. The closed control and the open list draw their boxes with the same
 * class, so both treat hint, icon and letter case alike. The rows and the list read options and
 * choice from the owning dropdown and keep no copy of them.
 */
namespace Tarrowind.GameCore.Ui.Kit;

/// <summary>An entry of a <see cref="Dropdown"/>, with an optional icon such as a flag.</summary>
public readonly record struct Option(Phrase Text, SpriteId Icon = default, LetterCase Case = default);

/// <summary>A box that shows what is chosen, and opens a list of all options.</summary>
public sealed class Dropdown : Chooser
{
    private const float RowHeight = 30, MostRowsInSight = 6;

    private readonly IReadOnlyList<Option> options;
    private readonly Option hint;
    private readonly Box box = new() { Anchor = Anchor.Fill };

    /// <param name="options">The options to choose from. After changing the list, set the choice again.</param>
    /// <param name="hint">Shown until something is chosen.</param>
    public Dropdown(IReadOnlyList<Option> options, Phrase hint = default)
    {
        this.options = options;
        // Wrapped as an option without an icon, so that the box can show it like any other.
        this.hint = new Option(hint);
        Width = 130;
        Height = 36;
        Sound = Sounds.Tap;
        Add(box);
    }

    /// <summary>
    /// A negative index means that nothing is chosen. Any other must be below the number of
    /// options, or the lookup throws.
    /// </summary>
    private Option Shown => Index < 0 ? hint : options[Index];

    protected override void ShowState(ControlState state)
    {
        box.Show(Shown);
        Alpha = state == ControlState.Disabled ? 0.5f : 1;
    }

    protected override Widget MakeList() => new OptionList(this);

    private sealed class Box : Row
    {
        private readonly Picture icon = new() { Width = 20 };
        private readonly Picture chevron = new(Sprites.Kit.Chevron);
        private readonly TextLine text = new(Theme.Name) { FlexibleWidth = 1 };

        public Box()
        {
            Background = Sprites.Kit.Dropdown;
            Padding = new Insets(13, 0, 10, 3);
            Spacing = 4;
            Add(icon);
            Add(text);
            Add(chevron);
        }

        public bool IsOpen
        {
            // Set once, at creation: the chevron is turned upside down in the open list's copy of
            // the box.
            init => chevron.Rotation = value ? 180 : 0;
        }

        public void Show(Option option)
        {
            text.Text = option.Text;
            text.Style = Theme.Name with { Case = option.Case };
            icon.Sprite = option.Icon;
            icon.Active = !option.Icon.IsNone;
        }
    }

    /// <summary>Seems to hang down from behind the box, as a copy of the box is drawn over it.</summary>
    private sealed class OptionList : Column
    {
        /// <summary>
        /// Rim is the space between the paper's edge and the rows; BehindBox is how far the paper
        /// reaches behind the box.
        /// </summary>
        private const float Rim = 2, BehindBox = 8;

        private readonly Dropdown owner;
        private readonly Picture paper = new(Sprites.Kit.DropdownList)
        {
            Floating = true, Anchor = Anchor.Fill, SizeDelta = new Vector2(0, BehindBox),
        };

        private readonly Box box;

        public OptionList(Dropdown owner)
        {
            this.owner = owner;
            Padding = new Insets(Rim, Rim, Rim, Rim);
            ExpandWidth = ExpandHeight = true;
            // Grows with the options up to six rows, beyond which the list has to scroll: 3
            // options give 3 * 30 + 4 = 94, and 10 give 6 * 30 + 4 = 184.
            Height = MathF.Min(owner.options.Count, MostRowsInSight) * RowHeight + Rim * 2;
            Add(paper);
            var rows = new ItemKind<OptionRow>(() => new OptionRow(owner), static (row, index) => row.Show(index));
            Add(new LongList(rows) { Count = owner.options.Count });
            box = Add(new Box { IsOpen = true, Floating = true, Anchor = Anchor.BottomLeft, Size = owner.Size });
            box.Show(owner.Shown);
        }

        protected override void Settle()
        {
            base.Settle();
            // The box is a child of the list, so the owner's corner is converted through screen
            // coordinates to lay the copy exactly over the original.
            box.Position = FromScreen(owner.ToScreen(Vector2.Zero));
            // The paper is 8 taller than the list, 4 at each end. Moving it by 4 towards the box
            // puts all 8 behind the box and leaves the far edge flush, whether the list opens
            // below the box (Y above 0) or above it.
            paper.Position = new Vector2(0, box.Position.Y > 0 ? BehindBox / 2 : -BehindBox / 2);
        }
    }

    private sealed class OptionRow : Clickable
    {
        private static readonly TextStyle letters = new(12.5f) { Color = Theme.Ink };

        private readonly Dropdown owner;
        private readonly Pill light = new(Theme.Chosen, radius: 5) { Anchor = Anchor.Fill, SizeDelta = new Vector2(-4, -3) };
        private readonly Pill line = new(Theme.Line) { Anchor = Anchor.FillTop, SizeDelta = new Vector2(-16, 1) };
        private readonly Picture icon = new() { Width = 20 }, tick = new(Sprites.Icons.Tick) { Width = 17 };
        private readonly TextLine text = new(letters) { FlexibleWidth = 1 };
        private int index;

        public OptionRow(Dropdown owner)
        {
            this.owner = owner;
            Height = RowHeight;
            Sound = Sounds.Tap;
            Add(light);
            Add(line);
            Add(new Row { Anchor = Anchor.Fill, Padding = new Insets(11, 0, 8, 0), Spacing = 4, Children = [icon, text, tick] });
        }

        /// <summary>
        /// Sets everything that depends on the option, so that a row can be given another index
        /// without keeping traces of the last one.
        /// </summary>
        public void Show(int at)
        {
            index = at;
            var option = owner.options[at];
            text.Text = option.Text;
            text.Style = letters with { Case = option.Case };
            icon.Sprite = option.Icon;
            icon.Active = !icon.Sprite.IsNone;
            light.Active = tick.Active = at == owner.Index;
            // The line is at the row's top edge, so the first row goes without: 3 rows have 2
            // lines between them.
            line.Active = at > 0;
        }

        protected override void OnClicked()
        {
            base.OnClicked();
            owner.Choose(index);
        }
    }
}
