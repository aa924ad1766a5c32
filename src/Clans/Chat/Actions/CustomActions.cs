namespace Tarrowind.Clans.Chat.Actions;

/// <summary>A button that the game adds beside the clan chat's input.</summary>
/// <param name="id">Buttons with equal ids count as the same.</param>
/// <param name="index">Position from the left.</param>
public class FeedCustomActionButton(string id, int index, SpriteId icon, Action clicked) : RoundButton(icon, clicked)
{
    public string Id => id;

    public int Index => index;
}

public interface IFeedCustomActionProvider
{
    event Action? ButtonsUpdated;

    IReadOnlyList<FeedCustomActionButton> Buttons { get; }

    /// <summary>Called when the button has been added to the chat.</summary>
    void ButtonAdded(FeedCustomActionButton button) { }

    /// <summary>Called when a button that is no longer offered has been destroyed. To offer it again, create a new one.</summary>
    void ButtonRemoved(FeedCustomActionButton button) { }
}

/// <summary>Always offers the same buttons.</summary>
public sealed class SimpleFeedCustomActionController(params FeedCustomActionButton[] buttons) : IFeedCustomActionProvider
{
    public event Action? ButtonsUpdated
    {
        add { }
        remove { }
    }

    public IReadOnlyList<FeedCustomActionButton> Buttons => buttons;
}

/// <summary>Shows a provider's buttons in the order of their indexes. Inactive without any.</summary>
public sealed class FeedCustomActionButtonController : Row
{
    private readonly IFeedCustomActionProvider provider;
    private readonly List<FeedCustomActionButton> buttons = [];

    public FeedCustomActionButtonController(IFeedCustomActionProvider provider)
    {
        this.provider = provider;
        Spacing = 4;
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
