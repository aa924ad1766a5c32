/*
 * Builds all the widgets of the header once, in the constructor, and refills them each time Show
 * is called. Show copies the clan's values into the cloth and the six tiles, then ShowButtons
 * compares the clan with the player's state to pick what appears at the bottom. The invite
 * controls open their screen themselves, while the owner subscribes to the join, cancel, edit and
 * exit buttons. Nothing here updates by itself, so the owner must call Show after the clan or the
 * player's role changes.
 */
namespace Tarrowind.Clans.Screens.ClanPage;

/// <summary>The header of a clan's page: emblem, description, statistics, and the buttons for the player's role in it.</summary>
public sealed class ClanInfoControllerLandscape : Widget
{
    private const float ColumnWidth = 200;

    private static readonly TextStyle onCloth = new(9.5f) { Color = Theme.Cream };

    private readonly ClansContext context;
    private readonly ClothPlate cloth;
    private readonly PredefinedIconView iconView;
    private readonly Picture privacyMarker = new(Sprites.Icons.Lock);
    private readonly Label inviteCodeText = new()
    {
        Style = onCloth with { Size = 10, Weight = Weight.Black }, MaxLines = 1, MaxWidth = 52,
    };
    private readonly Label clanDescText = new() { Style = onCloth, Align = Align.Center, MinHeight = 37 };
    private readonly Widget inviteContainer, descriptionBox, inClanButtonsContainer;
    private readonly StatTile worldPlace, localPlace, score, userAmount, age, joinRequirement;
    /// <summary>
    /// Takes the place of the join button when the player can't join, and gives the reason. It is
    /// never clickable.
    /// </summary>
    private readonly Button engagedButton = new(default) { Interactable = false };

    public ClanInfoControllerLandscape(ClansContext context)
    {
        this.context = context;
        // ClanInfoRollable puts its mute row at this height and then adds 46 to it, giving 343.
        // The tiles and buttons are placed from the top, so they stay where they are.
        Size = new Vector2(ColumnWidth, 297);
        iconView = new PredefinedIconView(context.Core.ClanIcons, 64);
        inviteContainer = new Clickable(() => context.Open.ShowInvites())
        {
            Anchor = Anchor.TopLeft, Position = new Vector2(9, -9), Sound = Sounds.Tap,
            Children =
            [
                new Pill(Theme.Outline.WithAlpha(0.45f))
                {
                    Height = 18, Padding = new Insets(5, 0, 5, 0), Children = [inviteCodeText],
                },
            ],
        };
        descriptionBox = new Pill(Theme.Outline.WithAlpha(0.45f), radius: 11)
        {
            Children = [new ScrollView { Size = new Vector2(174, 37), Content = clanDescText }],
        };
        InviteButton = new Button(Texts.ClansClanInvite, () => context.Open.ShowInvites()) { Icon = Sprites.Icons.Share };
        InviteButton.Height = 36;
        InviteButton.FlexibleWidth = 1;
        // EditButton and ExitButton come from property initializers, which run before the
        // constructor body. InviteButton needs the context, so it has to be created above before
        // it can go into this row.
        inClanButtonsContainer = new Row { Spacing = 5, Children = [InviteButton, EditButton, ExitButton] };
        Children =
        [
            cloth = new ClothPlate(ClothPlate.Clan)
            {
                RaysAt = new Vector2(99, 39),
                Children =
                [
                    iconView, inviteContainer, privacyMarker.FromTop(169, 9, 20, 20), descriptionBox.FromTop(8, 74, 182, 41),
                ],
            }.FromTop(1, 1, 198, 122),
            worldPlace = Figure(0, Sprites.Clans.Icons.Globe, Texts.ClansClanWorldPlace),
            localPlace = Figure(1, SpriteId.None, Texts.ClansClanLocalPlace),
            score = Figure(2, context.Settings.scoreIconPack.SmallIcon, Texts.ClansUiScore),
            userAmount = Figure(3, Sprites.Clans.Icons.People, Texts.ClansUiMembers),
            age = Figure(4, Sprites.Icons.Clock, Texts.ClansClanAge),
            joinRequirement = Figure(5, Sprites.Icons.Flag, Texts.ClansClanRequirement),
            inClanButtonsContainer.FromTop(0, 256, ColumnWidth, 40),
            JoinButton.FromTop(0, 254, ColumnWidth, 43),
            JoinCancelButton.FromTop(0, 256, ColumnWidth, 40),
            engagedButton.FromTop(0, 256, ColumnWidth, 40),
        ];
    }

    public Button InviteButton { get; }
    /// <summary>
    /// Has no text until ShowButtons sets it, because the wording depends on whether the clan is
    /// public.
    /// </summary>
    public Button JoinButton { get; } = new(default);
    public Button JoinCancelButton { get; } = new(Texts.ClansNoclanRequestCancel) { Look = ButtonLook.Danger };
    public RoundButton EditButton { get; } = new(Sprites.Icons.Pencil) { Size = new Vector2(32) };
    public RoundButton ExitButton { get; } = new(Sprites.Icons.Door) { Size = new Vector2(32), Look = ButtonLook.RoundDanger };

