/*
 * Drives a TextField through a HeadlessHost the way a player would, with keys, typed text, taps,
 * drags and the composed text of an input method, and checks the text, the caret and the events
 * that follow. The constructor shows one field and logs its Changed and Ended events in heard. A
 * field takes input only while it is edited, so a test first calls Edit or taps it. Composed text
 * is tentative: it becomes part of Text when it is typed or when the edit ends, but not on Escape.
 */
using System.Text.RegularExpressions;

namespace Tarrowind.Engine.Tests.Text;

public class TextFieldTests
{
    private readonly HeadlessHost host = new(new Library("none", 2));
    private readonly TextField field = new() { Size = new(120, 36), Padding = new(10, 0, 10, 0) };
    private readonly List<string> heard = [];

    public TextFieldTests()
    {
        field.Changed += text => heard.Add($"changed to {text}");
        field.Ended += reason => heard.Add($"{reason}");
        host.Show(new Canvas { Children = [field] });
    }

    /// <summary>
    /// Keys are named, with + for Shift and ^ for Control; text in quotes is typed. The | is typed last, to show where the caret
    /// is.
    /// </summary>
    [Theory]
    [InlineData("one two", "Home '|'", "|one two")]
    [InlineData("one two", "^Left ^Left '|'", "|one two")]
    [InlineData("one, two", "Home ^Right '|'", "one|, two")]
    [InlineData("one two", "^Backspace '|'", "one |")]
    [InlineData("one two", "Home ^Delete '|'", "|two")]
    [InlineData("one two", "+Left +Left '|'", "one t|")]
    [InlineData("one two", "+Home Left '|'", "|one two")]
    [InlineData("one", "' ' 't' 'w' 'o' ^Z '|'", "one |")]
    [InlineData("one", "^A 'x' ^Z ^Y '|'", "x|")]
    [InlineData("one two", "+^Left ^X Home ^V '|'", "two|one ")]
    [InlineData("one", "^A ^C End ^V '|'", "oneone|")]
    [InlineData("a👨‍👩‍👧é", "Backspace Backspace '|'", "a|")]
    [InlineData("a👨‍👩‍👧b", "Home Right Right '|'", "a👨‍👩‍👧|b")]
    [InlineData("❤️‍🔥 one", "Home ^Delete", "one")]
    [InlineData("שלום", "Home Left Left '|'", "של|ום")]
    [InlineData("one", "'\ttwo\r\nthree\a|'", "one two three|")]
    public void Keys_move_select_and_change_what_is_written(string text, string keys, string expected)
    {
        // The edit begins with the caret at the end, which is why ^Backspace takes the last word.
        // An emoji made of several joined characters counts as one letter for Backspace and the
        // arrows. In Hebrew, Left leads onwards in the text. Tabs and line breaks turn into single
        // spaces in a field of one line, and other control characters vanish.
        field.Text = text;
        field.Edit();

        Play(keys);

        Assert.Equal(expected, field.Text);
    }

    [Fact]
    public void Nothing_is_written_while_a_question_lies_over_it()
    {
        var question = field.Parent!.Add(new Widget { Anchor = Anchor.Fill, IsHitTarget = true });
        field.Edit();
        host.NextFrame();

        host.Type("lost");
        // Composed text must be refused like typed text, not held back until the question is gone.
        host.Stage.Input.Compose("lost");
        question.Destroy();
        host.NextFrame();
        host.Type("kept");
        // Ending the edit would write anything still being composed, so a leftover "lost" would
        // show up in the text.
        field.EndEdit(EndOfEdit.Left);

        Assert.Equal("kept", field.Text);
    }

