/*
 * Turns a Menu into widgets once, in the constructor, and doesn't follow later changes. The header
 * goes straight into this column and the actions into an inner one, whose size Draw uses for the
 * light area. A click on any row passes its item to the selected callback, which decides what
 * happens next.
 */
namespace Tarrowind.Clans.Screens.Menus;

/// <summary>The box of a context menu: the player in a dark header, and the actions below.</summary>
internal sealed class MenuController : Column
{
    private static readonly Color wood = Color.Hex(0x5F3A20), paper = Color.Hex(0xFFF3D6);
    private static readonly TextStyle nameStyle = new(12.5f, Weight.Black) { Color = Theme.Cream };
    private static readonly TextStyle rowStyle = new(9.5f, Weight.Black) { Case = LetterCase.Upper };

    private readonly Column rows = new() { FlexibleWidth = 1, Padding = new Insets(2, 2, 2, 2) };

    /// <summary>
    /// Sorts the items by type, so the header is above the actions wherever it is in the list.
    /// Actions keep their order.
    /// </summary>
    public MenuController(ClanCore core, Menu menu, Action<MenuItem> selected)
    {
        MinWidth = 154;
        Padding = new Insets(2, 2, 2, 2);
        foreach (var head in menu.Items.OfType<ProfileMenuItem>())
        {
            // Uses the cached profile without requesting a new one. If its nickname is empty, the
            // portrait is hidden.
            var profile = core.State.ProfileCache.GetCachedPlayer(head.PlayerId);
            Add(new MenuItemController(() => selected(head), Theme.Cream.WithAlpha(0.15f), 33,
                new PredefinedIconView(core.ProfileIcons, 27) { Icon = profile.Icon, Active = profile.Nickname != "" },
                new Label(PlayerName.Of(profile)) { Style = nameStyle, MaxLines = 1, MaxWidth = 150 }));
        }

        foreach (var item in menu.Items.OfType<IconTextMenuItem>())
        {
            rows.Add(new MenuItemController(() => selected(item), Theme.Chosen, 25,
                new Picture(item.Icon) { Width = 17 }, new Label(item.Text) { Style = rowStyle, Color = item.TextColor }));
        }

        Add(rows);
    }

    /// <summary>
    /// Paints from back to front: shadow, outline, wood, then paper, each covering part of the one
    /// before.
    /// </summary>
    protected override void Draw(Painter painter)
    {
        painter.Fill(Area with { Y = -4 }, Theme.Outline.WithAlpha(0.3f), 9);
        // Growing by 0.7 here and shrinking by 0.7 below leaves an outline 1.4 wide. The radii,
        // 9.7 and 8.3, differ by the same amount, which keeps its width even round the corners.
        painter.Fill(Area.Grow(0.7f), Theme.Outline, 9.7f);
        painter.Fill(Area.Grow(-0.7f), wood, 8.3f);
        // Starts at 2, 2 to match the column's Padding, so change both together. The wood stays
        // visible as a rim and behind the header.
        painter.Fill(new Rect(2, 2, rows.Width, rows.Height), paper, 7);
    }

    /// <summary>A menu row, which lights up under the pointer.</summary>
    private sealed class MenuItemController : Clickable
    {
        private readonly Color light;

        public MenuItemController(Action selected, Color light, float height, Widget icon, Label text) : base(selected)
        {
            this.light = light;
            Height = height;
            FlexibleWidth = 1;
            Sound = Sounds.Tap;
            Add(new Row
            {
                Anchor = Anchor.Fill, Align = Align.Left, Spacing = 5, Padding = new Insets(4, 0, 6, 0), Children = [icon, text],
            });
        }

        protected override void Draw(Painter painter)
        {
            // A row at rest or disabled has no fill of its own, so the paper or wood shows
            // through.
            if (State is not (ControlState.Normal or ControlState.Disabled))
                painter.Fill(Area, light, 5);
        }
    }
}
