using System.Globalization;
using R3;

namespace Tarrowind.Clans.Screens.Perks;

/// <summary>A perk of the player's clan, with an upgrade button for moderators.</summary>
public sealed class PerkFullController : PerkBaseController
{
    private readonly ClansContext context;
    private readonly PerksStorage storage;
    private readonly PriceButton upgradeButton;
    private readonly Particles sparkles = new(Effects.Sparkles);

    /// <summary>The level that the card showed when an upgrade was sent.</summary>
    private int levelBefore;

    public PerkFullController(ClansContext context, PerksStorage storage)
        : this(context, storage, new PriceButton(context.Configuration.PerksConfig.pointPack.SmallIcon, ButtonLook.Go)) { }

    private PerkFullController(ClansContext context, PerksStorage storage, PriceButton upgradeButton)
        : base(context, upgradeButton)
    {
        this.context = context;
        this.storage = storage;
        this.upgradeButton = upgradeButton;
        upgradeButton.Clicked += () => storage.LevelUpPerk(PerkData.Id).Forget();
        Add(sparkles);

        // Every upgrade makes all buttons wait, as it changes what the clan can afford.
        storage.OnTryLevelUpPerk += ShowLoader;
        storage.OnLevelUpPerk += PerkLevelUp;
        Own(Disposable.Create(() =>
        {
            storage.OnTryLevelUpPerk -= ShowLoader;
            storage.OnLevelUpPerk -= PerkLevelUp;
        }));
    }

    protected override void UpdateViews()
    {
        base.UpdateViews();
        if (!storage.CanSpendPerk(PerkData, GamePerk, context.State.Clan))
            return;

        var levels = PerkData.LevelDataProvider;
        var next = GamePerk.level + 1;
        Card.State = PerkState.OnOffer;
        Card.Gain = levels.GetLevelBonus(GamePerk.level);
        Card.NextGain = levels.GetLevelBonus(next);
        upgradeButton.Price = levels.GetLevelUpPrice(next).ToString(CultureInfo.InvariantCulture);
    }

    private void ShowLoader()
    {
        upgradeButton.IsBusy = true;
        levelBefore = GamePerk.level;
    }

    private void PerkLevelUp(bool levelUp)
    {
        var isRaised = storage.State.PerkOf(PerkData.Id).level > levelBefore;
        // The tick or cross also blocks the button, so that a double click can't buy two levels.
        if (upgradeButton.IsRunning && (isRaised || !levelUp))
            upgradeButton.EndBusy(levelUp);
        else
            upgradeButton.IsBusy = false;
        if (!isRaised || !IsRunning)
            return;

        sparkles.Position = new Vector2(Width / 2, Height - 32);
        sparkles.Play();
        Stage.Sound.Play(Sounds.Upgrade);
    }
}
