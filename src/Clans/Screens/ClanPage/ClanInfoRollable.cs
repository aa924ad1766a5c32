namespace Tarrowind.Clans.Screens.ClanPage;

/// <summary>The header of a clan's page for layouts with little space. Rolled up, it shows only its upper part.</summary>
public sealed class ClanInfoRollable : RollableItem
{
    private const float ClothHeight = 128;

    private readonly IState state;
    private readonly ClanInfoControllerLandscape header;
    private readonly ClanMuteSwitch pushToggle;

    public ClanInfoRollable(ClansContext context, ClanInfoControllerLandscape header) : base(header, ClothHeight)
    {
        state = context.State;
        this.header = header;
        pushToggle = new ClanMuteSwitch(context);
        PushNotificationContainer = header.Add(new Row
        {
            Spacing = Theme.Gap, Children = [new TextLine(Theme.Text, Texts.ClansClanMute) { FlexibleWidth = 1 }, pushToggle],
        }.FromTop(0, header.Height, header.Width, 30));
        header.Height += 46;
    }

    /// <summary>The mute switch. Every <see cref="Show"/> hides it; a layout that offers it must show it again.</summary>
    public Widget PushNotificationContainer { get; }

    /// <summary>Shows a clan. The player's own starts rolled up, as they know it.</summary>
    public void Show(Clan clan)
    {
        header.Show(state.IsUserClan(clan) ? state.Clan! : clan);
        PushNotificationContainer.Active = false;
        pushToggle.Refresh();
        SetRollup(state.IsUserClan(clan), force: true);
    }
}
