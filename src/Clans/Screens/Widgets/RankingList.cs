namespace Tarrowind.Clans.Screens.Widgets;

/// <summary>
/// A ranking with rows of equal height. While the player's own row is out of sight, a mark at the nearer edge shows its rank.
/// </summary>
public sealed class RankingList : Widget
{
    private const float Gap = 2, Inset = 5;

    private readonly float rowHeight;
    private readonly TopMarkController topEdgeMark, bottomEdgeMark;
    private int ownIndex = -1;
    private bool isOwnFurtherDown;

    /// <param name="rows">Creates and fills the rows.</param>
    /// <param name="rowHeight">The height of each row.</param>
    /// <param name="icons">Portraits or emblems, for the marks.</param>
    public RankingList(ItemKind rows, float rowHeight, PredefinedIconsContainer icons)
    {
        this.rowHeight = rowHeight;
        Children =
        [
            new Well { Anchor = Anchor.Fill },
            Ground,
            List = new LongList(rows) { Anchor = Anchor.Fill, Margins = new Insets(0, 2, 0, 2), Spacing = Gap },
            // Sticks out over the edge, so that it doesn't cover the last row.
            new ScrollButtonControl(List) { Anchor = Anchor.Bottom.Astride, Position = new Vector2(0, -5) },
        ];
        List.Add(new ScrollRail());
        // The marks are children of the list, so that the wheel also scrolls it while the pointer is over a mark.
        topEdgeMark = List.Add(new TopMarkController(isTop: true, icons, ScrollToOwn));
        bottomEdgeMark = List.Add(new TopMarkController(isTop: false, icons, ScrollToOwn));
        FootRoom = 0;
        List.Changed += CheckMarksForShow;
    }

    public LongList List { get; }

    /// <summary>A layer between the background and the rows, for a loader or a text.</summary>
    public Widget Ground { get; } = new() { Anchor = Anchor.Fill };

    /// <summary>Free space after the last row.</summary>
    public float FootRoom
    {
        set => List.Padding = new Insets(Inset, Inset - 2, 12, Inset + value);
    }

    private float OwnMiddle => Inset + ownIndex * (rowHeight + Gap) + rowHeight / 2;

    /// <param name="index">Index of the player's row; -1 if it isn't in the list.</param>
    /// <param name="isFurtherDown">Whether the player's row comes after all those in the list.</param>
    public void SetOwnRow(int index, bool isFurtherDown = false)
    {
        ownIndex = index;
        isOwnFurtherDown = isFurtherDown;
        bottomEdgeMark.LeadsToRow = !isFurtherDown;
        CheckMarksForShow();
    }

    /// <summary>Sets what the marks for the player's row show.</summary>
    public void NameOwnRow(Icon icon, Phrase name, long place)
    {
        topEdgeMark.Set(icon, name, place);
        bottomEdgeMark.Set(icon, name, place);
    }

    private void ScrollToOwn() => List.GlideTo(new Vector2(0, OwnMiddle - Height / 2));

    private void CheckMarksForShow()
    {
        var belowTop = OwnMiddle - List.Scrolled;
        topEdgeMark.Switch(ownIndex >= 0 && belowTop < 0);
        bottomEdgeMark.Switch(ownIndex >= 0 ? belowTop > Height : isOwnFurtherDown);
    }
}

/// <summary>Shows the name and rank of the player's own row at an edge of the list.</summary>
public sealed class TopMarkController : EdgeAnchoredMark
{
    public const float RowHeight = 26;

    private readonly PredefinedIconView icon;
    private readonly Label nameText = new()
    {
        Style = Theme.Name with { Size = 12 }, MaxLines = 1, MinWidth = 0, FlexibleWidth = 1,
    };
    private readonly Label placeText = new() { Style = Theme.Name };
    private readonly Picture arrow = new(Sprites.Kit.Chevron);

    public TopMarkController(bool isTop, PredefinedIconsContainer icons, Action tapped) : base(isTop)
    {
        Background = Sprites.Kit.EdgeMark;
        Height = RowHeight;
        Padding = new Insets(8, 0, 8, 2);
        Spacing = 6;
        arrow.Rotation = isTop ? 180 : 0;
        Children =
        [
            icon = new PredefinedIconView(icons, 20),
            nameText,
            placeText,
            arrow,
            new Clickable(tapped) { Floating = true, Anchor = Anchor.Fill, Sound = Sounds.Tap },
        ];
    }

    /// <summary>Whether the mark has an arrow, and a tap scrolls to the row.</summary>
    public bool LeadsToRow
    {
        set => Interactable = arrow.Active = value;
    }

    public void Set(Icon picture, Phrase name, long place)
    {
        icon.Icon = picture;
        nameText.Text = name;
        placeText.Text = ValidateHelper.PlaceToString(place);
    }

    public void Switch(bool isShown)
    {
        if (isShown)
            Show();
        else
            Hide();
    }
}
