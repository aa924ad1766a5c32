/*
 * Tries out lists far too long to have a widget for each entry. A LongList asks for the kind of
 * row at an index, and an ItemKind makes such rows and fills them for the index they show, so
 * filling must set whatever differs between entries. The constructor builds the ranking, waves,
 * chat and pages, and then records steps that scroll, remove, refresh and insert. Several checks
 * count on movements having ended in the half second that the test run waits after a step.
 */
using Tarrowind.Engine.Time;

namespace Tarrowind.Gallery.Kit;

/// <summary>
/// A ranking of 10,000 players, a horizontal list of as many waves, a chat that grows at the bottom, and pages to leaf through.
/// </summary>
public sealed class ListsScene : KitScene
{
    /// <summary>
    /// Players must be a multiple of PlayersPerLeague: the ranking has 10,000 + 10,000 / 100 =
    /// 10,100 rows, and a league begun but not filled would get no row for its heading.
    /// </summary>
    private const int Players = 10_000, PlayersPerLeague = 100, Waves = 10_000;

    /// <summary>
    /// Also the pages of the book, one per icon; a step locks the page at index 2, so at least
    /// three are needed.
    /// </summary>
    private static readonly SpriteId[] icons =
    [
        Sprites.Icons.Helmet, Sprites.Icons.Crown, Sprites.Icons.Boots, Sprites.Icons.Bow, Sprites.Icons.Staff,
        Sprites.Icons.Trophy,
    ];

    private static readonly Color[] colors = [Tile.Blue, Tile.Green, Tile.Orange, Tile.Red];

    private static readonly string[] sayings =
    [
        "Who needs catapult parts?",
        "Me! Wave 20 is tough.",
        "We lack everything that a catapult needs: ropes, beams, wheels and somebody who can aim.",
        "On my way.",
        "Archers to the left tower, the thrower in front: then nothing comes through.",
    ];

    /// <summary>The numbers of all messages, the newest one first.</summary>
    private readonly List<int> said = [.. Enumerable.Range(0, 500)];

    public ListsScene()
    {
        // A league takes 101 rows, its heading first. Index 0 gives League 1, and index 101 gives
        // League 2.
        var leagues = new ItemKind<Label>(
            static () => new Label { Style = Theme.Heading, Height = 26, Align = Align.Center },
            static (label, index) => label.Text = $"League {index / (PlayersPerLeague + 1) + 1}");
        // Takes off the headings above the row: index 100 is place 100, index 101 is a heading,
        // and index 102 is place 102 - 1 = 101.
        var players = new ItemKind<Player>(
            static () => new Player(), static (row, index) => row.Show(place: index - index / (PlayersPerLeague + 1)));
        var tops = new LongList(index => index % (PlayersPerLeague + 1) == 0 ? leagues : players)
        {
            Width = 364, Spacing = 6, Padding = new Insets(4, 4, 14, 8), Count = Players + Players / PlayersPerLeague,
            Children = [new ScrollRail(), new ScrollButtonControl()],
        };
        // Two kinds, because IsOwn is set only when a bubble is made; a row reused within its kind
        // stays on the right side.
        var others = Messages(isOwn: false);
        var own = Messages(isOwn: true);
        // Index 0 is the newest message, and the list grows upwards from it.
        var chat = new LongList(index => IsOwn(said[index]) ? own : others, ListDirection.Up)
        {
            FlexibleHeight = 1, Spacing = 8, Padding = new Insets(4, 4, 14, 4), Count = said.Count,
            Children = [new ScrollRail()],
        };
        var wave = new ItemKind<Wave>(static () => new Wave(), static (wave, index) => wave.Show(index));
        var waves = new LongList(wave, ListDirection.Right)
        {
            Height = 52, Count = Waves,
        };
        var pages = new Pager();
        var book = new ScrollView
        {
            Height = 90, Horizontal = true, Vertical = false, Components = [pages],
            Content = new Row { Children = [.. icons.Select(Page)] },
        };

        Show(new Row
        {
            Anchor = Anchor.Fill,
            Padding = new Insets(20, 12, 20, 12),
            Spacing = 20,
            ExpandHeight = true,
            Children =
            [
                tops,
                new Column
                {
                    FlexibleWidth = 1,
                    Spacing = 12,
                    ExpandWidth = true,
                    Children =
                    [
                        book,
                        waves,
                        chat,
                    ],
                },
            ],
        });

        Step("push the top", () => tops.Velocity = new Vector2(0, 2000));
        Step("go to the middle", () => tops.GoTo(5000));
        // Single needs exactly one round button, which is there only while the list is away from
        // its start.
        Step("back to the start", () => Click(tops.All<RoundButton>().Single()));
        Step("the first two leave", () =>
        {
            // ToList settles on the two rows before anything moves, since returning a row changes
            // what All finds.
            foreach (var row in tops.All<Player>().Take(2).ToList())
                row.SlideToX(-tops.Width, 0.3f).OnEnd(() =>
                {
                    // Runs when the slide ends after 0.3 seconds, and so before the check that
                    // follows the half-second wait.
                    tops.ForceReturnItem(row);
                    tops.ForceAddNext();
                });
        });
        // Places 1 and 2 are gone, so 3 comes first, and rows have been added at the end.
        Check("their rows show others below", () =>
            tops.All<Player>().First().Place == 3 && tops.All<Player>().Last().Place > 7);
        Step("they come back", tops.Refresh);
        Step("go to the last wave", () => waves.GoTo(Waves - 1));
        Check("it is there", () => waves.All<Tile>().Any(static tile => tile.Level == $"{Waves}"));
        Step("push the waves back", () => waves.Velocity = new Vector2(2000, 0));
        // ContentSize.X - Width is as far as the list can scroll; it must be over 100 short of
        // that, with fewer than 10 of the 10,000 waves having a tile.
        Check("they have moved, and few are there at a time", () =>
            waves.Scrolled < waves.ContentSize.X - waves.Width - 100 && waves.All<Tile>().Count() < 10);
        Step("leaf on, and hold that page", () => pages.LockOnIndex(2, force: false));
        Step("pull at it", () => book.Offset += new Vector2(-100, 0));
        // The content moves left as one leafs on, so the offset is negative: at a width of 400,
        // page 2 lies at -800.
        Check("it has come back", () => book.Offset.X == -2 * book.Width);
        Step("let it go", pages.Unlock);
        Step("say something", () =>
        {
            // The count is read before the insertion, so the first new message gets 500, which no
            // other has. The numbers must change before the list hears of it, as its rows read
            // them.
            said.Insert(0, said.Count);
            chat.Insert(0);
            chat.GoTo(0, smoothly: true);
        });
        Check("the top is at its start again", () => tops.Scrolled == 0 && !tops.All<RoundButton>().Any());
        Check("the chat is at its newest message", () => chat.Scrolled == 0);
        // With 500 as the newest number this expects sayings[500 % 5], the first one.
        Check("it can be read", () => chat.All<Saying>().First().Words.Text == sayings[said[0] % sayings.Length]);
    }

