/*
 * Builds the invitation page and pays out its rewards. The constructor lays out the plates for
 * sharing on the left and an empty scrolling list on the right. On the first frame LoadAll fetches
 * the link, the rewards and the profiles of those who installed the game, and UpdateView turns the
 * result into texts and cells. Pressing a reward leads to TakeRewardRequest, which asks the core
 * for it and then updates the matching cells in place.
 */
using Tarrowind.Referals;

namespace Tarrowind.Clans.Screens.Invites;

/// <summary>
/// Offers two ways to invite friends: the clan's tag and the player's link. Also shows the rewards that the link has earned.
/// </summary>
public sealed class InvitesFragment : ClanFragment
{
    private static readonly TextStyle cream = new(10.5f) { Color = Theme.Cream };

    private readonly IReferralsModule referrals;
    /// <summary>
    /// A field because UpdateView can replace the text that CreateTagPlate sets. Without a clan it
    /// isn't part of the page, so writing to it then shows nothing.
    /// </summary>
    private readonly Label tagHelp = Explanation(default);
    /// <summary>
    /// Stays empty until UpdateView, because the link may not be loaded when the page is built.
    /// </summary>
    private readonly TextLine linkText = new(Theme.Note with { Color = Theme.Cream }) { Shrinks = false };
    private readonly Column lists = new() { Spacing = 4, Padding = new Insets(7, 6, 9, 7), ExpandWidth = true };
    private readonly EmptyCap noEventsCap = new(Sprites.Clans.Icons.People, Texts.ClansInvNone);

    public InvitesFragment(ClansContext context, IReferralsModule referrals) : base(context, Texts.ClansInvTitle)
    {
        this.referrals = referrals;
        var ways = Body.Add(new Column { Spacing = 10, ExpandWidth = true }.FromTop(35, 54, 218, 293));
        // Decided once, when the page is built: a clan joined or left later doesn't add or remove
        // the plate.
        if (State.IsUserInClan)
            ways.Add(CreateTagPlate(State.Clan!));
        ways.Add(CreateLinkPlate());
        Body.Add(new Well
        {
            Children =
            [
                new ScrollView
                {
                    Anchor = Anchor.Fill, Margins = new Insets(1, 2, 1, 1), Content = lists, Children = [new ScrollRail()],
                },
                noEventsCap,
            ],
        }.FromTop(262, 53, 371, 296));
    }

    public override ClanFragmentKind Kind => ClanFragmentKind.Invites;

    protected override void OnFirstFrame() => Load("OnInvitesLoadFailed", LoadAll, UpdateView).Forget();

    private static ClothPlate Plate(ClothColors colors, params Widget[] content) => new(colors)
    {
        FlexibleHeight = 1,
        Children = [new Column { Anchor = Anchor.Fill, Spacing = 5, Padding = new Insets(14, 9, 14, 11), Children = content }],
    };

    private static Label Explanation(Phrase words) => new(words)
    {
        Style = cream, Align = Align.Center, MaxLines = 2, MaxWidth = 190,
    };

    private ClothPlate CreateTagPlate(Clan clan)
    {
        // Formatted once, so that the big line, the help text and the shared message show the same
        // tag.
        var tag = ValidateHelper.FormatClanTag(clan.Tag);
        tagHelp.Text = Texts.ClansClanSearchHelp(tag);
        return Plate(ClothPlate.Clan,
            new Row
            {
                Spacing = Theme.Gap,
                Children = [new PredefinedIconView(Core.ClanIcons, 42) { Icon = clan.Icon }, new TextLine(Theme.Bright(20), tag)],
            },
            tagHelp,
            ShareButton(Texts.ClansInvCode, () => Share(null, Texts.ClansShareClanTagMessage(tag))));
    }

    /// <summary>
    /// The sheep appears only when there is no tag plate above.
    /// </summary>
    private ClothPlate CreateLinkPlate() => Plate(ClothPlate.Player,
        new Picture(Sprites.Clans.Pages.GratefulSheep) { Width = 124, Active = !State.IsUserInClan },
        new Row
        {
            Spacing = 4,
            Children =
            [
                new Picture(Context.Settings.hardCurPack.BigIcon) { Width = 36 },
                new TextLine(Theme.Bright(24), RewardController.RewardText(referrals.InviteReward)),
            ],
        },
        Explanation(Texts.ClansInvReward),
        new Pill(Theme.Plate) { Size = new Vector2(190, 18), Padding = new Insets(8, 0, 8, 0), Children = [linkText] },
        ShareButton(Texts.ClansInvLink, () => Share(referrals.ConnectionLink, Texts.ClansShareConnectionLink)));

