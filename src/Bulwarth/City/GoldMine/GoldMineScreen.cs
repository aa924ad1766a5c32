/*
 * Shows the gold waiting in the mine of one castle and lets the player collect it, double it with
 * an ad or buy two upgrades. Show draws everything and starts Refresh, which redraws each second
 * as the gold grows. Taking and buying change the state in GoldMines first and then call
 * UpdateViews, so the screen reads its figures from there and keeps no copy.
 */
using Tarrowind.Bulwarth.City.UI.Controllers.GoldMine;

namespace Tarrowind.Bulwarth.City.UI.Controllers.Screens;

/// <summary>The mine of a castle: pays out its gold and sells its upgrades.</summary>
public sealed partial class GoldMineScreen : Screen
{
    private const float RefreshSeconds = 1;

    /// <summary>Two taps within this time collect once.</summary>
    private const float TakeLockSeconds = 1;

    private static readonly Color fillingInk = Color.Hex(0x7A5200), fullInk = Theme.Cream;

    private readonly GoldMines mines;
    private readonly int mineTime;
    private readonly DropItemSystem? drops = KRGC.Features.DropItemSystem();
    /// <summary>
    /// The earliest real time at which gold can be taken again; it starts at 0.
    /// </summary>
    private double nextTake;

    public GoldMineScreen(WorldManagers world)
    {
        mines = world.Mines;
        mineTime = world.Config.data.mine.mineTime;
        // The boards and buttons must be made before Layout, which puts them into the room.
        CapacityUpgrade = Board(UpgradeType.GoldMineCapacity, BuyCapacityUpgrade, 247);
        SecondToFillUpgrade = Board(UpgradeType.GoldMineSecondToFill, BuySecondToFillUpgrade, 145);
        TakeButton = new Button(Texts.MineTake, () => TakeGold(1)) { Icon = Sprites.Icons.Gold };
        TakeX2Button = new AdsWatchButton(world.Ads, AdsSource.x2_mine, Texts.MineTakeX2, TakeAfterAd);
        Content = Layout(world.Shopping.State);
    }

    public override ScreenType Type => ScreenType.GoldMine;

    /// <summary>Whose mine it is. Set it before showing the screen.</summary>
    public int Castle { get; set; }

    public Button TakeButton { get; }

    public AdsWatchButton TakeX2Button { get; }

    public GoldMineUpgradeController CapacityUpgrade { get; }

    public GoldMineUpgradeController SecondToFillUpgrade { get; }

    public override void Show()
    {
        UpdateViews();
        base.Show();
        Refresh().Forget();
        if (!mines.Waiting(Castle).IsFull)
            Stage.Sound.Play(Sounds.Trolley);
    }

    public void TakeGold(int multiplier)
    {
        // The lock covers both take buttons. After a take at 10.0 seconds, one at 10.9 is ignored
        // and one at 11.0 counts.
        if (Stage.Clock.RealNow < nextTake)
            return;
        nextTake = Stage.Clock.RealNow + TakeLockSeconds;
        mines.Take(Castle, multiplier);
        UpdateViews();
        shaft.Cheer();
        drops?.DropItem(new SoftCurrencyGameDropItemData(shaft.Gold));
        Stage.Sound.Play(Sounds.Reward);
        Stage.Sound.Play(Sounds.Trolley);
    }

    public void BuyCapacityUpgrade() => Buy(UpgradeType.GoldMineCapacity, CapacityUpgrade);

    public void BuySecondToFillUpgrade() => Buy(UpgradeType.GoldMineSecondToFill, SecondToFillUpgrade);

    /// <summary>After a skipped or failed ad, the gold is still collected, but not doubled.</summary>
    private void TakeAfterAd(Reply<AdView> ad) => TakeGold(ad.Value.EarnedReward ? 2 : 1);

    private void Buy(UpgradeType upgrade, GoldMineUpgradeController board)
    {
        // A refused purchase leaves the screen as it is, with no sound or celebration.
        if (!mines.Buy(Castle, upgrade))
            return;
        UpdateViews();
        board.Celebrate();
        shaft.Cheer();
        Stage.Sound.Play(Sounds.Upgrade);
    }

    private async Task Refresh()
    {
        while (true)
        {
            // Waits first, because Show has just drawn the views.
            await WaitFor(Wait.Seconds(RefreshSeconds));
            UpdateViews();
        }
    }

    private void UpdateViews()
    {
        level.Text = Texts.LevelWithNumber(mines.Level(Castle));
        CapacityUpgrade.UpdateController(Castle);
        SecondToFillUpgrade.UpdateController(Castle);
        UpdateProgress();
        UpdateX2Availability();
    }

    private void UpdateProgress()
    {
        var fill = mines.Waiting(Castle);
        actualCapacityText.Text = fill.Text;
        progress.Part = fill.Part;
        // Below one whole gold the shaft looks empty, in step with the take button, while the bar
        // already shows the fraction.
        shaft.Part = fill.Mined < 1 ? 0 : fill.Part;
        // Turns the rate per minute into whole gold per mineTime minutes: 2.55 a minute with a
        // mineTime of 10 gives 25.
        actualSpeedText.Text =
            Texts.MineCurrentParamsRename(AmountUtils.ToPrettyString(Math.Floor(fill.GoldPerMinute * mineTime)), mineTime);
        plate.Sprite = fill.IsFull ? Sprites.Mine.PlateFull : Sprites.Mine.Plate;
        actualSpeedText.Color = fill.IsFull ? fullInk : fillingInk;
        progress.Band = fill.IsFull ? Band.Middle : Band.High;
        // Collecting nothing would still restart the wait until an ad can double the gold.
        TakeButton.Interactable = fill.Mined >= 1;
    }

    private void UpdateX2Availability()
    {
        // At 0 seconds the ad button shows; at 45 the waiting button takes its place and counts
        // down with each refresh.
        var seconds = mines.SecondsUntilDouble(Castle);
        TakeX2Button.Active = seconds == 0;
        waitX2Button.Active = seconds > 0;
        waitX2Button.Text = Texts.MineTakeX2In(DateUtils.SecondsToHHMMSS(seconds));
    }
}