    [Theory]
    [InlineData("Enter", "Bramble", "changed to Bramble, Submitted")]
    [InlineData("Escape", "Bram", "changed to Bramble, changed to Bram, Cancelled")]
    [InlineData("tap", "Bramble", "changed to Bramble, Left")]
    [InlineData("hide", "Bramble", "changed to Bramble, Left")]
    public void An_edit_ends_with_its_reason_and_never_reaches_the_back_key(string way, string text, string expected)
    {
        // None of the expected logs contains this entry, so a key that ends the edit and still
        // reaches the game makes the test fail.
        host.Stage.Input.KeyPressed += press => heard.Add($"the game heard {press.Key}");
        field.Text = "Bram";
        // Setting the text is not part of the edit, so what it may have logged is thrown away.
        heard.Clear();
        host.Tap(field);
        Assert.NotNull(host.Caret);

        host.Type("ble");
        if (way == "tap")
            host.Tap(1, 1);
        else if (way == "hide")
            field.Active = false;
        else
            host.PressKey(Enum.Parse<Key>(way));
        // Hiding the field sends it no input; this frame gives it the chance to notice and end the
        // edit.
        host.NextFrame();

        Assert.Equal((text, expected), (field.Text, string.Join(", ", heard)));
        Assert.Null(host.Caret);
        Assert.False(field.IsEdited);
    }

    [Fact]
    public void The_mouse_places_the_caret_selects_by_drag_and_takes_words_by_double_click()
    {
        field.Text = "one two";
        var left = Inside(0);
        var right = Inside(1);

        // Dragging from the end to the start must select the whole text, just as the other
        // direction would.
        host.Drag(right, left);
        host.PressKey(Key.C, control: true);
        Assert.Equal("one two", host.Clipboard);

        // Press takes pixels, twice the units of Inside. The point lies 14 units into the text, on
        // the first word; the space after it is not selected, as "1 two" shows.
        host.Stage.Input.Press(0, (left + new Vector2(14, 0)) * 2, clicks: 2);
        host.Type("1");
        Assert.Equal("1 two", field.Text);

        // Goes from 11 to 109, one unit inside the padding of 10 on both sides of the 120 wide
        // field, at half its height.
        Vector2 Inside(float part) => field.ToScreen(new Vector2(float.Lerp(11, 109, part), 18)) / 2;
    }

    [Fact]
    public void The_caret_stays_in_sight_in_a_text_that_is_longer_than_its_field()
    {
        field.Edit();
        var area = (Left: field.ToScreen(new Vector2(10, 0)).X, Right: field.ToScreen(new Vector2(110, 0)).X);

        // The order matters: End scrolls to the far side, Home has to scroll back, and Right moves
        // on from there.
        foreach (var key in (Key[])[Key.End, Key.Home, Key.Right])
        {
            field.Text = "A name that is far too long for any field";
            host.PressKey(key);
            Assert.InRange(host.Caret!.Value.Center.X, area.Left - 1, area.Right + 1);
        }
    }

    [Fact]
    public void A_field_of_several_lines_grows_and_its_caret_walks_from_line_to_line()
    {
        var page = new TextField { IsMultiline = true, Width = 100 };
        host.Show(new Canvas { Children = [page] });
        page.Edit();
        var oneLine = page.Height;

        host.Type("first");
        host.PressKey(Key.Enter, shift: true);
        Assert.Equal(oneLine * 2, page.Height, 0.01f);
        host.Type("and a second that is so long that it breaks");
        // One line for "first" and three or four for the long one, depending on where it breaks.
        // The small allowance is for rounding.
        Assert.InRange(page.Height, oneLine * 4 - 0.01f, oneLine * 5);

        // Control takes Home to the start of the whole text instead of the line, so that Down
        // lands on the second line.
        host.PressKey(Key.Home, control: true);
        host.PressKey(Key.Down);
        host.Type("|");
        Assert.StartsWith("first\n|and", page.Text);
    }

    /// <summary>
    /// The limit counts chars, not visible letters. The thumb with its skin tone takes four, so
    /// after abcd only two are free; the thumb alone would fit but lose its colour, so the emoji is
    /// dropped whole.
    /// </summary>
    [Theory]
    [InlineData("abc", "abc")]
    [InlineData("abcdefgh", "abcdef")]
    [InlineData("abcd👍🏽", "abcd")]
    public void Nothing_is_written_beyond_the_limit_and_no_emoji_is_cut_in_two(string typed, string expected)
    {
        field.Limit = 6;
        field.Edit();

        host.Type(typed);

        Assert.Equal(expected, field.Text);
    }

    [Fact]
    public void What_an_input_method_composes_is_no_text_before_it_is_typed()
    {
        field.Text = "ab";
        field.Edit();
        host.PressKey(Key.Left);
        var caret = host.Caret!.Value.X;

        host.Stage.Input.Compose("ni");
        host.NextFrame();
        Assert.Equal("ab", field.Text);
        // The caret stands behind the composed letters although Text does not contain them yet.
        Assert.True(host.Caret!.Value.X > caret);

        host.Stage.Input.Compose("");
        host.Type("é");
        Assert.Equal("aéb", field.Text);
    }

