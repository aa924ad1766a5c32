using Tarrowind.SafeArea;

namespace Tarrowind.Bulwarth.Battle.UI.Controllers;

/// <summary>
/// What a battle has brought, in up to three pages: the reward, the bonus that the player can still have, and all that he gets.
/// </summary>
public abstract class EndBattleAlertController : Screen
{
    private const float SecondsOfCoins = 3, HasteOfCoins = 5, SecondsBetweenCards = 0.12f;

    private readonly BattleSession battle;
    private readonly CurrencyController purse;
    private readonly Row cards = new() { Spacing = Theme.Gap, MinHeight = 106 };
    private readonly Row buttons = new()
    {
        Floating = true, Anchor = Anchor.Bottom.Astride, Position = new Vector2(0, 6), Spacing = Theme.WideGap,
    };

    private IReadOnlyList<Gain> shown = [];
    private bool waitingClose;

    /// <param name="battle">The one that is over.</param>
    /// <param name="title">How it went.</param>
    /// <param name="ribbon">Below the title.</param>
    /// <param name="crest">Stands on the title, if there is one.</param>
    /// <param name="subtitle">Which wave it was.</param>
    protected EndBattleAlertController(BattleSession battle, Phrase title, SpriteId ribbon, SpriteId crest, Phrase subtitle)
    {
        this.battle = battle;
        var (gold, crystals) = (new Plate(Sprites.Icons.Gold), new Plate(Sprites.Icons.Crystal));
        purse = AddComponent(new CurrencyController(gold, crystals, battle.Shopping.State));
        Heading.Add(new Row { Spacing = 14, Children = [Line(), new TextLine(Theme.Name, subtitle), Line()] });
        var frame = new Panel(title)
        {
            MinWidth = 420, Padding = new Borders(26, 40, 26, 46), Spacing = 8, Position = new Vector2(0, -14),
            Children = [Heading, cards, buttons],
        };
        (frame.Ribbon.Background, frame.Ribbon.MinWidth) = (ribbon, 280);
        var badge = new Picture(crest) { Floating = true, Anchor = Anchor.Top.Astride, Position = new Vector2(0, 48) };
        frame.Add(badge).SiblingIndex = 0;
        Content = frame;
        Add(new Widget
        {
            Anchor = Anchor.Fill, Components = [new SafeAreaOffset()],
            Children =
            [
                new Row { Anchor = Anchor.TopRight, Position = new Vector2(-8, -6), Spacing = 22, Children = [gold, crystals] },
            ],
        });
    }

    /// <summary>Stands over the gains.</summary>
    protected Column Heading { get; } = new() { Spacing = 8 };

    private BattleReward Reward => battle.State.battleReward;

    private static Pill Line() => new(Theme.Line) { Size = new Vector2(34, 1) };

    public override void Show()
    {
        base.Show();
        KRGC.Features.Vibration().HighVibrate();
        ShowPage(FreeGains(), new Button(Texts.BattleRewardContinue, Continue) { Height = Theme.LargeButton, MinWidth = 160 });
    }

    /// <summary>The reward is there: nothing leads back into the battle.</summary>
    protected override bool HandleBackPress() => true;

    /// <summary>The haste ends with the coins.</summary>
    protected override void OnDisabled()
    {
        Stage.Clock.Scale = 1;
        base.OnDisabled();
    }

    protected virtual void Continue()
    {
        if (Reward.bonusMoney <= 0 && Reward.crystals <= 0)
        {
            battle.Manager.ApplyBattleReward();
            End();
            return;
        }

        ShowPage(BonusGains(isLost: false),
            new Button(Texts.BattleRewardFreeBonus, TakeBonusForFree) { Height = Theme.LargeButton, Icon = Sprites.Icons.Gift },
            new RoundButton(Sprites.Icons.Close, ShowLastScreen)
            {
                Look = ButtonLook.RoundNeutral, Floating = true,
                Anchor = Anchor.Right with { Pivot = new Vector2(0, 0.5f) }, Position = new Vector2(Theme.WideGap, 0),
            });
    }

    private void TakeBonusForFree()
    {
        battle.State.battleReward.tookBonus = true;
        ShowLastScreen();
    }

