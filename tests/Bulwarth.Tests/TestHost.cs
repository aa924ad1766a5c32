namespace Tarrowind.Bulwarth.Tests;

internal static class TestHost
{
    /// <summary>Taps the button that says this, the one in front if there are several.</summary>
    public static void Tap(this HeadlessHost host, Phrase words)
    {
        if (host.Stage.Root.All<Button>().LastOrDefault(button => button.Text == words) is { } button)
            host.Tap(button);
        else
            Assert.Fail($"No button says {words}.");
    }
}
