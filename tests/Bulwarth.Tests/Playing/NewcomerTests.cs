using System.Runtime.CompilerServices;
using Tarrowind.Bulwarth.Battle.View;
using Tarrowind.Engine.Hosting;

namespace Tarrowind.Bulwarth.Tests.Playing;

public class NewcomerTests
{
    private static readonly Library library = new(Library.Folder, DeviceScreen.SmallestStep);

    [Theory]
    [InlineData("opening", "1")]
    [InlineData("battle", "12")]
    public void Who_goes_by_what_he_sees_wins_the_wave_and_finds_the_way_to_the_next(string scene, string wave)
    {
        var newcomer = new Newcomer(Begin(scene, wave));

        Assert.True(newcomer.PlayBattle());
        // Whatever comes of that.
        newcomer.PlayBattle();
    }

    [Fact]
    public void Who_spends_his_gold_in_the_city_wins_the_first_ten_waves_in_a_row()
    {
        var newcomer = new Newcomer(Begin("battle", "1"));

        for (var wave = 1; wave <= 10; wave++)
            Assert.True(newcomer.PlayBattle(), $"Wave {wave}");
    }

    /// <summary>Takes half a minute, so only on request: the README has the command.</summary>
    [Fact(Explicit = true)]
    public void The_game_can_be_played_from_its_first_start_to_its_last_wave()
    {
        const int Waves = 60, MostDefeats = 20;

        var host = Begin("opening", "1");
        var newcomer = new Newcomer(host);
        var (won, lost) = (0, 0);
        while (won < Waves && lost <= MostDefeats)
        {
            if (newcomer.PlayBattle())
                won++;
            else
                lost++;
            // He comes back when he has his lives again.
            host.Pause(seconds: 24 * 60 * 60);
        }

        Assert.True(won == Waves, $"He lost {lost} battles and came to wave {won + 1}.");
    }

    [Fact]
    public void A_battle_leaves_nothing_in_memory_when_the_player_is_back_in_town()
    {
        var host = Begin("battle", "12");
        host.Run(10);
        var pieces = PiecesOfBattle(host);

        new Newcomer(host).PlayBattle();
        host.Run(2);
        GC.Collect();
        GC.WaitForPendingFinalizers();
        GC.Collect();

        Assert.NotEmpty(pieces);
        Assert.Empty(pieces.Select(static piece => piece.Target?.GetType().Name).OfType<string>().Distinct());
    }

    private static HeadlessHost Begin(string scene, string wave)
    {
        var switches = new Switches(["--scene", scene, "--wave", wave, "--seed", "1"], "wave", "seed");
        var host = new HeadlessHost(library);
        host.Show(Scenes.All(switches).Find(scene)());
        return host;
    }

    /// <summary>In a method of its own, whose variables hold nothing when it is over.</summary>
    [MethodImpl(MethodImplOptions.NoInlining)]
    private static List<WeakReference> PiecesOfBattle(HeadlessHost host)
    {
        var battle = host.Stage.Root.All<BattleScene>().Single();
        return [.. battle.All<object>(inactiveToo: true).Append(battle.Battle).Select(static piece => new WeakReference(piece))];
    }
}
