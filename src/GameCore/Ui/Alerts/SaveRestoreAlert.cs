/*
 * Offers a restore and guards the refusal with a second question. The two alerts point at each
 * other through their buttons' next alert, so the view swaps pages in place and the player can go
 * back and forth. A callback runs only on restoring or on confirming the fresh start.
 */
namespace Tarrowind.GameCore.Ui.Alerts;

/// <summary>Offers to restore progress that this machine lacks. Asks again before the player starts over.</summary>
public sealed class SaveRestoreAlert : Alert
{
    public SaveRestoreAlert(Block? onAccept, Block? onCancel)
    {
        Icon = Sprites.Icons.Cloud;
        Title = Texts.KrgcUiSaverestoreTitle;
        Message = Texts.KrgcUiSaverestoreMessage;
        Answers =
        [
            new AlertButton(Texts.KrgcUiSaverestoreNo, null, ButtonLook.Neutral) { Next = new StartOverAlert(this, onCancel) },
            new AlertButton(Texts.KrgcUiSaverestoreRestore, onAccept, ButtonLook.Go),
        ];
    }

    /// <summary>
    /// Receives the question while its constructor is still running, so it may only keep the
    /// reference and must not read the answers.
    /// </summary>
    private sealed class StartOverAlert : Alert
    {
        public StartOverAlert(SaveRestoreAlert question, Block? startOver)
        {
            Title = Texts.KrgcUiSaverestoreTitle;
            Message = Texts.KrgcUiSaverestoreConfirm;
            BackAnswer = new AlertButton(Texts.Cancel, null, ButtonLook.Go) { Next = question };
            Answers = [BackAnswer, new AlertButton(Texts.KrgcUiSaverestoreStartOver, startOver, ButtonLook.Danger)];
        }
    }
}
