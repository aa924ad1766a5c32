/*
 * Enlarges one perk in a bottom panel, with its description and the bonus of its current level.
 * The panel is built once, and each call of Show replaces its contents and then opens it, so one
 * instance serves all perks.
 */
using Tarrowind.GameCore.Adapters.Perks;

namespace Tarrowind.Clans.Screens.Perks;

/// <summary>The sheet that shows a single perk, enlarged.</summary>
public sealed class PerksScreenController : BottomPanelController
{
    private readonly PerkView perkView;
    private readonly Label descriptionText = new() { Style = Theme.Heading with { Size = 17 }, Align = Align.Left, MaxLines = 2 };
    private readonly TextLine currentBonusText = new(new TextStyle(22, Weight.Black) { Color = Theme.Gain });

    public PerksScreenController(ClansContext context) : base(
        new Row
        {
            Background = Sprites.Kit.Card, Size = new Vector2(400, 116), Padding = new Insets(18, 0, 40, 2), Spacing = 16,
        },
        dims: true)
    {
        Content.Position = new Vector2(0, 22);
        Content.Add(perkView = new PerkView(context, 76));
        Content.Add(new Column
        {
            FlexibleWidth = 1, Align = Align.Left, Spacing = 4, Children = [descriptionText, currentBonusText],
        });
        Content.Add(new RoundButton(Sprites.Icons.Close, ClosePanel)
        {
            Look = ButtonLook.SmallRoundWood, Floating = true, Anchor = Anchor.TopRight, Position = new Vector2(-7),
        });
    }

    /// <summary>
    /// The perk data supplies the texts and the game perk supplies the level, so both have to
    /// describe the same perk. The contents are filled before the panel opens, so that it doesn't
    /// appear with the previous perk.
    /// </summary>
    public void Show(PerkData perkData, GamePerk gamePerk)
    {
        perkView.SetData(gamePerk, perkData);
        descriptionText.Text = Phrase.Of(perkData.Description);
        currentBonusText.Text = perkData.LevelDataProvider.GetLevelBonus(gamePerk.level);
        OpenPanel();
    }
}
