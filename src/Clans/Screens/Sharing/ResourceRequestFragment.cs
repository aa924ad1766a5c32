/*
 * Lists the resources from the warehouse with the amounts now and after a request, and sends a
 * request when a row is tapped. The list of resources is taken once, in the constructor, and each
 * row gets its amounts when the list fills it. A tap goes from GameResourceItem to
 * OnResourceSelected, which lets one request run at a time and closes the page on success.
 */
using Tarrowind.Clans.ResourceShare;
using Tarrowind.GameCore.Adapters.Resources;

namespace Tarrowind.Clans.Screens.Sharing;

/// <summary>Lists the resources that players can ask their clan for. Closes once a request has been sent.</summary>
public sealed class ResourceRequestFragment : ClanFragment
{
    private readonly Warehouse warehouse;
    /// <summary>
    /// True from the tap until the request fails. After a success it stays true, so that no second
    /// request can be sent while the page closes.
    /// </summary>
    private bool requestsLocked;

    public ResourceRequestFragment(ClansContext context, Warehouse warehouse) : base(context, Texts.ClansResRequestT)
    {
        this.warehouse = warehouse;
        var resources = warehouse.GenerateAvailableResourcesList();
        // The first function makes an empty row and the second fills it for an index. The row
        // passes itself to the handler, so a tap uses the resource that the row shows at that
        // moment.
        var rows = new ItemKind<GameResourceItem>(
            () => new GameResourceItem(row => OnResourceSelected(row).Forget()),
            (row, index) => row.SetData(resources[index], warehouse.GetCurrentAmountOfResources(resources[index]),
                warehouse.GetRequestingAmountOfResources(resources[index]), State.Game.AmountToPrettyString));

        Body.Add(new Well().FromTop(34, 54, 599, 295));
        // The count comes from the same list that the rows index into, so each index has a
        // resource.
        Body.Add(new LongList(rows)
        {
            Spacing = 5, Padding = new Insets(6, 5, 6, 6), Count = resources.Count, Children = [new ScrollRail()],
        }.FromTop(35, 56, 597, 292));
    }

    public override ClanFragmentKind Kind => ClanFragmentKind.ResourceRequest;

    protected override bool IsAllowed => State.Role.IsClanMember();

    /// <summary>
    /// Sends exactly the amount that the row displayed. Taps during a running request are dropped,
    /// not queued.
    /// </summary>
    private async Task OnResourceSelected(GameResourceItem row)
    {
        if (requestsLocked)
            return;

        // Set before the await, as other taps can arrive while the reply is pending.
        requestsLocked = true;
        ShowLoader(default);
        var reply = await warehouse.RequestResource(row.GameResource, row.RequestAmount);
        // The failure is handled before the check for a closed page, so it isn't lost if the
        // player has left meanwhile.
        var hasFailed = Context.Failed(nameof(OnResourceSelected), reply, Texts.ClansErrorCommonTitle);
        // The page may have been destroyed during the await, and then its loader must not be
        // touched and it must not be closed again.
        if (IsGone)
            return;

        // A failure frees the rows for another try.
        requestsLocked = !hasFailed;
        if (hasFailed)
            HideLoader();
        else
            CloseRequest();
    }
}

/// <summary>A resource, with the amount that the player has now, and the amount after a fulfilled request.</summary>
public sealed class GameResourceItem : Clickable
{
    private readonly Tile picture = new(SpriteId.None, Tile.Blue, 64);
    private readonly TextLine nameText = new(Theme.Heading with { Size = 18, Case = LetterCase.Upper }) { FlexibleWidth = 1 };
    private readonly TextLine currentAmountText = new(new TextStyle(22, Weight.Black) { Color = Theme.FaintInk });
    private readonly TextLine resultAmountText = new(new TextStyle(24, Weight.Black) { Color = Theme.Gain });
    private readonly Row card;

    public GameResourceItem(Action<GameResourceItem> onClick)
    {
        Height = 90;
        Sound = Sounds.Tap;
        // Subscribed once per row, here and not in SetData, so refilling a row doesn't add more
        // handlers.
        Clicked += () => onClick(this);
        card = Add(new Row
        {
            Anchor = Anchor.Fill, Background = Sprites.Kit.Card, Spacing = 15, Padding = new Insets(12, 0, 14, 3),
            Children =
            [
                picture,
                nameText,
                new Pill(Color.Hex(0xEED7A6), radius: 10)
                {
                    Size = new Vector2(192, 58),
                    Children =
                    [
                        Amount(currentAmountText, Texts.ClansResHave),
                        new Picture(Sprites.Icons.ArrowRight) { Width = 24 },
                        Amount(resultAmountText, Texts.ClansResAfter),
                    ],
                },
            ],
        });

        static Column Amount(Label number, Phrase when) =>
            new() { Width = 78, Children = [number, new TextLine(Theme.Note with { Size = 11 }, when)] };
    }

    /// <summary>
    /// Null until the first SetData.
    /// </summary>
    public GameResource? GameResource { get; private set; }

    /// <summary>
    /// The amount added by the request, not the total after it.
    /// </summary>
    public double RequestAmount { get; private set; }

    /// <summary>
    /// Stores the resource and amount for a later tap along with showing them, so that the request
    /// matches what the player sees. The view builder turns amounts into text.
    /// </summary>
    public void SetData(GameResource gameResource, double currentAmount, double requestAmount, Func<double, string> viewBuilder)
    {
        GameResource = gameResource;
        RequestAmount = requestAmount;
        picture.Picture = gameResource.icon;
        nameText.Text = Phrase.Of(gameResource.nameKey);
        currentAmountText.Text = viewBuilder(currentAmount);
        // The sum is formatted as a whole: 300 now and a request of 50 show the text for 350.
        resultAmountText.Text = viewBuilder(currentAmount + requestAmount);
    }

    /// <summary>
    /// Only the background reacts to the pointer; each state other than hovered or pressed restores
    /// the plain card.
    /// </summary>
    protected override void ShowState(ControlState state) =>
        card.Background = state is ControlState.Hovered or ControlState.Pressed ? Sprites.Kit.CardSelected : Sprites.Kit.Card;
}
