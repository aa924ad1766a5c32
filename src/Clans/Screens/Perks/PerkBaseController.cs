/*
 * Shows one perk on a card that can be clicked. SetData stores the perk and its description, then
 * calls UpdateViews, which derived classes extend to change the card after the base has filled it.
 */
using Tarrowind.GameCore.Adapters.Perks;

namespace Tarrowind.Clans.Screens.Perks;

/// <summary>A clan's perk, with its level and bonus.</summary>
public class PerkBaseController : Clickable
{
    private readonly IGameAdapter game;
    private readonly PerkView perkView;

    public PerkBaseController(ClansContext context, PriceButton? upgradeButton = null)
    {
        game = context.State.Game;
        Sound = Sounds.Tap;
        Width = 92;
        FlexibleHeight = 1;
        Card = Add(new PerkCard(perkView = new PerkView(context, 48), upgradeButton) { Floating = true, Anchor = Anchor.Fill });
        Card.Margins = default;
    }

    /// <summary>
    /// Null until the first SetData, like PerkData, so neither may be read before that call.
    /// </summary>
    public GamePerk GamePerk { get; private set; } = null!;

    public PerkData PerkData { get; private set; } = null!;

    protected PerkCard Card { get; }

    public void SetData(GamePerk gamePerk, PerkData perkData)
    {
        GamePerk = gamePerk;
        PerkData = perkData;
        UpdateViews();
    }

    protected virtual void UpdateViews()
    {
        var isAvailable = game.IsAvailablePerk(PerkData.Id);
        perkView.SetData(GamePerk, PerkData);
        Card.State = isAvailable ? PerkState.Learnt : PerkState.Locked;
        Card.Description = Phrase.Of(PerkData.Description);
        // A locked perk shows its blocked text if it has one. Without one, it shows the bonus of
        // its level, as an available perk does.
        Card.Gain = isAvailable || PerkData.BlockedIconText == null
            ? PerkData.LevelDataProvider.GetLevelBonus(GamePerk.level)
            : Phrase.Of(PerkData.BlockedIconText);
    }

    /// <summary>
    /// Shrinks only the picture while pressed; the card keeps its size.
    /// </summary>
    protected override void ShowState(ControlState state) =>
        perkView.Scale = new Vector2(state == ControlState.Pressed ? 0.94f : 1);
}
