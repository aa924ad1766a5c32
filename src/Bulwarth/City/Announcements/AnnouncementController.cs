/*
 * Keeps a card in step with the goal in Announcements. OnCreated fills it once and Update checks
 * it again, both through PrepareText, which returns early while the goal equals shown. A null goal
 * hides the card; for any other, an AnnouncementLook turns the index into icon and texts.
 */
using static Tarrowind.Bulwarth.UI.Scenery.Props;

namespace Tarrowind.Bulwarth.City.UI.Controllers;

/// <summary>The card in the corner of the city that shows what the next milestone unlocks.</summary>
public sealed class AnnouncementController : Clickable, IUpdate
{
    private const float TextLeft = -44, TextWidth = 132;

    /// <summary>
    /// The pivot is on the left edge, so an x position says where a line or the bar starts: from
    /// -44, a width of 132 reaches 88, within the card's right edge at 100.
    /// </summary>
    private static readonly Anchor fromLeft = Anchor.Center with { Pivot = new Vector2(0, 0.5f) };

    private readonly Announcements announcements;
    private readonly Picture icon = new() { Width = 33, Position = new Vector2(-72, 0) };
    private readonly TextLine title = Line(9.6f, Theme.FaintInk, 10.5f), subtitle = Line(13.5f, Theme.Ink, -3);
    private readonly Bar progress = new(BarLook.Thin)
    {
        Anchor = fromLeft, Position = new Vector2(TextLeft, -16), Width = TextWidth, Band = Band.Middle, IsHitTarget = false,
    };
    /// <summary>
    /// Equals neither null nor an index, so the first PrepareText always gets past its comparison
    /// and hides the card if there is no goal.
    /// </summary>
    private int? shown = -1;

    public AnnouncementController(Announcements announcements, Action open) : base(open)
    {
        this.announcements = announcements;
        Size = new Vector2(200, 56);
        Sound = Sounds.Tap;
        Children =
        [
            Put(Sprites.City.Signs.Soon, 0, 0),
            icon,
            title,
            subtitle,
            progress,
            new Picture(Sprites.City.Signs.Tag)
            {
                Position = new Vector2(78, 25), Rotation = -5,
                Children = [new TextLine(Theme.Bright(9.6f) with { Drop = 0, Case = LetterCase.Upper }, Texts.AnnounceNext)],
            },
        ];
    }

    public void Update() => PrepareText();

    protected override void OnCreated()
    {
        base.OnCreated();
        PrepareText();
    }

    protected override void ShowState(ControlState state) => Scale = new Vector2(state switch
    {
        ControlState.Pressed => 0.97f,
        ControlState.Hovered or ControlState.Selected => 1.03f,
        _ => 1,
    });

    private static TextLine Line(float size, Color color, float y) =>
        new(new TextStyle(size, Weight.Black) { Color = color, Case = LetterCase.Upper })
        {
            Anchor = fromLeft, Position = new Vector2(TextLeft, y), MaxWidth = TextWidth,
        };

    private void PrepareText()
    {
        if (announcements.Goal == shown)
            return;
        // Stored before the null check, so that having no goal is remembered too.
        shown = announcements.Goal;
        Active = shown != null;
        if (shown is not { } goal)
            return;
        var look = new AnnouncementLook(goal);
        icon.Sprite = look.Icon;
        title.Text = look.Target;
        subtitle.Text = look.Name;
        progress.Part = announcements.Progress(goal);
        progress.Active = !announcements.IsGoalOnWheel;
        // Has to follow the assignment of look.Target above, which it replaces; the bar is hidden
        // in this case.
        if (announcements.IsGoalOnWheel)
            title.Text = Texts.AnnounceOnWheel;
    }
}