    private static Picture Page(SpriteId icon) => new(icon) { KeepsAspect = true, Size = new Vector2(243, 70) };

    private ItemKind<Saying> Messages(bool isOwn) => new(
        () => new Saying(new Tile(icons[0], colors[0], 30), new() { Style = Theme.Name }, new() { Style = Theme.Text })
        {
            IsOwn = isOwn,
        },
        (message, index) =>
        {
            // Everything follows from this number. For 500 that is Player 3 at 08:20.
            var number = said[index];
            message.Author.Text = $"Player {number % 7}";
            message.SentAt = $"{number / 60 % 24:00}:{number % 60:00}";
            message.Words.Text = sayings[number % sayings.Length];
            // Depends on the author alone, so a player keeps the same picture; the seventh shares
            // that of the first.
            message.Picture.Picture = icons[number % 7 % icons.Length];
            message.Picture.Color = colors[number % colors.Length];
        });

    /// <summary>
    /// Makes Player 3 the user. The first message added by the step is one of these, as 500 % 7 =
    /// 3.
    /// </summary>
    private static bool IsOwn(int number) => number % 7 == 3;

    private sealed class Player : Row
    {
        private readonly Tile portrait = new(icons[0], colors[0], 36);
        private readonly Label name = new() { Style = Theme.Name, FlexibleWidth = 1 }, score = new() { Style = Theme.Name };

        public Player()
        {
            Background = Sprites.Kit.Card;
            Height = 48;
            Spacing = 8;
            Padding = new Insets(12, 4, 12, 6);
            Children = [portrait, name, score];
        }

        public int Place { get; private set; }

        /// <summary>
        /// Called again whenever the row is reused, so it sets each part that depends on the place.
        /// </summary>
        public void Show(int place)
        {
            Place = place;
            name.Text = $"{place}. player";
            // Falls by 7 per place, from 69,993 for the first to 0 for the last.
            score.Text = $"{(Players - place) * 7}";
            portrait.Picture = icons[place % icons.Length];
            portrait.Color = colors[place / 3 % colors.Length];
        }
    }

    /// <summary>
    /// Passes its parts to the base and keeps them in reach, so that Messages can refill them.
    /// </summary>
    private sealed class Saying(Tile picture, Label author, Label words) : ChatBubble(picture, author, words)
    {
        public Tile Picture { get; } = picture;
        public Label Author { get; } = author;
        public Label Words { get; } = words;
    }

    private sealed class Wave : Widget
    {
        private readonly Tile tile = new(icons[0], colors[0]) { Position = new Vector2(0, 3) };

        public Wave()
        {
            Width = 46;
            Add(tile);
        }

        public void Show(int index)
        {
            tile.Picture = icons[index % icons.Length];
            // Ten waves in a row share a colour: 1 to 10 the first, 11 to 20 the second.
            tile.Color = colors[index / 10 % colors.Length];
            tile.Level = $"{index + 1}";
        }
    }
}
