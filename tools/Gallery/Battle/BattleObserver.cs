/*
 * Turns the running times that systems report into a live table, refreshed on every 24th call of
 * Update. A callback adds each time to a dictionary shared with Update, which writes the costliest
 * systems into the left label and the counts of alike entities into the right one. The scene must
 * already have its Systems when the observer is constructed, because the callback is hung on them
 * and on the views there.
 */
using Tarrowind.Engine.Entities;

namespace Tarrowind.Gallery.Battle;

/// <summary>Lists a battle's systems by the time they take, and counts the entities that have the same components.</summary>
public sealed class BattleObserver : Row, IUpdate
{
    private const int FramesToAverage = 24, Lines = 44;

    private static readonly TextStyle letters = new(6.5f) { Color = Color.White };

    private readonly BattleWorld world;
    private readonly Dictionary<ISystem, TimeSpan> taken = [];
    private readonly Label systems = new() { Style = letters, Align = Align.TopLeft, Width = 170 };
    private readonly Label entities = new() { Style = letters, Align = Align.TopLeft, FlexibleWidth = 1 };
    private int frames;

    public BattleObserver(BattleScene scene)
    {
        world = scene.Battle.World;
        scene.Battle.Manager.Systems!.Observer = scene.Views.Observer =
            (system, time) => taken[system] = taken.GetValueOrDefault(system) + time;
        Anchor = Anchor.Fill;
        Align = Align.Top;
        Padding = new Insets(8, 6, 8, 6);
        Spacing = 8;
        Children = [systems, entities];
    }

    public void Update()
    {
        if (++frames < FramesToAverage)
            return;

        var all = taken.Values.Aggregate(TimeSpan.Zero, static (sum, time) => sum + time);
        systems.Text = string.Join('\n',
        [
            $"{PerFrame(all)} µs a frame",
            .. taken.OrderByDescending(static pair => pair.Value).Take(Lines)
                .Select(pair => $"{PerFrame(pair.Value)}  {pair.Key.GetType().Name}"),
        ]);
        // Sorting the components gives entities with the same set the same key, whatever order the
        // components come in.
        entities.Text = string.Join('\n', world.Entities.CountBy(entity => string.Join(" ", world.ComponentsOf(entity).Order()))
            .OrderByDescending(static kind => kind.Value).Select(static kind => $"{kind.Value} x {kind.Key}"));
        taken.Clear();
        frames = 0;
    }

    protected override void Draw(Painter painter) => painter.Fill(Rect.Of(Extent), Color.Black.WithAlpha(0.75f));

    /// <summary>
    /// Divides by the frames counted so far, so 4800 µs gathered over 24 frames show as 200.0; it
    /// must run before frames returns to zero.
    /// </summary>
    private string PerFrame(TimeSpan time) => $"{time.TotalMicroseconds / frames:0.0}";
}
