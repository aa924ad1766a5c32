/*
 * Puts the interface through seeded random actions, then checks that it can be closed completely
 * and that what was open is no longer referenced. PlayAround does the actions and notes each open
 * object in a weak table, and CloseAll then closes what is left. After a garbage collection, an
 * entry still in the table is an object that something holds on to. The class is itself the
 * provider of the custom pages, and the nested types are the smallest panel, page, coins and
 * counter that the actions need.
 */
using System.Runtime.CompilerServices;
using Tarrowind.GameCore.Features.DropItemSystem.Fx;
using Tarrowind.GameCore.Features.Screens.Panels;

namespace Tarrowind.GameCore.Tests.Ui;

/// <summary>Opens, taps and destroys whatever can open over the game, at random.</summary>
public class AnyOrderTests : ICustomFragmentProvider
{
    private const int Deeds = 1000;

    private readonly TestInterface game = new();
    /// <summary>
    /// Keys are held weakly, so noting an object does not keep it alive. The value is its text,
    /// which names the leaked object when the check fails.
    /// </summary>
    private readonly ConditionalWeakTable<object, object> seen = [];

    private readonly PanelsController gamePanels;

    public AnyOrderTests()
    {
        gamePanels = game.Screens.Connect(ScreenType.Game, (factory, root) =>
        {
            // The provider is hooked in before the controller is made from the same factory, so
            // that a fragments system built on the way is not missed.
            factory.FragmentsSystemBuilding += system => system.AddCustomFragmentProvider(this);
            return new PanelsController(factory, root);
        });
        KRGC.Features.Notifications().Inject(game.Canvas.NotificationController);
    }

    /// <summary>Everything that is open now, hidden pages included. Add new kinds here.</summary>
    private IEnumerable<SceneObject> Opened =>
    [
        .. game.Canvas.All<CorePanel>(inactiveToo: true), .. game.Canvas.All<Fragment>(inactiveToo: true),
        .. game.Canvas.AlertsRoot.Children, .. game.Canvas.All<Banner>(),
        .. game.Canvas.All<CoinCounter>(), .. game.Canvas.All<DropItemView>(inactiveToo: true),
    ];

    /// <summary>
    /// A seed fixes the choice of actions and the time between them, so a failing case can be
    /// repeated.
    /// </summary>
    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    [InlineData(3)]
    public void Whatever_is_opened_closed_and_destroyed_in_any_order_leaves_nothing_behind(int seed)
    {
        var random = new Random(seed);
        PlayAround(random);
        CloseAll(random);
        Assert.False(game.Screens.HasOpenedPanels);
        Assert.Empty(game.Host.Stage.Root.All<BackKey>(inactiveToo: true));
        // An object with a finalizer outlives the first collection; it is freed by the second one,
        // after its finalizer has run.
        GC.Collect();
        GC.WaitForPendingFinalizers();
        GC.Collect();
        Assert.Empty(seen.Select(static left => left.Value));

        // Everything can still be opened.
        game.Screens.OpenFragment(CoreFragmentKind.Settings);
        Ask(new YesNoAlert(AlertType.Positive, "Still there?", "", "Yes", "No", null, null));
        KRGC.Features.Notifications().ShowNotification(new Notification(NotificationType.Positive, "Still here"));
        game.Host.Run(0.3f);
        Assert.Equal(4, Opened.Count());
    }

    private static void Ask(Alert alert) => KRGC.Features.Alerts().AddAlert(alert);

    Fragment ICustomFragmentProvider.GetCustomFragment(string fragmentKey) => new Page(fragmentKey);