    private static Button ShareButton(Phrase words, Action share) =>
        new(words, share) { Look = ButtonLook.Neutral, Icon = Sprites.Icons.Share, Size = new Vector2(170, 34) };

    /// <summary>
    /// The url is null for the clan's tag, whose message already contains the tag itself.
    /// </summary>
    private void Share(string? url, Phrase words)
    {
        Stage.Platform.ShareUrl(url, Core.Services.Say(words));
        Context.ShowSuccess(Texts.ClansShared);
    }

    /// <summary>
    /// The steps depend on each other, so they run one after another, and a missing link or missing
    /// information ends the load early with its own reply.
    /// </summary>
    private async Task<Reply<RewardInformation>> LoadAll()
    {
        var playerId = State.Game.PlayerId;
        // Asks for the link only if the module doesn't have one yet.
        if (!referrals.HasConnectionLink && (await referrals.LoadLink(playerId)).Failure is { } noLink)
            return noLink;

        // Awaited before the reward information is requested, so that the list is read after
        // whatever this call changes.
        await Core.TakeLostInviteRewards();
        var reply = await referrals.LoadRewardInformation(playerId);
        if (reply.Value is not { } information)
            return reply;

        // Replaces a missing id the same way as CreateCell, so that a profile is looked up under
        // the id it was requested with.
        var installers = information.RewardedItems.Select(static item => item.InstallerId ?? "");
        // The loaded players are dropped from the reply here, because CreateCell reads them from
        // the cache.
        return (await State.ProfileCache.LoadPlayersAsync(installers)).Select(_ => information);
    }

    private void UpdateView(RewardInformation information)
    {
        // Whether the link leads to the server inside this game, which nobody else can reach.
        var isAlone = Uri.TryCreate(referrals.ConnectionLink, UriKind.Absolute, out var link) && link.IsLoopback;
        // IsLoopback is true for hosts such as localhost. A link that isn't an absolute address
        // counts as not alone and is shown as it is.
        linkText.Text = isAlone ? Texts.ClansInvAlone : referrals.ConnectionLink;
        if (isAlone)
            tagHelp.Text = Texts.ClansInvAlone;
        var items = information.RewardedItems;
        var zone = Stage.Platform.Date.LocalTimeZone;
        // Each item lands in just one of the first two groups. With 2 rewards to take, none taken
        // and 3 clicks, the column gets 2 titles and 5 cells. The groups are appended without
        // clearing the column, so this relies on running once per page.
        AddList(Texts.ClansInvToTake, [.. items.Where(static item => !item.RewardTaken).Select(CreateCell)]);
        AddList(Texts.ClansInvTaken, [.. items.Where(static item => item.RewardTaken).Select(CreateCell)]);
        AddList(Texts.ClansInvClicked,
            [.. information.ClickTimestamps.Select(time => new UncollectedInviteController(time, zone))]);
        // Works because AddList leaves out the title of an empty group: with no cells at all, the
        // column has no children.
        noEventsCap.Active = lists.Children.Count == 0;
    }

    private void AddList(Phrase title, Widget[] cells)
    {
        if (cells.Length > 0)
            lists.Add(new Caption(title));
        foreach (var cell in cells)
            lists.Add(cell);
    }

    private InviteCellController CreateCell(RewardedItem item) => new(
        Context, State.ProfileCache.GetCachedPlayer(item.InstallerId ?? ""),
        new RewardController(item, referrals.InviteReward, Context.Settings.hardCurPack,
            reward => TakeRewardRequest(reward).Forget()));

    /// <summary>
    /// Runs without being awaited by the button, so it reports the outcome to the pressed
    /// controller itself.
    /// </summary>
    private async Task TakeRewardRequest(RewardController pressed)
    {
        var reply = await Core.TakeInviteReward(pressed.Item);
        // If the page was closed during the request, no message text is passed on, but the failure
        // is still reported under its name.
        if (Context.Failed("OnRewardTakeFailed", reply, IsGone ? default : Texts.ClansNotifErrorTakeInviteReward))
        {
            pressed.RewardNotTaken();
            return;
        }

        // One request can settle several rewards. The pressed one is added in case the reply
        // doesn't list it: a reply with 7 and 9 after pressing 4 gives 4, 7 and 9.
        var taken =
            reply.Value!.Rewards.Select(static item => item.InstallationId).Append(pressed.Item.InstallationId).ToHashSet();
        // Includes inactive controllers, so that a hidden one doesn't keep its old state.
        foreach (var reward in lists.All<RewardController>(inactiveToo: true)
            .Where(reward => taken.Contains(reward.Item.InstallationId)))
            reward.RewardTaken();
    }
}
