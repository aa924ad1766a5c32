namespace Tarrowind.GameCore.Services.Notifications;

/// <summary>
/// Whether the game may notify the player. A desktop asks for no permission, so a switch in the game's settings stands in for
/// the system's. The switch belongs to the machine, not to the save.
/// </summary>
public sealed class NotificationAuthorizationService(Preferences preferences)
{
    private const string AuthorizedKey = "authrzd", SwitchKey = "notifications_allowed";

    public event Block<bool>? OnAuthorizationChanged;

    public bool IsAuthorized
    {
        get => preferences.Int(SwitchKey) != 0;
        set
        {
            if (value == IsAuthorized)
                return;
            preferences.Set(SwitchKey, value ? 1 : 0);
            OnAuthorizationChanged.SafeInvoke(value);
        }
    }

    /// <summary>Whether notifications were allowed when the save was written.</summary>
    public bool PreviouslyAuthorized { get; private set; }

    /// <param name="openPlatformSettings">Whether the player asked for notifications, which undoes an earlier refusal.</param>
    /// <returns>Whether notifications are now allowed.</returns>
    public bool RequestAuthorization(bool openPlatformSettings) => IsAuthorized |= openPlatformSettings;

    public void FromJson(JSONNode? node) => PreviouslyAuthorized = (node?[AuthorizedKey]).GetBoolOrDefault(IsAuthorized);

    public JSONNode ToJson() => JSONNode.Of((AuthorizedKey, IsAuthorized));
}
