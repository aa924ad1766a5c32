/*
 * Offers two tools as buttons, each an async function that returns whether it did anything. Use
 * awaits the function and turns its answer into a banner.
 */
namespace Tarrowind.GameCore.Ui.Settings;

/// <summary>Puts the saves into states that are hard to reach otherwise.</summary>
public sealed class SaveDevModeController : Row
{
    private readonly NotificationsFeature banners;

    public SaveDevModeController(SaveFeature saves, NotificationsFeature banners)
    {
        this.banners = banners;
        Background = Sprites.Kit.Card;
        FlexibleWidth = 1;
        Spacing = Theme.Gap;
        Padding = new Insets(8, 5, 8, 8);
        Children =
        [
            Tool(Texts.KrgcUiDevmodeBreakBackup, async () =>
            {
                // Replaces the backup with a save of zero bytes. There is no result to pass on, so
                // the tool reports true once the call has finished.
                await saves.BreakBackupSave(new EncodedSave([]));
                return true;
            }),
            Tool(Texts.KrgcUiDevmodeDeleteCopy, saves.DeleteCloudSave),
        ];
    }

    private Button Tool(Phrase name, Func<Task<bool>> use) => new(name, () => Use(use).Forget())
    {
        Height = 28, FlexibleWidth = 1, Look = ButtonLook.Danger,
    };

    /// <summary>
    /// The banner is chosen only after the tool has finished: true gives the positive one, false
    /// the one that says there was nothing to do.
    /// </summary>
    private async Task Use(Func<Task<bool>> use) => banners.ShowNotification(await use()
        ? new Notification(NotificationType.Positive, Texts.KrgcUiDevmodeDone)
        : new Notification(NotificationType.Information, Texts.KrgcUiDevmodeNothing));
}
