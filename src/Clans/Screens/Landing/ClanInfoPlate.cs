/*
 * Shows the player's clan on the landing page, with two small animation helpers. Validate is the
 * one refresh: it finds the clan, listens to its updates and fills or hides the parts. It runs
 * again when the clan reports an update, when the landing page asks for it and when IsLow changes
 * the layout. JoinRequestsGlareController animates the pill for join requests, while
 * ClanPlateDataFoldController can slide a widget aside and back.
 */
namespace Tarrowind.Clans.Screens.Landing;

/// <summary>The player's clan: rank, members and score. A tap opens its page or, without a clan, the rankings.</summary>
public sealed class ClanInfoPlate : Clickable
{
    private const float PillHeight = 20;

    private static readonly TextStyle figures = new(11.5f, Weight.Black);
    private static readonly Color risen = Color.Hex(0x7BF05A), fallen = Color.Hex(0xFF8A7A);

    private readonly ClansContext context;
    private readonly ClothPlate cloth = new(ClothPlate.Clan) { Anchor = Anchor.Fill, Floating = true };
    private readonly PlayerClanIconController emblem;
    private readonly Picture noEmblem = new(Sprites.Clans.Window.NoClan);
    private readonly Label nameText = new() { Align = Align.Center, MaxLines = 2 };
    private readonly Row data;
    /// <summary>
    /// These two take turns in the same place: Validate activates exactly one of them while there
    /// is a clan.
    /// </summary>
    private readonly Pill placeView, requestView;
    private readonly Picture placeDeltaArrow = new(Sprites.Icons.ArrowUp) { Width = 10 };
    private readonly Label placeText = new() { Style = figures }, placeDeltaText = new() { Style = figures with { Size = 10 } };
    private readonly Label requestCountText = new() { Style = Theme.Bright(12) }, membersText = new() { Style = figures };
    private readonly TextLine scoreText = new(figures);
    /// <summary>
    /// The clan whose OnUpdated currently calls Validate, or null. Only Follow changes it, which
    /// keeps the plate at one subscription.
    /// </summary>
    private Clan? followed;

    public ClanInfoPlate(ClansContext context)
    {
        this.context = context;
        Sound = Sounds.Tap;
        Children =
        [
            cloth,
            emblem = new PlayerClanIconController(context.Core, 76),
            noEmblem,
            nameText,
            data = new Row
            {
                Spacing = 3,
                Children =
                [
                    placeView = Figure(Sprites.Clans.Icons.Globe, placeText, placeDeltaArrow, placeDeltaText),
                    requestView = Figure(Sprites.Icons.Mail, requestCountText, new JoinRequestsGlareController()),
                    Figure(Sprites.Clans.Icons.People, membersText),
                    Figure(context.Settings.scoreIconPack.SmallIcon, scoreText),
                ],
            },
        ];
        requestView.Color = Color.Hex(0xF03822);
        Clicked += Open;
        // Must come after the widgets are assigned: the setter does the first layout and the first
        // Validate. It doesn't skip equal values, so setting false works although that is the
        // default.
        IsLow = false;
    }

    /// <summary>Whether the plate is shorter, to leave room for an event card below it.</summary>
    public bool IsLow
    {
        get;
        set
        {
            field = value;
            // Height, centre of the emblem and its size. On the tall plate the centre of 93 is the
            // middle of the width of 186, so the emblem of 76 starts at 93 - 38 = 55.
            var (height, center, size) = value ? (88, new Vector2(31, 31), 48) : (148, new Vector2(93, 46), 76);
            this.FromTop(35, 92, 186, height);
            cloth.RaysAt = center;
            emblem.FromTop(center.X - size / 2, center.Y - size / 2, size, size);
            noEmblem.FromTop(center.X - size / 2, center.Y - size / 2 + (value ? 12 : 8), size, size);
            // Keeps the figures 9 above the bottom edge at either height: 29 up, less their own
            // height of 20.
            data.FromTop(8, height - 29, 170, PillHeight);
            // The name's size and place depend on IsLow too, and ShowName is reached through here.
            Validate();
        }
    }

    /// <summary>
    /// A clan in the state isn't enough. Without a member's role, the plate looks and acts as if
    /// there were no clan.
    /// </summary>
    private Clan? OwnClan => context.State.Role.IsClanMember() ? context.State.Clan : null;

    /// <summary>How many ranks the clan has risen; negative if it has fallen, and 0 while either rank is unknown.</summary>
    public static long RiseOf(Clan clan) => clan.WorldPlace == 0 || clan.OldPlace == 0 ? 0 : clan.OldPlace - clan.WorldPlace;

