namespace Tarrowind.GameCore.Ui.Alerts;

/// <summary>Reports an error. Without <c>onAccept</c> it has no button, and the player can't go on.</summary>
public sealed class ErrorAlert : Alert
{
    /// <param name="code">Shown to the player unless it is 0, so that they can quote it to support.</param>
    public ErrorAlert(Phrase title, Phrase desc, Phrase button, Block? onAccept, long code)
    {
        Icon = Sprites.Icons.Cross;
        Title = title;
        Message = code == 0 ? desc : Phrase.Words("{0}\n\n(Error: {1})", desc, code);
        if (onAccept != null)
            Answers = [new AlertButton(button, onAccept, ButtonLook.Go)];
    }

    /// <summary>Says that the game can't start. The button tries again.</summary>
    /// <param name="advice">A more specific text than the usual one, if there is any.</param>
    public static ErrorAlert AtStart(Block retry, Phrase? advice = null, long code = 0) =>
        new(Texts.KrgcInitErrorTitle, advice ?? Texts.KrgcInitErrorDesc, Texts.KrgcInitErrorBtn, retry, code);
}
