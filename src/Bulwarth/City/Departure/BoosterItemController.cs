namespace Tarrowind.Bulwarth.City.UI.Controllers;

/// <summary>The card of a booster that the player can take into battle, or put back.</summary>
public sealed class BoosterItemController : Clickable, IUpdate
{
    private const float Middle = 55, DoubleClickSeconds = 0.4f;

    private readonly BoosterShop boosters;
    private readonly Action openStore;
    private readonly Picture card = new(), icon;
    private readonly Badge count = new() { Scale = new Vector2(1.15f) };
    private readonly Picture mark = new() { Width = 14 };
    private readonly Row markPlate;
    private readonly Widget lockedState;
    private readonly TextLine lockedUntil = new(new TextStyle(10, Weight.Black) { Color = Theme.Cream });
    private readonly Particles sparkles = new(Effects.Sparkles) { Position = new Vector2(Middle, 90) };
    private int shownStock;
    private double nextToggle;

    /// <param name="openStore">Called when the player wants this booster but has none.</param>
    public BoosterItemController(BoosterType booster, BoosterShop boosters, Action openStore)
    {
        Booster = booster;
        this.boosters = boosters;
        this.openStore = openStore;
        Size = new Vector2(110, 134);
        icon = new Picture(BoosterViewConfig.Large(booster))
        {
            Width = 60, Components = [new Hovering(1.5f, (int)booster * 0.31f)],
        };
        markPlate = new Row { Background = Sprites.Kit.BadgeGreen, Scale = new Vector2(1.2f), Children = [mark] };
        Children =
        [
            card,
            new Showcase(new Vector2(98, 76), BoosterViewConfig.Color(booster), icon).At(Middle, 90),
            new TextLine(Theme.Name with { Size = 11.5f }, BoosterViewConfig.Name(booster)) { MaxWidth = 100 }.At(Middle, 42.5f),
            ActionButton = new Button(default, Toggle) { Size = new Vector2(92, 29) }.At(Middle, 19),
            lockedState = new Pill(Theme.Locked, radius: 10)
            {
                Anchor = Anchor.Fill,
                Children =
                [
                    new Picture(Sprites.Icons.Lock) { Floating = true, Width = 36 }.At(Middle + 34, 67),
                    new Pill(Theme.Outline.WithAlpha(0.82f))
                    {
                        Floating = true, Size = new Vector2(98, 27), Padding = new Insets(7, 0, 7, 0), Children = [lockedUntil],
                    }.At(Middle, 19),
                ],
            },
            count.At(102, 127),
            markPlate.At(102, 127),
            sparkles,
        ];
    }

    public BoosterType Booster { get; }

    /// <summary>Whether the booster can be taken along, or bought if the player has none.</summary>
    public bool Unlocked { get; private set; }

    /// <summary>Whether the player takes the booster along. It leaves the stock only when the battle begins.</summary>
    public bool Selected { get; private set; }

    /// <summary>Takes the booster along, puts it back or opens the store. A tap on the card does the same.</summary>
    public Button ActionButton { get; }

    public int GetBoostersAmount() => boosters.Stock(Booster);

    public bool HasBooster() => GetBoostersAmount() > 0;

    /// <summary>Called whenever the screen is shown. The player's choice is kept, even after a visit to the town.</summary>
    public void Checkout()
    {
        boosters.GiveFirst(Booster);
        Selected &= HasBooster() && boosters.IsOpen(Booster);
        UpdateState();
    }

    public void AddBooster()
    {
        if (!HasBooster())
        {
            openStore();
            return;
        }

        Selected = true;
        Stage.Sound.Play(Sounds.Booster);
        sparkles.Play();
        icon.Scale = new Vector2(1.35f);
        icon.ScaleTo(1, 0.35f).With(Ease.OutBack);
        UpdateState();
    }

    public void MoveBooster()
    {
        Selected = false;
        UpdateState();
    }

    public void Update()
    {
        if (shownStock != GetBoostersAmount())
            UpdateState();
    }

    public void UpdateState()
    {
        shownStock = GetBoostersAmount();
        Unlocked = Interactable = ActionButton.Active = boosters.IsOpen(Booster);
        lockedState.Active = !Unlocked;
        lockedUntil.Text = Texts.LockedUntil(boosters.OpeningWave(Booster));
        card.Sprite = Selected ? Sprites.GetReady.SlotTaken : Sprites.GetReady.Slot;
        count.Count = Selected ? 0 : shownStock;
        markPlate.Active = Unlocked && (Selected || shownStock < 1);
        mark.Sprite = Selected ? Sprites.Icons.TickWhite : Sprites.Icons.Plus;
        var (words, look, sign) =
            Selected ? (Texts.SelectBoostersPutBack, ButtonLook.Wood, default)
            : shownStock > 0 ? (Texts.SelectBoostersTake, ButtonLook.Neutral, default(SpriteId))
            : (Texts.StoreTitle, ButtonLook.BuyWithCrystals, Sprites.Icons.Cart);
        ActionButton.Text = words;
        ActionButton.Look = look;
        ActionButton.Icon = sign;
    }

    protected override void OnClicked() => ActionButton.Click();

    private void Toggle()
    {
        // A double click would put it back at once.
        if (Stage.Clock.RealNow < nextToggle)
            return;
        nextToggle = Stage.Clock.RealNow + DoubleClickSeconds;
        if (Selected)
            MoveBooster();
        else
            AddBooster();
    }
}
