namespace Tarrowind.Bulwarth.Battle.UI.Controllers;

/// <summary>
/// What a battle has brought, in up to three pages: the reward, the bonus that the player can still have, and all that they get.
/// It only shows: <see cref="BattleManager"/> pays and saves.
/// </summary>
public abstract class EndBattleAlertController : Screen
{
    private const float SecondsOfCoins = 3;

    /// <summary>From the first cards until the counter has their gold too.</summary>
    private const float SecondsToRead = 0.8f;

    private readonly VibrationFeature vibration = KRGC.Features.Vibration();
    private readonly BattleSession battle;
    private readonly RewardPurse purse;
    private readonly Row buttons = new()
    {
        Floating = true, Anchor = Anchor.Bottom.Astride, Position = new Vector2(0, 6), Spacing = Theme.WideGap,
    };

    private bool waitingClose;

    /// <param name="ribbon">Below the title.</param>
    /// <param name="crest">Stands on the title, if there is one.</param>
    /// <param name="subtitle">Which wave it was.</param>
    protected EndBattleAlertController(BattleSession battle, Phrase title, SpriteId ribbon, SpriteId crest, Phrase subtitle)
    {
        this.battle = battle;
        Cards = new RewardCards(isModest: !battle.State.battleWon.Value) { Spacing = Theme.Gap, MinHeight = 106 };
        var wave = new TextLine(Theme.Name with { Case = LetterCase.Upper }, subtitle);
        Heading.Add(new Row { Spacing = 14, Children = [Line(), wave, Line()] });
        var frame = new Panel(title)
        {
            MinWidth = 420, Padding = new Borders(26, 40, 26, 46), Spacing = 8, Position = new Vector2(0, -14),
            Children = [Heading, Cards, buttons],
        };
        (frame.Ribbon.Background, frame.Ribbon.MinWidth) = (ribbon, 280);
        var badge = new Picture(crest) { Floating = true, Anchor = Anchor.Top.Astride, Position = new Vector2(0, 48) };
        frame.Add(badge).SiblingIndex = 0;
        Content = frame;
        purse = Add(new RewardPurse(battle.Shopping.State, Reward));
        AddComponent(new AudioController(Sounds.Music.Results));
    }

    /// <summary>Stands over the cards.</summary>
    protected Column Heading { get; } = new() { Spacing = 8 };

    protected RewardCards Cards { get; }

    private BattleReward Reward => battle.State.battleReward;

    public override void Show()
    {
        base.Show();
        vibration.HighVibrate();
        TurnPage(LargeButton(Texts.BattleRewardContinue, Continue));
        Cards.AddFreePart(Reward);
        this.Later(SecondsToRead, purse.CatchUp);
    }

    /// <summary>Nothing leads back into the battle.</summary>
    protected override bool HandleBackPress() => true;

    protected virtual void Continue()
    {
        if (Reward.bonusMoney <= 0 && Reward.crystals <= 0)
        {
            End();
            return;
        }

        TurnPage(BonusButton(), new RoundButton(Sprites.Icons.Close, ShowLastScreen)
        {
            Look = ButtonLook.RoundNeutral, Floating = true,
            Anchor = Anchor.Right with { Pivot = new Vector2(0, 0.5f) }, Position = new Vector2(Theme.WideGap, 0),
        });
        Cards.AddBonus(Reward, isLost: false);
    }

    private static Pill Line() => new(Theme.Line) { Size = new Vector2(34, 1) };

    private static Button LargeButton(Phrase text, Action clicked) =>
        new(text, clicked) { Height = Theme.LargeButton, MinWidth = 160 };

    /// <summary>The bonus of the first waves is a gift, won or lost.</summary>
    private Widget BonusButton()
    {
        var levelBeforeBattle = battle.Save.Level - (battle.State.battleWon.Value ? 1 : 0);
        return levelBeforeBattle < battle.Config.data.noAdsWaves
            ? new Button(Texts.BattleRewardFreeBonus, TakeBonus) { Height = Theme.LargeButton, Icon = Sprites.Icons.Gift }
            : new AdsWatchButton(battle.Ads, AdsSource.x2_wave, Texts.BattleRewardWatchAd, OnAdEnded)
            {
                Btn = { Height = Theme.LargeButton },
            };
    }

    /// <summary>After an ad that failed the player may try again.</summary>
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

    private void ShowLastScreen()
    {
        TurnPage(LargeButton(Texts.BattleRewardTake, Close));
        Cards.AddFreePart(Reward);
        Cards.AddBonus(Reward, isLost: !Reward.tookBonus);
    }

    private void Close()
    {
        if (waitingClose)
            return;
        waitingClose = true;
        buttons.FadeTo(0, 0.2f);
        purse.SendDropItems(Cards);
        Add(new Haste());
        this.Later(SecondsOfCoins, End);
    }

    private void End()
    {
        Hide();
        battle.State.battleEnded.Value = true;
    }

    private void TurnPage(params Widget[] choices)
    {
        Cards.Clear();
        buttons.DestroyChildren();
        foreach (var choice in choices)
            buttons.Add(choice);
        IgnoreDoubleClick(buttons);
    }
}
