/*
 * Builds the alert shared by player and clan badges, which differ here just in their icon. The
 * newAward flag switches title, button text and animation together, so one alert serves both for a
 * fresh award and for looking up a badge.
 */
using Tarrowind.GameCore.Ui.Alerts;

namespace Tarrowind.Clans.Screens.Alerts;

/// <summary>Shows a large badge, and what it is awarded for.</summary>
public abstract class BadgeAlert : Alert
{
    protected BadgeAlert(SpriteId icon, LoadableSprite? badgeIcon, Phrase description, bool newAward)
    {
        Icon = icon;
        Title = newAward ? Texts.ClansPlayerBadgesNewReward : Texts.ClansBadgesAboutTitle;
        // A factory, so each call builds a new Award widget.
        Content = _ => new Award(badgeIcon, description, newAward);
        // Also the sole entry in Answers.
        BackAnswer = new AlertButton(newAward ? Texts.ClansBadgesNewBadgeButton : Texts.Understandably, null, ButtonLook.Go);
        Answers = [BackAnswer];
    }

    public override AlertKinds Kind => AlertKinds.Default | AlertKinds.Badge;
}

public sealed class PlayerBadgeAlert(LoadableSprite? badgeIcon, Phrase description, bool newAward)
    : BadgeAlert(Sprites.Clans.Icons.Person, badgeIcon, description, newAward);

public sealed class ClanBadgeAlert(LoadableSprite? badgeIcon, Phrase description, bool newAward)
    : BadgeAlert(Sprites.Icons.ShieldPeople, badgeIcon, description, newAward);
