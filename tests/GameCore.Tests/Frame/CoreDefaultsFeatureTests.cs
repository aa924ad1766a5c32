/*
 * Checks how CoreDefaultsFeature takes its settings from a file, counts sessions, picks the share
 * link and connects to a game. The Start helpers build a set of features on a headless host, feed
 * the settings text in through VornFilesFeature, initialise what is needed and return the feature
 * under test. The theories vary that text, the clock or the device's country.
 */
using System.Reflection;
using Tarrowind.GameCore.Features.Vorn;

namespace Tarrowind.GameCore.Tests.Frame;

public class CoreDefaultsFeatureTests
{
    private readonly HeadlessHost host = new(new Library("", DeviceScreen.SmallestStep));

    /// <summary>
    /// The save holds no time of leaving, so the Unix time of the fixed clock serves as the length
    /// of the absence. The limit itself still belongs to the old session: 600 seconds keep session
    /// 7 and its time of 10, while 601 begin session 8 at 0.
    /// </summary>
    [Theory]
    [InlineData(600, 7, 10)]
    [InlineData(601, 8, 0)]
    public void A_player_who_was_away_for_long_enough_begins_a_new_session(long secondsAway, long sessions, long sessionTime)
    {
        var defaults = Start("""{"session_offline_time":600}""", new Date(secondsAway), out var chronometer);
        // Builds up session time before the save is read; without it a reset to 0 could not be
        // told from no reset.
        host.Run(10);
        var save = JSONNode.Parse($$"""{"sncnt":"{{new PLong(7)}}","strt_vrsn":"1.0 (Android)"}""");
        defaults.PrepareFromSave(save);

        Assert.Equal((sessions, sessionTime), (defaults.SessionsCount, chronometer.SessionTime));
        Assert.Equal("1.0 (Android)", defaults.GenerateSaveData()["strt_vrsn"].Text);
    }

    /// <summary>
    /// Null members, an empty text and broken JSON must not stop the start. An object that leaves
    /// out the icon interval gets 604800, as in the first row, but a text without a readable object
    /// leaves it at 0.
    /// </summary>
    [Theory]
    [InlineData("""{"show-in-app-review":true,"included_countries":["DE","FR"]}""", 604800, true, "DE FR")]
    [InlineData("""{"show-in-app-review":null,"time_between_krgames_icon_updates":5}""", 5, false, "")]
    [InlineData("", 0, false, "")]
    [InlineData("""{"broken""", 0, false, "")]
    public void Starts_with_whatever_the_file_says(string file, long iconUpdates, bool showsReview, string countries)
    {
        var defaults = Start(file);

        Assert.Equal(InitializeState.Initialized, defaults.InitState);
        Assert.Equal((iconUpdates, showsReview), (defaults.TimeBetweenKRGamesIconUpdates, defaults.ShowInAppReview));
        Assert.Equal(countries, string.Join(' ', defaults.Countries));
        Assert.Equal(("", 0), (defaults.SupportMail, defaults.CloudSaveTime));
    }

    [Fact]
    public void The_copy_that_comes_with_the_game_is_complete()
    {
        var defaults = Start(null);

        // Reflection takes in properties that are added later as well. Only an empty string fails
        // here, so a number and a list are checked separately below.
        Assert.All(typeof(CoreDefaultsFeature).GetProperties().Where(property => property.Name != "PlayerId"),
            property => Assert.NotEqual("", property.GetValue(defaults)));
        Assert.True(defaults is { CloudSaveTime: > 0, Countries.Count: > 0 });
    }

    [Theory]
    [InlineData("RU", "там")]
    [InlineData("DE", "here")]
    public void Friends_are_invited_to_the_page_of_the_players_country(string country, string expected)
    {
        // Set before Start, so that the feature meets this country from the beginning. RU takes
        // share_url_ru, and DE takes share_url.
        host.Stage.Platform.Device = host.Stage.Platform.Device with { Country = country };

        Assert.Equal(expected, Start("""{"share_url":"here","share_url_ru":"там"}""").ShareLink);
    }

    [Fact]
    public void The_game_is_connected_once()
    {
        var defaults = Start("");
        var calls = 0;
        defaults.OnGameConnectedToCore += () => calls++;
        // DispatchProxy creates the adapter at run time, which spares the test a class with every
        // member of IGameAdapter.
        var first = DispatchProxy.Create<IGameAdapter, Nobody>();
        var second = DispatchProxy.Create<IGameAdapter, Nobody>();

        defaults.ConnectWithGame(first, null);
        defaults.ConnectWithGame(second, null);

        Assert.Same(first, defaults.GameAdapter);
        Assert.Equal(1, calls);
    }

    private CoreDefaultsFeature Start(string? file) => Start(file, TimeProvider.System, out _);

    /// <param name="file">The text of the settings file; null for the file that comes with the game.</param>
    private CoreDefaultsFeature Start(string? file, TimeProvider date, out ChronometerFeature chronometer)
    {
        // Assigned by the callback given to GCBehaviour, which has to run during host.Show because
        // the loop below already needs the storage.
        FeatureStorage features = null!;
        host.Show(new SceneObject
        {
            Components =
            [
                new GCBehaviour(new GCConfig(), (_, root) => features = new FeatureStorage(
                [
                    new ChronometerFeature(root, root.Stage.Clock, date),
                    new AlertsFeature(),
                    new SaveFeature(root, root.Config.Save, root.Stage.Platform,
                        new PlayServicesCloudSaveProvider(root.Stage.Platform), new Save.TestPlayer()),
                    new VornFeature(root.Config.Vorn, root.Config.Deployment, root.Stage),
                    new VornFilesFeature(Path.Combine(Library.Folder, "config"), _ => file),
                    new CoreDefaultsFeature(root.Config.CoreDefaults, root, root.Config.Deployment),
                ])),
            ],
        });
        // Initialises one feature after another in the order of the list, so the files are ready
        // before CoreDefaultsFeature, which comes last. Alerts and saves are present in the
        // storage but are not initialised.
        foreach (var feature in features.AllFeatures.Where(static feature => feature is not (AlertsFeature or SaveFeature)))
            host.Await(feature.Initialize(new FeaturesInitOptions(), features));
        chronometer = features.Chronometer();
        return features.CoreDefaults();
    }
}
