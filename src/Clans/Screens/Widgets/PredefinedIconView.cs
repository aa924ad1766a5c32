/*
 * Turns an icon into a sprite from the given container, in the large or small version. The derived
 * view sets that icon from the player's clan: between OnCreated and OnDestroyed it listens both
 * for a change of clan and for updates of the current one.
 */
namespace Tarrowind.Clans.Screens.Widgets;

/// <summary>A player's portrait or a clan's emblem.</summary>
public class PredefinedIconView : Widget
{
    /// <summary>From this size on, an icon's large picture is used.</summary>
    private const float BigSize = 40;

    private readonly PredefinedIconsContainer container;
    private readonly bool useBigIcon;

    public PredefinedIconView(PredefinedIconsContainer container, float size)
    {
        this.container = container;
        // Decided once, so a later resize doesn't switch pictures: 40 gives the big one, 20 the
        // small one.
        useBigIcon = size >= BigSize;
        Size = new Vector2(size);
        Add(Image);
    }

    public Picture Image { get; } = new() { Anchor = Anchor.Fill, Floating = true, KeepsAspect = true };

    /// <summary>Null shows nothing.</summary>
    public Icon? Icon
    {
        get;
        set
        {
            field = value;
            Image.Sprite = value is not PredefinedIcon ? SpriteId.None
                : useBigIcon ? container[value].BigIcon
                : container[value].SmallIcon;
        }
    }
}

/// <summary>The emblem of the player's current clan.</summary>
public sealed class PlayerClanIconController(ClanCore core, float size) : PredefinedIconView(core.ClanIcons, size)
{
    /// <summary>
    /// The clan whose OnUpdated is subscribed, kept so that the handler can be removed again.
    /// </summary>
    private Clan? clan;

    protected override void OnCreated()
    {
        core.State.OnClanChanged += Follow;
        // The event reports only later changes, so the present clan is taken over here.
        Follow(core.State.Clan);
    }

    protected override void OnDestroyed()
    {
        core.State.OnClanChanged -= Follow;
        clan?.OnUpdated -= UpdateView;
    }

    private void Follow(Clan? next)
    {
        // Must precede the assignment; otherwise the former clan would go on calling this view.
        clan?.OnUpdated -= UpdateView;
        clan = next;
        clan?.OnUpdated += UpdateView;
        UpdateView();
    }

    private void UpdateView() => Icon = clan?.Icon;
}
