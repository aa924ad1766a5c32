namespace Tarrowind.Bulwarth.Battle.UI.Controllers.Screens;

/// <summary>Holds the screens of a scene, the latest in front.</summary>
public class ScreenSystem : Widget
{
    public ScreenSystem() => Anchor = Anchor.Fill;

    /// <summary>A screen was shown or has begun to hide; its <see cref="Screen.IsShown"/> tells which.</summary>
    public event Action<Screen>? ScreenChanged;

    /// <summary>The shown screen in front, if any is shown.</summary>
    public Screen? Current => Children.OfType<Screen>().LastOrDefault(static screen => screen.IsShown);

    public void ShowScreen(Screen screen) => Add(screen).Show();

    public void CloseScreen(Screen screen) => screen.Hide();

    internal void Report(Screen screen) => ScreenChanged?.Invoke(screen);
}
