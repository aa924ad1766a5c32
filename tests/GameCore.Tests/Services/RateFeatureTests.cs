/*
 * Tests when the player is asked to rate the game and what follows from the answer. Play builds a
 * game with a given history: it serves the backend flags, restores the saves, connects the
 * analytics recorder and then lets time pass. The tests call TryToOpenRate and look for stars
 * among the alerts, for opened links, for reported events and for the two times in the save, where
 * -1 means that it has not happened.
 */
using System.Reflection;
using Tarrowind.GameCore.Tests.Frame.Network;
using Tarrowind.GameCore.Tests.Frame;
using Tarrowind.GameCore.Tests.Ui;

namespace Tarrowind.GameCore.Tests.Services;

public class RateFeatureTests
{
    /// <summary>
    /// The game's date in seconds, against which the saved times in the rows are measured.
    /// </summary>
    private const long Now = 1_000_000_000;
    private const string NeverAsked = """{"rtdt":-1,"ltdt":-1}""";

    private readonly Reports reports = new();

    /// <param name="earlier">Seconds played in earlier sessions.</param>
    /// <param name="before">Seconds for which the game was minimised in this session.</param>
    /// <param name="since">Seconds played after that.</param>
    /// <param name="sessions">Number of sessions, this one included.</param>
    /// <param name="save">What the player has said so far.</param>
    /// <param name="isAsked">Whether the player is asked now.</param>
    [Theory]
    [InlineData(1180, 0, 20, 3, NeverAsked, true)]
    [InlineData(5000, 0, 19, 9, NeverAsked, false)]
    [InlineData(1179, 0, 20, 9, NeverAsked, false)]
    [InlineData(5000, 300, 10, 9, NeverAsked, false)]
    [InlineData(5000, 0, 20, 2, NeverAsked, false)]
    [InlineData(5000, 0, 20, 9, """{"rtdt":5,"ltdt":-1}""", false)]
    [InlineData(5000, 0, 20, 9, """{"rtdt":-1,"ltdt":999568000}""", false)]
    [InlineData(5000, 0, 20, 9, """{"rtdt":-1,"ltdt":999567999}""", true)]
    [InlineData(5000, 0, 20, 9, """{"rtdt":-1}""", true)]
    public void Who_knows_the_game_and_has_time_is_asked_until_he_has_rated_it(
        long earlier, float before, float since, long sessions, string save, bool isAsked)
    {
        // Rows sit at the limits. Total play of 1180 + 20 = 1200 seconds is enough, 1179 + 20 is
        // not; 20 seconds since the start or the last pause are enough, 19 are not; 3 sessions are
        // enough, 2 are not. A postponement 432000 seconds old (1000000000 - 999568000) still
        // blocks the question, one a second older does not, and any rating blocks it.
        var game = Play(earlier, before, since, sessions, save);

        KRGC.Features.Rate().TryToOpenRate();
        KRGC.Features.Rate().TryToOpenRate();
        Assert.Equal(isAsked, IsAsked(game));

        // One question is enough, however many good moments there were.
        if (isAsked)
            game.GoBack();
        Assert.Empty(game.Canvas.AlertsRoot.Children);
    }

