namespace Tarrowind.Bulwarth.Battle.View.Signs;

/// <summary>Makes its object pop up whenever it is shown, to catch the player's eye.</summary>
public sealed class Pop : Component, IUpdate
{
    private const float Seconds = 0.28f, Least = 0.3f;

    private float age;

    public void Update()
    {
        if (age >= Seconds)
            return;
        age += Stage.Clock.Delta;
        Grow();
    }

    protected override void OnEnabled()
    {
        age = 0;
        Grow();
    }

    private void Grow() => Object.Scale = new Vector2(float.Lerp(Least, 1, Ease.OutBack.Apply(MathF.Min(age / Seconds, 1))));
}
