/*
 * Fills the place of the chat according to the player's UserStatus. The constructor builds the
 * widgets for all cases once, and Show then switches them on or off and writes the texts, so
 * nothing meaningful is visible before its first call. Two slots are shared: the newcomers'
 * picture or the clan card above, and the search buttons or the cancel button below. Slow work
 * runs unawaited: ShowKicker looks up a name and RefreshClanInfo answers a pull on the card. Both
 * check after their await that the controller still exists.
 */
using Tarrowind.Clans.Chat;

namespace Tarrowind.Clans.Screens.Landing;

/// <summary>
/// Replaces the chat for players who aren't clan members: invites them to find a clan, says that their last one kicked them or
/// was disbanded, or shows the pending request to join.
/// </summary>
public sealed class NoClanController : LandingBaseController
{
    private static readonly TextStyle title = new(20, Weight.Black) { Color = Theme.Ink };
    private static readonly TextStyle note = new(11.5f) { Color = Theme.FaintInk };

    private readonly LandingClanPanel panel;
    /// <summary>
    /// Show keeps newbiePanel opposite to well and clanPanel, and searchButtons opposite to
    /// cancelRequestButton, as each pair overlaps on screen.
    /// </summary>
    private readonly Widget newbiePanel, well, searchButtons, cancelRequestButton;
    private readonly ScrollView clanPanel;
    private readonly PullToRefresh pullToRefresh;
    private readonly PredefinedIconView clanIcon;
    /// <summary>
    /// A small status symbol on the clan's icon: a clock, a door or a broken heart, chosen in Show.
    /// </summary>
    private readonly Picture mark = new() { Width = 42, Position = new Vector2(44, -38) };
    private readonly TextLine headline = new(title);
    private readonly Label clanName = new() { Style = title, MaxLines = 2 }, detail = new() { Style = note with { Size = 13 } };

    public NoClanController(LandingClanPanel panel)
    {
        // Context reads through this field, so it must be set before the next line uses it.
        this.panel = panel;
        var open = Context.Open;
        Children =
        [
            newbiePanel = new Column
            {
                Align = Align.Top, Spacing = 4,
                Children =
                [
                    new Picture(Sprites.Clans.Window.Newcomers),
                    new Label(Texts.ClansNoclanNewT) { Style = title, Height = 30 },
                    new Label(Texts.ClansNoclanNewD) { Style = note, Align = Align.Center, MaxWidth = 310 },
                ],
            }.FromTop(0, 0, 403, 246),
            well = new Well().FromTop(0, 0, 403, 240),
            clanPanel = new ScrollView
            {
                Content = new Widget
                {
                    Height = 236,
                    Children =
                    [
                        new Picture(Sprites.Kit.Card).FromTop(10, 9, 383, 220),
                        new Row { Children = [headline] }.FromTop(24, 24, 355, 28),
                        new Picture(Sprites.Kit.Rays).FromTop(28, 62, 150, 150),
                        clanIcon = new PredefinedIconView(Context.Core.ClanIcons, 112).FromTop(47, 81, 112, 112),
                        new Column { Align = Align.Left, Spacing = 6, Children = [clanName, detail] }.FromTop(192, 62, 188, 150),
                    ],
                },
            }.FromTop(0, 2, 403, 236),
            searchButtons = new Row
            {
                Spacing = Theme.WideGap,
                Children =
                [
                    new Button(Texts.ClansNoclanCreate, () => open.ShowClanEdit())
                    {
                        Look = ButtonLook.Neutral, Icon = Sprites.Icons.Flag, Size = new Vector2(186, 46),
                    },
                    new Button(Texts.ClansNoclanFind, () => open.ShowClanTop(TopType.Local))
                    {
                        Icon = Sprites.Icons.Search, Size = new Vector2(186, 46),
                    },
                ],
            }.FromTop(0, 252, 403, 46),
            cancelRequestButton = new Button(Texts.ClansNoclanRequestCancel, () => panel.CancelClanRequest().Forget())
            {
                Look = ButtonLook.Danger,
            }.FromTop(86, 252, 230, 46),
        ];
        // As a child of the icon, the mark moves with it when the card is pulled.
        clanIcon.Add(mark);
        pullToRefresh = clanPanel.AddComponent(new PullToRefresh(clanPanel));
        // A started refresh runs until FinishRefresh is called, which RefreshClanInfo does once
        // the clan has been checked.
        pullToRefresh.OnRefreshStarted += () => RefreshClanInfo().Forget();
    }