    private void ShowLastScreen()
    {
        ShowPage([.. FreeGains(), .. BonusGains(isLost: !Reward.tookBonus)],
            new Button(Texts.BattleRewardTake, Close) { Height = Theme.LargeButton, MinWidth = 160 });
        // It is paid now, and counted when the first coin has flown there.
        purse.Enabled = false;
        battle.Manager.ApplyBattleReward();
    }

    private void Close()
    {
        if (waitingClose)
            return;
        waitingClose = true;
        buttons.FadeTo(0, 0.2f);
        SendDropItems();
        // Whoever cannot wait taps once more.
        Add(new Clickable(() => Stage.Clock.Scale = HasteOfCoins) { Anchor = Anchor.Fill });
        this.Later(SecondsOfCoins, End);
    }

    private void SendDropItems()
    {
        var drops = KRGC.Features.DropItemSystem();
        // From the most precious on: there is not room in the air for all.
        foreach (var (card, kind) in shown.Reverse())
        {
            var from = card.ToScreen(card.Size / 2);
            if (kind == GameDropItemType.SoftCurrency)
                drops?.DropItem(new SoftCurrencyGameDropItemData(from));
            else if (kind == GameDropItemType.HardCurrency)
                drops?.DropItem(new HardCurrencyGameDropItemData(from));
        }
    }

    private void End()
    {
        Hide();
        battle.State.battleEnded.Value = true;
    }

    private void ShowPage(IReadOnlyList<Gain> gains, params Widget[] choices)
    {
        shown = gains;
        cards.DestroyChildren();
        buttons.DestroyChildren();
        foreach (var choice in choices)
            buttons.Add(choice);
        for (var i = 0; i < gains.Count; i++)
        {
            var card = cards.Add(gains[i].Card);
            var wait = 0.1f + i * SecondsBetweenCards;
            card.Scale = Vector2.Zero;
            card.ScaleTo(1, 0.3f).With(Ease.OutBack).After(wait);
            card.Later(wait, () => Stage.Sound.Play(Sounds.Coin));
        }
    }

    private List<Gain> FreeGains()
    {
        List<Gain> gains = [];
        Add(gains, Sprites.Icons.Gold, Reward.money, Texts.BattleRewardGold, GameDropItemType.SoftCurrency);
        Add(gains, Sprites.Icons.Skill, Reward.tokens, Texts.BattleRewardTokens);
        Add(gains, Sprites.Icons.Pickaxe, Reward.moneyFromField, Texts.BattleRewardFieldGold, GameDropItemType.SoftCurrency);
        Add(gains, BoosterViewConfig.Sprite(Reward.boosterType) ?? default, Reward.boosterAmount, Texts.BattleRewardBooster);
        return gains;
    }

    /// <param name="isLost">The player did not want it: nothing of it flies.</param>
    private List<Gain> BonusGains(bool isLost)
    {
        List<Gain> gains = [];
        GameDropItemType? coins = isLost ? null : GameDropItemType.SoftCurrency;
        GameDropItemType? gems = isLost ? null : GameDropItemType.HardCurrency;
        Add(gains, Sprites.Icons.GoldHeap, Reward.bonusMoney, Texts.BattleRewardBonusGold, coins);
        Add(gains, Sprites.Icons.Crystal, Reward.crystals, Texts.BattleRewardCrystals, gems);
        if (isLost)
            foreach (var (card, _) in gains)
                card.Add(new Picture(Sprites.Icons.Cross) { Floating = true, Width = 50, Position = new Vector2(0, 14) });
        return gains;
    }

    private static void Add(List<Gain> gains, SpriteId picture, double amount, Phrase name, GameDropItemType? kind = null)
    {
        if (amount > 0)
            gains.Add(new Gain(new RewardCard(picture, "+" + AmountUtils.ToPrettyString(amount), name.For(amount)), kind));
    }

    /// <param name="Card">Shows it.</param>
    /// <param name="Kind">What flies from there to a counter, if anything does.</param>
    private sealed record Gain(RewardCard Card, GameDropItemType? Kind);
}
