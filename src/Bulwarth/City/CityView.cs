/*
 * Puts together the town screen from the player's world: the town itself, the counters, the
 * buttons at the edges and the system of screens that open over them. The constructor depends on
 * its order, since offers, purses and side buttons take their callbacks from Screens, and the
 * battle button needs the buildings of the finished Town. Once the canvas is created, OnCreated
 * connects the settings button and lets the counters drop in.
 */
using Tarrowind.Bulwarth.City.Model;
using Tarrowind.Bulwarth.City.UI.Controllers.Screens;
using Tarrowind.GameCore.Ui.Fragments;
using Tarrowind.GameCore.Ui.Screens;

namespace Tarrowind.Bulwarth.City;

/// <summary>The town behind the wall, where the player is between two battles.</summary>
public sealed class CityView : Canvas
{
    /// <summary>
    /// Kept for the entrance in OnCreated, where the index of a plate also sets its delay.
    /// </summary>
    private readonly Plate[] counters;

    /// <param name="world">What the player has reached and owns.</param>
    /// <param name="toBattle">Called when the player taps the battle button.</param>
    /// <param name="launcher">For the screens on the way into battle.</param>
    public CityView(WorldManagers world, Action toBattle, IBattleLauncher? launcher = null)
    {
        // Has to come first: the method references to Screens below are bound at once and would
        // fail on null.
        Screens = new CityScreenSystem(world, launcher);
        Offers = new OffersContainerController(world, Screens.ShowOfferScreen)
        {
            Anchor = Anchor.TopRight, Position = new Vector2(-5, -59), Spacing = 12,
        };
        var hearts = Counter(Sprites.Icons.Heart, 14, 112);
        var wave = Counter(Sprites.Icons.Flag, 140, 80);
        var gold = Purse(Sprites.Icons.Gold, 374);
        var crystals = Purse(Sprites.Icons.Crystal, 494);
        Hearts = hearts;
        counters = [hearts, wave, gold, crystals];
        Components =
        [
            new AudioController(Sounds.Music.City),
            new LivesCountController(hearts, world.Lives.State),
            new LevelCountController(wave, world.Battles, world.Config),
            new CurrencyController(gold, crystals, world.Shopping.State),
        ];
        // Sides already exists here, because property initializers run before the body of the
        // constructor. The order of the calls is the order in the column.
        Sides.Add(ArtifactsButton = new ArtifactsButtonController(world, Screens.ShowArtifactScreen));
        Sides.Add(MapButton = new MapButtonController(world, Screens.ShowMapScreen));
        Sides.Add(ClansButton = new ClansButtonController(world));
        // The entries are evaluated from top to bottom, so Town is assigned before ToBattle reads
        // Town.Buildings. Screens stands last so that an opened screen covers everything else.
        Children =
        [
            Town = new TownView(world, Screens),
            .. counters,
            SettingsButton = new RoundButton(Sprites.Icons.Gear) { Anchor = Anchor.TopRight, Position = new Vector2(-4, -3) },
            Sides,
            Offers,
            Announcement = new AnnouncementController(world.Announcements, () => ShowGoal(world.Announcements)).At(112, 39),
            ToBattle = new ToBattleButtonController(world, Town.Buildings, toBattle).At(576, 46),
            Screens,
        ];
    }

    public CityScreenSystem Screens { get; }

    public Plate Hearts { get; }

    public TownView Town { get; }

    public ArtifactsButtonController ArtifactsButton { get; }

    public MapButtonController MapButton { get; }

    public ClansButtonController ClansButton { get; }

    public RoundButton SettingsButton { get; }

    public AnnouncementController Announcement { get; }

    public ToBattleButtonController ToBattle { get; }

    /// <summary>The framed buttons at the left edge.</summary>
    public Column Sides { get; } = new() { Anchor = Anchor.TopLeft, Position = new Vector2(6, -59), Spacing = 6 };

    /// <summary>The buttons of running offers, at the right edge.</summary>
    public OffersContainerController Offers { get; }

    protected override void OnCreated()
    {
        const float Height = 40, Seconds = 0.4f, Between = 0.07f;

        // Without a screen feature the settings button is hidden. If the feature exists but has no
        // core screen system, a click does nothing.
        var pages = KRGC.Features.Screens();
        SettingsButton.Active = pages != null;
        SettingsButton.Clicked += () => pages?.CoreScreensSystem?.OpenFragment(CoreFragmentKind.Settings);

        // The counters drop in while the curtain rises.
        for (var i = 0; i < counters.Length; i++)
        {
            var counter = counters[i];
            // The final place is remembered before the counter is lifted by 40, from -10 to 30,
            // which is above the upper edge. The delays are 0, 0.07, 0.14 and 0.21 seconds, so the
            // last counter settles after 0.61 seconds. Fading takes half as long as sliding.
            var place = counters[i].Position;
            counter.Position = place with { Y = place.Y + Height };
            counter.Alpha = 0;
            counter.SlideTo(place, Seconds).After(i * Between).With(Ease.OutBack);
            counter.FadeTo(1, Seconds / 2).After(i * Between);
        }
    }

    /// <summary>
    /// Runs at the tap, so it follows the goal of that moment and not the one that was current when
    /// the view was built.
    /// </summary>
    private void ShowGoal(Announcements announcements)
    {
        if (announcements.IsGoalOnWheel)
            Screens.ShowFortuneScreen();
        else
            Screens.ShowAnnouncementScreen(isLocked: true, null);
    }

    /// <summary>
    /// A counter for a currency, with a way into the store. It reads Screens, so it cannot be
    /// static like Counter, nor be called before Screens is set.
    /// </summary>
    private Plate Purse(SpriteId icon, float x) =>
        new(icon) { Anchor = Anchor.TopLeft, Position = new Vector2(x, -10), GetMore = Screens.ShowStoreScreen };

    private static Plate Counter(SpriteId icon, float x, float width) => new(icon)
    {
        Anchor = Anchor.TopLeft, Position = new Vector2(x, -10), Width = width,
    };
}
