/*
 * Plays the clans screens with random taps, keys, text and drags while the server's answers are
 * held, lost or spoilt. Each visit runs through the same steps: play, mend the server, check that
 * nothing still waits, and press Escape until the town is back. Mending comes first, because the
 * later checks need a server that answers. The screens met on the way are held only weakly, so a
 * full collection at the end shows which of them something still keeps in memory.
 */
using System.Runtime.CompilerServices;
using Tarrowind.Clans.Chat;
using Tarrowind.Clans.Screens.Widgets;
using Tarrowind.Clans.Screens.Window;
using Tarrowind.GameCore.Ui.Alerts;

namespace Tarrowind.Bulwarth.Tests.Playing;

public sealed class RandomClansTests : IDisposable
{
    private const int Visits = 12, MovesPerVisit = 60, MostStepsBack = 25;

    private static readonly string[] words = ["Owl", "Ann Lee", "<b>{0}</b>", "שלום 😀", " ", new('W', 320)];
    /// <summary>
    /// Repeats set the odds: of seven draws, three are Escape and two are Enter.
    /// </summary>
    private static readonly Key[] keys = [Key.Escape, Key.Escape, Key.Escape, Key.Enter, Key.Enter, Key.Tab, Key.Backspace];
    private static readonly SpriteId[] waysOut = [Sprites.Icons.Close, Sprites.Icons.Back];
    private static readonly string[] services = ["/", "/clans", "/clans/clan", "/clans/clan-user", "/game"];

    private readonly ClansGame game = new(crystals: 400);
    /// <summary>
    /// Holds its keys weakly. The value is only the type, so an entry can name a leaked screen
    /// without keeping it alive.
    /// </summary>
    private readonly ConditionalWeakTable<Widget, Type> opened = [];
    private readonly HashSet<Type> seen = [];
    /// <summary>
    /// Held answers wait for this task. A completed source can't hold anything again, so each
    /// mending puts a new one here.
    /// </summary>
    private TaskCompletionSource answers = new();
    private Random random = null!;

    private Clansman Player => game.Player;

    private HeadlessHost Host => game.Host;

    private int Depth => Player.All<Widget>().Count(static widget => widget is ClanPanel or ClanFragment);

    [Theory]
    [InlineData(35)]
    [InlineData(18)]
    public void Whatever_the_player_and_the_server_do_the_clans_come_to_rest_and_leave_nothing_behind(int seed)
    {
        random = new Random(seed);
        foreach (var button in game.City.All<Clickable>(inactiveToo: true).Except(game.City.ClansButton.All<Clickable>()))
            button.Clicked += () => Assert.False(Player.IsInClans, $"A tap has reached {button} under the clans.");

        // Visits count from 0 to 11, so the player joins a clan after visits 2 and 8, and founds
        // one after 5 and 11.
        for (var visit = 0; visit < Visits; visit++)
        {
            PlayAVisit();
            // Every other visit ends before the server's delayed answers arrive.
            if (visit % 2 == 0 && game.Clans.State.Registered)
                Player.BackToTown();
            MendServer();
            AssertNothingWaits();
            EscapeToTown();

            // Puts the player into a clan after every third visit: random taps seldom join one, and soon leave it.
            if (visit % 3 == 2)
                BecomeMember(founds: visit % 2 == 1);
        }

        // Without enough kinds of screens met, an empty table at the end would prove little.
        Assert.True(seen.Count >= 10, $"The player saw only {string.Join(", ", seen.Select(static type => type.Name))}.");
        Host.Run(5);
        GC.Collect();
        // Objects with finalizers are freed only by the second collection, after their finalizers
        // have run.
        GC.WaitForPendingFinalizers();
        GC.Collect();
        Assert.Empty(opened.Select(static entry => entry.Value.Name));
    }

    public void Dispose() => game.Dispose();

    private void PlayAVisit()
    {
        for (var move = 0; move < MovesPerVisit; move++)
        {
            if (random.Next(8) == 0)
                ChangeServer();
            if (Player.IsInClans)
                Act();
            else
                Reopen();
            // Waits 1 to 29 frames of a sixtieth of a second, so a move can come before the last
            // one has taken full effect.
            Host.Run(random.Next(1, 30) / 60f);

            foreach (var screen in Player.All<Widget>().Where(static widget => widget is ClanPanel or ClanFragment))
            {
                // The same screen is met after many moves, and Add would throw on a known key.
                opened.TryAdd(screen, screen.GetType());
                seen.Add(screen.GetType());
            }
        }
    }

    private void Reopen()
    {
        if (Player.InReach<Widget>().Contains(game.City.ClansButton))
            Host.Tap(game.City.ClansButton);
        else
            Host.PressKey(Key.Escape);
    }

