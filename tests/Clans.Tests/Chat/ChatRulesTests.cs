/*
 * Checks the chat's rules without a window or a server. FeedRows is fed with pages, newest item
 * first, and has to merge them, drop repetitions, place the band above what was already seen and
 * notice the end of the chat. EmojiTextStringProcessor is given texts and returns pieces of
 * letters and pictures, which Written turns into one comparable string. Item builds chat items
 * from short texts.
 */
using Tarrowind.Clans.Chat;
using Tarrowind.Engine.Drawing;

namespace Tarrowind.Clans.Tests.Chat;

public sealed class ChatRulesTests
{
    /// <summary>
    /// Pages are separated by |. An item is written as its id, with "o" for the player's own and "x" for one that has no view.
    /// </summary>
    [Theory]
    [InlineData(3, "5 4 3 2", "5 4 NEW 3 2")]
    [InlineData(5, "5 4 3", "5 4 3")]
    [InlineData(2, "5 4o 3 2", "5 NEW 4 3 2")]
    [InlineData(2, "5o 4 3 2", "5 4 3 2")]
    [InlineData(3, "5 4 3x 2", "5 4 NEW 2")]
    [InlineData(4, "5x 4 3", "4 3")]
    [InlineData(2, "5 4|3 2 1", "5 4 3 NEW 2 1")]
    [InlineData(0, "5 4 3|4 3 2", "5 4 3 2")]
    [InlineData(0, "5 4|9 8|7 6|5 4|3 2", "5 4 3 2")]
    [InlineData(4, "6 5 3 2", "6 5 NEW 3 2")]
    [InlineData(3, "5 4|3 2", "5 4 NEW 3 2")]
    public void The_band_stands_between_what_was_seen_and_what_is_new(long lastSeen, string pages, string expected)
    {
        // A null row is the band. It stands before the first item that was seen or is the player's
        // own: with 2 as last seen, "5 4o 3 2" has it above 4, although 3 was not seen either.
        // Nothing new above, or nothing seen below, means no band. Items that are not older than
        // the last row are dropped when a later page repeats them.
        var rows = new FeedRows<ClanChatFeedItemType>(lastSeen, item => item.playerId == "o", item => item.playerId != "x");

        foreach (var page in pages.Split('|'))
            rows.AddPage([.. page.Split(' ').Select(Item)]);

        Assert.Equal(expected, string.Join(' ', rows.Rows.Select(item => item == null ? "NEW" : $"{item.id}")));
    }

    /// <summary>
    /// The newest page "6 5" meets the old rows at 5, so they are kept along with their count of
    /// two pages. "9 8 7" doesn't reach down to 5; what lies between is unknown, so the old rows
    /// are given up and paging starts again from 1.
    /// </summary>
    [Theory]
    [InlineData("5 4 3|2 1", "6 5 4", "6 5 4 3 2 1", 2)]
    [InlineData("5 4 3|2 1", "6 5", "6 5 4 3 2 1", 2)]
    [InlineData("5 4 3|2 1", "9 8 7", "9 8 7", 1)]
    public void A_look_at_the_newest_page_keeps_the_older_ones_unless_there_is_a_gap(
        string before, string newest, string expected, int page)
    {
        var earlier = Read(before);
        var rows = Read(newest);

        rows.Continue(earlier);

        Assert.Equal((expected, page), (string.Join(' ', rows.Rows.Select(static item => item!.id)), rows.Page));

        static FeedRows<ClanChatFeedItemType> Read(string pages)
        {
            // No id here is above 9, the last one seen, so no band appears and the rows contain no
            // null.
            var read = new FeedRows<ClanChatFeedItemType>(9, static _ => false, static _ => true);
            foreach (var items in pages.Split('|'))
                read.AddPage([.. items.Split(' ').Select(Item)]);
            return read;
        }
    }

