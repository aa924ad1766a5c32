using Tarrowind.Clans.ResourceShare;

namespace Tarrowind.Clans.Chat.Actions;

/// <summary>
/// The resource button below the clan's chat. It opens the waiting gifts. Without any, it opens the page for requests, or is
/// locked until the next request is allowed. If the game adds buttons of its own, it shrinks to an icon.
/// </summary>
public sealed class RequestController : Widget, IUpdate
{
    private readonly ClanChatCommands commands;
    private readonly IFeedCustomActionProvider provider;
    private readonly Warehouse? warehouse;
    private readonly Button fullSize;
    private readonly RoundButton compact;

    private (bool IsCompact, bool HasGifts, long SecondsLeft)? shown;

    public RequestController(ClanChatCommands commands, IFeedCustomActionProvider provider)
    {
        this.commands = commands;
        this.provider = provider;
        warehouse = commands.Context.State.Warehouse;
        Active = warehouse != null;
        Add(fullSize = new Button(default, Open) { Size = new Vector2(150, Theme.SmallButton) });
        Add(compact = new RoundButton(default, Open) { Size = new Vector2(Theme.SmallButton), Active = false });
        AddComponent(new Ticker(() => warehouse!.ValidateIncomingDonations()));
    }

    public void Update()
    {
        var state = warehouse!.State;
        var now = (provider.Buttons.Count > 0, state.HasIncomingDonations,
            Math.Max(0, state.RequestBlockingTime - commands.Context.Core.Now));
        if (now == shown)
            return;

        var (isCompact, hasGifts, secondsLeft) = now;
        var isLocked = !hasGifts && secondsLeft > 0;
        shown = now;
        Interactable = !isLocked;
        fullSize.Active = !isCompact;
        compact.Active = isCompact;
        fullSize.Icon = compact.Icon = isLocked ? Sprites.Icons.Lock : Sprites.Icons.Gift;
        fullSize.Look = hasGifts ? ButtonLook.Go : ButtonLook.Neutral;
        compact.Look = hasGifts ? ButtonLook.SmallRoundGo : ButtonLook.SmallRoundNeutral;
        fullSize.Text = hasGifts ? Texts.ClansChatTakeRes
            : isLocked ? DateUtils.SecondsToHHMMSS(secondsLeft)
            : Texts.ClansChatRequestRes;
    }

    private void Open()
    {
        if (warehouse!.State.HasIncomingDonations)
            commands.OpenStorage();
        else
            commands.OpenRequests();
    }
}
