using Tarrowind.Bulwarth.City;

namespace Tarrowind.Bulwarth.Battle.UI.Views;

/// <summary>Hangs over a building of the city, counts the upgrades that the player can pay there, and leads inside.</summary>
public abstract class BuildingWithCounter : Widget
{
    private const float PulseSeconds = 3;

    private readonly BuildingBadge badge = new();
    private (int Total, int Available) shown = (-1, 0);

    /// <param name="firstPulse">Seconds until the badge first asks for attention.</param>
    protected BuildingWithCounter(bool unlocked, float firstPulse)
    {
        badge.Active = IsUnlocked = unlocked;
        badge.AddComponent(new Pulsing(PulseSeconds, () => UpgradesCount > 0) { FirstSeconds = firstPulse });
        Door = Add(new Clickable(TryOpenScreen)
        {
            Size = new Vector2(40), IsHitTarget = unlocked, Children = [badge], Components = [new TapticController()],
        });
    }

    /// <summary>Decided once for each visit to the city.</summary>
    public bool IsUnlocked { get; }

    /// <summary>A tap on the building itself clicks here too.</summary>
    public Clickable Door { get; }

    /// <summary>0 as long as the building is closed.</summary>
    public int UpgradesCount => shown.Available;

    /// <summary>Some upgrade has a further step.</summary>
    protected bool HasUpgrades => shown.Total > 0;

    /// <summary>The building as it looks in this town.</summary>
    public abstract SpriteId SpriteIn(TownLook look);

    protected abstract void TryOpenScreen();

    /// <param name="total">Upgrades that have a further step.</param>
    /// <param name="available">Those of them that can be bought now.</param>
    protected void ShowCount(int total, int available)
    {
        if ((total, available) == shown)
            return;
        shown = (total, available);
        if (total > 0)
            badge.Show(available);
        else
            badge.ShowDone();
    }
}
