/*
 * Gives the city's side buttons a shared lock: subclasses supply IsUnlocked and LockReason, and
 * Update copies the state to the padlock. A tap checks IsUnlocked afresh, then either runs Open or
 * shows the reason in a bubble.
 */
namespace Tarrowind.Bulwarth.City.UI.Controllers;

/// <summary>A button at the left edge of the city. While it is locked, it has a padlock, and a tap says why.</summary>
public abstract class CitySideButton : Widget, IUpdate
{
    private Tooltip? bubble;

    protected CitySideButton(SpriteId icon, Action? open = null)
    {
        Open = open;
        Button = Add(new SideButton(icon, OnButtonClick) { Components = [new TapticController()] });
    }

    public SideButton Button { get; }

    public abstract bool IsUnlocked { get; }

    protected Action? Open { get; set; }

    protected abstract Phrase LockReason { get; }

    public void OnButtonClick()
    {
        if (IsUnlocked)
        {
            Open?.Invoke();
            return;
        }

        // Removes the bubble of an earlier tap, so that repeated taps don't stack them.
        bubble?.Destroy();
        bubble = Add(new Tooltip(LockReason)
        {
            Floating = true, Anchor = new Anchor(Vector2.UnitY, Vector2.UnitY, Vector2.Zero), Position = new Vector2(2, -2),
            Icon = Sprites.Icons.Lock,
        });
        // Puts the tip under the button's middle, as a fraction of the bubble's width. With a
        // Width of 60, a bubble 100 wide and its X of 2, that is (30 - 2) / 100 = 0.28.
        bubble.TipAt = (Width / 2 - bubble.Position.X) / bubble.Width;
        bubble.Appear();
    }

    public virtual void Update() => Button.IsLocked = !IsUnlocked;

    /// <summary>
    /// Runs the most derived Update, so fields that an override reads must be set by the
    /// constructor.
    /// </summary>
    protected override void OnCreated() => Update();
}
