/*
 * Offers a player without hearts a battle for crystals or for an advertisement, and shows the time
 * until the next heart. Both offers end in LaunchBattle, which adds the heart and starts the
 * battle. Meanwhile Update watches the lives and closes the screen if a heart comes by waiting.
 * The flag isLeaving keeps these paths apart, so that a heart just bought is not mistaken for one
 * that was waited for.
 */
using Tarrowind.Bulwarth.City.Model;
using Tarrowind.Bulwarth.UI.Store;

namespace Tarrowind.Bulwarth.City.UI.Controllers.Screens;

/// <summary>The three ways into battle without a heart: to wait, to pay crystals, or to watch an advertisement.</summary>
public sealed class NoLivesScreen : Screen, IUpdate
{
    private static readonly Vector2 buttonSize = new(186, 48);

    private readonly WorldManagers world;
    private readonly IBattleLauncher battleLauncher;
    private readonly AdsWatchButton startForAdsButton;
    private readonly TextLine timeToNext = new(Theme.Heading with { Color = Theme.Fault });
    /// <summary>
    /// No countdown shows -1, so the first Update is sure to write the time. After that the text is
    /// rebuilt only when the second changes.
    /// </summary>
    private long shownSeconds = -1;

    /// <summary>The player has got a heart here, and is leaving for battle.</summary>
    private bool isLeaving;

    public NoLivesScreen(WorldManagers world, IBattleLauncher battleLauncher)
    {
        this.world = world;
        this.battleLauncher = battleLauncher;
        var heart = new Picture(Sprites.Wares.Large.HeartBroken)
        {
            Width = 80, Components = [new Swaying(6, 3), new Hovering(2, 0)],
        };
        startForAdsButton = new AdsWatchButton(world.Ads, AdsSource.lifes, Texts.NoLivesAd, LaunchForAds);
        startForAdsButton.Btn.Size = buttonSize;
        Content = new Panel(Texts.NoLivesTitle)
        {
            OnClose = Hide, Width = 440, Spacing = 14, Padding = new Insets(24, 38, 24, 24),
            Children =
            [
                new Row
                {
                    Spacing = 16,
                    Children =
                    [
                        new Showcase(new Vector2(116, 104), Color.Hex(0x6F6490), heart),
                        new Column
                        {
                            Width = 246, Spacing = 10, Align = Align.Left,
                            Children =
                            [
                                new Label(Texts.NoLivesDesc) { Style = Theme.Heading },
                                new Row { Spacing = 4, Children = [new Picture(Sprites.Icons.Clock) { Width = 24 }, timeToNext] },
                            ],
                        },
                    ],
                },
                new Row
                {
                    Spacing = 10,
                    Children =
                    [
                        new CrystalButton(world.Shopping.State, LaunchForCrystal, () => this.GoToStore(Price, CurrencyType.Crystals))
                        {
                            Words = Texts.NoLivesCrystals, Cost = Price, Size = buttonSize,
                        },
                        startForAdsButton,
                    ],
                },
            ],
        };
    }

    public override ScreenType Type => ScreenType.NoLives;

    /// <summary>
    /// Read from the configuration at each use, so the payment and the way to the store take the
    /// current value.
    /// </summary>
    private double Price => world.Config.data.hearts.crystalHeartlessStart;

    public override void Show()
    {
        // Decided before the screen appears and only then; the button does not follow the lives
        // while the screen is open.
        startForAdsButton.Active = world.Lives.CanWatchAd;
        base.Show();
    }

    /// <summary>
    /// While an advertisement is running the screen stays open even if a heart arrives, as its
    /// reply is still to come. If it brings no reward, the next Update closes the screen.
    /// </summary>
    public void Update()
    {
        // The player has waited long enough: nothing is left to pay for.
        if (world.Lives.CanFight && !isLeaving && !startForAdsButton.IsWatching)
            Hide();
        else if (!isLeaving && shownSeconds != world.Lives.SecondsToNextHeart)
            timeToNext.Text = Texts.NoLivesWait(DateUtils.SecondsToMMSS(shownSeconds = world.Lives.SecondsToNextHeart));
    }

    /// <summary>
    /// The order of the conditions matters: a player who can fight by now is not charged, because
    /// the payment is then never tried. If the payment fails, no battle starts.
    /// </summary>
    public void LaunchForCrystal()
    {
        if (!world.Lives.CanFight && world.Shopping.SpendCrystals(Price))
            LaunchBattle(isForCrystals: true);
    }

    private void LaunchForAds(Reply<AdView> ad)
    {
        // An advertisement that was broken off earns nothing and is not counted. A reply that
        // comes when the player is already leaving is dropped, so the battle does not start twice.
        if (!ad.Value.EarnedReward || isLeaving)
            return;
        world.Lives.CountAd();
        LaunchBattle(isForCrystals: false);
    }

    private void LaunchBattle(bool isForCrystals)
    {
        // Must be set before the heart is added, or Update could see a player able to fight and
        // hide the screen during the departure.
        isLeaving = true;
        world.Analytics.BuyLife(isForCrystals);
        world.Lives.AddHeart();
        // No boosters are put into the parameters on this way into battle.
        battleLauncher.StartBattle(new BattleSceneLoadParameters());
    }
}