    /// <summary>Not inlined: references left on the caller's stack would look like leaks.</summary>
    [MethodImpl(MethodImplOptions.NoInlining)]
    private void PlayAround(Random random)
    {
        // Each action is equally likely. Pages draw their key from three letters, so the same page
        // is often asked for while it is already open, and checkShowed is true about one time in
        // four.
        Action[] deeds =
        [
            () => game.Screens.OpenFragment(CoreFragmentKind.Settings),
            () => game.Screens.OpenFragment(CoreFragmentKind.DevMode),
            () => game.Screens.OpenCustomFragment("ABC"[random.Next(3)].ToString(), checkShowed: random.Next(4) == 0),
            () => gamePanels.Open(new Panel()),
            () => game.Screens.HideFragments(),
            () => game.Screens.ShowFragments(),
            () => Ask(new YesNoAlert((AlertType)random.Next(3), "Really?", "", "Yes", "No", null, null)),
            () => Ask(new SaveRestoreAlert(null, null)),
            () => Ask(new SaveSelectAlert(new(1, []), new(2, []), null, null)),
            () => KRGC.Features.Notifications().ShowNotification(
                new Notification((NotificationType)random.Next(3), "ABC"[random.Next(3)].ToString())),
            () => game.Canvas.Add(new CoinCounter()),
            () => KRGC.Features.DropItemSystem()!.DropItem(new Coins()),
            () => game.Host.PressKey(Key.Escape),
            () => Any(game.Canvas.All<Clickable>(), game.Host.Tap),
            () => Any(Opened, static opened => opened.Destroy()),
        ];

        for (var i = 0; i < Deeds; i++)
        {
            deeds[random.Next(deeds.Length)]();
            // About half the time no frame runs, so several actions fall into the same frame;
            // otherwise up to 0.3 seconds pass, which can stop in the middle of an animation.
            if (random.Next(2) == 0)
                game.Host.Run(random.NextSingle() * 0.3f);
            // Objects still open from earlier rounds are met again, and TryAdd then keeps their
            // first entry.
            foreach (var opened in Opened)
                seen.TryAdd(opened, opened.ToString());
        }

        void Any<T>(IEnumerable<T> things, Action<T> act) => AnyOf(things, random, act);
    }

    /// <summary>Closes everything with buttons and the back key, as a player would.</summary>
    private void CloseAll(Random random)
    {
        // An earlier action may have left the fragments hidden, so they are shown again before the
        // back key is used on them.
        game.Screens.ShowFragments();
        // A counter has no button and does not answer the back key, so it is destroyed directly.
        foreach (var counter in game.Canvas.All<CoinCounter>())
            counter.Destroy();
        // The limit turns something that cannot be closed into a failed check instead of an
        // endless loop.
        for (var i = 0; i < Deeds && Opened.Any(); i++)
        {
            // An open alert is answered with a random button of its own. That may lead to a
            // further question, so one alert can take several rounds.
            if (game.Canvas.AlertsRoot.Children.Count > 0)
                AnyOf(game.Canvas.AlertsRoot.All<Clickable>(), random, game.Host.Tap);
            else
                game.Host.PressKey(Key.Escape);
            game.Host.Run(0.3f);
        }

        // The caller looks for leftovers right after this, so the last second is the time that
        // closing animations have to finish.
        game.Host.Tap(1, 1);
        game.Host.Run(1);
    }

    /// <summary>
    /// The array is a snapshot, so act may open or destroy things without disturbing the
    /// enumeration. With nothing to choose from, act is not called and no random number is drawn.
    /// </summary>
    private static void AnyOf<T>(IEnumerable<T> things, Random random, Action<T> act)
    {
        if (things.ToArray() is { Length: > 0 } all)
            act(all[random.Next(all.Length)]);
    }

    private sealed class Panel() : CorePanel(new GameCore.Ui.Kit.Panel("Panel") { Size = new(200, 100) });

    private sealed class Page : Fragment
    {
        private readonly string key;

        public Page(string key) : base(key)
        {
            this.key = key;
            Frame.Width = 300;
            Frame.Height = 200;
        }

        /// <summary>
        /// The id comes from the first letter of the key, so the key must not be empty.
        /// </summary>
        public override int FragmentId => FragmentKindUtils.GetFragmentId(key[0]);
    }

    /// <summary>
    /// The tag "coins" has to be the same here, in the receiver and in the builder, as it brings
    /// the three together.
    /// </summary>
    private sealed class Coins() : DropItemData("coins", new(300, 200), null, 0, -1)
    {
        public override int MinItemsCount => 5;

        public override int MaxItemsCount => 10;
    }

    /// <summary>A counter with everything that coins need to fly to it.</summary>
    private sealed class CoinCounter : Widget
    {
        public CoinCounter() => Components = [new Receiver(), new DropReceiveScaleFx(), new Builder()];

        private sealed class Receiver : DropItemReceiver
        {
            public override string DropTag => "coins";

            public override bool TypeEquals(DropItemData itemData) => itemData is Coins;
        }

        private sealed class Builder : DropItemViewBuilder
        {
            public override string DropTag => "coins";

            protected override SpriteId TakeSprite(DropItemData itemData) => Sprites.Icons.Gold;
        }
    }
}
