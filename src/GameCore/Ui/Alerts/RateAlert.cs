/*
 * Asks for a star rating, or invites an unhappy player to write to support. Both alerts put their
 * main control into the content and close the view from it, while the button for later doubles as
 * the back answer. The view accepts one answer, so a rating and a postponement can't both be
 * reported.
 */
namespace Tarrowind.GameCore.Ui.Alerts;

/// <summary>Asks the player to rate the game.</summary>
public sealed class RateAlert : Alert
{
    private const int StarsCount = 5;

    /// <param name="onAppRated">Called with the number of stars.</param>
    public RateAlert(Block<int>? onAppRated, Block? onRatePostponed)
    {
        Icon = Sprites.Icons.Heart;
        Title = Texts.KrgcUiRateTitle;
        Message = Texts.KrgcUiRateMessage;
        BackAnswer = new AlertButton(Texts.KrgcUiRateLater, onRatePostponed, ButtonLook.Neutral);
        Answers = [BackAnswer];
        // Read once when the alert is created, so a change while it waits in the queue has no
        // effect.
        var lit = KRGC.Features.Rate().DefaultStars;
        // The callback goes through the view's closing, so a second tap while the frame slides out
        // is dropped.
        Content = view => new Stars(StarsCount)
        {
            Lit = lit, Chosen = stars => view.Close(() => onAppRated.SafeInvoke(stars)),
        };
    }
}

/// <summary>Asks a player who gave few stars to write to support.</summary>
public sealed class BadRateAlert : Alert
{
    public BadRateAlert()
    {
        Icon = Sprites.Icons.Mail;
        Title = Texts.KrgcUiBadrateTitle;
        Message = Texts.KrgcUiBadrateMessage;
        BackAnswer = new AlertButton(Texts.KrgcLater, null, ButtonLook.Neutral);
        Answers = [BackAnswer];
        var defaults = KRGC.Features.CoreDefaults();
        Content = view => new Button(Texts.KrgcUiBadrateWrite, () =>
        {
            // The player and version are read at the tap. Without a game adapter the version is
            // sent as empty text.
            view.Stage.Platform.SendMailByUrl(
                defaults.PlayerId, defaults.GameAdapter?.ConfigVersion ?? "", defaults.SupportMail, defaults.SupportMailSubject);
            view.Close();
        });
    }
}
