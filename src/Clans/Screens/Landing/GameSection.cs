namespace Tarrowind.Clans.Screens.Landing;

/// <summary>Something of the game's own on the landing. It takes the place of the cards until it hides itself.</summary>
public abstract class GameSection : Widget
{
    public abstract event Block? OnHide;

    public abstract void SetData(LandingClanPanel panel);

    /// <summary>Whenever the landing shows its state anew.</summary>
    public abstract void UpdateInfo();
}
