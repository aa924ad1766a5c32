/*
 * Tries out the platform services by hand. Buttons start a service and report its outcome through
 * Say in one shared label, while Update keeps the facts about device, screen and frame up to date.
 * Buying, watching and saving are asynchronous and started with Forget, so the click returns early
 * and the label changes when the service is done. The steps cover the store and sharing.
 */
using Tarrowind.Engine.Platform;
using Tarrowind.Engine.Time;

namespace Tarrowind.Gallery.Basics;

/// <summary>Facts about the device, and buttons for the platform services: store, ads, notifications and others.</summary>
public sealed class SystemScene : KitScene, IUpdate
{
    /// <summary>
    /// Also the first word of the message that the check after buying expects.
    /// </summary>
    private const string Gems = "gems";

    private readonly Label facts = new() { Style = Theme.Text };
    private readonly Label answer = new("Nobody has asked yet") { Style = Theme.Heading };

    public SystemScene()
    {
        Show(new Column
        {
            Anchor = Anchor.Fill,
            Spacing = Theme.WideGap,
            Children =
            [
                facts,
                Row(
                    new Button("Buy gems", () => Buy().Forget()), new Button("Watch an ad", () => Watch().Forget()),
                    new Button("Save a game", () => Save().Forget())),
                Row(new Button("Open a page", OpenPage), new Button("Share", Share), new Button("Call me in 5 s", Call)),
                Row(new Button("Restart", () => Stage.Application.Restart()) { Look = ButtonLook.Danger },
                    new Button("Quit", () => Stage.Application.Quit()) { Look = ButtonLook.Danger }),
                answer,
            ],
        });

        Step("buy gems", () => Click("Buy gems"));
        // Passes only after the payment has come in, as the message is written by the Paid handler
        // and not by the click.
        Check("they are paid", () => answer.Text == "gems are paid and yours");
        Step("share", () => Click("Share"));
        // Relies on sharing to copy the text to the clipboard; the words must match those in
        // Share.
        Check("the text is on the clipboard", () => Stage.Window.Clipboard == "Hold the wall!");
    }

    private PlatformServices Platform => Stage.Platform;

    public void Update()
    {
        // Refreshes the facts in frames 1, 31, 61 and so on, which keeps the numbers readable and
        // saves laying out the text in each frame.
        if (Stage.Clock.Frame % 30 != 1)
            return;
        var device = Platform.Device;
        var screen = Stage.Screen;
        var country = device.Country is "" ? "no country" : device.Country;
        var connection = device.IsOnline ? "online" : "offline";
        // The delta is in seconds: 0.0167 is shown as 16.7 ms.
        facts.Text = $"""
            {device.SystemRelease}, {device.Model}, {device.MemoryMegabytes} MB, {country}, {connection}
            {screen.Width} x {screen.Height} pixels, of which {screen.Visible.Width:0} x {screen.Visible.Height:0} are shown
            The last frame took {Stage.Clock.RealDelta * 1000:0.0} ms
            """;
    }

    private static Row Row(params Button[] buttons) => new() { Spacing = Theme.Gap, Children = buttons };

    private void Say(string words) => answer.Text = words;

    private async Task Buy()
    {
        var store = Platform.Store;
        // Subscribes before the store opens, so that no payment from then on is missed.
        store.Paid += Receive;
        await store.Open([new StoreProduct(Gems, ProductKind.Consumable, "A bag of gems", 1.5m)]);
        store.Buy(Gems);

        void Receive(Purchase purchase)
        {
            store.Confirm(purchase.Transaction);
            // Removes itself after one purchase, or handlers would pile up with each click. This
            // works because both delegates refer to the same local function with the same captured
            // variables.
            store.Paid -= Receive;
            Say($"{purchase.Product} are paid and yours");
        }
    }

    private async Task Watch()
    {
        // The ad is loaded to the end before it is shown, under the same kind and placement.
        await Platform.Ads.Load(AdKind.Rewarded, "gallery");
        var view = await Platform.Ads.Show(AdKind.Rewarded, "gallery");
        Say(view.Value.EarnedReward ? "There was no ad, but here is the reward" : view.Message!);
    }

    private async Task Save()
    {
        var saved = await Platform.SavedGames.Write(new Snapshot("gallery", "Nothing in it", 0), []);
        // Names the folder after a success, so the file can be looked up, and otherwise the reason
        // for the failure.
        Say(saved.Succeeded ? $"Saved in {Platform.Folder.Path}" : saved.Message!);
    }

    private void Share()
    {
        Platform.Links.Share("Hold the wall!");
        Say("Paste it somewhere");
    }

    private void OpenPage() =>
        Say(Platform.Links.Open("https://example.org") ? "Look into your browser" : "Nothing opens it");

    private void Call()
    {
        // An absolute time in UTC, 5 seconds ahead as the button's label promises.
        var soon = TimeProvider.System.GetUtcNow().AddSeconds(5);
        Platform.Notifications.Send(new LocalNotification("The mine is full", "Fetch your gold", soon), "gallery");
        Say("Now minimise the window and wait");
    }
}
