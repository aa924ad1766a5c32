/*
 * Arranges the parts of a clan card in one line for a ranking, with the place in front and the
 * marks before the members. SetData of the base class fills the parts and calls ShowPlace, which
 * passes the place to a PlaceMark that may draw a medal. The marks are not part of that: the
 * caller sends them to ClanBlockMarkController, which also chooses the background of the whole
 * row.
 */
namespace Tarrowind.Clans.Screens.Widgets;

/// <summary>A clan as a row of a ranking.</summary>
public sealed class ClanBlockViewController : ClanBlockView
{
    /// <summary>
    /// Rankings take the height of their rows and cells from here, so a change affects the players'
    /// rows too.
    /// </summary>
    public const float RowHeight = 41;

    private readonly PlaceMark place = new();

    public ClanBlockViewController(ClansContext context) : base(context, emblemSize: 33)
    {
        Background = Sprites.Kit.Card;
        Height = RowHeight;
        Padding = new Insets(3, 0, 5, 2);
        Spacing = 4;
        // A fixed width keeps the member counts of all rows in one column, however many digits
        // they have.
        MembersLine.Width = 58;
        MembersLine.Align = Align.Left;
        ScoreLine.FlexibleWidth = 1;
        ScoreText.FlexibleWidth = 1;
        ScoreText.Align = Align.Right;
        Children =
        [
            place,
            Emblem,
            new Column { FlexibleWidth = 1, Align = Align.Left, Children = [TitleLine, CountryLine] },
            ClanBlockMarkController = new ClanBlockMarkController(this),
            MembersLine,
            new ScorePlate(ScoreLine),
        ];
    }

    public ClanBlockMarkController ClanBlockMarkController { get; }

    /// <summary>Whether the top three ranks are on medals.</summary>
    public bool HasMedals { get; set; } = true;

    /// <summary>
    /// 0 lies outside the medal ranks, so it switches the medal off while the text still gives the
    /// place.
    /// </summary>
    protected override void ShowPlace(long place) =>
        this.place.Show(HasMedals ? place : 0, ValidateHelper.PlaceToString(place));
}

/// <summary>Marks a row as the player's clan, or as one that they can join right away.</summary>
public sealed class ClanBlockMarkController : Row
{
    /// <summary>
    /// The row that contains this one. Its background is changed along with the marks.
    /// </summary>
    private readonly Row card;
    private readonly SlidingMark playerMark = SlidingMark.Own(), canJoinMark = SlidingMark.CanJoin();

    public ClanBlockMarkController(Row card)
    {
        this.card = card;
        Children = [playerMark, canJoinMark];
    }

    public void SetData(bool isUserClan, bool canJoinClan)
    {
        // Set in both cases, because a reused row may still have the background of the player's
        // own clan.
        card.Background = isUserClan ? Sprites.Kit.CardSelected : Sprites.Kit.Card;
        playerMark.Active = isUserClan;
        canJoinMark.Active = canJoinClan;
    }
}

/// <summary>A small mark in a row. It slides in only once, not each time the list reuses the row.</summary>
public sealed class SlidingMark : Widget
{
    private const float SlideSeconds = 0.2f;

    private readonly Pill sign;

    private SlidingMark(SpriteId icon, uint rim, uint face)
    {
        Size = new Vector2(30, 20);
        // Hides the sign while it waits one full width to the side, at x = 30, before it slides to
        // 0.
        Clips = true;
        Active = false;
        sign = Add(new Pill(Color.Hex(rim))
        {
            Size = Size, Position = new Vector2(Width, 0),
            Children =
            [
                new Pill(Color.Hex(face)) { Size = new Vector2(27.4f, 17.4f), Children = [new Picture(icon) { Width = 15 }] },
            ],
        });
    }

    public static SlidingMark Own() => new(Sprites.Clans.Icons.Person, 0xF0A91E, 0xFFF6DF);

    public static SlidingMark CanJoin() => new(Sprites.Icons.Tick, 0x9CC46A, 0xDDF3C2);

    /// <summary>
    /// Afterwards the sign stays at 0, so a mark that is switched off and on again appears in
    /// place.
    /// </summary>
    protected override void OnFirstFrame() => sign.SlideToX(0, SlideSeconds).With(Ease.OutQuad).InRealTime();
}

/// <summary>The rank at the start of a row. The top three are on medals.</summary>
public sealed class PlaceMark : Row
{
    private const float MedalRadius = 11.4f;

    private static readonly TextStyle plain = new(12, Weight.Black) { Color = Theme.FaintInk };
    private static readonly TextStyle onMedal = Theme.Bright(11.5f) with { OutlineWidth = 1, Drop = 0 };

    /// <summary>
    /// In the order of ranks 1, 2 and 3, because Draw takes the rank minus 1 as the index.
    /// </summary>
    private static readonly (Color Face, Color Shadow)[] metals =
    [
        (Color.Hex(0xFFC93C), Color.Hex(0xE0921A)), (Color.Hex(0xC9D3E3), Color.Hex(0x8E9AB5)),
        (Color.Hex(0xD98A4E), Color.Hex(0x9C5526)),
    ];

    private readonly Label label = new();
    /// <summary>
    /// Decides only about the medal. The text is given separately and may show another number.
    /// </summary>
    private long place;

    public PlaceMark()
    {
        MinWidth = 32;
        Height = 26;
        Children = [label];
    }

    /// <summary>
    /// Also keeps the index in Draw within the array: rank 3 reads metals[2], while 0 and 4 never
    /// get that far.
    /// </summary>
    private bool HasMedal => place is >= 1 and <= 3;

    /// <param name="place">1 to 3 get a medal.</param>
    public void Show(long place, string text)
    {
        this.place = place;
        label.Text = text;
        label.Style = HasMedal ? onMedal : plain;
    }

    protected override void Draw(Painter painter)
    {
        if (!HasMedal)
            return;

        // An empty rectangle at the centre. Grown by a radius and rounded by the same radius, it
        // is filled as a circle.
        var middle = new Rect(Width / 2, Height / 2, 0, 0);
        var (face, shadow) = metals[place - 1];
        painter.Fill(middle.Grow(MedalRadius + 1.3f), Theme.Outline, MedalRadius + 1.3f);
        painter.Fill(middle.Grow(MedalRadius), shadow, MedalRadius);
        // The face has a radius of 10.4 and is moved by 1, so it touches the edge of the 11.4
        // shadow on one side and leaves 2 of it visible on the other.
        painter.Fill((middle with { Y = middle.Y + 1 }).Grow(MedalRadius - 1), face, MedalRadius - 1);
    }
}
