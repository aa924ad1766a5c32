/*
 * Shows a booster as locked, available with its number, or used up, as BoosterViewSystem reports
 * it through Show. A tap marks the booster's entity through the base class, and that system
 * answers it.
 */
using System.Globalization;

namespace Tarrowind.Bulwarth.Battle.UI.Views;

/// <summary>The button of a booster that is used in battle, with the number left.</summary>
public sealed class BoosterButtonView : ButtonView
{
    private static readonly Vector2 corner = new(16, -14);

    private readonly Picture icon, count, more;
    private readonly Label counter = new() { Style = Theme.Bright(11) with { OutlineWidth = 0.8f, Drop = 0 } };
    /// <summary>
    /// No real amount is -1, so the first Show writes the text even for 0.
    /// </summary>
    private int shown = -1;

    public BoosterButtonView(BattleWorld world, Entity booster, BoosterType type, int unlockWave)
        : base(Sprites.Battle.Hud.Booster, world, booster)
    {
        BoosterType = type;
        icon = Face.Add(new Picture(BoosterViewConfig.Sprite(type)!.Value) { Width = 34, Position = new Vector2(0, 2) });
        count = Face.Add(new Picture(Sprites.Battle.Hud.Count) { Position = corner, Children = [counter] });
        more = Face.Add(new Picture(Sprites.Battle.Hud.More) { Position = corner });
        // Show hides the icon just while the booster is blocked, so it tells the state here. The
        // base class still adds Clicked for such a tap, but BoosterViewSystem removes it without
        // asking for confirmation.
        Clicked += () =>
        {
            if (!icon.Active)
                TellLocked(unlockWave);
        };
    }

    public BoosterType BoosterType { get; }

    /// <param name="isBlocked">The booster isn't unlocked yet, and the player owns none.</param>
    public void Show(int amount, bool isBlocked)
    {
        Face.Sprite = isBlocked ? Sprites.Battle.Hud.BoosterLocked : Sprites.Battle.Hud.Booster;
        icon.Active = !isBlocked;
        count.Active = amount > 0;
        more.Active = !isBlocked && amount < 1;
        if (amount == shown)
            return;
        shown = amount;
        counter.Text = amount.ToString(CultureInfo.CurrentCulture);
    }
}
