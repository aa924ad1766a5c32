using Tarrowind.Clans.Chat.Messages;
using Tarrowind.Clans.ResourceShare;

namespace Tarrowind.Clans.Screens.Sharing;

/// <summary>The gifts that the player can take, oldest first. A button takes all that the game accepts.</summary>
public sealed class ResourceTakeFragment : ClanFragment
{
    private const float Gap = 4, Pitch = ResourceTakeItem.RowHeight + Gap, FlySeconds = 0.2f, CloseSeconds = 0.4f;

    /// <summary>
    /// Speed of the rising rows in units per second, and the most seconds that they may take: a long list rises faster.
    /// </summary>
    private const float RiseSpeed = 240, LongestRiseSeconds = 3;

    private readonly Warehouse warehouse;
    private readonly LongList list;
    private readonly SubmitControl takeContainer;
    private readonly EmptyCap noGifts = new(Sprites.Icons.Gift, Texts.ClansResNoGifts) { Active = false };

    /// <summary>The gifts in the list. Null stands for the band between old and new gifts.</summary>
    private List<IncomingDonation?> entries = [];

    private bool onTaking;

    public ResourceTakeFragment(ClansContext context, Warehouse warehouse) : base(context, Texts.ClansResourcesTakeTitle)
    {
        this.warehouse = warehouse;
        ItemKind band = new ItemKind<NewMessagesLineAnimator>(static () => new(), static (_, _) => { });
        ItemKind row =
            new ItemKind<ResourceTakeItem>(() => new(context, warehouse), (item, index) => item.SetData(entries[index]!));
        list = new LongList(index => entries[index] == null ? band : row)
        {
            Anchor = Anchor.Fill, Margins = new Insets(1, 2, 1, 1), Spacing = Gap, Padding = new Insets(4, 4, 8, 5),
            Children = [new ScrollRail()],
        };
        var take = new Button(Texts.ClansResTakeAll, TakeResources) { Icon = Sprites.Icons.Gift, Width = 172 };

        Body.Add(new ClothPlate(ClothPlate.Battle)
        {
            Children = [new Picture(Sprites.Clans.Pages.GratefulSheep)],
        }.FromTop(35, 53, 170, 240));
        Body.Add(takeContainer = new SubmitControl(take).FromTop(34, 303, 172, 45));
        Body.Add(new Well { Children = [list, noGifts] }.FromTop(214, 53, 419, 296));
        AddComponent(new Ticker(Tick));
    }

    public override ClanFragmentKind Kind => ClanFragmentKind.ResourceTake;

    protected override void OnFirstFrame() => Load(nameof(Validate), Validate, _ => ShowDonations()).Forget();

    /// <summary>Never fails: the gifts in the warehouse can be taken even without the server or the donors' names.</summary>
    private async Task<Reply<Null>> Validate()
    {
        Context.Failed("OnValidateFailed", await warehouse.ValidateWithServer());
        await State.ProfileCache.LoadPlayersAsync(warehouse.State.IncomingDonations.Select(static donation => donation.playerId));
        return Null.Value;
    }

    private void ShowDonations()
    {
        warehouse.ValidateIncomingDonations();
        list.Count = 0;
        entries = [.. warehouse.State.IncomingDonations.OrderBy(static donation => donation.grabTime)];
        var firstNew =
            entries.FindIndex(donation => donation!.grabTime >= Core.Now - warehouse.State.Config.incomeDonationOldTime);
        if (firstNew > 0)
            entries.Insert(firstNew, null);
        list.Count = entries.Count;
        ShowWhetherEmpty();
    }

    private void ShowWhetherEmpty()
    {
        noGifts.Active = entries.Count == 0;
        takeContainer.Interactable = !noGifts.Active;
    }

    private void Tick()
    {
        if (onTaking)
            return;

        RemoveExpired();
        foreach (var item in list.All<ResourceTakeItem>())
            item.UpdateTimer();
    }

    /// <summary>Removes expired gifts from the top, and the band between old and new gifts if no old ones are left.</summary>
    private void RemoveExpired()
    {
        warehouse.ValidateIncomingDonations();
        while (entries.Count > 0 && (entries[0] is not { } oldest || !warehouse.HasIncomingDonation(oldest)))
        {
            entries.RemoveAt(0);
            list.Remove(0);
            ShowWhetherEmpty();
        }
    }

    private void TakeResources()
    {
        RemoveExpired();
        onTaking = true;
        takeContainer.Interactable = false;
        list.IsHitTestVisible = false;
        warehouse.SendAllIncomingDonationsToGame();
        PlayTaking().Forget();
    }

    /// <summary>The rows rise one by one. Gifts that the game accepted fly off; those it refused pile up at the top.</summary>
    private async Task PlayTaking()
    {
        list.Stop();
        var scrollSeconds = MathF.Min(MathF.Abs(list.Scrolled) / 320, 0.6f);
        list.Change(() => list.Scrolled, scrolled => list.Scrolled = scrolled, 0, scrollSeconds).With(Ease.OutQuad).InRealTime();
        await WaitFor(Wait.RealSeconds(scrollSeconds));
        await NextFrame();

        var speed = MathF.Max(RiseSpeed, entries.Count * Pitch / LongestRiseSeconds);
        var began = Stage.Clock.RealNow;
        var ends = Stage.Clock.RealNow;
        var pile = 0f;
        for (var index = 0; index < entries.Count && pile < list.Height; index++)
        {
            var start = list.StartOf(index);
            while (start - Risen() > list.Height)
                await NextFrame();

            if (Fetch(entries[index]) is not { } widget)
                continue;

            if (widget is not ResourceTakeItem item)
            {
                widget.FadeTo(0, FlySeconds).InRealTime();
                continue;
            }

            var way = start - pile;
            item.Face.Position = new Vector2(0, MathF.Min(Risen(), way));
            var seconds = (way - item.Face.Position.Y) / speed;
            var isRefused = warehouse.HasIncomingDonation(item.Donation);
            item.Face.SlideToY(way, seconds).With(Ease.Linear).InRealTime().OnEnd(isRefused ? item.Lock : () => FlyOff(item));
            ends = Math.Max(ends, Stage.Clock.RealNow + seconds + FlySeconds);
            pile = isRefused ? pile + Pitch : pile;
        }

        // Leaves refused gifts in view for another second.
        await WaitFor(Wait.RealSeconds(ends - Stage.Clock.RealNow + (pile > 0 ? 1 : 0)));
        takeContainer.Hide(force: false);
        await WaitFor(Wait.RealSeconds(CloseSeconds));
        CloseRequest();

        float Risen() => (float)(Stage.Clock.RealNow - began) * speed;
    }

    /// <summary>Returns an entry's widget, and creates it if the entry is still below the visible rows.</summary>
    private Widget? Fetch(IncomingDonation? entry)
    {
        do
        {
            Widget? found = entry == null
                ? list.All<NewMessagesLineAnimator>().FirstOrDefault()
                : list.All<ResourceTakeItem>().FirstOrDefault(item => item.Donation == entry);
            if (found != null)
                return found;
        }
        while (list.ForceAddNext());

        return null;
    }

    private void FlyOff(ResourceTakeItem item)
    {
        Stage.Sound.Play(Sounds.Take);
        item.Face.SlideToX(-list.Width, FlySeconds).With(Ease.InQuad).InRealTime().OnEnd(() => list.ForceReturnItem(item));
    }
}
