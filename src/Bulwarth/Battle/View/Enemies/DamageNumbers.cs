namespace Tarrowind.Bulwarth.Battle.View.Enemies;

/// <summary>
/// Damage numbers that jump out of enemies, rise and shrink away. A new number pushes up older ones that it would touch, and
/// shortens their time. Otherwise, two small numbers could be read as a large one.
/// </summary>
public sealed class DamageNumbers : SceneObject, IUpdate
{
    private const float Seconds = 0.8f, Spread = 6;

    private readonly Pool<Number> pool;
    private readonly List<Number> shown = [];

    public DamageNumbers() => pool = new Pool<Number>(_ => Add(new Number()));

    public void Show(Vector2 place, float damage, bool isCritical)
    {
        var number = pool.Take();
        number.Begin(place + new Vector2((Stage.Chance.NextSingle() * 2 - 1) * Spread, 0), (int)damage, isCritical);
        shown.Add(number);
        MakeRoom();
    }

    public void Update()
    {
        for (var i = shown.Count - 1; i >= 0; i--)
        {
            shown[i].Rise(Stage.Clock.Delta);
            if (!shown[i].IsOver)
                continue;
            pool.Return(shown[i]);
            shown.RemoveAt(i);
        }
    }

    /// <summary>Pushes up the older numbers, newest first: each one that moves may push the next.</summary>
    private void MakeRoom()
    {
        for (var i = shown.Count - 2; i >= 0; i--)
            for (var newer = shown.Count - 1; newer > i; newer--)
            {
                var away = shown[i].End - shown[newer].End;
                var room = shown[i].Half + shown[newer].Half;
                if (MathF.Abs(away.X) < room.X && MathF.Abs(away.Y) < room.Y)
                    shown[i].GiveWay(room.Y - away.Y);
            }
    }

    private sealed class Number : SceneObject
    {
        private const float Way = 12;

        private static readonly TextStyle ordinary = Theme.Bright(11);
        private static readonly TextStyle critical = Theme.Bright(16) with { Color = Color.Hex(0xE84646) };

        private readonly Counter amount = new(ordinary);
        private float age;

        public Number() => Add(amount);

        /// <summary>Where the number comes to rest.</summary>
        public Vector2 End { get; private set; }

        /// <summary>Half the number's width and height.</summary>
        public Vector2 Half { get; private set; }

        public bool IsOver => age >= Seconds;

        public void Begin(Vector2 place, int damage, bool isCritical)
        {
            Position = place;
            End = place + new Vector2(0, Way);
            age = 0;
            amount.Style = isCritical ? critical : ordinary;
            amount.Number = damage;
            amount.After = isCritical ? "!" : "";
            Half = new Vector2(amount.Width, amount.Style.Size) / 2;
            Rise(0);
        }

        public void GiveWay(float up)
        {
            End += new Vector2(0, up);
            age += Seconds / 5;
        }

        public void Rise(float seconds)
        {
            age += seconds;
            var part = age / Seconds;
            Position += (End - Position) * MathF.Min(1, seconds * 9);
            var size = part < 0.12f ? 0.4f + part * 7 : MathF.Max(1, 1.24f - (part - 0.12f) * 2);
            // Numbers shrink instead of fading, because their outlines would smudge the digits.
            Scale = new Vector2(Math.Clamp((1 - part) * 6, 0, size));
        }
    }
}
