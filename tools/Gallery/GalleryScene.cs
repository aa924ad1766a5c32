using Tarrowind.Bulwarth.Start;
using Tarrowind.Engine.Time;

namespace Tarrowind.Gallery;

/// <summary>A step of a scene: something to do, or a condition to check.</summary>
public sealed record GalleryStep(string Name, Action? Do = null, Func<bool>? Holds = null)
{
    /// <summary>What the test run waits for after the step; null if nothing.</summary>
    public Func<Task>? Awaited { get; init; }
}

/// <summary>
/// One subject shown alone, without the rest of the game. People click through its steps; the test run plays the same steps
/// without a window.
/// </summary>
public abstract class GalleryScene : Canvas
{
    private const float SecondsPerStep = 0.5f;

    private readonly List<GalleryStep> steps = [];

    public IReadOnlyList<GalleryStep> Steps => steps;

    /// <inheritdoc cref="PlaySteps"/>
    /// <param name="host">Must show nothing else.</param>
    public void Play(HeadlessHost host, Action<string>? seen = null)
    {
        host.Show(this);
        PlaySteps(host, seen);
    }

    /// <summary>Plays all steps without a window, and throws at the first check that fails.</summary>
    /// <param name="host">Already shows the scene.</param>
    /// <param name="seen">Called at the start and after each step that isn't a check, for pictures.</param>
    public void PlaySteps(HeadlessHost host, Action<string>? seen = null)
    {
        host.Run(SecondsPerStep);
        seen?.Invoke("start");
        foreach (var step in steps)
        {
            if (step.Holds?.Invoke() == false)
                throw new InvalidOperationException($"{Name}: it does not hold that {step.Name}.");
            if (step.Do is not { } act)
                continue;
            act();
            if (step.Awaited != null)
                host.Await(Finish(step.Awaited()));
            host.Run(SecondsPerStep);
            seen?.Invoke(step.Name);
        }
    }

    protected static Color Background { get; } = Color.Hex(0x3B4A54);

    protected T Show<T>(T shown) where T : SceneObject => Add(shown);

    /// <summary>Shows a scene of the game with the framework behind it.</summary>
    protected void ShowGame(SceneObject scene)
    {
        // Leaves the scaling to the game, which brings its own canvas.
        Factor = 1;
        Show(new Game(scene));
    }

    /// <summary>Adds something that a player might do. The test run waits half a second after it.</summary>
    protected void Step(string name, Action act) => steps.Add(new GalleryStep(name, Do: act));

    /// <summary>Adds a step that takes time, such as talking to a server. The test run waits for its end.</summary>
    protected void Await(string name, Func<Task> act)
    {
        var running = Task.CompletedTask;
        steps.Add(new GalleryStep(name, Do: () => (running = act()).Forget()) { Awaited = () => running });
    }

    protected void Check(string name, Func<bool> holds) => steps.Add(new GalleryStep(name, Holds: holds));

    /// <summary>Taps the middle of the first label with this text.</summary>
    protected void Click(Phrase words) => Click(All<Label>().FirstOrDefault(label => label.Text == words)
        ?? throw new InvalidOperationException($"{this} shows no text \"{words}\" to click at."));

    protected void Click(SceneObject target)
    {
        var middle = target.ToScreen(target is Widget widget ? widget.Size / 2 : default);
        Stage.Input.Press(0, middle);
        Stage.Input.Release(0, middle);
        // Forgets the pointer, so that two quick steps don't count as a double click.
        Stage.Input.Leave();
    }

    protected override void Draw(Painter painter) => painter.Fill(Visible, Background);

    private static async Task<Null> Finish(Task task)
    {
        await task;
        return Null.Value;
    }
}
