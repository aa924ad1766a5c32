/*
 * Shows a request as a progress bar with a button for giving and, below, what the player could use
 * the resource for. UpdateViews resets the view from its item and starts LoadCraft, which fills
 * the lower row when the answer arrives. A click runs SendResource, which waits for the command
 * and then animates the bar and the button. The view may get another item during either wait, so
 * both methods remember theirs and ask IsShowing before they touch the view again.
 */
namespace Tarrowind.Clans.Chat.Messages;

/// <summary>A member's request for a resource: how much has been given and, for others, a button to give some.</summary>
public sealed class ResourceRequestMessage : MessageWithHeader
{
    /// <summary>
    /// Both the limit sent by LoadCraft and the number of pictures built, so the two agree.
    /// </summary>
    private const int MaxDetails = 4;
    private const float FadeSeconds = 0.2f;

    private readonly Tile resourceImage = new(default, Tile.Blue, 42);
    private readonly TextLine resourceNameText = new(Theme.Name with { Size = 11, Case = LetterCase.Upper });
    private readonly Bar slider = new(BarLook.Large) { MinWidth = 60, FlexibleWidth = 1, Height = 17 };
    private readonly Button giveButton;
    private readonly Label craftTitleText = new() { Style = Theme.Note };
    private readonly Row craftContainer = new() { Spacing = 3, Active = false };
    private readonly Picture[] detailImages;

    public ResourceRequestMessage(ClanChatCommands commands) : base(commands)
    {
        Body.FlexibleWidth = 1;
        Body.Add(new Row
        {
            FlexibleWidth = 1, Spacing = 8, Padding = new Insets(0, 2, 0, 3),
            Children =
            [
                resourceImage,
                new Column
                {
                    FlexibleWidth = 1, Spacing = 4, Align = Align.Left,
                    Children =
                    [
                        new Row
                        {
                            Spacing = 4,
                            Children =
                            [
                                new Label(Texts.ClansMsgAsks) { Style = Theme.Note with { Size = 10 } }, resourceNameText,
                            ],
                        },
                        slider,
                    ],
                },
                giveButton = new Button(default, () => SendResource().Forget()) { Size = new Vector2(78, 34) },
            ],
        });
        // Add returns the row, so the title goes into it first and the pictures follow.
        Body.Add(craftContainer).Add(craftTitleText);
        detailImages = [.. Enumerable.Range(0, MaxDetails).Select(_ => craftContainer.Add(new Picture { Width = 18 }))];
    }

    /// <summary>
    /// Worked out at each use, because SendResource has to ask again after giving.
    /// </summary>
    private bool CanGive => State.Warehouse is { } warehouse && Info.CurrentValue < Info.value
        && warehouse.CanDonate(Info.requestId) && warehouse.IsAvailableResource(Info.resourceType, Info.resourceId);

    /// <summary>
    /// A value within 0.001 of zero gives 0 instead of a division by zero. 30 of 120 gives 0.25,
    /// and 130 of 120 is clamped to 1.
    /// </summary>
    private float Progress => Math.Abs(Info.value) < 0.001 ? 0 : (float)Math.Clamp(Info.CurrentValue / Info.value, 0, 1);

    protected override void UpdateViews()
    {
        // Has to come first: the bubble settings below replace what the base call has set.
        base.UpdateViews();

        // Requests are on the same side for everybody, and show no time.
        Bubble.IsOwn = false;
        Bubble.SentAt = default;
        Bubble.Padding = new Insets(0, 0, 12, 0);
        var resource = State.Warehouse?.GetResourceWithTypeById(Info.resourceType, Info.resourceId);
        resourceImage.Picture = resource?.icon ?? SpriteId.None;
        resourceNameText.Text = resource == null ? default : Phrase.Of(resource.nameKey);

        // Stops animations that would go on writing the progress and alpha of an earlier state.
        // The next lines set both to their final values.
        this.KillTweens();
        ShowProgress(Progress);
        giveButton.IsBusy = false;
        giveButton.Alpha = 1;
        giveButton.Interactable = CanGive;
        giveButton.Active = FeedItem.playerId != CommandHandler.CurrentPlayerId && State.Warehouse != null;
        // Without a warehouse the amount falls back to 0, which isn't seen, as the button is
        // hidden then.
        giveButton.Text = Texts.ClansResourceRequestSendButton(
            CommandHandler.AmountToPrettyString(State.Warehouse?.CalculateGiveDonationAmount(Info) ?? 0));

        // Clears the row at once, so that an earlier item's needs don't stay while LoadCraft
        // waits.
        ShowCraft(null);
        LoadCraft().Forget();
    }

    private bool IsShowing(FeedItem<ClanChatFeedItemType> item) => item == FeedItem && !IsGone;

    /// <summary>
    /// The animation in SendResource calls this for each step. The bar then glides, but the text
    /// changes at once, as it reads the amounts from Info and not from the part.
    /// </summary>
    private void ShowProgress(float part)
    {
        slider.Part = part;
        slider.Band = part < 1 ? Band.Middle : Band.High;
        slider.Text =
            $"{CommandHandler.AmountToPrettyString(Info.CurrentValue)} / {CommandHandler.AmountToPrettyString(Info.value)}";
    }

    private async Task LoadCraft()
    {
        var item = FeedItem;
        var needs = await State.Game.GetInGameResourceDependInfo(Info.resourceType, Info.resourceId, MaxDetails);
        if (IsShowing(item))
            ShowCraft(needs.Value);
    }

    /// <summary>Shows what the player would need the resource for. If there is anything, the button stands out less.</summary>
    private void ShowCraft(ResourceDependInfo? needs)
    {
        var sprites = needs?.sprites ?? [];
        craftContainer.Active = sprites.Count > 0 || needs is { HasText: true };
        giveButton.Look = craftContainer.Active ? ButtonLook.Neutral : ButtonLook.Go;
        // The fixed title belongs to the pictures. Without any, the text from the answer stands
        // alone.
        craftTitleText.Text = sprites.Count > 0 ? Texts.ClansResourcesCraftTitle : needs?.text ?? "";
        foreach (var (i, image) in detailImages.Index())
        {
            // With two sprites, pictures 0 and 1 are shown, and the other two get the default
            // sprite and are hidden.
            image.Sprite = sprites.ElementAtOrDefault(i);
            image.Active = i < sprites.Count;
        }
    }

    private async Task SendResource()
    {
        var item = (ClanChatFeedItem)FeedItem;
        giveButton.IsBusy = true;
        var isGiven = await CommandHandler.SendResource(item);
        // Leaves the button busy on purpose: for another item, UpdateViews resets it.
        if (!IsShowing(item))
            return;

        if (isGiven)
        {
            this.Change(() => slider.Part, ShowProgress, Progress, FadeSeconds * 2).InRealTime();
            Context.DropItems?.DropItem(new SoftCurrencyClanDropItemData(giveButton.ToScreen(giveButton.Size / 2)));
        }

        giveButton.EndBusy(isGiven, () =>
        {
            // While the player can still give, the button stays usable.
            if (CanGive)
                return;

            giveButton.Interactable = false;
            // Starts from a constant 0.3 instead of the current alpha, so the button turns faint
            // at once and fades back to full, now disabled.
            this.Change(static () => 0.3f, alpha => giveButton.Alpha = alpha, 1, FadeSeconds).InRealTime();
        });
    }
}
