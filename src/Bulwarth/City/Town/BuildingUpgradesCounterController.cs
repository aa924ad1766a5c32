using Tarrowind.Bulwarth.City;
using Tarrowind.Bulwarth.City.UI.Controllers.Screens;

namespace Tarrowind.Bulwarth.Battle.UI.Views;

/// <summary>The badge of the barracks, the town hall or the wall.</summary>
public sealed class BuildingUpgradesCounterController : BuildingWithCounter, IUpdate
{
    private readonly BuildingType type;
    private readonly UpgradeShop shop;
    private readonly UpgradeType[] upgrades;
    private readonly Action open;
    private readonly Tooltip advice;

    /// <param name="screen">The screen that sells the upgrades.</param>
    /// <param name="open">Shows that screen.</param>
    public BuildingUpgradesCounterController(WorldManagers world, BuildingType type, UpgradesScreen screen, Action open)
        : base(world.Battles.Wave >= OpeningWave(type, world.Analytics.AttemptsToWin), firstPulse: (int)type)
    {
        this.type = type;
        shop = world.UpgradeShop;
        upgrades = [.. screen.Upgrades];
        this.open = open;
        advice = Add(IsUnlocked
            ? new Tooltip(Texts.UpgradeMax) { Icon = Sprites.Icons.Tick, Active = false }
            : Tooltip.Locked(OpeningWave(type, attempts: 1)));
    }

    /// <summary>The buildings that sell upgrades. A building's value is also the seconds until its badge first pulses.</summary>
    public enum BuildingType
    {
        Barrack = 0,
        TownHall = 1,
        Wall = 2,
        Mine = 3,
    }

    public void Update()
    {
        if (IsUnlocked)
            UpdateCount();
    }

    public override SpriteId SpriteIn(TownLook look) => type switch
    {
        BuildingType.Barrack => look.Barracks,
        BuildingType.TownHall => look.TownHall,
        _ => look.Gate,
    };

    protected override void TryOpenScreen()
    {
        if (HasUpgrades)
            open();
        else
            advice.Appear();
    }

    /// <summary>After a lost or abandoned battle, barracks and wall open one wave earlier.</summary>
    private static int OpeningWave(BuildingType type, int attempts) => type switch
    {
        BuildingType.Barrack => attempts > 1 ? 1 : 2,
        BuildingType.Wall => attempts > 1 ? 2 : 3,
        _ => 3,
    };

    private void UpdateCount()
    {
        var total = 0;
        var available = 0;
        foreach (var upgrade in upgrades)
        {
            if (!shop.IsOpen(upgrade) || !shop.CanBuyUpgrade(upgrade))
                continue;
            total++;
            if (shop.CanPay(upgrade, Currency.Gold) || shop.CanPay(upgrade, Currency.SkillPoints))
                available++;
        }

        ShowCount(total, available);
    }
}
