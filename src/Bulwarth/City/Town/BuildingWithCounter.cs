using Tarrowind.Bulwarth.City;

namespace Tarrowind.Bulwarth.Battle.UI.Views;

/// <summary>The badge over a building of the city. It counts the upgrades that can be afforded there, and leads inside.</summary>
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

    /// <summary>The way into the building. A tap on the building itself also clicks it.</summary>
    public Clickable Door { get; }

    /// <summary>The number of affordable upgrades; 0 while the building is closed.</summary>
    public int UpgradesCount => shown.Available;

    /// <summary>Whether some upgrade has a further step.</summary>
    protected bool HasUpgrades => shown.Total > 0;

    /// <summary>The building as it looks in this town.</summary>
    public abstract SpriteId SpriteIn(TownLook look);

    protected abstract void TryOpenScreen();

    /// <param name="total">Upgrades that have a further step.</param>
    /// <param name="available">Upgrades whose next step the player can afford.</param>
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
