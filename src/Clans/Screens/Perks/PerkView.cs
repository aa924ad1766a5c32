/*
 * Draws a perk as an exchangeable picture with a level plate over its lower edge. PerkView.SetData
 * picks or keeps the picture widget, then passes it the perk through PerkIconView.SetPerk, which
 * loads the icon and custom data before it calls the available or blocked state of the subclass.
 * DiscPerkIconView is the picture used when the perk data supplies none.
 */
using Tarrowind.GameCore.Adapters.Perks;

namespace Tarrowind.Clans.Screens.Perks;

/// <summary>The picture of a perk, with its level at the bottom.</summary>
public sealed class PerkView : Widget
{
    private const float LevelOverhang = 7;

    private readonly ClansContext context;
    private readonly float size;
    private readonly Label levelText = new() { Style = Theme.Small };
    private readonly Pill levelPlate;
    private PerkIconView? iconView;

    /// <param name="context">Provides the pictures and the game.</param>
    /// <param name="size">Size of the picture; the view is a little taller.</param>
    public PerkView(ClansContext context, float size)
    {
        this.context = context;
        this.size = size;
        // The extra height lets the plate hang below the picture: a size of 76 gives a view of 76
        // by 83.
        Size = new Vector2(size, size + LevelOverhang);
        levelPlate = Add(new Pill(Theme.Outline)
        {
            Floating = true, Anchor = Anchor.Bottom, Height = 14, Padding = new Insets(7, 0, 7, 0), Children = [levelText],
        });
    }

    public void SetData(GamePerk gamePerk, PerkData perkData)
    {
        // The picture is rebuilt only when the template differs from that of the perk shown
        // before. Reading its PerkData is possible here because SetPerk below fills it in the same
        // call that creates the picture.
        if (iconView == null || iconView.PerkData.IconTemplate != perkData.IconTemplate)
        {
            iconView?.Destroy();
            // A missing template, or one that makes something other than a PerkIconView, falls
            // back to the disc.
            iconView = Add(perkData.IconTemplate?.Invoke() as PerkIconView ?? new DiscPerkIconView(size));
            iconView.Anchor = Anchor.Top;
            // The plate was added in the constructor, so the picture has to be moved before it in
            // the child order.
            iconView.SiblingIndex = 0;
            iconView.Size = new Vector2(size);
        }

        iconView.SetPerk(gamePerk, perkData, context);
        levelText.Text = Texts.ClansPerksLevelShort(gamePerk.level);
        // The level is hidden for perks that the game reports as unavailable.
        levelPlate.Active = context.State.Game.IsAvailablePerk(perkData.Id);
    }
}

/// <summary>The picture of a perk. Games can supply their own in <see cref="PerkData.IconTemplate"/>.</summary>
public abstract class PerkIconView : Widget
{
    /// <summary>
    /// Null until the first SetPerk, so subclasses can't use it in their constructors. The same
    /// goes for PerkData and Icon.
    /// </summary>
    public GamePerk GamePerk { get; private set; } = null!;

    public PerkData PerkData { get; private set; } = null!;

    /// <summary>The perk's pictures in the configuration.</summary>
    protected SpritePack Icon { get; private set; } = null!;

    /// <summary>
    /// The order matters: the state methods of a subclass may read the perk, its icon and the
    /// custom data, so all of these are set first.
    /// </summary>
    public void SetPerk(GamePerk gamePerk, PerkData perkData, ClansContext context)
    {
        GamePerk = gamePerk;
        PerkData = perkData;
        Icon = context.Configuration.PerksConfig.perkIcons.GetIconByIndexOrDefault(perkData.Id);
        InjectCustomData(context.State.Game.GetPerkIconData(perkData.Id));
        if (context.State.Game.IsAvailablePerk(perkData.Id))
            SetAvailableState();
        else
            SetBlockedState();
    }

    /// <summary>Receives the game's own data for this perk's picture.</summary>
    protected virtual void InjectCustomData(IReadOnlyDictionary<string, object> customData) { }

    protected abstract void SetAvailableState();

    protected abstract void SetBlockedState();
}

internal sealed class DiscPerkIconView : PerkIconView
{
    private readonly PerkDisc disc;

    public DiscPerkIconView(float size) => disc = Add(new PerkDisc(SpriteId.None, size));

    protected override void SetAvailableState()
    {
        disc.Picture = Icon.BigIcon;
        disc.IsLocked = false;
    }

    protected override void SetBlockedState()
    {
        disc.Picture = Icon.BigIcon;
        disc.IsLocked = true;
    }
}
