/*
 * Lays out a still page from a picture, a line of text and buttons for the other games.
 */
using Tarrowind.GameCore.Ui.Settings;

namespace Tarrowind.Clans.Screens.Landing;

/// <summary>The studio's other games, shown as in the settings.</summary>
public sealed class GamesFragment : ClanFragment
{
    public GamesFragment(ClansContext context) : base(context, Texts.ClansLandGames)
    {
        Body.Add(new Picture(Sprites.Clans.Window.Newcomers).FromTop(132, 70, 403, 176));
        Body.Add(new TextLine(Theme.Heading, Texts.KrgcGamesDescription) { Align = Align.Center }.FromTop(78, 246, 511, 24));
        // Where the context has no other games, the page keeps just its picture and text.
        if (context.OtherGames is { } games)
            Body.Add(new GameButtonSpawnController(games).FromTop(78, 276, 511, 52));
    }

    public override ClanFragmentKind Kind => ClanFragmentKind.Games;
}
