/*
 * Plays whole battles with seeded random input and checks their state between inputs. The test's
 * loop alternates Act, which makes one input that suits the open screen, with a run of 1 to 19
 * frames, until the battle reports that it is over. The battle and the input take the same seed,
 * so a case keeps its own course.
 */
using Tarrowind.Bulwarth.Battle.Model.Components.Finish;

namespace Tarrowind.Bulwarth.Tests.Battle.View;

public class RandomTapsTests
{
    /// <summary>
    /// The first limit is compared with the stage's clock, the second with the battle's own time.
    /// </summary>
    private const float LongestBattle = 400, LongestWait = 15;

    private static readonly Library library = new(Library.Folder, DeviceScreen.SmallestStep);

    /// <summary>Screen positions of the buttons: both boosters, home, both hands, pause.</summary>
    private static readonly Vector2[] buttons =
        [new(30, 28), new(80, 28), new(129, 28), new(178, 28), new(225, 28), new(645, 354)];

    [Theory]
    [InlineData(16, 1)]
    [InlineData(30, 2)]
    [InlineData(45, 3)]
    public void Whatever_the_player_taps_the_battle_goes_on_and_ends(int wave, int seed)
    {
        var host = new HeadlessHost(library);
        var random = new Random(seed);
        host.Show(Scenes.Battle(wave, seed));
        host.Run(1);
        var scene = host.Stage.Root.All<BattleScene>().Single();
        var battle = scene.Battle;
        var world = scene.Battle.World;
        var screens = scene.All<BattleScreenSystem>().Single();
        battle.Save.BoosterHurricaneAmount = 3;
        battle.Save.BoosterMagicWandAmount = 1;
        // Strengthens the wall, so that the battle lasts long enough for towers to break and be repaired.
        world.Get<Health>(world.Only<Wall>()).currentAmount *= 5;
        var commandant = world.Only<Commandant>();
        Filter queue = world.Filter<Queued>(), decided = world.Filter<BattleFinish>();
        // Battle time when the commandant last had an excuse for leaving the queue alone: nothing
        // queued, the finish decided, not standing, or invisible.
        var lastBusy = 0d;

        for (var end = host.Stage.Clock.Now + LongestBattle; !battle.IsOver; host.Run(random.Next(1, 20) / 60f))
        {
            Assert.True(host.Stage.Clock.Now < end, "The battle does not end.");
            // Compares both ways: an open screen must pause the battle, and without one it must
            // run.
            Assert.Equal(screens.Current != null, battle.State.BattlePaused.CurrentValue);
            Assert.False(world.Has<Invisible>(commandant) && world.Has<MovesToPosition>(commandant), "He walks unseen.");
            if (queue.IsEmpty || !decided.IsEmpty || !world.Stands(commandant) || world.Has<Invisible>(commandant))
                lastBusy = world.BattleTime;
            Assert.True(world.BattleTime - lastBusy < LongestWait, "His queue is jammed.");
            Act();
        }

        void Act()
        {
            // One draw serves two choices: 0 presses Escape, and with no screen open 1 to 3 tap a
            // listed button and 4 to 19 a spot on the field.
            var choice = random.Next(20);
            if (screens.Current is { Type: ScreenType.Store } store)
            {
                // The back key doesn't close the store.
                host.Tap(store.CloseButton!);
            }
            // Screens other than pause and booster are only closed: a random tap there could give up the battle.
            else if (choice == 0 || screens.Current is { Type: not (ScreenType.Pause or ScreenType.ConfirmBooster) })
            {
                // Gives one or two presses, with no frame run between them.
                for (var presses = random.Next(1, 3); presses > 0; presses--)
                    host.Stage.Input.PressKey(new KeyPress(Key.Escape));
            }
            else if (screens.Current is { } screen)
            {
                host.Tap(random.GetItems([.. screen.All<Button>()], 1)[0]);
            }
            else
            {
                var place = choice < 4 ? buttons[random.Next(buttons.Length)] : new(random.Next(280, 667), random.Next(30, 330));
                host.Tap(place.X, place.Y);
            }
        }
    }
}