    /// <summary>
    /// Three stars lead to the complaint form and four to the store. Zero stands for leaving
    /// without a rating, which fills the postponed time and not the rated one.
    /// </summary>
    [Theory]
    [InlineData(3, "3", Now, -1, false, true)]
    [InlineData(4, "4", Now, -1, true, false)]
    [InlineData(0, "позже", -1, Now, false, false)]
    public void Good_ratings_lead_to_the_store_and_bad_ones_to_the_support(
        int stars, string reported, long rated, long postponed, bool opensStore, bool asksWhatIsWrong)
    {
        var game = Play(5000, 0, 20, 9, NeverAsked);
        KRGC.Features.Rate().TryToOpenRate();
        game.Host.Run(0.3f);

        if (stars == 0)
            game.GoBack();
        else
            game.Host.Tap(game.Canvas.All<Stars>().Single().Children[stars - 1]);
        // Stars count from 1 and children from 0, so four stars are the child at index 3.
        game.Host.Run(0.3f);

        Assert.Equal([$"рейтилка: оценка {reported}"], reports.Events);
        Assert.Equal(opensStore ? [new Uri(KRGC.Features.CoreDefaults().AppStoreLink)] : [], game.Host.Opened);
        Assert.Equal(asksWhatIsWrong, game.Canvas.Shows(Texts.KrgcUiBadrateWrite));
        var save = KRGC.Features.Rate().GenerateSaveData();
        Assert.Equal((rated, postponed), (save["rtdt"].AsLong(), save["ltdt"].AsLong()));
    }

    [Fact]
    public void The_backend_can_forbid_the_question_and_declare_old_ratings_void()
    {
        var game = Play(5000, 0, 20, 9, """{"rtdt":100,"ltdt":-1}""", flags: """{"show_rating":false,"time_rating_reset":200}""");

        // The rating at 100 is older than the reset at 200, so it is dropped and the current time
        // is entered as a postponement.
        Assert.Equal($$"""{"rtdt":-1,"ltdt":{{Now}}}""", KRGC.Features.Rate().GenerateSaveData().ToString());
        // Clears that postponement, so the backend's flag is the only thing left that can prevent
        // the question.
        KRGC.Features.Rate().PrepareFromSave(JSONNode.Parse(NeverAsked));
        KRGC.Features.Rate().TryToOpenRate();
        Assert.False(IsAsked(game));
    }

    private TestInterface Play(
        long earlier, float before, float since, long sessions, string save, string flags = """{"show_rating":true}""")
    {
        // The spaces after the flags keep the JSON's closing braces apart from those of the
        // interpolation. The server is gone once this method returns, so the game must have its
        // flags by then.
        using var backend = new SmallServer { Answer = $$"""{"response":{"q":{{flags}} } }""" };
        var game = new TestInterface(date: new Date(Now), server: new Uri(backend.Url));
        KRGC.Features.Chronometer().PrepareFromSave(JSONNode.Parse($$"""
            {"ldsnsnntn":"{{new PLong(earlier)}}","ssntm":"{{new PLong(0)}}",
             "tt":"{{new PLong(earlier)}}","ltsvtmsss":"{{new PLong(0)}}"}
            """));
        // Loading adds one session, as the last save was long ago.
        KRGC.Features.CoreDefaults().PrepareFromSave(JSONNode.Parse($$"""{"sncnt":"{{new PLong(sessions - 1)}}"}"""));
        KRGC.Features.CoreDefaults().ConnectWithGame(DispatchProxy.Create<IGameAdapter, Nobody>(), reports);
        KRGC.Features.Rate().PrepareFromSave(JSONNode.Parse(save));
        // A pause of zero would still count as leaving the game, so it is skipped altogether. It
        // has to come before the run, because the time since the last pause is what is tested.
        if (before > 0)
            game.Host.Pause(before);
        game.Host.Run(since);
        return game;
    }

    private static bool IsAsked(TestInterface game) => game.Canvas.AlertsRoot.All<Stars>().Any();

    private sealed class Reports : IAnalyticsAdapter
    {
        public List<string> Events { get; } = [];

        /// <summary>
        /// Yields text such as "name: key value", with several pairs joined by commas. The data
        /// must not be null here.
        /// </summary>
        public void PostEvent(string eventName, IReadOnlyDictionary<string, object?>? data, AdditionalProps additionalProps) =>
            Events.Add($"{eventName}: {string.Join(", ", data!.Select(pair => $"{pair.Key} {pair.Value}"))}");

        public void AddUserProfileCounter(string attributeKey, double delta) { }

        public void AddStringToUserProfile(string key, string? value) { }

        public void AddBoolToUserProfile(string key, bool value) { }
    }
}
