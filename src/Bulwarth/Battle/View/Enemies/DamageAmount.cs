/*
 * Shows one pooled damage number: Begin resets its text, style and age at a slightly random x, and
 * Update poses it by age until it returns itself to the pool.
 */
using System.Numerics;
using Tarrowind.Engine.Drawing;
using Tarrowind.Engine.Objects;
using Tarrowind.Engine.Text;
using Tarrowind.GameCore.Ui.Kit;

namespace Tarrowind.Bulwarth.Battle.View.Enemies;

/// <summary>A number that jumps out of somebody who was hit, and floats away.</summary>
public sealed class DamageAmount : SceneObject, IUpdate
{
    private const float Seconds = 0.8f, Rise = 18, Spread = 9;

    private static readonly TextStyle ordinary = Theme.Bright(11);
    private static readonly TextStyle critical = Theme.Bright(16) with { Color = Color.Hex(0xE84646) };

    private readonly Pool<DamageAmount> pool;
    private readonly Label amount = new();
    private Vector2 start;
    private float age;

    public DamageAmount(Pool<DamageAmount> pool)
    {
        this.pool = pool;
        Add(amount);
    }

    public void Begin(Vector2 place, float damage, bool isCritical)
    {
        (start, age) = (place + new Vector2((Random.Shared.NextSingle() * 2 - 1) * Spread, 0), 0);
        amount.Style = isCritical ? critical : ordinary;
        amount.Text = $"{(int)damage}{(isCritical ? "!" : "")}";
        // Poses the number for age 0 at once, or a reused one would keep the pose in which it
        // ended.
        Update();
    }

    public void Update()
    {
        var part = age / Seconds;
        age += Stage.Clock.Delta;
        Position = start + new Vector2(0, Rise * (1 - (1 - part) * (1 - part)));
        // Grows from 0.4 to 1.24 by part 0.12, then shrinks back to 1 by part 0.24.
        Scale = new Vector2(part < 0.12f ? 0.4f + part * 7 : MathF.Max(1, 1.24f - (part - 0.12f) * 2));
        // Stays opaque until part 0.75, then fades over the last quarter.
        Alpha = MathF.Min(1, (1 - part) * 4);
        if (part >= 1)
            pool.Return(this);
    }
}
