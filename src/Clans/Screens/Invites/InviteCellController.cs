/*
 * Builds the rows of the invitations list: friends who have installed the game, with their reward,
 * and link clicks that haven't led that far. A click on the reward's button makes it busy and
 * calls the owner, which has to answer with RewardTaken or RewardNotTaken, or the button stays
 * busy. RewardTaken marks the item and replaces the button with a note, while RewardNotTaken ends
 * the attempt as failed.
 */
using Tarrowind.Referals;

namespace Tarrowind.Clans.Screens.Invites;

/// <summary>A friend who has installed the game through the player's link.</summary>
public sealed class InviteCellController : Row
{
    public InviteCellController(ClansContext context, IPlayerProfile profile, RewardController reward)
    {
        Background = Sprites.Kit.Card;
        Height = 48;
        Spacing = 8;
        Padding = new Insets(6, 0, 8, 2);
        Children =
        [
            new PredefinedIconView(context.Core.ProfileIcons, 36) { Icon = profile.Icon },
            new TextLine(Theme.Name, PlayerName.Of(profile)) { Width = 0, FlexibleWidth = 1, Shrinks = false },
            reward,
        ];
    }
}

/// <summary>The reward for one invited friend, with a button to take it or a note that it has been taken.</summary>
public sealed class RewardController : Row
{
    private const float FadeSeconds = 0.2f;

    private readonly Button button;
    private readonly Row takenGroup;
    private readonly Particles sparkles = new(Effects.Sparkles) { Position = new Vector2(12) };

    public RewardController(RewardedItem item, double reward, SpritePack currency, Action<RewardController> onClick)
    {
        Item = item;
        Spacing = 4;
        // The button and the note share one place, and the item's state decides which of them is
        // visible at first.
        button = new Button(Texts.ClansInvTake) { Size = new Vector2(80, 32), Active = !item.RewardTaken };
        button.Clicked += () =>
        {
            // Set before the callback, so that an answer given within the call isn't overwritten.
            button.IsBusy = true;
            onClick(this);
        };
        takenGroup = new Row
        {
            Spacing = 3, Active = item.RewardTaken,
            Children =
            [
                new Picture(Sprites.Icons.Tick) { Width = 18 },
                new TextLine(Theme.Name with { Color = Theme.FaintInk, Size = 11 }, Texts.ClansInvTaken),
            ],
        };
        Children =
        [
            new Picture(currency.SmallIcon) { Width = 24, Children = [sparkles] },
            new TextLine(Theme.Heading, RewardText(reward)),
            new Widget { Size = new Vector2(88, 32), Children = [button, takenGroup] },
        ];
    }

    public RewardedItem Item { get; }

    public static string RewardText(double reward) => $"+{Wording.Plain(reward)}";

    public void RewardTaken()
    {
        // The item is marked even if the row is no longer running, when only the effects are
        // skipped. A visible note means that they have already played, so a second call doesn't
        // repeat them.
        Item.Take();
        if (!IsRunning || takenGroup.Active)
            return;

        Stage.Sound.Play(Sounds.Reward);
        sparkles.Play();
        // Active at once but transparent: this stops repeated calls, while the fade waits for
        // EndBusy to call back.
        takenGroup.Active = true;
        takenGroup.Alpha = 0;
        // Covers a call that no click on this button came before, as EndBusy ends the busy state.
        button.IsBusy = true;
        button.IsHitTestVisible = false;
        button.EndBusy(
            succeeded: true, () => takenGroup.FadeTo(1, FadeSeconds).InRealTime(), OnStoppedBehaviour.Hide, pauseTime: 0.5f);
    }

    public void RewardNotTaken() => button.EndBusy(succeeded: false);
}

/// <summary>A click on the player's link that hasn't led to an installation yet.</summary>
public sealed class UncollectedInviteController : Row
{
    /// <param name="timestamp">Unix time.</param>
    /// <param name="zone">The player's time zone.</param>
    public UncollectedInviteController(long timestamp, TimeZoneInfo zone)
    {
        Background = Sprites.Kit.CardDisabled;
        Height = 32;
        Spacing = 8;
        Padding = new Insets(13, 0, 8, 2);
        Align = Align.Left;
        // Unix time counts in UTC, so the date depends on the zone: 23:30 UTC is already 01:30 the
        // next day two hours further east.
        Children =
        [
            new Picture(Sprites.Icons.Clock) { Width = 20 },
            new TextLine(Theme.Text, ValidateHelper.ToMessageDate(timestamp, zone)),
        ];
    }
}
