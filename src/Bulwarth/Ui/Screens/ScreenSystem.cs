namespace Tarrowind.Bulwarth.Battle.UI.Controllers.Screens;

/// <summary>Holds the screens of a scene, the latest in front.</summary>
public class ScreenSystem : Widget
{
    public ScreenSystem() => Anchor = Anchor.Fill;

    /// <summary>Raised when a screen is shown or begins to hide; <see cref="Screen.IsShown"/> says which.</summary>
    public event Action<Screen>? ScreenChanged;

    /// <summary>The frontmost shown screen; null if none is shown.</summary>
    public Screen? Current { get; private set; }

    public void ShowScreen(Screen screen) => Add(screen).Show();

    public void CloseScreen(Screen screen) => screen.Hide();

    internal void Report(Screen screen)
    {
        Current = Children.OfType<Screen>().LastOrDefault(static other => other.IsShown);
        ScreenChanged?.Invoke(screen);
    }
}