    [Theory]
    [InlineData(0, true)]
    [InlineData(1, false)]
    public void A_server_that_repeats_its_page_is_not_asked_for_ever_but_one_with_many_new_messages_is_asked_on(
        int itemsInPage, bool ends)
    {
        var rows = new FeedRows<ClanChatFeedItemType>(0, _ => false, _ => true);

        rows.AddPage([Item("1")]);
        // With 0 the id stays 1000, and the repeated page ends the loading. With 1 the ids fall,
        // 999, 998 and so on: still newer than the row with id 1, but the pages differ, so the end
        // isn't reached. The limit of 100 stops the loop in that case.
        while (!rows.PagesEnded && rows.Page < 100)
            rows.AddPage([new ClanChatFeedItem(JSONNode.Of(("id", 1000 - rows.Page * itemsInPage)))]);

        Assert.Equal(ends, rows.PagesEnded);
    }

    /// <summary>
    /// A picture is found with or without the variation selector FE0F, on either side. A thumb with
    /// a skin tone has no picture of its own and stays text for the system's font. Of five accents
    /// on a letter three remain, and a line break becomes a space.
    /// </summary>
    [Theory]
    [InlineData("a\U0001F600b", "a[1f600]b")]
    [InlineData("\U0001F600\U0001F600", "[1f600][1f600]")]
    [InlineData("\u2764\uFE0F\u263A", "[2764][263a-fe0f]")]
    [InlineData("★★\U0001D4D0\U0001F600", "★★\U0001D4D0[1f600]")]
    [InlineData("\U0001F44D\U0001F3FD\U0001F44D", "\U0001F44D\U0001F3FD[1f44d]")]
    [InlineData("e\u0301\u0301\u0301\u0301\u0301\nf", "e\u0301\u0301\u0301 f")]
    [InlineData("လျှို့ဝှက်", "လျှို့ဝှက်")]
    public void Emoji_become_pictures_where_we_have_one_and_nothing_else_is_lost(string text, string expected)
    {
        var emoji = new EmojiSpritesConfig(
            JSONNode.Parse("""{"folder": "e", "names": ["1f600", "1f44d", "2764", "263a-fe0f"]}"""));

        Assert.Equal(expected, Written(new EmojiTextStringProcessor(emoji, hasSystemEmoji: static () => true).Process(text)));
    }

    /// <summary>
    /// Without a font the skin tone can't be drawn, so the plain thumb replaces the whole sequence.
    /// An emoji with no picture at all stays in the text.
    /// </summary>
    [Theory]
    [InlineData("a\U0001F44D\U0001F3FDb", "a[1f44d]b")]
    [InlineData("\u2764\uFE0F\u200D\U0001F525", "[2764]")]
    [InlineData("\U0001F3F0", "\U0001F3F0")]
    public void Without_an_emoji_font_a_sequence_shows_the_longest_beginning_that_has_a_picture(string text, string expected)
    {
        var emoji = new EmojiSpritesConfig(JSONNode.Parse("""{"folder": "e", "names": ["1f44d", "2764"]}"""));

        Assert.Equal(expected, Written(new EmojiTextStringProcessor(emoji, hasSystemEmoji: static () => false).Process(text)));
    }

    /// <summary>
    /// Cuts two characters off the picture's name, which come from the folder "e", and puts the
    /// rest in brackets.
    /// </summary>
    private static string Written(IEnumerable<(string Letters, SpriteId Picture)> pieces) => string.Concat(
        pieces.Select(static piece => piece.Letters + (piece.Picture.IsNone ? "" : $"[{piece.Picture.ToString()[2..]}]")));

    /// <summary>
    /// The first character is the id, so ids have one digit here; the rest is the author. "4o"
    /// becomes id 4 by player "o", and "5" has an empty author.
    /// </summary>
    private static ClanChatFeedItem Item(string text) => new(JSONNode.Of(("id", text[0] - '0'), ("player_id", text[1..])));
}
