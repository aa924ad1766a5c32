/*
 * Shows one incoming donation as a row and keeps its countdown current. SetData binds a donation
 * and resets what an earlier one left behind, then calls UpdateTimer, which draws the clock and
 * text from the lock flag and the configured lifetime. Lock fades the row out, sets the flag and
 * calls UpdateTimer again, so both states are drawn in one place. SetData must come before
 * UpdateTimer or Lock, since Donation is null until then.
 */
using Tarrowind.Clans.ResourceShare;

namespace Tarrowind.Clans.Screens.Sharing;

/// <summary>
/// A gift: its donor, what it is, and when it expires. The list positions the row; animations move <see cref="Face"/> in it.
/// </summary>
public sealed class ResourceTakeItem : Widget
{
    public const float RowHeight = 50;

    private const float LockSeconds = 0.2f;

    private readonly ClansContext context;
    private readonly Warehouse warehouse;
    private readonly PredefinedIconView playerIcon;
    private readonly TextLine nicknameText = new(Theme.Heading) { Width = 0, FlexibleWidth = 1, Shrinks = false };
    private readonly TextLine amountText = new(new TextStyle(17, Weight.Black) { Color = Theme.Gain }) { Width = 50 };
    private readonly TextLine timerText = new(Theme.Name with { Color = Theme.FaintInk }) { Width = 60, Align = Align.Right };
    private readonly Tile resourceImage = new(SpriteId.None, Tile.Blue, 34);
    private readonly Picture clock = new(Sprites.Icons.Clock) { Width = 18 };
    private bool isLocked;

    public ResourceTakeItem(ClansContext context, Warehouse warehouse)
    {
        this.context = context;
        this.warehouse = warehouse;
        Height = RowHeight;
        Face = Add(new Row
        {
            Anchor = Anchor.Fill, Spacing = 7, Padding = new Insets(6, 0, 10, 2),
            Children =
            [
                playerIcon = new PredefinedIconView(context.Core.ProfileIcons, 38),
                nicknameText, resourceImage, amountText, clock, timerText,
            ],
        });
    }

    public Row Face { get; }

    public IncomingDonation Donation { get; private set; } = null!;

    /// <remarks>Takes the donor's profile from the cache: the page requests all of them before it shows the gifts.</remarks>
    public void SetData(IncomingDonation donation)
    {
        // Stops a fade begun by Lock. If it ran on after the row was bound to another gift, its
        // callback would mark that gift as locked.
        Face.KillTweens();
        Donation = donation;
        isLocked = false;
        Face.Position = Vector2.Zero;
        Face.Background = Sprites.Kit.Card;
        Face.Alpha = 1;
        var donor = context.State.ProfileCache.GetCachedPlayer(donation.playerId);
        playerIcon.Icon = donor.Icon;
        nicknameText.Text = PlayerName.Of(donor);
        // A resource that the warehouse can't find gets an empty picture, and the row still shows
        // the amount.
        resourceImage.Picture =
            warehouse.GetResourceWithTypeById(donation.resourceType, donation.resourceId)?.icon ?? SpriteId.None;
        amountText.Text = "+" + context.State.Game.AmountToPrettyString(donation.value);
        UpdateTimer();
    }

    public void UpdateTimer()
    {
        // A lifetime of zero or less means no countdown, so clock and text are hidden. A locked
        // row still shows its text, because that then holds the locked message.
        var lifeTime = warehouse.State.Config.incomeDonationForgetTime;
        clock.Active = lifeTime > 0;
        timerText.Active = lifeTime > 0 || isLocked;
        clock.Sprite = isLocked ? Sprites.Icons.Lock : Sprites.Icons.Clock;
        playerIcon.Image.IsGrey = isLocked;
        // Time left is grab time plus lifetime minus now: grabbed at 1000 with a lifetime of 3600,
        // a gift has 3000 left at 1600.
        timerText.Text = isLocked ? Texts.ClansResLocked : DateUtils.BuildHHMMSS(Donation.grabTime + lifeTime - context.Core.Now);
    }

    /// <summary>Shows that the game has no room for the gift.</summary>
    public void Lock()
    {
        // Each half takes 0.1 seconds. The look changes between them, while the row is invisible,
        // so isLocked stays false during the fade-out and a timer update then still draws the
        // countdown.
        Face.Sequence().Then(Face.FadeTo(0, LockSeconds / 2)).Then(() =>
        {
            isLocked = true;
            Face.Background = Sprites.Kit.CardDisabled;
            UpdateTimer();
            Face.FadeTo(1, LockSeconds / 2).InRealTime();
        }).InRealTime();
    }
}
