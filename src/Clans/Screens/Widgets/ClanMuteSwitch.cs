/*
 * Sends a flip of the switch to the server, locks the switch meanwhile, and then sets it from the
 * shared state, whatever the answer was.
 */
namespace Tarrowind.Clans.Screens.Widgets;

/// <summary>
/// While on, mutes the notifications from the player's clan. Switches back if the server doesn't accept the change.
/// </summary>
public sealed class ClanMuteSwitch : Widget
{
    private const float RestSeconds = 1;

    private readonly ClansContext context;
    private readonly Switch pushToggle = new() { IsInverse = true };

    public ClanMuteSwitch(ClansContext context)
    {
        this.context = context;
        Add(pushToggle).Changed += isEnabled => SwitchPushes(isEnabled).Forget();
        Refresh();
    }

    /// <summary>
    /// Membership is checked first, so User is only read for a clan member. Anyone else gets false.
    /// </summary>
    public void Refresh() => pushToggle.SetQuietly(context.State.Role.IsClanMember() && context.State.User!.PushesEnabled);

    private async Task SwitchPushes(bool enabled)
    {
        Logger.Log(Name, $"TOGGLE: {enabled}");
        pushToggle.Interactable = false;
        context.Failed("OnPushSwitchFailed", await context.Core.SwitchPushes(enabled));
        // The widget may have been removed during the wait for the server.
        if (IsGone)
            return;

        // Keeps the switch locked for another second, which spaces out the requests.
        this.Later(RestSeconds, () =>
        {
            Refresh();
            pushToggle.Interactable = true;
        }).InRealTime();
    }
}
