using Tarrowind.Content;
using Tarrowind.Engine.Text;
using Tarrowind.GameCore.Ui.Kit;

namespace Tarrowind.GameCore.Ui.Alerts;

/// <summary>Progress was found that this machine lacks. Who wants to start over is asked once more.</summary>
public sealed class SaveRestoreAlert : Alert
{
    public SaveRestoreAlert(Block? onAccept, Block? onCancel)
    {
        (Title, Message) = (Texts.KrgcUiSaverestoreTitle, Texts.KrgcUiSaverestoreMessage);
        Answers =
        [
            new Answer(Texts.KrgcUiSaverestoreNo, StartOver, ButtonLook.Neutral),
            new Answer(Texts.KrgcUiSaverestoreRestore, onAccept, ButtonLook.Go),
        ];

        void StartOver() => KRGC.Features.Alerts().AddAlert(new YesNoAlert(AlertType.Destructive,
            Texts.KrgcUiSaverestoreTitle, Texts.KrgcUiSaverestoreConfirm, Texts.KrgcUiSaverestoreStartOver, Texts.Cancel,
            onCancel, () => KRGC.Features.Alerts().AddAlert(this)));
    }
}

/// <summary>There is progress on this machine and other progress in the cloud. The player keeps one of them.</summary>
public sealed class SaveSelectAlert : Alert
{
    private const long Minute = 60, Hour = 60 * Minute, Day = 24 * Hour;

    /// <param name="localSaveTime">Seconds lived with it, as for the cloud.</param>
    public SaveSelectAlert(long localSaveTime, long cloudSaveTime, Block? onLocalSelected, Block? onCloudSelected)
    {
        Title = Texts.KrgcUiSaveselectTitle;
        Message = Phrase.Words("{0}\n{1}: {2}\n{3}: {4}", Texts.KrgcUiSaveselectTime,
            Texts.KrgcUiSaveselectDevice, TimeOf(localSaveTime), Texts.KrgcUiSaveselectCloud, TimeOf(cloudSaveTime));
        Answers =
        [
            new Answer(Texts.KrgcUiSaveselectDevice, onLocalSelected, ButtonLook.Neutral),
            new Answer(Texts.KrgcUiSaveselectCloud, onCloudSelected, ButtonLook.Neutral),
        ];
    }

    private static Phrase TimeOf(long seconds) => Texts.KrgcDhmFormat(seconds / Day, seconds % Day / Hour, seconds % Hour / Minute);
}