    public void Validate()
    {
        var clan = OwnClan;
        // Comes before the return below, so that leaving a clan also ends the subscription to it.
        Follow(clan);
        emblem.Active = clan != null;
        data.Active = clan != null;
        noEmblem.Active = clan == null;
        cloth.Colors = clan != null ? ClothPlate.Clan : ClothPlate.NoClan;
        // Also needed without a clan, when it shows the text for that case.
        ShowName(clan);
        if (clan == null)
            return;

        // A lower place is better: going from 12 to 9 gives 3 and a green arrow up, and from 9 to
        // 12 gives -3, shown as 3 with a red arrow down.
        var rise = RiseOf(clan);
        var requests = context.State.JoinRequestsCount;
        // Waiting requests take the place of the rank, and the rank returns when none are left.
        requestView.Active = requests > 0;
        placeView.Active = requests == 0;
        requestCountText.Text = $"+{requests}";
        // A place of 0 means that the rank isn't known.
        placeText.Text = clan.WorldPlace > 0 ? $"{clan.WorldPlace}" : "?";
        placeDeltaArrow.Active = placeDeltaText.Active = rise != 0;
        placeDeltaArrow.Sprite = rise > 0 ? Sprites.Icons.ArrowUp : Sprites.Clans.Icons.ArrowDown;
        placeDeltaText.Text = $"{Math.Abs(rise)}";
        placeDeltaText.Color = rise > 0 ? risen : fallen;
        scoreText.Text = Wording.Plain(clan.Score);

        // Counts the members, as clan.Amount stays the same after a removal until the next load.
        membersText.Text = $"{clan.Users.Count(static user => user.Role.IsClanMember())}";
    }

    /// <summary>
    /// Otherwise the clan would go on calling Validate on a destroyed plate.
    /// </summary>
    protected override void OnDestroyed() => Follow(null);

    protected override void ShowState(ControlState state) =>
        Scale = new Vector2(state switch { ControlState.Pressed => 0.98f, ControlState.Hovered => 1.01f, _ => 1 });

    private static Pill Figure(SpriteId icon, params Widget[] parts) => new(Theme.Outline.WithAlpha(0.6f))
    {
        Height = PillHeight, FlexibleWidth = 1, Padding = new Insets(3, 0, 6, 0), Spacing = 2,
        Children = [new Picture(icon) { Width = 16 }, .. parts],
    };

    /// <summary>Listens for the clan's updates: when the player has just joined, its score arrives a moment later.</summary>
    private void Follow(Clan? clan)
    {
        // Unsubscribes before subscribing, so following the same clan again still leaves a single
        // handler.
        followed?.OnUpdated -= Validate;
        followed = clan;
        followed?.OnUpdated += Validate;
    }

    /// <summary>Long titles get smaller letters and, if needed, a second line.</summary>
    private void ShowName(Clan? clan)
    {
        // A title of 12 letters is long on the low plate but not on the tall one. Without a clan
        // the comparison with null is false, so that text keeps the larger letters.
        var isLong = clan?.Title.Length > (IsLow ? 10 : 13);
        nameText.Text = clan != null ? clan.Title.ToUpperInvariant() : Texts.ClansLandNoClan;
        nameText.Style = Theme.Bright(isLong ? 12 : IsLow ? 14 : 16) with { LineSpacing = 1.05f };
        // Moves the text down where it has to clear the picture shown without a clan.
        var lowered = clan == null ? 13 : 0;
        if (IsLow)
            nameText.FromTop(58, 12 + lowered, 120, 38);
        else
            nameText.FromTop(8, 85 + lowered, 170, 32);
    }

    private void Open()
    {
        // Looked up at the moment of the tap, so it follows the current role.
        if (OwnClan is { } clan)
            context.Open.ShowClanInfo(clan);
        else
            context.Open.ShowClanTop(TopType.Local);
    }
}

/// <summary>A glare that sweeps over its parent every two seconds.</summary>
public sealed class JoinRequestsGlareController : Widget, IUpdate
{
    private const float Period = 2, AnimateTime = 0.3f, Reach = 55;

    private readonly Pill glare = new(Color.White.WithAlpha(0.5f), radius: 0) { Size = new Vector2(9, 36), Rotation = -20 };
    /// <summary>
    /// Starts at the end of a sweep, so the first one comes after 2 - 0.3 = 1.7 seconds.
    /// </summary>
    private float time = AnimateTime;

    public JoinRequestsGlareController()
    {
        Floating = true;
        Anchor = Anchor.Fill;
        Margins = new Insets(6, 0, 6, 0);
        Clips = true;
        Children = [glare];
    }

    public void Update()
    {
        time = (time + Stage.Clock.RealDelta) % Period;
        // Crosses from -55 to 55 in the first 0.3 seconds of each period, passing 0 at 0.15, then
        // waits at 55 until the time wraps around.
        glare.Position = new Vector2(float.Lerp(-Reach, Reach, MathF.Min(1, time / AnimateTime)), 0);
    }
}

/// <summary>Shifts its widget to the right by a fraction of its width, and back.</summary>
public sealed class ClanPlateDataFoldController : Component
{
    /// <summary>
    /// Read once, on creation. If the widget is laid out elsewhere later, both methods still work
    /// from the old position.
    /// </summary>
    private Vector2 startPos;

    /// <param name="origin">From 0, in place, to 1, shifted by the whole width.</param>
    public void MoveToOrigin(float origin)
    {
        // Stops a slide begun by ResetToStart, which would otherwise keep overwriting the position
        // set here.
        Object.KillTweens();
        // Measured from the start and not from the current position, so repeated calls don't add
        // up. For a width of 170, an origin of 0.5 shifts by 85.
        Object.Position = startPos + new Vector2(Math.Clamp(origin, 0, 1) * ((Widget)Object).Width, 0);
    }

    public void ResetToStart()
    {
        Object.KillTweens();
        Object.SlideTo(startPos, 0.2f).InRealTime();
    }

    protected override void OnCreated() => startPos = Object.Position;
}
