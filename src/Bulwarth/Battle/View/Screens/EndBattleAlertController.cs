namespace Tarrowind.Bulwarth.Battle.UI.Controllers;

/// <summary>
/// The reward of a battle, in up to three pages: the free part, the bonus on offer, and a summary. The screen only shows it:
/// <see cref="BattleManager"/> pays and saves.
/// </summary>
public abstract class EndBattleAlertController : Screen
{
    /// <summary>Game time until the last coin is counted. <see cref="Haste"/> makes it pass faster.</summary>
    private const float SecondsOfCoins = 3;

    /// <summary>Time to read the first cards before the counters add them.</summary>
    private const float SecondsToRead = 0.8f;

    private readonly VibrationFeature vibration = KRGC.Features.Vibration();
    private readonly BattleSession battle;
    private readonly RewardPurse purse;
    private readonly Row buttons = new()
    {
        Floating = true, Anchor = Anchor.Bottom.Astride, Position = new Vector2(0, 6), Spacing = Theme.WideGap,
    };

    private readonly Panel page;
    private readonly RewardCards cards;
    private bool waitingClose;

    /// <param name="ribbon">The ribbon behind the title.</param>
    /// <param name="subtitle">Says which wave it was.</param>
    protected EndBattleAlertController(BattleSession battle, Phrase title, SpriteId ribbon, SpriteId crest, Phrase subtitle)
    {
        this.battle = battle;
        cards = new RewardCards(isModest: !battle.State.battleWon.Value) { Spacing = Theme.Gap, MinHeight = 106 };
        var wave = new TextLine(Theme.Name with { Case = LetterCase.Upper }, subtitle);
        Heading.Add(new Row { Spacing = 14, Children = [Line(), wave, Line()] });
        Content = page = new Panel(title)
        {
            MinWidth = 420, Padding = new Insets(26, 38, 26, 44), Spacing = 8, Position = new Vector2(0, -16),
            Children = [Heading, cards, buttons],
        };
        page.Ribbon.Background = ribbon;
        page.Ribbon.MinWidth = 280;
        Crest = page.Add(new Picture(crest) { Floating = true, Anchor = Anchor.Top.Astride, Position = new Vector2(0, 48) });
        Crest.SiblingIndex = 0;
        purse = Add(new RewardPurse(battle.Shopping.State, Reward));
        AddComponent(new AudioController(Sounds.Music.Results));
    }

    /// <summary>Above the cards.</summary>
    protected Column Heading { get; } = new() { Spacing = 8 };

    /// <summary>Above the title.</summary>
    protected Picture Crest { get; }

    private BattleReward Reward => battle.State.battleReward;

    public override void Show()
    {
        base.Show();
        vibration.HighVibrate();
        TurnPage(RewardPart.Free(Reward), LargeButton(Texts.BattleRewardContinue, Continue));
        this.Later(SecondsToRead, purse.CatchUp);
    }

    /// <summary>Ignores the back key: nothing leads back into the battle.</summary>
    protected override bool HandleBackPress() => true;

    protected virtual void ShowBonus()
    {
        // The page keeps its lower edge, so that each new button appears under the pointer.
        page.Anchor = Anchor.Center with { Pivot = new Vector2(0.5f, 0) };
        page.Position -= new Vector2(0, page.Height / 2);
        TurnPage(RewardPart.Bonus(Reward, isLost: false), BonusButton(), new RoundButton(Sprites.Icons.Close, DeclineBonus)
        {
            Look = ButtonLook.RoundNeutral, Floating = true,
            Anchor = Anchor.Right with { Pivot = new Vector2(0, 0.5f) }, Position = new Vector2(Theme.WideGap, 0),
        });
    }

    private void Continue()
    {
        if (Reward.bonusMoney > 0 || Reward.crystals > 0)
            ShowBonus();
        else
            End();
    }

    private static Pill Line() => new(Theme.Line) { Size = new Vector2(34, 1) };

    private static Button LargeButton(Phrase text, Action clicked) =>
        new(text, clicked) { Height = Theme.LargeButton, MinWidth = 160 };

    private Widget BonusButton() => battle.Manager.IsBonusFree
        ? new Button(Texts.BattleRewardFreeBonus, TakeBonus) { Height = Theme.LargeButton, Icon = Sprites.Icons.Gift }
        : new AdsWatchButton(battle.Ads, AdsSource.x2_wave, Texts.BattleRewardWatchAd, OnAdEnded)
        {
            Btn = { Height = Theme.LargeButton },
        };

    /// <summary>Pays the bonus for a watched ad. If the ad failed, the page stays, so that the player can try again.</summary>
    private void OnAdEnded(Reply<AdView> ad)
    {
        if (ad.Value.EarnedReward)
            TakeBonus();
        else if (ad.Succeeded)
            ShowLastScreen();
    }

    private void TakeBonus()
    {
        battle.Manager.TakeBonus();
        ShowLastScreen();
    }

    private void DeclineBonus()
    {
        battle.State.battleReward.declinedBonus = true;
        ShowLastScreen();
    }

    private void ShowLastScreen()
    {
        TurnPage([.. RewardPart.Free(Reward), .. RewardPart.Bonus(Reward, isLost: !Reward.tookBonus)],
            LargeButton(Texts.BattleRewardTake, Close));
    }

    private void Close()
    {
        if (waitingClose)
            return;
        waitingClose = true;
        buttons.FadeTo(0, 0.2f);
        purse.SendDropItems(cards);
        Add(new Haste());
        this.Later(SecondsOfCoins, End);
    }

    private void End()
    {
        Hide();
        battle.State.battleEnded.Value = true;
    }

    private void TurnPage(RewardPart[] reward, params Widget[] choices)
    {
        cards.Show(reward);
        buttons.DestroyChildren();
        foreach (var choice in choices)
            buttons.Add(choice);
    }
}
