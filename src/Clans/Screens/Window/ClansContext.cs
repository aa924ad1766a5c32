using Tarrowind.Clans.Chat.Actions;
using Tarrowind.Clans.Chat.Input;
using Tarrowind.Clans.Screens.Menus;
using Tarrowind.GameCore.Features.CoreDefaults;
using Tarrowind.GameCore.Features.DropItemSystem;
using Tarrowind.GameCore.Ui.Alerts;
using Tarrowind.GameCore.Ui.Notifications;
using Tarrowind.GameCore.Ui.Settings;

namespace Tarrowind.Clans.Screens.Window;

/// <summary>What all clan screens share. Each page stack has its own copy, which opens pages on that stack.</summary>
public sealed record ClansContext(ClanCore Core, AlertsFeature Alerts, NotificationsFeature Notifications)
{
    private const string LogTag = "Clans";

    public required CoreDefaultsFeature Defaults { get; init; }

    /// <summary>The device's country code, in lower case.</summary>
    public required string Locale { get; init; }

    public DropItemSystem? DropItems { get; init; }

    public IOtherGames? OtherGames { get; init; }

    /// <summary>Creates the game's own section of the landing page.</summary>
    public Func<Landing.GameSection>? GameSection { get; init; }

    /// <summary>Creates the provider of the game's own buttons in the clan chat.</summary>
    public Func<ClansContext, IFeedCustomActionProvider>? FeedCustomActionController { get; init; }

    /// <summary>Opens a page on the stack that this context belongs to.</summary>
    public Action<Fragment> ShowPage { get; init; } =
        static page => throw new InvalidOperationException($"There is no stack of pages for {page}.");

    /// <summary>Shows context menus over the panel that this context belongs to, and over its pages.</summary>
    public ContextController Menus
    {
        get => field ?? throw new InvalidOperationException("There is no panel to show a menu on.");
        init;
    }

    /// <summary>The player's unsent messages, by clan id, or "world" for the global chat.</summary>
    public Dictionary<string, Draft> Drafts { get; } = [];

    public ClanOpeners Open => new(this);

    public IState State => Core.State;

    public ClanFullSettings Settings => Core.Settings;

    public ClansConfiguration Configuration => Core.Configuration;

    public void Ask(Alert alert) => Alerts.AddAlert(alert);

    public void Warn(Phrase message) => Notifications.ShowNotification(new Notification(NotificationType.Warning, message));

    public void ShowSuccess(Phrase message) =>
        Notifications.ShowNotification(new Notification(NotificationType.Positive, message));

    public void Inform(Phrase message) => Notifications.ShowNotification(new Notification(NotificationType.Information, message));

    /// <summary>Buys if the player can pay. Otherwise, warns that they have too few crystals.</summary>
    public void IfAffordable(PDouble price, Action buy)
    {
        Check().Forget();

        async Task Check()
        {
            if ((await State.Game.PrepareForSpendHardCurrency(price)).Succeeded)
                buy();
            else
                Warn(Texts.ClansFormNoCrystals);
        }
    }

    /// <summary>Whether the reply is a failure. If so, logs it, and warns the player unless the banner is empty.</summary>
    public bool Failed<T>(string operation, Reply<T> reply, Phrase banner = default)
    {
        if (reply.Succeeded)
            return false;
        Logger.Warning(LogTag, $"{operation}: {reply.Code}; {reply.Message}");
        if (!banner.IsEmpty)
            Warn(reply.Failure?.Advice ?? (reply.Code == FailureCodes.NoRight ? Texts.ClansNotifErrorNoRight : banner));
        return true;
    }
}
