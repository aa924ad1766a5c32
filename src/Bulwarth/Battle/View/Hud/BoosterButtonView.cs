using System.Globalization;

namespace Tarrowind.Bulwarth.Battle.UI.Views;

/// <summary>A booster for this very moment, with how many are left of it.</summary>
public sealed class BoosterButtonView : ButtonView
{
    private static readonly Vector2 corner = new(16, -14);

    private readonly Picture count, more;
    private readonly Label counter = new() { Style = Theme.Bright(11) with { OutlineWidth = 0.8f, Drop = 0 } };
    private int shown = -1;

    public BoosterButtonView(BattleWorld world, Entity booster, BoosterType type)
        : base(Sprites.Battle.Hud.Booster, world, booster)
    {
        BoosterType = type;
        Face.Add(new Picture(BoosterViewConfig.Sprite(type)!.Value) { Width = 34, Position = new Vector2(0, 2) });
        count = Face.Add(new Picture(Sprites.Battle.Hud.Count) { Position = corner, Children = [counter] });
        more = Face.Add(new Picture(Sprites.Battle.Hud.More) { Position = corner });
    }

    public BoosterType BoosterType { get; }

    /// <param name="isBlocked">Its wave has not come, and the player has had none of it: there is no button yet.</param>
    public void Show(int amount, bool isBlocked)
    {
        // One that comes in mid-battle goes to the end of the row, so that nothing moves away under the pointer.
        if (!Active && !isBlocked)
            BringToFront();
        Active = !isBlocked;
        count.Active = amount > 0;
        more.Active = amount < 1;
        if (amount == shown)
            return;
        shown = amount;
        counter.Text = amount.ToString(CultureInfo.CurrentCulture);
    }
}
