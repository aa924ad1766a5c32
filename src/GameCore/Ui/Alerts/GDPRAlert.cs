/*
 * Asks for consent with two document links and a sign-up button, and stays open until signing up
 * succeeds. It sets neither answers nor a back answer, so the back key does nothing and only the
 * button's handler closes it. The view passes itself to the content factory when it builds its
 * frame, which gives the handler the view to close.
 */
namespace Tarrowind.GameCore.Ui.Alerts;

/// <summary>Asks the player to agree to the terms before the game starts.</summary>
public sealed class GDPRAlert : Alert
{
    private readonly CoreDefaultsFeature defaults = KRGC.Features.CoreDefaults();
    private readonly NotificationsFeature banners = KRGC.Features.Notifications();

    /// <param name="signInPostback">Signs the player up. If that fails, they can try again.</param>
    public GDPRAlert(Func<Task<Reply<Null>>> signInPostback, Block? onSignedUp)
    {
        Icon = Sprites.Icons.Scroll;
        Title = Texts.KrgcUiGdprTitle;
        Message = Texts.KrgcUiGdprMessage;
        Content = view => CreateButtons(view, signInPostback, onSignedUp);
    }

    private Column CreateButtons(AlertView view, Func<Task<Reply<Null>>> signInPostback, Block? onSignedUp)
    {
        // The click handler reaches this variable through the local function, so it must hold
        // something before the lambda is created. The real button replaces the null before a click
        // can occur.
        Button signUp = null!;
        signUp = new Button(Texts.KrgcUiGdprSignUp, () => SignUp().Forget());
        return new Column
        {
            Spacing = Theme.WideGap,
            Children =
            [
                new Row
                {
                    Spacing = Theme.Gap,
                    Children =
                    [
                        Document(Texts.KrgcUiGdprTerms, defaults.TermsUrl),
                        Document(Texts.KrgcUiGdprPrivacy, defaults.PrivacyUrl),
                    ],
                },
                signUp,
            ],
        };

        async Task SignUp()
        {
            // Set before the await to cover the whole call, and cleared only on failure, because
            // after a success the view slides out with the button.
            signUp.IsBusy = true;
            if ((await signInPostback()).Succeeded)
            {
                view.Close(onSignedUp);
                return;
            }

            signUp.IsBusy = false;
            // Another alert would have to wait until this one closes, whereas the banner doesn't
            // go through that queue.
            banners.ShowNotification(new Notification(NotificationType.Warning, Texts.KrgcGdprSignUpError));
        }

        Button Document(Phrase name, string address) =>
            new(name, () => view.Stage.Platform.Links.Open(address))
            {
                Look = ButtonLook.Neutral, Height = Theme.SmallButton,
            };
    }
}
