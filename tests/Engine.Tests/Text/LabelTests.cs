/*
 * Measures labels in a HeadlessHost: their size, line breaks, shrinking, alignment, markup and
 * language. The constructor writes two small tables of terms into a temporary folder, from which
 * the host's library takes its texts, and Dispose deletes the folder. Most expectations are
 * relative to another label or an earlier size, so they do not depend on the exact measures of a
 * font.
 */
using SkiaSharp;

namespace Tarrowind.Engine.Tests.Text;

/// <summary>Uses only letters of the bundled fonts: others look different on every machine.</summary>
public sealed class LabelTests : IDisposable
{
    private const string Sentence = "The commandant carries bottles to the archers";

    private readonly string folder = Directory.CreateTempSubdirectory().FullName;
    private readonly HeadlessHost host;

    public LabelTests()
    {
        Directory.CreateDirectory(Path.Combine(folder, "texts"));
        Write("english.tsv", "key\ten\nYES\tYes\nSAYS\t{0} <color=#FF0000>says</color>");
        Write("german.tsv", "key\tde\nYES\tSelbstverständlich");
        // The tables must exist before the library is built on their folder.
        host = new HeadlessHost(new Library(folder, 2));

        void Write(string file, string terms) => File.WriteAllText(Path.Combine(folder, "texts", file), terms);
    }

    public void Dispose() => Directory.Delete(folder, recursive: true);

    [Fact]
    public void A_label_is_as_large_as_its_text_and_breaks_lines_where_it_is_given_less_room()
    {
        var label = host.Show(new Label(Sentence));
        var natural = label.Size;

        label.Width = natural.X;
        Assert.Equal(natural, label.Size);

        label.Width = natural.X * 0.6f;
        Assert.Equal(natural.Y * 2, label.Height);

        label.MaxLines = 1;
        Assert.Equal(natural.Y, label.Height);
        // The sentence has 39 letters, and spaces have no place of their own. Fewer than that
        // shows that the text is cut off after its only line.
        Assert.InRange(label.LetterPlaces().Count, 10, 30);
    }

    /// <summary>
    /// The first case loses its three marks and measures like the bare letters. In the second the
    /// circumflex joins the e to one letter that the font has, and only the mark below is dropped.
    /// </summary>
    [Theory]
    [InlineData("a\u0316\u0317\u031Co", "ao")]
    [InlineData("e\u0302\u0316", "\u00EA")]
    public void Accents_that_the_font_lacks_take_no_room(string written, string seen) =>
        Assert.Equal(host.Show(new Label(seen)).Size, host.Show(new Label(written)).Size);

    [Fact]
    public void A_tooltip_grows_with_its_text_up_to_the_width_it_may_have()
    {
        var label = host.Show(new Label("Bow") { MaxWidth = 100 });
        var bow = label.Size;

        label.Text = Sentence;

        Assert.InRange(label.Width, bow.X, 100);
        Assert.InRange(label.Height, bow.Y * 2, bow.Y * 4);

        label.MaxLines = 1;
        label.Shrinks = true;
        Assert.InRange(label.Width, bow.X, 100);
    }

    [Theory]
    [InlineData("Check your connection to the castle and try again", 2, 0.6f)]
    [InlineData("Check your connection to the castle and try again\n\n(Error: 7)", 4, 0.6f)]
    [InlineData("Incomprehensibilities a", 2, 0.95f)]
    public void Lines_in_the_middle_are_about_equally_long_and_no_word_is_broken_for_that(string text, int lines, float part)
    {
        var line = host.Show(new Label(text));
        // Slightly too little room for one line. Filling the first line as far as possible would
        // push only the last word down and leave a width near 95%; at most 60% proves that the
        // lines were balanced. In the last case the long first word sets the width, as it must
        // stay whole.
        var room = line.Width * 0.95f;

        var centred = host.Show(new Label(text) { MaxWidth = room, Align = Align.Center });

        var word = host.Show(new Label(text.Split(' ')[0]));
        Assert.Equal(word.Height * lines, centred.Height);
        Assert.InRange(centred.Width, word.Width, line.Width * part);
    }

    [Fact]
    public void Letters_shrink_until_all_of_them_stand_inside()
    {
        var label = host.Show(new Label("To battle!") { Size = new(80, 30), MaxLines = 1, Shrinks = true, Style = new(24) });

        var places = label.LetterPlaces();

        Assert.Equal(9, places.Count);
        Assert.All(places, place => Assert.True(place is { X: >= 0, Right: <= 80.1f, Y: >= 0, Top: <= 30 }, $"{place}"));
        // The lower bound keeps the letters from shrinking further than the room of 80 demands.
        Assert.InRange(places[^1].Right - places[0].X, 74, 80);
    }

