namespace Tarrowind.Clans.Screens.Landing;

/// <summary>A game's own section of the landing page. Replaces the strip of cards until <see cref="OnHide"/>.</summary>
public abstract class GameSection : Widget
{
    public abstract event Block? OnHide;

    public abstract void SetData(LandingClanPanel panel);

    /// <summary>Called by <see cref="LandingClanPanel.ShowClanActualState"/>.</summary>
    public abstract void UpdateInfo();
}
