namespace Tarrowind.GameCore.Ui.Alerts;

/// <summary>Before the first game the player agrees to the terms.</summary>
public sealed class GDPRAlert : Alert
{
    /// <param name="signInPostback">Signs him up, and tells whether that has worked. If not he can try again.</param>
    public GDPRAlert(Block<Block, FailBlock>? signInPostback)
    {
        (Icon, Title, Message) = (Sprites.Icons.Scroll, Texts.KrgcUiGdprTitle, Texts.KrgcUiGdprMessage);
        Content = view => CreateButtons(view, signInPostback);
    }

    private static Column CreateButtons(AlertView view, Block<Block, FailBlock>? signInPostback)
    {
        Button signUp = null!;
        signUp = new Button(Texts.KrgcUiGdprSignUp, () =>
        {
            signUp.IsBusy = true;
            signInPostback.SafeInvoke(() => view.Close(), (_, _) => Fail());
        });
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
                        Document(Texts.KrgcUiGdprTerms, static defaults => defaults.TermsUrl),
                        Document(Texts.KrgcUiGdprPrivacy, static defaults => defaults.PrivacyUrl),
                    ],
                },
                signUp,
            ],
        };

        void Fail()
        {
            signUp.IsBusy = false;
            KRGC.Features.Notifications().ShowNotification(new Notification(NotificationType.Warning, Texts.KrgcGdprSignUpError));
        }

        Button Document(Phrase name, Func<CoreDefaultsFeature, string> address) =>
            new(name, () => view.Stage.Platform.Links.Open(address(KRGC.Features.CoreDefaults())))
            {
                Look = ButtonLook.Neutral, Height = Theme.SmallButton,
            };
    }
}