    private void Act()
    {
        // In a focused text field, 0 to 11 type and 0 to 5 also press Enter; 12 to 19 fall through
        // to tapping a control. Elsewhere, 0 to 2 press a key, 3 to 5 drag, scroll or tap
        // anywhere, and the rest tap a control.
        var move = random.Next(20);
        if (Host.Stage.Input.Focus is TextField && move < 12)
        {
            Host.Type(Any(words));
            if (move < 6)
                Host.PressKey(Key.Enter);
        }
        else if (move < 3)
            Host.PressKey(Any(keys));
        else if (move == 3)
            Host.Drag(AnyPlace(), AnyPlace(), seconds: 0.1f);
        else if (move == 4)
            Host.Stage.Input.Wheel(AnyPlace() * Host.Stage.Screen.Step, new Vector2(0, random.Next(-9, 10)));
        else if (move == 5)
            TapAt(AnyPlace());
        else if (Player.InReach<Control>().Where(IsWorthATap).ToArray() is [_, ..] controls)
        {
            var target = Any(controls);
            TapAt(target.ToScreen(target.Size / 2) / Host.Stage.Screen.Step);
        }

        // Seldom taps the close and back buttons. They are on every page, and the player would never get far.
        bool IsWorthATap(Control control) => control.IsInteractable && !control.IsWithin(game.City)
            && (move == 6 || control is not RoundButton round || !waysOut.Contains(round.Icon));
    }

    private void TapAt(Vector2 place)
    {
        Host.Tap(place.X, place.Y);
        // Once the first tap has led back to the town, a second would land on the town's own
        // buttons.
        if (random.Next(5) == 0 && Player.IsInClans)
            Host.Tap(place.X, place.Y);
    }

    private void ChangeServer()
    {
        // Lifts the previous fault first, so at most one is set at a time. Half of the calls then
        // leave the server working.
        MendServer();
        if (random.Next(2) == 0)
            return;
        game.Server.Faults.Set(Any(services), Any(
        [
            Fault.Hold(answers.Task), Fault.HoldReply(answers.Task), Fault.HoldReply(answers.Task), Fault.Dead, Fault.LostReply,
            Fault.Status500, Fault.Garbage, Fault.Code(9),
        ]));
    }

    private void MendServer()
    {
        // Faults go before the held answers are released, so that requests which these answers set
        // off meet a working server.
        game.Server.Faults.Clear();
        answers.SetResult();
        answers = new TaskCompletionSource();
    }

    private void AssertNothingWaits()
    {
        Host.Run(3);
        // Closes the alerts first: while one is open, a button may still show that it is busy.
        for (var step = 0; step < MostStepsBack && Player.All<AlertView>().Any(); step++)
            Player.Press(Key.Escape);

        Assert.Empty(Player.All<Widget>()
            .Where(static widget => widget is Spinner or LoaderAnimator or CircleLoader { IsWork: true })
            .Select(static widget => $"{widget} in {widget.Parent}"));
    }

    private void EscapeToTown()
    {
        for (var step = 0; step < MostStepsBack && Player.IsInClans; step++)
        {
            var depth = Depth;
            var focus = Host.Stage.Input.Focus;
            var before = Controls();
            Host.PressKey(Key.Escape);
            Host.Run(0.6f);
            // From depth 3, one Escape may lead to 2 but not to 1.
            Assert.True(Depth >= depth - 1, "Escape has gone back more than one step.");
            // Leaving a text field is progress too, even if the same controls stay in reach.
            Assert.False(focus == Host.Stage.Input.Focus && before.SequenceEqual(Controls()), "Escape has done nothing.");
        }

        Assert.False(Player.IsInClans, "Escape does not end in the town.");
        Assert.False(game.Clans.IsClansShowed);

        // Counts the rolled-down bars as well, so that an Escape which only rolls one up is seen
        // as a change.
        List<Widget> Controls() =>
            [.. Player.InReach<Control>(), .. Player.All<PinnedMessageBarController>().Where(static bar => bar.IsRolledDown)];
    }

    /// <summary>
    /// Needs a mended server, as each request must succeed. Leaves the present clan first, and adds
    /// the price of founding so that earlier spending can't prevent it.
    /// </summary>
    private void BecomeMember(bool founds)
    {
        var clans = game.Clans;
        var state = game.Clans.State;
        if (!state.Registered)
            Assert.Null(Host.Await(clans.RegisterPlayer("Ann", null, "de")).Failure);
        Assert.Null(Host.Await(clans.Validate()).Failure);
        if (state.IsUserInClan)
            Assert.Null(Host.Await(clans.LeaveClan()).Failure);
        game.World.Shopping.AddCrystals(clans.Params.createClanCost.Value);
        Player.Settle();
        Player.Open();
        Player.BackToLanding();
        if (founds)
            Player.Found($"Flowers {random.Next(1000)}");
        else
            Player.Join("Night Owls");
    }

    private Vector2 AnyPlace() => new(random.Next(DeviceScreen.UnitsWide), random.Next(DeviceScreen.UnitsHigh));

    /// <summary>
    /// Throws on an empty array, so Act checks that there is a control before it draws one.
    /// </summary>
    private T Any<T>(T[] choices) => choices[random.Next(choices.Length)];
}
