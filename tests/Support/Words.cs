using Tarrowind.Engine.Objects;
using Tarrowind.Engine.Text;
using Tarrowind.GameCore.Ui.Kit;

namespace Tarrowind.Tests;

/// <summary>Finds and taps things by their text, as a player does.</summary>
internal static class Words
{
    public static bool Shows(this SceneObject view, Phrase words) => view.All<Label>().Any(label => label.Text == words);

    public static bool Shows(this HeadlessHost host, Phrase words) => host.Stage.Root.Shows(words);

    /// <summary>Taps the button that says this, the one in front if there are several.</summary>
    public static void Tap(this HeadlessHost host, Phrase words)
    {
        if (host.Stage.Root.All<Button>().LastOrDefault(button => button.Text == words) is { } button)
            host.Tap(button);
        else
            Assert.Fail($"No button says {words}.");
    }

    /// <summary>Lets a page or an alert slide in, taps its button, and lets it slide out.</summary>
    public static void Answer(this HeadlessHost host, Phrase words)
    {
        host.Run(0.3f);
        host.Tap(words);
        host.Run(0.6f);
    }
}
