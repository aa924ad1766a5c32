namespace Tarrowind.GameCore.Ui.Settings;

/// <summary>
/// Stands in for the account settings of a game service. While it is off no spare copy of the save is kept, also in later runs.
/// </summary>
public sealed class SignInDevModeController : Row
{
    private readonly SaveFeature saveFeature;
    private readonly Switch signedIn = new();

    public SignInDevModeController(SaveFeature saveFeature)
    {
        this.saveFeature = saveFeature;
        Background = Sprites.Kit.Card;
        Spacing = Theme.Gap;
        Padding = new Borders(12, 0, 8, 3);
        Children = [new Label(Texts.KrgcUiDevmodeSignedIn) { Style = Theme.Name }, signedIn];
        signedIn.Changed += isOn => Switch(isOn).Forget();
    }

    protected override void OnCreated() => ShowState();

    private async Task Switch(bool isOn)
    {
        if (isOn)
        {
            signedIn.Interactable = false;
            await saveFeature.RestoreCloudConnection();
            ShowState();
        }
        else
        {
            PlayServiceFeature.SignOut(Stage.Platform);
            saveFeature.CheckCloudConnection();
        }
    }

    private void ShowState()
    {
        if (IsGone)
            return;
        signedIn.Interactable = true;
        signedIn.SetQuietly(Stage.Platform.SignIn.IsSignedIn);
    }
}