    public void Show(Clan clan)
    {
        var countries = context.Configuration.Countries;
        iconView.Icon = clan.Icon;
        privacyMarker.Active = !clan.IsPublic;
        inviteCodeText.Text = ValidateHelper.FormatClanTag(clan.Tag);
        clanDescText.Text = clan.Description;
        descriptionBox.Active = !string.IsNullOrWhiteSpace(clan.Description);
        // Without a description the emblem grows from 64 to 84 and moves down into the free space.
        // Its horizontal centre stays at 99 either way: 67 + 32 or 57 + 42.
        if (descriptionBox.Active)
            iconView.FromTop(67, 7, 64, 64);
        else
            iconView.FromTop(57, 19, 84, 84);
        // Has to follow the placement above, since it reads the emblem's new position. Only Y is
        // read back, as the centre's X is the same in both layouts.
        cloth.RaysAt = new Vector2(99, -iconView.Position.Y);

        worldPlace.Value = ValidateHelper.PlaceToString(clan.WorldPlace);
        localPlace.Value = ValidateHelper.PlaceToString(clan.LocalPlace);
        // This tile was built without a picture; its flag and name depend on the clan's country
        // and are replaced for each clan shown.
        localPlace.Rename(countries.FlagOrDefault(clan.Country).Picture, countries.NameOf(clan.Country));
        score.Value = Wording.Plain(clan.Score);
        userAmount.Value = $"{clan.Amount}/{clan.Capacity}";
        age.Value = Wording.Span(context.Core.Now - clan.CreateUtcDate);
        joinRequirement.Value = Wording.Plain(clan.JoinRequirement);
        ShowButtons(clan);
    }

    /// <summary>
    /// Lays the tiles out in two columns and three rows, filling each row first. Index 3 gives x =
    /// 3 % 2 * 102 = 102 and y = 131 + 3 / 2 * 40 = 171, where the integer division picks the row.
    /// The last row ends at 211 + 37 = 248, just above the buttons at 254.
    /// </summary>
    private static StatTile Figure(int index, SpriteId picture, Phrase name) =>
        new StatTile(picture, name, isLying: true).FromTop(index % 2 * 102, 131 + index / 2 * 40, 98, 37);

    /// <summary>
    /// Shows exactly one of four things in the same place: the member buttons, the cancel button,
    /// the reason for not joining, or the join button. If several reasons apply, the first in the
    /// switch is shown: disbanded, full, too many requests, then score.
    /// </summary>
    private void ShowButtons(Clan clan)
    {
        var state = context.State;
        var isOwn = state.IsUserClan(clan);
        var isFull = clan.Amount >= clan.Capacity;
        // Public clans are joined without a request, so the limit on requests applies only to
        // private ones.
        var hasTooManyRequests = !clan.IsPublic && clan.JoinRequests >= clan.MaxJoinRequests;
        // A score equal to the requirement is enough: with a requirement of 500, a player with 500
        // can join and one with 499 can't.
        var isEngaged = clan.IsDeleted || isFull || hasTooManyRequests || clan.JoinRequirement > state.Game.Score;
        inviteContainer.Active = inClanButtonsContainer.Active = isOwn && state.Role.IsClanMember();
        // Looks only at the role, not at the clan. On other clans' pages the button is hidden by
        // its row, which is inactive there.
        EditButton.Active = state.Role.IsModerator();
        // A player's own clan without membership means a pending application, which this button
        // withdraws.
        JoinCancelButton.Active = isOwn && !state.Role.IsClanMember();
        engagedButton.Active = !isOwn && isEngaged;
        // ClanInfoFragment.ChangeClans reads this flag after a refresh to decide whether the
        // player may still leave their clan for this one, so it is more than a display setting.
        JoinButton.Active = !isOwn && !isEngaged;

        (engagedButton.Icon, engagedButton.Text) = clan switch
        {
            { IsDeleted: true } => (Sprites.Icons.Cross, Texts.ClansNoclanDisbandedT),
            _ when isFull => (Sprites.Clans.Icons.People, Texts.ClansClanFull),
            _ when hasTooManyRequests => (Sprites.Icons.Mail, Texts.ClansClanManyRequests),
            _ => (context.Settings.scoreIconPack.SmallIcon, Pair(Texts.ClansClanNeedScore, Wording.Plain(clan.JoinRequirement))),
        };
        (JoinButton.Icon, JoinButton.Text) = clan.IsPublic
            ? (Sprites.Clans.Icons.People, Pair(Texts.ClansJoin, Texts.ClansToClan))
            : (Sprites.Icons.Mail, Pair(Texts.ClansApply, Texts.ClansApplyRequest));

        static Phrase Pair(Phrase first, Phrase second) => Phrase.Words("{0} {1}", first, second);
    }
}
