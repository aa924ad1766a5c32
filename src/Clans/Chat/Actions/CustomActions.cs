namespace Tarrowind.Clans.Chat.Actions;

/// <summary>A button of the game's own beside the input of the clan's chat.</summary>
/// <param name="id">Two buttons with the same one are the same.</param>
/// <param name="index">Its place, from the left.</param>
public class FeedCustomActionButton(string id, int index, SpriteId icon, Action clicked) : RoundButton(icon, clicked)
{
    public string Id => id;

    public int Index => index;
}

public interface IFeedCustomActionProvider
{
    event Action? ButtonsUpdated;

    IReadOnlyList<FeedCustomActionButton> Buttons { get; }

    /// <summary>The button stands in the chat now.</summary>
    void ButtonAdded(FeedCustomActionButton button) { }

    /// <summary>The button is no longer offered and has been destroyed. To offer it again, make a new one.</summary>
    void ButtonRemoved(FeedCustomActionButton button) { }
}

/// <summary>Offers the same buttons all the time.</summary>
public sealed class SimpleFeedCustomActionController(params FeedCustomActionButton[] buttons) : IFeedCustomActionProvider
{
    public event Action? ButtonsUpdated
    {
        add { }
        remove { }
    }

    public IReadOnlyList<FeedCustomActionButton> Buttons => buttons;
}

/// <summary>Shows the buttons of a provider in their order. Without any it takes no room.</summary>
public sealed class FeedCustomActionButtonController : Row
{
    private readonly IFeedCustomActionProvider provider;
    private readonly List<FeedCustomActionButton> buttons = [];

    public FeedCustomActionButtonController(IFeedCustomActionProvider provider)
    {
        (this.provider, Spacing) = (provider, 4);
        provider.ButtonsUpdated += Apply;
        Own(R3.Disposable.Create(() => provider.ButtonsUpdated -= Apply));
        Apply();
    }

    private void Apply()
    {
        var offered = provider.Buttons;
        foreach (var button in buttons.Where(shown => offered.All(button => button.Id != shown.Id)).ToList())
        {
            buttons.Remove(button);
            button.Destroy();
            provider.ButtonRemoved(button);
        }

        foreach (var button in offered.Where(button => !buttons.Exists(shown => shown.Id == button.Id)))
        {
            button.Look = ButtonLook.SmallRoundNeutral;
            button.Width = Theme.SmallButton;
            button.Height = Theme.SmallButton;
            buttons.Add(Add(button));
            provider.ButtonAdded(button);
        }

        foreach (var button in buttons.OrderBy(static button => button.Index))
            button.BringToFront();
        Active = buttons.Count > 0;
    }
}
