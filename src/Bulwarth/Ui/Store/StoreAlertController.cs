using Sources.City.UI.Controllers;
using Tarrowind.Bulwarth.City.UI.Controllers.Store;
using Tarrowind.Bulwarth.City.UI.Views;
using Tarrowind.Bulwarth.UI.Store;

namespace Tarrowind.Bulwarth.City.UI.Controllers.Screens;

public enum CurrencyType
{
    None = 0,
    Gold = 1,
    Crystals = 2,
}

public enum TabType
{
    Subscription = 0,
    Currency = 1,
    Boosters = 2,
}

/// <summary>The market stall that sells gold, crystals, boosters and the subscription, in the city and in battle.</summary>
public sealed partial class StoreAlertController : Screen
{
    private const float DropHeight = 400, DropSeconds = 0.35f;

    private static readonly TextStyle shortStyle = Theme.Bright(17) with { Case = LetterCase.Capitals };

    private readonly WorldManagers world;
    private readonly Loader loader = new();
    private readonly Till till;
    private readonly ToggleGroup tabs = new();
    private readonly Merchant merchant = new(102, 46);
    private readonly BoosterInfoScreen boosterInfoScreen = new();
    private readonly Picture shortIcon = new() { Width = 30 };
    private readonly TextLine shortOf = new(shortStyle), currency = new(shortStyle);
    private readonly Widget goldShelf, crystalShelf, subtitleRoot;
    private readonly StoreTabButton boostersBtn;

    /// <summary>The balance that the player needs for what they couldn't afford.</summary>
    private double wanted;

    /// <param name="boosters">The boosters for sale, from left to right.</param>
    public StoreAlertController(WorldManagers world, IReadOnlyList<BoosterType> boosters)
    {
        this.world = world;
        till = new Till(world.Shopping, loader);
        till.Sold += merchant.Wave;
        goldShelf = Shelf(TypeShopItem.GoldPack, UpperShelf);
        crystalShelf = Shelf(TypeShopItem.CrystalsPack, LowerShelf);
        subtitleRoot = ShortOfPlate();
        Boosters = [.. boosters.Select((booster, place) => BoosterBell(booster, place - (boosters.Count - 1) / 2f))];
        Content = Stall(out boostersBtn);
        Add(new AnimationBoosterUIController(world.Battles, Boosters));
        Add(boosterInfoScreen);
    }

    public override ScreenType Type => ScreenType.Store;

    /// <summary>The tab on which the store opens next time.</summary>
    public TabType CurrentTab { get; set; } = TabType.Currency;

    public TabType ShownTab => (TabType)tabs.Index;

    /// <summary>How much the player lacks for the purchase that led them here; zero if they came by themselves.</summary>
    public CurrencyAmount NotEnough { get; set; }

    /// <summary>The currency of <see cref="NotEnough"/>. At first, only its packs are offered.</summary>
    public CurrencyType Mode { get; set; }

    public IReadOnlyList<BoosterStoreItemController> Boosters { get; }

    private double Balance => Mode == CurrencyType.Gold ? world.Shopping.State.Money : world.Shopping.State.Crystals;

    public override void Show()
    {
        var lacksGold = Mode == CurrencyType.Gold;
        wanted = Balance + NotEnough;
        boostersBtn.Active = NotEnough == 0;
        goldShelf.Active = Mode != CurrencyType.Crystals;
        crystalShelf.Active = !lacksGold;
        subtitleRoot.Active = NotEnough > 0;
        subtitleRoot.At(ShelfMiddle, (lacksGold ? LowerShelf : UpperShelf) + 6);
        shortIcon.Sprite = lacksGold ? Sprites.Icons.Gold : Sprites.Icons.Crystal;
        shortOf.Text = AmountUtils.ToPrettyString(NotEnough.Ceil());
        currency.Text = (lacksGold ? Texts.OfGold : Texts.OfCrystals).For(NotEnough.Ceil());
        if (!IsShown)
            Open();
    }

    public void OnButtonClicked(TabType tab) => tabs.Index = (int)tab;

    /// <summary>Ignores the back key, which must not interrupt a purchase.</summary>
    protected override bool HandleBackPress() => true;

    protected override void OnAppeared()
    {
        if (NotEnough > 0)
            till.Rest(SurpriseSeconds);
    }

    private void Open()
    {
        OnButtonClicked(CurrentTab);
        base.Show();
        world.Analytics.ShopOpened();
        // Sells nothing while the stall drops, as the wares pass under the pointer.
        till.Rest();
        Content.Position = new Vector2(0, DropHeight);
        Content.SlideToY(0, DropSeconds).With(Ease.OutBack).InRealTime();
        this.Later(DropSeconds, merchant.Wave);
    }

    /// <summary>Closes the store once the player can pay for what they wanted.</summary>
    private void CheckEnough(TypeShopItem bought)
    {
        // Crystals may only be a step towards a pack of gold.
        if (NotEnough == 0 || (Mode == CurrencyType.Gold && bought != TypeShopItem.GoldPack))
            return;
        NotEnough = Math.Max(0, wanted - Balance);
        if (NotEnough > 0)
            Show();
        else
            Hide();
    }

    /// <summary>
    /// Leads to the packs of crystals. Gold and boosters cost crystals, so even a player who came for gold may need them.
    /// </summary>
    private void ShowCrystals()
    {
        if (till.IsBusy)
            return;
        OnButtonClicked(TabType.Currency);
        if (Mode == CurrencyType.Gold)
        {
            crystalShelf.Active = true;
            subtitleRoot.Active = false;
        }
        crystalShelf.KillTweens();
        crystalShelf.Scale = Vector2.One;
        crystalShelf.ScaleTo(1.025f, 0.12f).Repeat(4, swings: true);
    }
}
