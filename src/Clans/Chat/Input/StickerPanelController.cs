/*
 * Shows a horizontal strip of stickers, sends an owned one on a click and offers any other for
 * crystals. StickersStorage decides which stickers appear and which are owned; its update event
 * rebuilds the strip while the panel is open, and OpenPanel catches up on what changed before. A
 * rebuild replaces the buttons, so state that must last, such as isSending, lives in the panel.
 * The buy panel is its child and handles one sticker at a time.
 */
namespace Tarrowind.Clans.Chat.Input;

/// <summary>The strip of stickers below the clan's chat: the player's own, most used first, then those to buy.</summary>
public sealed class StickerPanelController : BottomPanelController
{
    private const float SheetHeight = 88, FadeSeconds = 0.2f, AutoScrollOffset = 12;

    private readonly StickersStorage storage;
    private readonly Func<string, Task<bool>> send;
    private readonly Row strip = new() { Spacing = 4, Padding = new Insets(6, 0, 6, 0) };
    private readonly ScrollView scroll;
    private readonly RoundButton newStickerIcon;
    private readonly StickerPackBuyController buyController;
    private bool isSending;

    /// <param name="send">Returns whether the sticker has arrived.</param>
    public StickerPanelController(ClansContext context, StickersStorage storage, Func<string, Task<bool>> send)
        : base(new Row { Anchor = Anchor.FillBottom, Height = SheetHeight, Background = Sprites.Clans.Chat.Sheet }, dims: false)
    {
        this.storage = storage;
        this.send = send;
        Content.Add(scroll = new ScrollView
        {
            Floating = true, Anchor = Anchor.Fill, Margins = new Insets(3, 8, 3, 3), Horizontal = true,
            Vertical = false, Content = strip,
        });
        Content.Add(new RoundButton(Sprites.Icons.Down, ClosePanel)
        {
            Look = ButtonLook.SmallRoundWood, Floating = true, Anchor = Anchor.Top.Astride, Position = new Vector2(0, 3),
        });
        // Transparent and not clickable at first. The two must agree, as CheckNewStickerIcon takes
        // IsHitTestVisible to mean that the icon is on show.
        Content.Add(newStickerIcon = new RoundButton(Sprites.Icons.Plus, ScrollToFirstLocked)
        {
            Look = ButtonLook.SmallRoundGo, Floating = true, Anchor = Anchor.TopRight.Astride, Position = new Vector2(-20, 3),
            Alpha = 0, IsHitTestVisible = false,
        });
        buyController = Add(new StickerPackBuyController(context, storage));
        scroll.Changed += CheckNewStickerIcon;
    }

    /// <summary>The right edge of the first sticker that the player doesn't own, within the strip; 0 if there is none.</summary>
    private float EndOfFirstLocked
    {
        // Converts the button's far corner by way of the screen, so the result doesn't depend on
        // how far the strip is scrolled.
        get
        {
            for (var i = 0; i < strip.Children.Count; i++)
                if (strip.Children[i] is StickerButton { Active: true, StickerIsOwned: false } button)
                    return strip.FromScreen(button.ToScreen(button.Size)).X;
            return 0;
        }
    }

    public override void OpenPanel(Block? onClose = null)
    {
        // Has to come before UpdateView, which does nothing while PanelIsOpen is false.
        base.OpenPanel(onClose);
        buyController.ClosePanel();
        scroll.Stop();
        scroll.Offset = Vector2.Zero;
        UpdateView();
    }

    protected override void OnCreated() => storage.OnStickersUpdated += UpdateView;

    protected override void OnDestroyed() => storage.OnStickersUpdated -= UpdateView;

    private void UpdateView()
    {
        // Rebuilding the strip would move the sticker that is being sent away from the pointer.
        if (!PanelIsOpen || isSending)
            return;

        strip.DestroyChildren();
        // Stickers without a usage count rank as -1, so an owned one with 0 uses still comes
        // before those to buy: 7, 0, -1. The sort is stable, so equal counts keep the storage's
        // order. A null dictionary gives an empty strip.
        foreach (var sticker in (storage.StickersDictionary?.Values ?? []).Where(storage.CheckStickerToShow)
            .OrderByDescending(sticker => storage.GetOwnedSticker(sticker.Id)?.UsageCount ?? -1))
        {
            strip.Add(
                new StickerButton(sticker, storage.CheckStickerOwned(sticker.Id), () => OnStickerClicked(sticker).Forget()));
        }

        CheckNewStickerIcon();
    }

