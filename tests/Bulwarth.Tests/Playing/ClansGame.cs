/*
 * Sets up a game with its own server for tests of the clans. The constructor launches twice on the
 * same data folder: the first run skips the lessons and sets the wave and the crystals, and the
 * second starts from what was saved. Host and Clans are replaced by each launch, so fetch them
 * through the properties.
 */
using Tarrowind.Clans;
using Tarrowind.GameCore.Features.Clans;

namespace Tarrowind.Bulwarth.Tests.Playing;

/// <summary>The whole game, in the town, at the wave that unlocks the clans and an hour before the weekly clan battle.</summary>
internal sealed class ClansGame : IDisposable
{
    private static readonly Library library = new(Library.Folder, DeviceScreen.SmallestStep);

    private readonly DataFolder files = DataFolder.Temporary();

    public ClansGame(int crystals)
    {
        var now = Server.Clock.GetUtcNow();
        // Moves the clock to 11:00 UTC on the Saturday of the next week, counting weeks from
        // Sunday. From a Wednesday at 15:00 that is 6 - 3 + 7 = 10 days and 11 hours, less 15
        // hours. The 7 extra days keep the step positive on a Saturday afternoon too.
        Server.Clock.Advance(TimeSpan.FromDays(DayOfWeek.Saturday - now.DayOfWeek + 7, hours: 11) - now.TimeOfDay);

        Launch();
        Host.SkipLessons();
        World.Battles.ReplaceWave(World.Config.data.clansUnlockLevel, World.Config);
        // Adds the difference, which may be negative, so that the player ends up with exactly this
        // many.
        World.Shopping.AddCrystals(crystals - World.Shopping.State.Crystals);
        Host.Close();

        Launch();
        Player = new Clansman(Host);
        // Closes the offers and news that open by themselves.
        for (var screens = 0; screens < 10 && City.Screens.Current != null; screens++)
            Player.Press(Key.Escape);
    }

    public TestServer Server { get; } = new(static settings => settings with { HasSampleWorld = true });

    public HeadlessHost Host { get; private set; } = null!;

    public Clansman Player { get; }

    public ClanCore Clans { get; private set; } = null!;

    public WorldManagers World => Host.Managers();

    public CityView City => Host.Stage.Root.All<CityView>().Single();

    public void Dispose()
    {
        Host.Close();
        Server.Dispose();
    }

    private void Launch()
    {
        Host = Server.NewHost(library, files);
        Host.Play(new Game(Server.Address));
        // The features are reached through a static member, so they are read only once Play has
        // started this game.
        Clans = KRGC.Features.Clans()!.Core;
        Host.Run(4);
        Host.GoToBattle();
        Host.Run(2);
    }
}
