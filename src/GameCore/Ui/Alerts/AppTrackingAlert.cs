using Tarrowind.GameCore.Features.AppTracking;

namespace Tarrowind.GameCore.Ui.Alerts;

/// <summary>Tells the player beforehand what the system is going to ask, and why.</summary>
public abstract class BaseAppTrackingAlert : Alert
{
    protected BaseAppTrackingAlert()
    {
        (Icon, Title) = (Sprites.Icons.Info, Texts.KrgcUiTrackingTitle);
        Message = Texts.KrgcUiTrackingGameParagraph(Texts.AppName);
        BackAnswer = new Answer(Texts.KrgcUiTrackingNotNow, DelayDecision, ButtonLook.Neutral);
        Answers = [BackAnswer, new Answer(Texts.KrgcUiTrackingAllow, ApproveAuthorizationRequest, ButtonLook.Go)];
    }

    public abstract void ApproveAuthorizationRequest();

    public abstract void DelayDecision();
}

/// <param name="handlerSubject">What both handlers want to know.</param>
public class BaseAppTrackingAlert<T>(T handlerSubject, Block<T>? approveHandler, Block<T>? decisionDelayHandler)
    : BaseAppTrackingAlert
{
    public override void ApproveAuthorizationRequest() => approveHandler.SafeInvoke(handlerSubject);

    public override void DelayDecision() => decisionDelayHandler.SafeInvoke(handlerSubject);
}

/// <summary>For those who await the player's decision.</summary>
public sealed class AppTrackingAsyncAlert(
    AppTrackingAlertQuery handlerSubject,
    Block<AppTrackingAlertQuery>? approveHandler,
    Block<AppTrackingAlertQuery>? decisionDelayHandler)
    : BaseAppTrackingAlert<AppTrackingAlertQuery>(handlerSubject, approveHandler, decisionDelayHandler);
