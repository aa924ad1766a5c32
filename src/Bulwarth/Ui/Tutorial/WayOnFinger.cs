namespace Tarrowind.Bulwarth.Tutorial;

/// <summary>
/// Between two steps, shows a hesitating player the button that leads on. It darkens nothing and takes no taps, so they can also
/// stay and look around.
/// </summary>
/// <param name="find">Returns null while there is nothing to show. A button that something covers isn't shown either.</param>
public sealed class WayOnFinger(Func<Widget?> find) : Widget, IUpdate
{
    /// <summary>Seconds that the player gets to find the button alone.</summary>
    public const float Patience = 2;

    private const float FadeSeconds = 0.25f;

    private readonly Finger finger = new() { Magnification = 0.7f, Active = false };
    private float waited;

    public Widget? Button { get; private set; }

    public void Update()
    {
        var button = find();
        if (button != null && HitTest.At(Stage.Root, button.ToScreen(button.Size / 2))?.IsWithin(button) != true)
            button = null;
        waited = button == Button ? waited + Stage.Clock.RealDelta : 0;
        Button = button;
        finger.Active = button != null && waited > Patience;
        if (!finger.Active)
            return;

        finger.PointAt(new TargetFingerPointTutorial(button!, button!.Area).SeenFrom(this));
        finger.Alpha = MathF.Min((waited - Patience) / FadeSeconds, 1);
    }

    protected override void OnCreated()
    {
        Anchor = Anchor.Fill;
        Add(finger);
    }
}
