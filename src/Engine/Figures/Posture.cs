namespace Tarrowind.Engine.Figures;

/// <summary>Where all parts of one figure's puppet are at this moment.</summary>
internal sealed class Posture(Puppet puppet)
{
    private const float LongestStep = 1 / 60f;

    private readonly PartTransform[] transforms = [.. puppet.Stance];
    private readonly PartTransform[] former = new PartTransform[puppet.Parts.Length];
    private readonly Matrix3x2[] places = new Matrix3x2[puppet.Parts.Length];
    private readonly float[] alphas = new float[puppet.Parts.Length];
    private readonly Vector2[] tips = new Vector2[puppet.Parts.Length];
    private readonly Vector2[] speeds = new Vector2[puppet.Parts.Length];
    private float blend, blendLeft;
    private bool hangs;

    public Puppet Puppet { get; } = puppet;

    /// <summary>The visible parts, the last one in front.</summary>
    public int[] Drawn { get; private set; } = puppet.Drawn;

    /// <summary>Opacity of the whole figure.</summary>
    public float Alpha => transforms[Puppet.Root].Alpha;

    public float AlphaOf(int part) => alphas[part];

    /// <summary>The matrix that moves a part from where it is drawn to where it is now.</summary>
    public ref readonly Matrix3x2 PlaceOf(int part) => ref places[part];

    /// <summary>Blends from the current posture into whatever comes next.</summary>
    public void BlendFor(float seconds)
    {
        transforms.CopyTo(former, 0);
        blend = blendLeft = seconds;
    }

    /// <summary>Ends any blending, and lets loose parts hang still.</summary>
    public void Forget()
    {
        hangs = false;
        blendLeft = 0;
    }

    public void Take(Clip? clip, float time, float seconds)
    {
        blendLeft = MathF.Max(0, blendLeft - seconds);
        var old = blendLeft > 0 ? blendLeft / blend : 0;
        old = old * old * (3 - 2 * old);
        for (var i = 0; i < transforms.Length; i++)
        {
            var transform = clip?.At(i, time) ?? Puppet.Stance[i];
            transforms[i] = old > 0 ? PartTransform.Lerp(transform, former[i].Near(transform), old) : transform;
        }

        Drawn = clip?.DrawnAt(time) ?? Puppet.Drawn;
        Place(seconds);
    }

    private void Place(float seconds)
    {
        foreach (var i in Puppet.Order)
        {
            var part = Puppet.Parts[i];
            var transform = transforms[i];
            var place = Matrix3x2.CreateTranslation(-part.Pivot) * Matrix3x2.CreateScale(transform.Size)
                * Matrix3x2.CreateRotation(transform.Turn * (MathF.PI / 180))
                * Matrix3x2.CreateTranslation(part.Pivot + transform.Move);
            if (i == Puppet.Shadow)
                place *= OnTheGround(part.Parent);
            else if (part.Parent >= 0)
                place *= places[part.Parent];
            if (part.Reaches >= 0)
                place = Reach(part, place);
            if (part.Tip is { } tip)
                Swing(i, part.Pivot, tip, ref place, seconds);
            places[i] = place;
            alphas[i] = part.Parent < 0 ? 1 : transform.Alpha * alphas[part.Parent];
        }

        hangs = true;
    }

    /// <summary>Keeps a shadow flat on the ground below the part that casts it, and smaller while the figure jumps.</summary>
    private Matrix3x2 OnTheGround(int above)
    {
        var drawn = Puppet.Parts[above].Pivot;
        var moved = Vector2.Transform(drawn, places[above]) - drawn;
        return Matrix3x2.CreateScale(1 - Math.Clamp(moved.Y * 0.02f, 0, 0.5f)) * Matrix3x2.CreateTranslation(moved.X, 0);
    }

    private Matrix3x2 Reach(Part part, in Matrix3x2 place)
    {
        var goal = Puppet.Parts[part.Reaches].Pivot;
        var drawn = goal - part.Pivot;
        var from = Vector2.Transform(part.Pivot, place);
        var wanted = Vector2.Transform(goal, places[part.Reaches]) - from;

        // The part becomes longer or shorter towards its goal, but keeps its width.
        var along = wanted / drawn.Length();
        var across = Vector2.Normalize(wanted);
        var x = drawn.X / drawn.Length();
        var y = drawn.Y / drawn.Length();
        return Matrix3x2.CreateTranslation(-part.Pivot) * new Matrix3x2(
            x * along.X + y * across.Y, x * along.Y - y * across.X,
            y * along.X - x * across.Y, y * along.Y + x * across.X,
            from.X, from.Y);
    }

    /// <summary>Pulls the tip to where it belongs, as by a soft spring, and turns the part to follow it.</summary>
    private void Swing(int i, Vector2 pivot, Vector2 tip, ref Matrix3x2 place, float seconds)
    {
        const float Damping = 0.6f, LargestTurn = 0.7f;

        var goal = Vector2.Transform(tip, place);
        if (!hangs)
        {
            tips[i] = goal;
            speeds[i] = Vector2.Zero;
        }

        // Long parts swing slowly.
        var stiffness = 2200 / Vector2.Distance(pivot, tip);
        while (seconds > 0)
        {
            var step = MathF.Min(seconds, LongestStep);
            speeds[i] += ((goal - tips[i]) * stiffness - speeds[i] * (Damping * MathF.Sqrt(stiffness))) * step;
            tips[i] += speeds[i] * step;
            seconds -= step;
        }

        var center = Vector2.Transform(pivot, place);
        var wanted = goal - center;
        var real = tips[i] - center;
        var turn = MathF.Atan2(wanted.X * real.Y - wanted.Y * real.X, Vector2.Dot(wanted, real));
        place *= Matrix3x2.CreateRotation(Math.Clamp(turn, -LargestTurn, LargestTurn), center);
    }
}
