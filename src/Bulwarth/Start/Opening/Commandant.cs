namespace Tarrowind.Bulwarth.Start.Opening;

/// <summary>The commandant on his wall. Now and then he twirls his moustache or salutes the player.</summary>
internal sealed class Commandant : SceneObject
{
    private readonly Figure figure;

    public Commandant() => Children = [figure = new Figure(Figures.CommandantLarge)];

    /// <summary>Looks down at what the player is about to touch, unless he is busy.</summary>
    public void Notice() => Gesture("notice");

    protected override void OnEnabled() => Gestures().Forget();

    private async Task Gestures()
    {
        await WaitFor(Wait.Seconds(1.4f));
        while (true)
        {
            Gesture("salute");
            await WaitFor(Wait.Seconds(7));
            Gesture("twirl");
            await WaitFor(Wait.Seconds(9));
            Gesture("twirl");
            await WaitFor(Wait.Seconds(8));
        }
    }

    private void Gesture(string clip)
    {
        if (figure.Track is not { Loops: true })
            return;
        figure.Play(clip, loop: false);
        figure.Queue("idle", loop: true);
    }
}
