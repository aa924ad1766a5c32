/*
 * Shows one applicant and sends the moderator's answer to the server. Answer locks both buttons
 * while the request runs, then either unlocks them after a failure or reports to the owner and
 * leads into ShowResult. The reply, not the button pressed, decides which result is shown, because
 * someone else may have settled the request first. Profile and times are read once, in the
 * constructor, so a row doesn't refresh itself.
 */
namespace Tarrowind.Clans.Screens.ClanPage;

/// <summary>An applicant, with buttons to accept or decline them. After the answer, the row stays and shows the result.</summary>
public sealed class JoinRequestCell : Row
{
    /// <summary>Pause before the button's tick, so that the result appears a second after the answer.</summary>
    private const float TickDelaySeconds = 0.28f;

    private const float FadeSeconds = 0.4f;

    private readonly ClansContext context;
    private readonly ClanUser user;
    /// <summary>
    /// Called once the server has settled the request, even if the outcome isn't what the moderator
    /// chose. It isn't called after a failure or when the row is gone.
    /// </summary>
    private readonly Action answered;
    private readonly Button acceptButton, declineButton;
    private readonly Row buttonsGroup;

    public JoinRequestCell(ClansContext context, ClanUser user, int requestNumber, Action answered)
    {
        this.context = context;
        this.user = user;
        this.answered = answered;
        var profile = context.State.ProfileCache.GetCachedPlayer(user.Id);
        var away = context.Core.Now - user.OnlineDate;
        // Both buttons share this size, and their group reserves 76 * 2 + 5 = 157 in width, the 5
        // being the gap between them.
        var size = new Vector2(76, Theme.SmallButton);
        declineButton = new Button(Texts.ClansReqDecline, () => Answer(isAccepted: false).Forget())
        {
            Look = ButtonLook.Danger, Size = size,
        };
        acceptButton = new Button(Texts.ClansReqAccept, () => Answer(isAccepted: true).Forget()) { Size = size };

        Background = Sprites.Kit.Card;
        Height = 58;
        Padding = new Insets(5, 0, 9, 2);
        Spacing = 5;
        Children =
        [
            new Label($"{requestNumber}")
            {
                Style = Theme.Name with { Color = Theme.FaintInk }, Width = 18, Align = Align.Center,
            },
            new Clickable(() => context.Open.ShowPlayerInfo(user.Id, user))
            {
                Sound = Sounds.Tap, Children = [new PredefinedIconView(context.Core.ProfileIcons, 44) { Icon = profile.Icon }],
            },
            new Column
            {
                FlexibleWidth = 1, Align = Align.Left, Spacing = 1,
                Children =
                [
                    new Label(PlayerName.Of(profile)) { Style = Theme.Name, MaxLines = 1, MinWidth = 0 },
                    new Row
                    {
                        Spacing = 4,
                        Children =
                        [
                            new Picture(context.Settings.scoreIconPack.SmallIcon) { Width = 14 },
                            new TextLine(Theme.Name with { Size = 11 }, Wording.Plain(user.Score)),
                            new TextLine(Theme.Name with { Size = 9.5f, Color = Theme.Gain }, Wording.WeeklyScore(profile, away)),
                        ],
                    },
                    new TextLine(Theme.Note, Wording.Online(away))
                    {
                        Color = Wording.IsOnline(away) ? Theme.Gain : Theme.FaintInk,
                    },
                ],
            },
            buttonsGroup = new Row { MinWidth = size.X * 2 + 5, Spacing = 5, Children = [declineButton, acceptButton] },
        ];
    }

    private async Task Answer(bool isAccepted)
    {
        var (pressed, other) = isAccepted ? (acceptButton, declineButton) : (declineButton, acceptButton);
        // The spinner on one button and the lock on the other keep a second, conflicting answer
        // from being given while this one is under way.
        pressed.IsBusy = true;
        other.Interactable = false;
        var reply = await context.Core.AnswerApplicant(user.Id, isAccepted);
        // When the row is gone, a failure is still passed to Failed, but without a banner text.
        var banner = IsGone ? default : isAccepted ? Texts.ClansNotifErrorAcceptPlayer : FailureCodes.DeclineBanner(reply.Code);
        if (context.Failed("OnRequestFailed", reply, banner))
        {
            // The other button is unlocked only in the callback, once the pressed one has finished
            // showing the failure. The moderator can then answer again.
            pressed.EndBusy(succeeded: false, () => other.Interactable = true);
        }
        else if (!IsGone)
        {
            // The reply's value says whether the applicant was accepted in the end. Pressing
            // decline and getting true means that another moderator has already let them in.
            var isAsMeant = reply.Value == isAccepted;
            // Another moderator was faster, or the applicant has withdrawn.
            if (!isAsMeant)
                context.Warn(Texts.ClansNotifErrorRoleChanged);
            // Accepted is shown whenever the reply is true, even after a decline. Declined needs
            // both a decline and a false reply. An accept answered with false gets no text, only
            // the cross, since the applicant may have withdrawn rather than been declined.
            Phrase result = reply.Value ? Texts.ClansReqAccepted : isAsMeant ? Texts.ClansReqDeclined : default;
            // The buttons stay in place until the fade, so taps are blocked here to keep a settled
            // request from being answered again.
            buttonsGroup.IsHitTestVisible = false;
            // Comes before the animation, so the owner can update without waiting for the tick and
            // the fade.
            answered();
            pressed.EndBusy(
                isAsMeant, () => ShowResult(isAccepted: reply.Value, result), OnStoppedBehaviour.ShowIndicator, TickDelaySeconds);
        }
    }

    private void ShowResult(bool isAccepted, Phrase result)
    {
        // Floats over the right end of the row, so it takes no space in the layout and can fade in
        // where the buttons fade out.
        var completeGroup = Add(new Row
        {
            Floating = true, Anchor = Anchor.Right, Position = new Vector2(-14, 1), Alpha = 0, Spacing = 4,
            Children =
            [
                new Picture(isAccepted ? Sprites.Icons.Tick : Sprites.Icons.Cross) { Width = 22 },
                new Label(result) { Style = Theme.Name, Color = isAccepted ? Theme.Gain : Theme.Fault },
            ],
        });
        // The buttons are made transparent but not removed, so their group keeps its width and the
        // applicant's details don't shift.
        buttonsGroup.FadeTo(0, FadeSeconds).InRealTime();
        completeGroup.FadeTo(1, FadeSeconds).InRealTime();
    }
}
