namespace Tarrowind.GameCore.Ui.Alerts;

/// <summary>Explains what the system is about to ask, and why.</summary>
public sealed class AppTrackingAsyncAlert : Alert
{
    /// <param name="decided">Called with true if the system may ask now.</param>
    public AppTrackingAsyncAlert(Block<bool> decided)
    {
        Icon = Sprites.Icons.Info;
        Title = Texts.KrgcUiTrackingTitle;
        Message = Texts.KrgcUiTrackingGameParagraph(Texts.AppName);
        BackAnswer = new AlertButton(Texts.KrgcUiTrackingNotNow, () => decided(false), ButtonLook.Neutral);
        Answers = [BackAnswer, new AlertButton(Texts.KrgcUiTrackingAllow, () => decided(true), ButtonLook.Go)];
    }
}
