namespace Tarrowind.GameCore.Ui.Alerts;

public enum AlertType
{
    Positive = 0,
    Negative = 1,
    Destructive = 2,
    UserBuyBadge = 3,
}

/// <summary>A question with two answers. The back key cancels.</summary>
public sealed class YesNoAlert : Alert
{
    public YesNoAlert(AlertType type, Phrase header, Phrase message, Phrase actionButtonText, Phrase cancelButtonText,
        Block? onActionCallback, Block? onCancelCallback)
    {
        Title = header;
        Message = message;
        var isLoss = type is AlertType.Negative or AlertType.Destructive;
        BackAnswer = new AlertButton(cancelButtonText, onCancelCallback, isLoss ? ButtonLook.Go : ButtonLook.Neutral);
        Answers = [BackAnswer, new AlertButton(actionButtonText, onActionCallback, type switch
        {
            AlertType.Positive => ButtonLook.Go,
            AlertType.UserBuyBadge => ButtonLook.BuyWithCrystals,
            _ => ButtonLook.Danger,
        })];
    }
}
