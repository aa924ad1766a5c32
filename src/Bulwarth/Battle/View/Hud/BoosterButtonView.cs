using System.Globalization;

namespace Tarrowind.Bulwarth.Battle.UI.Views;

/// <summary>A booster for this very moment, with how many are left of it.</summary>
public sealed class BoosterButtonView : ButtonView
{
    private static readonly Vector2 corner = new(16, -14);

    private readonly Picture icon, count, more;
    private readonly Label counter = new() { Style = Theme.Bright(11) with { OutlineWidth = 0.8f, Drop = 0 } };
    private readonly bool isInSight;
    private int shown = -1;

    /// <param name="isInSight">It is shown even while it is locked.</param>
    public BoosterButtonView(BattleWorld world, Entity booster, BoosterType type, int unlockWave, bool isInSight)
        : base(Sprites.Battle.Hud.Booster, world, booster)
    {
        (BoosterType, this.isInSight) = (type, isInSight);
        icon = Face.Add(new Picture(BoosterViewConfig.Sprite(type)!.Value) { Width = 34, Position = new Vector2(0, 2) });
        count = Face.Add(new Picture(Sprites.Battle.Hud.Count) { Position = corner, Children = [counter] });
        more = Face.Add(new Picture(Sprites.Battle.Hud.More) { Position = corner });
        Clicked += () =>
        {
            if (!icon.Active)
                TellLocked(unlockWave);
        };
    }

    public BoosterType BoosterType { get; }

    public void Show(int amount, bool isBlocked)
    {
        Active = !isBlocked || isInSight;
        Face.Sprite = isBlocked ? Sprites.Battle.Hud.BoosterLocked : Sprites.Battle.Hud.Booster;
        icon.Active = !isBlocked;
        count.Active = !isBlocked && amount > 0;
        more.Active = !isBlocked && amount < 1;
        if (amount == shown)
            return;
        shown = amount;
        counter.Text = amount.ToString(CultureInfo.CurrentCulture);
    }
}
