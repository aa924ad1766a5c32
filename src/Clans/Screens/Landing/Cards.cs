/*
 * Defines the cards of the landing page's strip and the mark that they share. BaseCard lays out a
 * card and routes its click to OnClick, which the concrete cards implement. CardsListController
 * calls CheckForUpdates to have the marks recounted and listens to OnActivityChange, so a new
 * EventsCount is what makes it check its arrows again. Cards derived from UnsupportedCard only log
 * the click.
 */
using Tarrowind.GameCore.Ui.Settings;

namespace Tarrowind.Clans.Screens.Landing;

/// <summary>The number on a card, for how many things want the player's attention.</summary>
public sealed class CardActivityMark : Widget
{
    private readonly Badge mark = new();

    public CardActivityMark() => Add(mark);

    public event Action? OnActivityChange;

    /// <summary>
    /// The strip reads this to decide whether a card out of sight deserves an arrow.
    /// </summary>
    public bool MarkActive => EventsCount > 0;

    public int EventsCount
    {
        get;
        set
        {
            // Repeated refreshes with the same count raise no event, so the strip isn't checked
            // again for nothing.
            if (field == value)
                return;
            // Stored before the event, because listeners read MarkActive, which is computed from
            // it.
            field = value;
            mark.Text = Wording.OneDigit(value);
            OnActivityChange?.Invoke();
        }
    }
}

/// <summary>A card in the landing page's strip: a picture, two short lines and a mark.</summary>
public abstract class BaseCard : FaceButton
{
    private static readonly TextStyle letters = new(9, Weight.Black) { Color = Theme.Ink, LineSpacing = 1.1f };

    protected BaseCard(SpriteId icon, Phrase title) : base(ButtonLook.Card, null)
    {
        Size = new Vector2(57, 64);
        Icon = Content.Add(new Picture(icon) { KeepsAspect = true }.FromTop(13.5f, 6, 30, 30));
        Content.Add(new Label(title) { Style = letters, Align = Align.Center, MaxLines = 2 }.FromTop(3, 37, 51, 22));
        Add(Mark);
        // Subscribed here, with null passed to the base constructor, because a base call can't
        // refer to an instance method.
        Clicked += OnClick;
    }

    public CardActivityMark Mark { get; } = new() { Anchor = Anchor.TopRight.Astride, Position = new Vector2(-7, -4) };

    protected Picture Icon { get; }

    /// <summary>Updates the card's mark.</summary>
    public virtual void CheckForUpdates() { }

    protected abstract void OnClick();
}

/// <summary>A link to the invitations. Its mark counts the uncollected rewards for invited friends.</summary>
public sealed class FriendsCard(ClansContext context) : BaseCard(Sprites.Icons.Gift, Texts.ClansCardFriends)
{
    /// <summary>
    /// Returns at once. The mark changes later, when the count arrives.
    /// </summary>
    public override void CheckForUpdates() => CountRewards().Forget();

    protected override void OnClick() => context.Open.ShowInvites();

    private async Task CountRewards()
    {
        // Without a referrals module the mark stays as it is.
        if (context.Core.Services.Referrals() is not { } referrals)
            return;
        var rewards = await referrals.LoadRewardInformation(context.State.ProfileCache.LocalPlayer.Id);
        // The card may have been destroyed during the request. A reply without a value counts as
        // 0, so a failed load clears the mark.
        if (!IsGone)
            Mark.EventsCount = rewards.Value?.NotTakenCount ?? 0;
    }
}

/// <summary>A link to the clans' ranking. Shows a 1 on its mark while the player has no clan.</summary>
public sealed class ClansCard(ClansContext context) : BaseCard(Sprites.Icons.Search, Texts.ClansCardClans)
{
    /// <summary>
    /// Evaluated only when the strip is refreshed, so joining a clan clears the 1 at the next
    /// UpdateCards.
    /// </summary>
    public override void CheckForUpdates() => Mark.EventsCount = context.State.Clan == null ? 1 : 0;

    protected override void OnClick() => context.Open.ShowClanTop(TopType.Local);
}

