/*
 * Puts a round knob on a bar and, each time the state is shown, moves it to match the bar's Part.
 */
namespace Tarrowind.GameCore.Ui.Kit;

/// <summary>A bar whose value the player moves.</summary>
public sealed class Slider : Bar
{
    private const float KnobRadius = 9;

    private readonly Picture knob = new(Sprites.Kit.Knob) { Floating = true };

    public Slider() : base(BarLook.Normal)
    {
        (IsSlider, Inset) = (true, KnobRadius);
        // A thumb is wider than the bar.
        HitShape = at => at.Y > -KnobRadius && at.Y < Height + KnobRadius && at.X > -KnobRadius && at.X < Width + KnobRadius;
        Add(knob);
    }

    protected override void ShowState(ControlState state)
    {
        base.ShowState(state);
        knob.Anchor = new Anchor(new Vector2(Part, 0.5f), new Vector2(Part, 0.5f), new Vector2(0.5f));
        // Keeps the knob's centre within the ends: with an Inset of 9, the shift is +9 at Part 0,
        // 0 at 0.5 and -9 at 1.
        knob.Position = new Vector2(Inset * (1 - Part * 2), 0);
        knob.Scale = new Vector2(state == ControlState.Pressed ? 1.15f : 1);
    }
}