    /// <summary>
    /// A sticker to buy can be opened even during a send, while a click on an owned one is ignored
    /// until the answer is in. If the sticker doesn't arrive, the panel stays open for another try.
    /// </summary>
    private async Task OnStickerClicked(StickerData sticker)
    {
        if (!storage.CheckStickerOwned(sticker.Id))
            buyController.TryOpenBuyPanel(sticker);
        else if (!isSending)
        {
            isSending = true;
            if (await send(sticker.Id))
                ClosePanel();
            isSending = false;
        }
    }

    private void CheckNewStickerIcon()
    {
        // The offset is 0 at the start and negative once scrolled, so the sum is the sticker's
        // right edge as seen in the window. With a width of 400 and an edge at 600, the icon shows
        // at offset 0 and goes at -200. With nothing to buy the edge is 0, which keeps the icon
        // hidden.
        var isBeyondEdge = scroll.Offset.X + EndOfFirstLocked > scroll.Width;
        if (isBeyondEdge == newStickerIcon.IsHitTestVisible)
            return;

        newStickerIcon.IsHitTestVisible = isBeyondEdge;
        newStickerIcon.KillTweens();
        newStickerIcon.FadeTo(isBeyondEdge ? 1 : 0, FadeSeconds).InRealTime();
    }

    /// <summary>
    /// Leaves a small margin to the right of the sticker: 400 - 600 - 12 gives an offset of -212,
    /// which puts its edge at 388, so CheckNewStickerIcon hides the icon.
    /// </summary>
    private void ScrollToFirstLocked() => scroll.GlideTo(new Vector2(scroll.Width - EndOfFirstLocked - AutoScrollOffset, 0));
}

/// <summary>A sticker in the strip. If the player doesn't own it, it is grey with a plus.</summary>
public sealed class StickerButton : Clickable
{
    private readonly LoadableSpriteView stickerImage;

    /// <summary>
    /// Ownership is fixed when the button is made, so a sticker that has been bought needs a new
    /// button from the next rebuild.
    /// </summary>
    public StickerButton(StickerData sticker, bool isOwned, Action clicked) : base(clicked)
    {
        StickerIsOwned = isOwned;
        Size = new Vector2(64);
        Sound = Sounds.Tap;
        stickerImage = Add(new LoadableSpriteView(sticker.Picture) { Anchor = Anchor.Fill, IsGrey = !isOwned });
        if (isOwned)
            return;

        Add(new Picture(Sprites.Kit.RoundGreenSmall)
        {
            Width = 20, Anchor = Anchor.BottomRight,
            Children = [new Picture(Sprites.Icons.Plus) { Width = 12, Position = new Vector2(0, 1) }],
        });
    }

    public bool StickerIsOwned { get; }

    /// <summary>
    /// Scales the picture alone. The button keeps its size of 64, so its neighbours in the strip
    /// don't shift.
    /// </summary>
    protected override void ShowState(ControlState state) => stickerImage.Scale = new Vector2(state switch
    {
        ControlState.Pressed => 0.94f,
        ControlState.Hovered or ControlState.Selected => 1.08f,
        _ => 1,
    });
}

/// <summary>Offers one sticker for crystals.</summary>
public sealed class StickerPackBuyController : BottomPanelController
{
    private readonly StickersStorage storage;
    private readonly LoadableSpriteView previewImage = new() { Size = new Vector2(92) };
    private readonly PriceButton buyButton;
    /// <summary>
    /// Id of the sticker on offer. TryOpenBuyPanel sets it before opening and Buy reads it at the
    /// click, so one panel serves for all stickers.
    /// </summary>
    private string stickerId = "";

    public StickerPackBuyController(ClansContext context, StickersStorage storage) : base(new Row
    {
        Anchor = Anchor.FillBottom, Height = 116, Background = Sprites.Clans.Chat.Sheet, Spacing = 24,
    }, dims: true)
    {
        this.storage = storage;
        buyButton = new PriceButton(context.Settings.hardCurPack.SmallIcon, ButtonLook.BuyWithCrystals, () => Buy().Forget());
        Content.Add(previewImage);
        Content.Add(new Column
        {
            Spacing = 8, Children = [new Label(Texts.ClansChatStickerT) { Style = Theme.Heading }, buyButton],
        });
    }

    public void TryOpenBuyPanel(StickerData sticker)
    {
        stickerId = sticker.Id;
        buyButton.Price = $"{sticker.Price}";
        previewImage.SetSprite(sticker.Picture);
        OpenPanel();
    }

    private async Task Buy()
    {
        ClosePanel();
        await storage.TryBuySticker(stickerId);
    }
}
