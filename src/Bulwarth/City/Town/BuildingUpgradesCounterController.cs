using Tarrowind.Bulwarth.City.UI.Controllers.Screens;

namespace Tarrowind.Bulwarth.Battle.UI.Views;

/// <summary>How many upgrades of a building the player can pay now, and the way to them.</summary>
public sealed class BuildingUpgradesCounterController : BuildingWithCounter, IUpdate
{
    private const float PulseSeconds = 3;

    private readonly UpgradeShop shop;
    private readonly UpgradeType[] upgrades;
    private readonly bool unlocked;
    private readonly Action open;
    private readonly BuildingBadge badge = new();
    private readonly Tooltip advice;

    /// <summary>Those that have a further step, and those of them that the player can pay.</summary>
    private int totalUpgradesCount = -1, availableUpgradesCount;

    /// <param name="world">What the player has reached and owns.</param>
    /// <param name="screen">Sells the upgrades.</param>
    /// <param name="unlockLevel">The building opens before this wave.</param>
    /// <param name="open">Shows the screen.</param>
    public BuildingUpgradesCounterController(WorldManagers world, UpgradesScreen screen, int unlockLevel, Action open)
    {
        (shop, upgrades, this.open) = (world.UpgradeShop, [.. screen.Upgrades], open);
        badge.Active = unlocked = world.Battles.Level + 1 >= unlockLevel;
        Door = Add(new Clickable(TryOpenScreen)
        {
            Size = new Vector2(40), TakesHits = unlocked, Children = [badge], Components = [new TapticController()],
        });
        advice = Add(unlocked
            ? new Tooltip(Texts.UpgradeMax) { Icon = Sprites.Icons.Tick, Active = false }
            : Tooltip.Locked(unlockLevel));
    }

    /// <summary>Whoever knocks at the building itself clicks here.</summary>
    public Clickable Door { get; }

    /// <summary>Seconds until it first asks for attention, so that not all do it together.</summary>
    public float FirstPulse { get; init; }

    public override int UpgradesCount => availableUpgradesCount;

    public void Update()
    {
        if (unlocked)
            UpdateCount();
    }

    protected override void OnCreated() => this.Later(FirstPulse, Pulse);

    private void UpdateCount()
    {
        var (total, available) = (0, 0);
        foreach (var upgrade in upgrades)
        {
            if (!shop.IsOpen(upgrade) || !shop.CanBuyUpgrade(upgrade))
                continue;
            total++;
            if (shop.CanPay(upgrade, Payment.Gold) || shop.CanPay(upgrade, Payment.SkillPoints))
                available++;
        }

        if ((total, available) == (totalUpgradesCount, availableUpgradesCount))
            return;
        (totalUpgradesCount, availableUpgradesCount) = (total, available);
        if (total > 0)
            badge.Show(available);
        else
            badge.ShowDone();
    }

    private void Pulse()
    {
        if (availableUpgradesCount > 0)
            badge.ScaleTo(1.22f, 0.16f).Repeat(2, swings: true);
        this.Later(PulseSeconds, Pulse);
    }

    private void TryOpenScreen()
    {
        if (totalUpgradesCount > 0)
            open();
        else
            advice.Appear();
    }
}