    [Theory]
    [InlineData(0.5f, 0.5f)]
    [InlineData(0, 1)]
    [InlineData(1, 0.5f)]
    public void The_letters_that_are_seen_stand_in_the_middle_or_at_the_edge(float x, float y)
    {
        var label = new Label("HH") { Anchor = Anchor.BottomLeft, Size = new(200, 100), Style = new(40, Weight.Black) };
        label.Align = new(x, y);
        host.Show(new Canvas { Children = [label] });

        using var picture = host.Picture();
        var ink = new List<Vector2>();
        // The label covers 200 by 100 units in the bottom left corner, at two pixels to a unit,
        // hence 400 columns. Picture rows count downwards and units upwards, so rows are turned
        // round; the half is the centre of a pixel. Column 100 becomes 50.25.
        for (var row = 0; row < picture.Height; row++)
            for (var column = 0; column < 400; column++)
                if (picture.GetPixel(column, row).Red > 127)
                    ink.Add(new Vector2(column + 0.5f, picture.Height - row - 0.5f) / 2);
        var left = ink.Min(dot => dot.X);
        var right = 200 - ink.Max(dot => dot.X);
        var below = ink.Min(dot => dot.Y);
        var above = 100 - ink.Max(dot => dot.Y);

        // The gap on the left must be the share x of the free width: none of it at 0, half at 0.5.
        // For the height, y = 1 leaves only about 9.7 units above the ink, which is the upper part
        // of the line's own surplus.
        Assert.Equal(x * (left + right), left, 3f);
        // A line is taller than its capitals by 0.49 of the font size, half of it above and half below.
        Assert.Equal(y * (below + above - 19.5f) + 9.8f, below, 0.6f);
    }

    [Fact]
    public void Marks_change_colours_and_leave_gaps_but_are_never_read_in_what_players_write()
    {
        const string Name = "<color=#00FF00>Eve</color>";
        // The tags in the term are read, but those in the name filled into it stay visible
        // letters. So the label is as wide as the plain one, which shows the name's tags as
        // written.
        Label marked = host.Show(new Label(Phrase.Of("SAYS", Name)) { ReadsMarkup = true });
        Label plain = host.Show(new Label($"{Name} says"));
        Label gap = host.Show(new Label("a <quad width=0.5 height=0.25> b") { ReadsMarkup = true });

        Assert.Equal(plain.Width, marked.Width, 0.01f);
        Assert.Equal(3, gap.LetterPlaces().Count);
        // The gap counts as one place between a and b. Its width is two font sizes, the ratio of
        // 0.5 to 0.25.
        Assert.Equal(gap.Style.Size * 2, gap.LetterPlaces()[1].Width, 0.01f);
    }

    [Fact]
    public void Every_label_follows_when_the_language_changes()
    {
        Label shown = new(Phrase.Of("YES")), hidden = new(Phrase.Of("YES"));
        var panel = new Column { Children = [shown, new Column { Active = false, Children = [hidden] }] };
        host.Show(panel);
        var english = panel.Width;

        host.Stage.Library.Terms.Speak("German");
        host.NextFrame();
        // This label was inactive when the language changed and must catch up once it is shown.
        hidden.Parent!.Active = true;

        Assert.True(panel.Width > english * 2);
        Assert.Equal(shown.Width, hidden.Width);
    }

    [Fact]
    public void Frames_in_which_texts_only_move_and_change_their_colour_leave_nothing_to_collect()
    {
        var label = new Label(Sentence) { Width = 120, Style = new(12) { OutlineWidth = 1 } };
        var other = new Label("Go") { Anchor = Anchor.Fill, Align = Align.Center, Shrinks = true };
        host.Show(new Canvas { Children = [label, other] });
        using var surface = SKSurface.Create(new SKImageInfo(1334, 750));
        var painter = new Painter();

        // The texts stay the same in these frames; only colour and position change, which must not
        // cause a new layout that allocates.
        Assert.Equal(0, Heap.LeftBy(() =>
        {
            for (var i = 0; i < 10; i++)
            {
                label.Color = Color.White.WithAlpha(i / 10f);
                label.Position += Vector2.One;
                host.Stage.Frame(0.016f);
                host.Stage.Draw(painter, surface.Canvas, Matrix3x2.Identity);
                host.Stage.EndFrame();
            }
        }));
    }
}
