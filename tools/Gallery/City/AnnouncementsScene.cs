/*
 * Shows the locked announcement first and then each configured one unlocked, with the town set to
 * the wave after the one just won. Closing the last must leave neither a screen nor an
 * announcement in town.
 */
namespace Tarrowind.Gallery.City;

/// <summary>Every announcement of something new, and one that is still locked.</summary>
public sealed class AnnouncementsScene : TownScene
{
    public AnnouncementsScene() : base(wave: 4)
    {
        Step("what is still ahead", () => Click(City.Announcement));
        foreach (var wave in Player.Config.data.announcements)
            Step($"win wave {wave}", () =>
            {
                ArriveBefore(wave + 1);
                Screens.ShowAnnouncementScreen(isLocked: false, null);
            });
        Step("great", () => Click(Texts.AnnounceClose));
        Check("nothing is left to announce", () => Screens.Current == null && !City.Announcement.Active);
    }
}
