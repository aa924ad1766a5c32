namespace Tarrowind.GameCore.Ui.Alerts;

/// <summary>Something failed. Without <c>onAccept</c> the player can do nothing about it, and there is no way on.</summary>
public sealed class ErrorAlert : Alert
{
    /// <param name="code">Shown to the player unless it is 0, so that they can quote it to the support.</param>
    public ErrorAlert(Phrase title, Phrase desc, Phrase button, Block? onAccept, long code)
    {
        Icon = Sprites.Icons.Cross;
        Title = title;
        Message = code == 0 ? desc : Phrase.Words("{0}\n\n(Error: {1})", desc, code);
        if (onAccept != null)
            Answers = [new AlertButton(button, onAccept, ButtonLook.Go)];
    }

    /// <summary>The game does not start. The button tries again.</summary>
    /// <param name="advice">Why, if that is known.</param>
    public static ErrorAlert AtStart(Block retry, Phrase? advice = null, long code = 0) =>
        new(Texts.KrgcInitErrorTitle, advice ?? Texts.KrgcInitErrorDesc, Texts.KrgcInitErrorBtn, retry, code);
}
