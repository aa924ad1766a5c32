using Tarrowind.Engine.Interface;

namespace Tarrowind.Bulwarth.Battle.UI.Controllers.Screens;

/// <summary>Where the screens of a scene are shown, the latest in front.</summary>
public class ScreenSystem : Widget
{
    public ScreenSystem() => Anchor = Anchor.Fill;

    public void ShowScreen(Screen screen)
    {
        screen.ScreenSystem = this;
        Add(screen);
        screen.Show();
    }

    public void CloseScreen(Screen screen) => screen.Hide();
}
