namespace Tarrowind.Clans.Screens.Landing;

/// <summary>Where the window opens for a registered player.</summary>
public sealed class LandingClanPanel(ClansContext context) : ClanPanel(context, Texts.ClansLandTitle);
