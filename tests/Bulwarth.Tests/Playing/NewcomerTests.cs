using System.Runtime.CompilerServices;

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
        // The next battle must be reached and decided, but may be lost.
        newcomer.PlayBattle();
    }

    [Fact]
    public void Who_spends_his_gold_in_the_city_wins_the_first_waves_at_once_and_soon_the_tenth()
    {
        const int SafeWaves = 3, Waves = 10, MostDefeats = 4;

        var lost = Play(Begin("battle", "1"), Waves, MostDefeats).Where(static course => !course.IsWon);

        Assert.DoesNotContain(lost, static course => course.Wave <= SafeWaves);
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

    /// <returns>All battles, lost ones included, until <paramref name="waves"/> of them are won.</returns>
    private static List<Course> Play(HeadlessHost host, int waves, int mostDefeats)
    {
        const int BattlesPerSitting = 5;

        var newcomer = new Newcomer(host);
        List<Course> battles = [];
        newcomer.Decided += () => battles.Add(Course.Of(host.Stage.Root.All<BattleScene>().Single().Battle));
        for (var lost = 0; battles.Count - lost < waves;)
        {
            lost += newcomer.PlayBattle() ? 0 : 1;
            Assert.True(lost <= mostDefeats, $"He lost {lost} battles and came to wave {battles[^1].Wave}.");
            // Goes on after a day's break, with all hearts and a full mine.
            if (battles.Count % BattlesPerSitting == 0)
                host.Pause(seconds: 24 * 60 * 60);
        }

        return battles;
    }

    private static HeadlessHost Begin(string scene, string wave)
    {
        var switches = new Switches(["--scene", scene, "--wave", wave, "--seed", "1"], "wave", "seed");
        var host = new HeadlessHost(library);
        host.Show(Scenes.All(switches).Find(scene)());
        return host;
    }

    /// <summary>
    /// Weak references to all objects of the battle. Not inlined, so that no variable keeps the battle in memory.
    /// </summary>
    [MethodImpl(MethodImplOptions.NoInlining)]
    private static List<WeakReference> PiecesOfBattle(HeadlessHost host)
    {
        var battle = host.Stage.Root.All<BattleScene>().Single();
        return [.. battle.All<object>(inactiveToo: true).Append(battle.Battle).Select(static piece => new WeakReference(piece))];
    }
}