    private ClansContext Context => panel.Context;

    private IState State => Context.State;

    /// <summary>
    /// Can be called again whenever the status changes, as it sets each part anew. For Kicked, for
    /// example, the card and the search buttons are on, the newcomers' picture and the cancel
    /// button are off, and the card can't be pulled.
    /// </summary>
    public void Show()
    {
        var status = State.UserStatus;
        newbiePanel.Active = status is UserStatus.Left or UserStatus.NoClan;
        clanPanel.Active = well.Active = !newbiePanel.Active;
        cancelRequestButton.Active = status.InClan();
        searchButtons.Active = !status.InClan();
        // Only a pending request can be refreshed by pulling; in the other cases the card stays
        // fixed.
        clanPanel.CanScroll = status.InClan();
        if (!clanPanel.CanScroll)
        {
            // The card may still be where the last pull left it.
            clanPanel.Stop();
            clanPanel.Offset = Vector2.Zero;
        }

        // Set for each status, so that the grey of a disbanded clan doesn't stay on the icon of
        // the next one.
        clanIcon.Image.IsGrey = status == UserStatus.ClanDisbanded;
        if (status.InClan())
        {
            headline.Text = Texts.ClansNoclanRequestT;
            detail.Text = Texts.ClansNoclanRequestD;
            mark.Sprite = Sprites.Icons.Clock;
            // The clan may be null here, which leaves the title empty and the icon unset.
            clanName.Text = State.Clan?.Title ?? "";
            clanIcon.Icon = State.Clan?.Icon;
        }
        else if (clanPanel.Active)
        {
            (headline.Text, mark.Sprite) = status == UserStatus.Kicked
                ? (Texts.ClansNoclanKickedT, Sprites.Icons.Door)
                : (Texts.ClansNoclanDisbandedT, Sprites.Icons.HeartBroken);
            // A former clan's title and icon come from their own fields in the state, not from
            // State.Clan.
            clanName.Text = State.ClanTitle ?? "";
            clanIcon.Icon = State.ClanIcon;
            ShowKicker(State.KickerId).Forget();
        }

        Fade(true);
    }

    public void Hide() => Fade(false);

    /// <summary>
    /// Shows the cached name at once, then replaces it with the one from the reply. If the request
    /// fails, the cached name stays.
    /// </summary>
    private async Task ShowKicker(string? kickerId)
    {
        // Clears what an earlier Show wrote, such as the text about a request, since there may be
        // no kicker to name.
        detail.Text = default;
        if (string.IsNullOrEmpty(kickerId))
            return;
        detail.Text = By(State.ProfileCache.GetCachedPlayer(kickerId));
        var reply = await State.ProfileCache.GetPlayerAsync(kickerId);
        // Show may have run again during the wait. If the player has sent a request by then,
        // detail holds that request's text, and a late name must not overwrite it; nor may it
        // replace the name of a different kicker.
        if (!Context.Failed(nameof(ShowKicker), reply) && !IsGone && State.KickerId == kickerId && !State.UserStatus.InClan())
            detail.Text = By(reply.Value!);

        static Phrase By(IPlayerProfile kicker) => Phrase.Words("{0} {1}", Texts.ClansNoclanKickedBy, PlayerName.Of(kicker));
    }

    private async Task RefreshClanInfo()
    {
        await panel.RevalidateClan(showLoader: false);
        // The controller may have been destroyed during the wait, and its widgets must then be
        // left alone.
        if (!IsGone)
            pullToRefresh.FinishRefresh();
    }
}