public sealed class SupportCard(ClansContext context) : BaseCard(Sprites.Icons.Mail, Texts.ClansCardSupport)
{
    protected override void OnClick() => context.Open.ShowSupport();
}

public sealed class AppStoreCard : BaseCard
{
    private readonly ClansContext context;

    public AppStoreCard(ClansContext context) : base(Sprites.Icons.Cart, Texts.ClansCardStore)
    {
        this.context = context;
        // Read once, when the card is built. An inactive card is also skipped by the strip's
        // search for marked cards.
        Active = context.Configuration.AppStoreEnabled;
    }

    protected override void OnClick() => Stage.Platform.OpenStore(context.Defaults.DevStoreId);
}

/// <summary>Another game by the same studio, marked until the player has opened its page.</summary>
public sealed class GameCard : BaseCard
{
    private const float FadeSeconds = 0.2f;

    private readonly OtherGame game;
    private readonly IOtherGames games;
    private readonly Spinner loader = new() { Floating = true, Position = new Vector2(0, 11) };

    public GameCard(OtherGame game, IOtherGames games) : base(Sprites.Icons.Gift, game.Name)
    {
        this.game = game;
        this.games = games;
        // Keeps the gift invisible under the spinner until ShowIcon knows which picture to show.
        Icon.Alpha = 0;
        // The strip subscribes to the mark only after this constructor, so it learns this first
        // value by reading MarkActive, not from the event.
        Mark.EventsCount = game.IsOld ? 0 : 1;
        Content.Add(loader);
    }

    /// <summary>Loads the game's icon. If that fails, the card shows a gift.</summary>
    protected override void OnCreated() => ShowIcon().Forget();

    protected override void OnClick()
    {
        // Cleared by hand, because IsOld is read only in the constructor.
        Mark.EventsCount = 0;
        game.Open(Stage.Platform);
    }

    private async Task ShowIcon()
    {
        var loaded = await games.LoadIcon(game);
        // The strip may have been destroyed while the icon was loading.
        if (IsGone)
            return;
        if (loaded.Value is { } image)
        {
            Icon.Image = image;
            // Rounds the corners of a loaded icon only: a picture 30 wide gets a radius of 6.
            Icon.Radius = Icon.Width / 5;
        }

        // Reached with or without a loaded image, so the spinner goes away after a failure too. It
        // is destroyed once it has faded out.
        Icon.FadeTo(1, FadeSeconds).InRealTime();
        loader.FadeTo(0, FadeSeconds).InRealTime().OnEnd(loader.Destroy);
    }
}

/// <summary>A card that doesn't do anything yet. Hidden by default.</summary>
public abstract class UnsupportedCard : BaseCard
{
    /// <summary>
    /// The flag is applied once. Subclasses that leave it out stay hidden.
    /// </summary>
    protected UnsupportedCard(SpriteId icon, Phrase title, bool isShown = false) : base(icon, title) => Active = isShown;

    /// <summary>
    /// Sealed, so a card that gets a real action must derive from BaseCard instead. The log names
    /// the concrete class, for example DriftlogCard.
    /// </summary>
    protected sealed override void OnClick() => Logger.Log(GetType().Name, "Not supported yet.");
}

/// <summary>
/// Shown under the same setting as the leaderboard card, though a tap still only logs.
/// </summary>
public sealed class GPlayAchievementsCard(ClansContext context)
    : UnsupportedCard(Sprites.Icons.Star, Texts.ClansCardAchievements, context.Configuration.GPlayEnabled);

public sealed class GPlayLeaderboardCard(ClansContext context)
    : UnsupportedCard(Sprites.Icons.Trophy, Texts.ClansCardLeaderboard, context.Configuration.GPlayEnabled);

public sealed class GameCenterCard() : UnsupportedCard(Sprites.Icons.Dice, Texts.ClansCardGameCenter);

public sealed class GlobalChatCard() : UnsupportedCard(Sprites.Clans.Icons.Globe, Texts.ClansLandGlobalChat);

public sealed class SocialFriendsCard() : UnsupportedCard(Sprites.Clans.Icons.People, Texts.ClansCardSocial);

public sealed class DriftlogCard() : UnsupportedCard(Sprites.Icons.Scroll, Texts.ClansCardNews);