    /// <summary>
    /// Every way out writes the composed syllable behind the typed ones, except Escape, which
    /// returns to the empty text from before the edit.
    /// </summary>
    [Theory]
    [InlineData("tap", "수호자들")]
    [InlineData("tap on the next field", "수호자들")]
    [InlineData("Tab", "수호자들")]
    [InlineData("Enter", "수호자들")]
    [InlineData("hide", "수호자들")]
    [InlineData("the game ends it", "수호자들")]
    [InlineData("Escape", "")]
    public void What_is_being_composed_is_written_once_when_the_field_is_left(string way, string expected)
    {
        var next = field.Parent!.Add(new TextField { Size = new(120, 36), Position = new(0, 60) });
        host.Tap(field);
        host.Type("수호자");
        host.Stage.Input.Compose("들");
        host.NextFrame();

        switch (way)
        {
            case "tap":
                host.Tap(1, 1);
                break;
            case "tap on the next field":
                host.Tap(next);
                break;
            case "hide":
                field.Active = false;
                break;
            case "the game ends it":
                field.EndEdit(EndOfEdit.Left);
                break;
            default:
                host.PressKey(Enum.Parse<Key>(way));
                break;
        }

        // Some input methods send the composed text only after the field has ended. The next field must not get it.
        next.Edit();
        host.Stage.Input.Compose("");
        host.Type("들");
        Assert.Equal((expected, ""), (field.Text, next.Text));

        // A new composition belongs to the field that is edited now, so refusing the late text
        // must end here.
        host.Stage.Input.Compose("들");
        host.Stage.Input.Compose("");
        host.Type("들");
        Assert.Equal("들", next.Text);
    }

    [Fact]
    public void What_is_being_composed_keeps_its_place_and_the_limit_when_the_caret_is_put_elsewhere()
    {
        field.Text = "ab";
        field.Limit = 3;
        field.Edit();
        host.Stage.Input.Compose("다");
        host.NextFrame();

        var start = field.ToScreen(new Vector2(11, 18));
        // The press puts the caret at the start, but the syllable being composed must be written
        // where it was begun, behind ab. That fills the limit of 3.
        host.Stage.Input.Press(0, start);
        // The press stops the input method, which then starts over.
        Assert.Null(host.Caret);
        host.Stage.Input.Release(0, start);
        host.NextFrame();
        Assert.NotNull(host.Caret);
        host.Stage.Input.Compose("라");
        // Leaving would write the second syllable as well, but the limit leaves no room for it.
        host.Tap(1, 1);

        Assert.Equal("ab다", field.Text);
    }

    [Fact]
    public void Escape_leaves_several_lines_as_they_are_and_they_can_be_undone_later()
    {
        var page = new TextField { IsMultiline = true, Size = new(100, 60), Text = "We share." };
        host.Show(new Canvas { Children = [page] });
        page.Edit();
        host.PressKey(Key.A, control: true);
        host.Type("Early risers only");

        host.PressKey(Key.Escape);
        // Unlike in a field of one line, Escape does not bring back the old text here.
        Assert.Equal(("Early risers only", false), (page.Text, page.IsEdited));

        // The undo steps must outlive the end of the edit and be there in the next one.
        page.Edit();
        host.PressKey(Key.Z, control: true);
        Assert.Equal("We share.", page.Text);
    }

    private void Play(string keys)
    {
        // A match is either text in quotes, in group 1, or a key name in group 4 with optional
        // signs before it. The + must come before the ^: "+^Left" presses Left with Shift and
        // Control. Spaces between the keys are skipped, and an unknown name makes Enum.Parse
        // throw.
        foreach (Match key in Regex.Matches(keys, @"'([^']*)'|(\+?)(\^?)(\w+)"))
        {
            if (key.Value[0] == '\'')
                host.Type(key.Groups[1].Value);
            else
                host.PressKey(Enum.Parse<Key>(key.Groups[4].Value), key.Groups[2].Length > 0, key.Groups[3].Length > 0);
        }
    }
}
