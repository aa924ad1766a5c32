/*
 * Checks how notifications queue up and how long each banner stays. Say turns a string into
 * messages and pauses, and Shown reads the text of the current banner while the host moves time
 * on.
 */
namespace Tarrowind.GameCore.Tests.Ui;

public class NotificationsFeatureTests
{
    private readonly TestInterface game = new();

    public NotificationsFeatureTests() => KRGC.Features.Notifications().Inject(game.Canvas.NotificationController);

    /// <summary>
    /// Empty when no banner is up. Two banners at once would make SingleOrDefault throw, so each
    /// read also checks that there is at most one.
    /// </summary>
    private string Shown => game.Canvas.All<Banner>().SingleOrDefault()?.All<TextLine>().Single().Text.Text ?? "";

    /// <param name="said">Each letter is a message to the player, and each dot a wait of half a second.</param>
    /// <param name="shown">The messages that are shown after <paramref name="said"/>, each for 2.45 seconds.</param>
    [Theory]
    [InlineData("ABC", "ABC")]
    [InlineData("AB.B", "AB")]
    [InlineData("ABBA", "ABA")]
    [InlineData("A", "A")]
    public void Everything_is_shown_for_its_time_and_nothing_twice_in_a_row(string said, string shown)
    {
        Say(said);
        var seen = "";
        // Each turn lasts 0.1 + 2.35 = 2.45 s and reads the text early in the banner's time.
        for (var i = 0; i < shown.Length; i++)
        {
            game.Host.Run(0.1f);
            seen += Shown;
            game.Host.Run(2.35f);
        }

        Assert.Equal(shown, seen);
        game.Host.Run(0.5f);
        Assert.Equal("", Shown);
    }

    [Fact]
    public void A_word_that_is_repeated_while_it_is_shown_comes_again_for_its_whole_time()
    {
        // The repeat comes after 1.5 s and starts a new banner: it is still up 2.1 s later and
        // gone after 2.7 s.
        Say("A...A");
        var first = game.Canvas.All<Banner>().Single();
        game.Host.Run(0.3f);
        Assert.NotSame(first, game.Canvas.All<Banner>().Single());
        game.Host.Run(1.8f);
        Assert.Equal("A", Shown);
        game.Host.Run(0.6f);
        Assert.Equal("", Shown);
    }

    [Fact]
    public void The_next_banner_comes_even_if_the_current_one_is_destroyed()
    {
        Say("AB.");
        game.Canvas.All<Banner>().Single().Destroy();
        // B was waiting behind A and must appear within 0.1 s, without waiting for the rest of A's
        // time.
        game.Host.Run(0.1f);
        Assert.Equal("B", Shown);
    }

    private void Say(string words)
    {
        foreach (var word in words)
            if (word == '.')
                game.Host.Run(0.5f);
            else
                KRGC.Features.Notifications().ShowNotification(new Notification(NotificationType.Warning, word.ToString()));
    }
}
