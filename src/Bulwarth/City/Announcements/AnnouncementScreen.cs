/*
 * Steps through a batch of unlocks on one reused panel. IsLocked must be set before Show, which
 * copies the coming or the earned ids into a queue and opens the screen with the first. The close
 * button and, for a silhouette, the tap area both call Hide, which moves on to the next id and
 * closes the screen only once the queue is empty. PrepareAlert refills the same widgets for each
 * id, so it has to set whatever differs between the two modes.
 */
namespace Tarrowind.Bulwarth.City.UI.Controllers.Screens;

/// <summary>Shows what a victory has unlocked, or the silhouette of what comes next. Several are shown one by one.</summary>
public sealed class AnnouncementScreen : Screen
{
    private readonly Announcements announcements;
    private readonly Panel panel;
    private readonly Picture icon = new() { Width = 156 };
    private readonly Landscape land = new() { Anchor = Anchor.Fill };
    private readonly Label question = new("?") { Style = Theme.Bright(52) with { Color = Theme.Gold, OutlineWidth = 2 } };
    private readonly Label subtitle = new() { Style = Theme.Heading, Align = Align.Center, MaxWidth = 340, MinHeight = 36 };
    private readonly TextLine target = new(new TextStyle(14, Weight.Black) { Color = Theme.Cream, Case = LetterCase.Upper });
    private readonly Particles sparkles = new(Effects.Sparkles with { Burst = 26, Speed = (90, 240) })
    {
        Position = new Vector2(172, 82),
    };
    private readonly Pill condition;
    private readonly Button close;
    private readonly Clickable anywhere;
    /// <summary>
    /// Ids still to come, without the one on screen: PrepareAlert dequeues an id before it draws
    /// it.
    /// </summary>
    private Queue<int> waiting = [];

    public AnnouncementScreen(Announcements announcements)
    {
        this.announcements = announcements;
        Content = panel = new Panel(default)
        {
            OnClose = Hide, Width = 400, Spacing = Theme.Gap,
            Children =
            [
                new Showcase(new Vector2(344, 164), Color.Hex(0x8A68D6), land) { Children = [icon, question, sparkles] },
                subtitle,
                close = new Button(Texts.AnnounceClose, Hide) { Width = 160 },
                condition = new Pill(Theme.Outline.WithAlpha(0.82f))
                {
                    Height = 32, Spacing = 6, Padding = new Insets(6, 0, 18, 0),
                    Children = [new Picture(Sprites.Icons.Lock) { Width = 28 }, target],
                },
            ],
        };
        // A silhouette needs no answer: any tap closes it.
        anywhere = Add(new Clickable(Hide) { Anchor = Anchor.Fill, HitShape = static _ => true });
    }

    public override ScreenType Type => ScreenType.Announce;

    /// <summary>Whether to show what comes next, not what the last victory has unlocked.</summary>
    public bool IsLocked { get; set; } = true;

    /// <summary>What the player clicks to go on: the close button or, while a silhouette is shown, the whole screen.</summary>
    public Clickable WayOut => IsLocked ? anywhere : close;

    public override void Show()
    {
        waiting = new Queue<int>(IsLocked ? announcements.Coming : announcements.Earned);
        // With nothing to show, the screen doesn't open at all, and PrepareAlert is spared a
        // Dequeue on an empty queue, which would throw.
        if (waiting.Count == 0)
            return;
        base.Show();
        PrepareAlert();
    }

    /// <summary>
    /// With three ids, Show draws the first and leaves two. The next two calls draw those, and the
    /// third reaches base.Hide.
    /// </summary>
    public override void Hide()
    {
        if (waiting.Count > 0)
            PrepareAlert();
        else
            base.Hide();
    }

    private void PrepareAlert()
    {
        var look = new AnnouncementLook(waiting.Dequeue());
        panel.Ribbon.Title = look.Name;
        subtitle.Text = IsLocked ? look.Promise : look.Ready;
        target.Text = look.Target;
        icon.Sprite = look.Picture;
        icon.Tint = IsLocked ? Color.Black : Color.White;
        // The picture was left at full size by the id before, so it is shrunk again to give
        // ScaleTo something to grow from.
        icon.Scale = new Vector2(0.5f);
        land.Sprite = look.Land;
        land.Active = !IsLocked;
        question.Active = condition.Active = anywhere.Active = IsLocked;
        close.Active = !IsLocked;
        icon.ScaleTo(1, 0.4f).With(Ease.OutBack);
        // A silhouette gets neither sparkles nor the prize sound.
        if (IsLocked)
            return;
        sparkles.Play();
        Stage.Sound.Play(Sounds.Prize);
    }
}
