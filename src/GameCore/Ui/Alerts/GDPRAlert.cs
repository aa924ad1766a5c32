namespace Tarrowind.GameCore.Ui.Alerts;

/// <summary>Before the first game the player agrees to the terms.</summary>
public sealed class GDPRAlert : Alert
{
    private readonly CoreDefaultsFeature defaults = KRGC.Features.CoreDefaults();
    private readonly NotificationsFeature banners = KRGC.Features.Notifications();

    /// <param name="signInPostback">Signs them up, and tells whether that has worked. If not they can try again.</param>
    public GDPRAlert(Block<Block, FailBlock>? signInPostback)
    {
        (Icon, Title, Message) = (Sprites.Icons.Scroll, Texts.KrgcUiGdprTitle, Texts.KrgcUiGdprMessage);
        Content = view => CreateButtons(view, signInPostback);
    }

    private Column CreateButtons(AlertView view, Block<Block, FailBlock>? signInPostback)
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
                        Document(Texts.KrgcUiGdprTerms, defaults.TermsUrl),
                        Document(Texts.KrgcUiGdprPrivacy, defaults.PrivacyUrl),
                    ],
                },
                signUp,
            ],
        };

        void Fail()
        {
            signUp.IsBusy = false;
            banners.ShowNotification(new Notification(NotificationType.Warning, Texts.KrgcGdprSignUpError));
        }

        Button Document(Phrase name, string address) =>
            new(name, () => view.Stage.Platform.Links.Open(address))
            {
                Look = ButtonLook.Neutral, Height = Theme.SmallButton,
            };
    }
}
