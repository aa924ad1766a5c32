namespace Tarrowind.Clans.Screens.ClanPage;

/// <summary>The head of a clan's page for layouts with little room. Rolled up it shows the cloth alone.</summary>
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

    /// <summary>Hidden with every <see cref="Show"/>: a layout that offers the switch shows it afterwards.</summary>
    public Widget PushNotificationContainer { get; }

    /// <summary>The player knows their own clan, so that one is rolled up.</summary>
    public void Show(Clan clan)
    {
        header.Show(state.IsUserClan(clan) ? state.Clan! : clan);
        PushNotificationContainer.Active = false;
        pushToggle.Refresh();
        SetRollup(state.IsUserClan(clan), force: true);
    }
}
