namespace Tarrowind.GameCore.Ui.Alerts;

/// <summary>Something that the player should know before going on.</summary>
public sealed class NoticeAlert : Alert
{
    public NoticeAlert(SpriteId icon, Phrase title, Phrase message, Phrase button)
    {
        Icon = icon;
        Title = title;
        Message = message;
        BackAnswer = new AlertButton(button, null, ButtonLook.Go);
        Answers = [BackAnswer];
    }
}
