/*
 * Builds the yes/no alerts for removing a member, leaving a clan and deleting one. It only creates
 * them: the caller has to show the result, for example with ClansContext.Ask, and supplies the
 * actual work as onAccept. The two alerts about the player's own clan pass their question through
 * WithNext, which adds a sentence when another clan is waiting.
 */
using Tarrowind.GameCore.Ui.Alerts;

namespace Tarrowind.Clans.Screens.Window;

/// <summary>Asks for confirmation before a player loses their clan.</summary>
public static class AlertsBuilder
{
    public static Alert CreateKickUserAlert(Phrase userName, Block? onAccept, Block? onCancel = null) => new YesNoAlert(
        AlertType.Negative, Texts.ClansAlertKickUserT, Texts.ClansAlertKickUserD(userName), Texts.ClansAlertKickUserAct,
        Texts.Cancel, onAccept, onCancel);

    /// <param name="clan">The player's clan.</param>
    /// <param name="next">The clan that they want to join instead, if any.</param>
    public static Alert CreateLeaveClanAlert(Clan clan, Clan? next, Block? onAccept, Block? onCancel = null) => new YesNoAlert(
        AlertType.Negative, Texts.ClansAlertExitClanT, WithNext(Texts.ClansAlertExitClanD(clan.Title), next),
        Texts.ClansAlertExitClanAct, Texts.Cancel, onAccept, onCancel);

    /// <inheritdoc cref="CreateLeaveClanAlert"/>
    public static Alert CreateDestroyClanAlert(Clan clan, Clan? next, Block? onAccept, Block? onCancel = null) => new YesNoAlert(
        AlertType.Destructive, Texts.ClansAlertDesClanT, WithNext(Texts.ClansAlertDesClanD(clan.Title), next),
        Texts.ClansAlertDesClanAct, Texts.Cancel, onAccept, onCancel);

    /// <summary>
    /// With no next clan the question stays as it is. Otherwise a second sentence follows after a
    /// space, worded differently for a public clan than for one that isn't.
    /// </summary>
    private static Phrase WithNext(Phrase question, Clan? next) =>
        next == null ? question : Phrase.Words("{0} {1}", question,
            next.IsPublic ? Texts.ClansAlertNextClan(next.Title) : Texts.ClansAlertNextRequest(next.Title));
}
