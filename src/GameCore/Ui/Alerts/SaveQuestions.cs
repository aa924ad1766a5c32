/*
 * Turns decisions about saves into alerts and their buttons into task results. Questions go
 * through the alerts feature, so a task stays pending while its alert waits behind others, and the
 * code after an await resumes outside the click. Messages that need no answer return at once, as a
 * queued alert or a banner.
 */
namespace Tarrowind.GameCore.Ui.Alerts;

/// <summary>Asks the player, with alerts, what <see cref="SaveFeature"/> can't decide.</summary>
/// <param name="date">The machine's clock, to say how long ago the save in the cloud was written.</param>
public sealed class SaveQuestions(
    AlertsFeature alerts, NotificationsFeature banners, SaveFeatureConfig config, TimeProvider date) : ISaveQuestions
{
    /// <summary>
    /// A local save without meta information counts as 0 seconds. A null copy is one that couldn't
    /// be read: its time is still shown, but without progress lines.
    /// </summary>
    public Task<SaveSelectionType> ChooseSave(Save local, Save? copy, long copyTime) => alerts.Ask<SaveSelectionType>(answer =>
        new SaveSelectAlert(
            new(local.SaveMetaInfoOrFallback?.SaveTime ?? 0, config.Describe(local)),
            new(copyTime, copy == null ? [] : config.Describe(copy)),
            () => answer(SaveSelectionType.UserSelectedLocal), () => answer(SaveSelectionType.UserSelectedService))
        {
            Notes = NotesOn(local, copy),
        });

    public Task<bool> WantsToRestore() =>
        alerts.Ask<bool>(static answer => new SaveRestoreAlert(() => answer(true), () => answer(false)));

    public Task<bool> WantsToTryAgain() => alerts.Ask<bool>(static answer => new YesNoAlert(AlertType.Positive,
        Texts.KrgcUiSaveunreadTitle, Texts.KrgcUiSaveunreadMessage, Texts.KrgcUiRepeat, Texts.KrgcUiSaveselectContinue,
        () => answer(true), () => answer(false)));

    /// <summary>
    /// Only agreeing completes the task, since the other button quits the game. Code after the
    /// await may therefore take consent for granted.
    /// </summary>
    public Task AgreesToLoseOtherAccount() => alerts.Ask<bool>(static answer => new YesNoAlert(AlertType.Destructive,
        Texts.KrgcWrongAccountAlertHeader, Texts.KrgcWrongAccountAlertMessage,
        Texts.KrgcWrongAccountAlertAction, Texts.KrgcWrongAccountAlertClose, () => answer(true), KRGC.Quit));

    public void TellOfDamage(bool hasOlderSave) => alerts.AddAlert(new NoticeAlert(
        Sprites.Icons.Cross, Texts.KrgcUiSavedamagedTitle,
        hasOlderSave ? Texts.KrgcUiSavedamagedOlder : Texts.KrgcUiSavedamagedNone, Texts.KrgcUiOk));

    public void TellThatSavingFails() =>
        banners.ShowNotification(new Notification(NotificationType.Warning, Texts.KrgcUiSavefailedMessage));

    /// <summary>
    /// Yields the damage note first, then either the note on an unread copy or its origin. The
    /// origin needs both a place and a positive time, otherwise neither of its two lines appears.
    /// </summary>
    private IEnumerable<Phrase> NotesOn(Save local, Save? copy)
    {
        if (local.IsStandIn)
            yield return Texts.KrgcUiSaveselectDamaged;
        if (copy == null)
            yield return Texts.KrgcUiSaveselectUnread;
        else if (copy.ServiceMetaInfo is { Place.Length: > 0, Written: > 0 and var written } note)
        {
            // The age is now minus the time of writing, in Unix seconds: written at 1000 and read
            // at 4600 gives 3600. If this machine's clock is behind, the age is 0 instead of
            // negative.
            yield return Texts.KrgcUiSaveselectOrigin(
                SaveSelectAlert.TextOf(Math.Max(0, date.GetUtcNow().ToUnixTimeSeconds() - written)));
            yield return note.Place;
        }
    }
}
