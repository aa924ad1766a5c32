namespace Tarrowind.Bulwarth.Battle.View;

/// <summary>A defender, an enemy or the commandant on the field, and the signs over his head.</summary>
public abstract class BattleFigure : SceneObject, IFreezable
{
    /// <summary>Highest speed of a walking clip; 1 is as drawn. Faster legs are only a blur.</summary>
    private const float FastestSteps = 2.5f;

    private float speed = 1;
    private bool isFrozen;

    protected BattleFigure(BattleField field, FigureId figure)
    {
        Figure = Add(new Figure(figure));
        Signs = field.Signs.Add(new SceneObject());
    }

    public Figure Figure { get; }

    public Entity ViewEntity { get; set; }

    /// <summary>The speed of the animation; 1 is as drawn.</summary>
    public float Speed
    {
        get => speed;
        set
        {
            speed = value;
            ShowSpeed();
        }
    }

    public bool IsFrozen
    {
        get => isFrozen;
        set
        {
            isFrozen = value;
            ShowSpeed();
        }
    }

    /// <summary>Signs over the figure. They follow it, in front of all figures.</summary>
    protected SceneObject Signs { get; }

    public virtual void MoveTo(Vector3 place) => Position = Signs.Position = new Vector2(place.X, place.Y);

    /// <summary>Plays a walking clip, at a speed that suits the pace.</summary>
    /// <param name="pace">Units a second.</param>
    public void Walk(string clip, float pace)
    {
        SetAnimation(clip, loop: true);
        if (Figure.Track is { Pace: > 0 } track)
            track.TimeScale = MathF.Min(pace / track.Pace, FastestSteps);
    }

    /// <summary>Plays the clip, unless a clip that doesn't loop is still running.</summary>
    protected void SetAnimation(string clip, bool loop)
    {
        if (Figure.Track is not { Loops: false, IsComplete: false } && (Figure.Track?.Name != clip || Figure.Track.Loops != loop))
            Figure.Play(clip, loop);
    }

    /// <summary>Cuts a gesture short. Otherwise a figure that starts to run would glide until the gesture ends.</summary>
    protected void EndGesture()
    {
        if (Figure.Track is { Loops: false })
            Figure.Clear();
    }

    protected override void OnEnabled() => Signs.Active = true;

    protected override void OnDisabled() => Signs.Active = false;

    private void ShowSpeed() => Figure.TimeScale = isFrozen ? 0 : speed;
}
