/*
 * Shows the reward of a battle page by page in one panel, whose cards and buttons ShowPage
 * replaces. Show opens with the free cards. Continue then either applies the reward and ends, or
 * offers the bonus, after which ShowLastScreen lists everything and applies the reward. Close
 * plays the coins, and End hides the screen and reports the battle as ended. The pages share
 * battleReward, whose tookBonus records the player's choice.
 */
using System.Numerics;
using Tarrowind.Bulwarth.Battle.Model;
using Tarrowind.Bulwarth.Battle.UI.Controllers.Screens;
using Tarrowind.Bulwarth.Configuration.View;
using Tarrowind.Content;
using Tarrowind.Engine.Drawing;
using Tarrowind.Engine.Interface;
using Tarrowind.Engine.Text;
using Tarrowind.Engine.Time;
using Tarrowind.GameCore;
using Tarrowind.GameCore.Services.Vibration;
using Tarrowind.GameCore.Ui.Kit;
using Tarrowind.Utils;

namespace Tarrowind.Bulwarth.Battle.UI.Controllers;

/// <summary>
/// What a battle has brought, in up to three pages: the reward, the bonus that the player can still have, and all that he gets.
/// </summary>
public abstract class EndBattleAlertController : Screen
{
    private const float SecondsOfCoins = 3, SecondsBetweenCards = 0.12f;

    private readonly BattleSession battle;
    private readonly Row cards = new() { Spacing = Theme.Gap, MinHeight = 106 };
    private readonly Row buttons = new()
    {
        Floating = true, Anchor = Anchor.Bottom.Astride, Position = new Vector2(0, 6), Spacing = Theme.WideGap,
    };

    /// <summary>
    /// Set by the first press on the last button, so that further presses during the coins don't
    /// start them again or schedule a second End.
    /// </summary>
    private bool waitingClose;

    /// <param name="crest">Stands on the title, if there is one.</param>
    protected EndBattleAlertController(BattleSession battle, Phrase title, SpriteId ribbon, SpriteId crest, Phrase subtitle)
    {
        this.battle = battle;
        Frame = new Panel(title)
        {
            MinWidth = 420, Padding = new Borders(26, 40, 26, 46), Spacing = 8,
            Children = [new TextLine(Theme.Name, subtitle), cards, buttons],
        };
        Frame.Ribbon.Background = ribbon;
        Frame.Ribbon.MinWidth = 280;
        Frame.Position = new Vector2(0, -14);
        Frame.Add(new Picture(crest) { Floating = true, Anchor = Anchor.Top.Astride, Position = new Vector2(0, 48) }).SiblingIndex = 0;
        Content = Frame;
    }

    protected Panel Frame { get; }

    /// <summary>
    /// Looked up on each use, so the last page sees the tookBonus that was set just before it.
    /// </summary>
    private BattleReward Reward => battle.State.battleReward;

    /// <summary>
    /// Tests the same two amounts that BonusCards turns into cards. A new kind of bonus needs both
    /// places, or its page is skipped.
    /// </summary>
    private bool HasBonus => Reward.bonusMoney > 0 || Reward.crystals > 0;

    public override void Show()
    {
        base.Show();
        KRGC.Features.Vibration().HighVibrate();
        // Shows only the free part; the bonus is held back for the next page.
        ShowPage(FreeCards(), new Button(Texts.BattleRewardContinue, Continue) { Height = Theme.LargeButton, MinWidth = 160 });
    }

    /// <summary>The reward is there: nothing leads back into the battle.</summary>
    protected override bool HandleBackPress() => true;

    protected virtual void Continue()
    {
        if (!HasBonus)
        {
            // Without a bonus the last page is never shown, so the reward has to be applied here.
            battle.Manager.ApplyBattleReward();
            End();
            return;
        }

        // Nothing is lost yet, so the cards carry no cross. The round button declines the bonus by
        // going on without setting tookBonus.
        ShowPage(BonusCards(isLost: false),
            new Button(Texts.BattleRewardFreeBonus, TakeBonusForFree) { Height = Theme.LargeButton, Icon = Sprites.Icons.Gift },
            new RoundButton(Sprites.Icons.Close, ShowLastScreen) { Look = ButtonLook.RoundNeutral });
    }

    private void TakeBonusForFree()
    {
        // Must be set before ShowLastScreen, which reads it for the crosses and then applies the
        // reward.
        battle.State.battleReward.tookBonus = true;
        ShowLastScreen();
    }

    private void ShowLastScreen()
    {
        // A declined bonus is still listed, but crossed out.
        ShowPage([.. FreeCards(), .. BonusCards(isLost: !Reward.tookBonus)],
            new Button(Texts.BattleRewardTake, Close) { Height = Theme.LargeButton, MinWidth = 160 });
        // Applied as soon as the page is up, so the reward doesn't depend on the player pressing
        // the button or on the coins finishing.
        battle.Manager.ApplyBattleReward();
    }

    private void Close()
    {
        if (waitingClose)
            return;
        waitingClose = true;
        buttons.FadeTo(0, 0.2f);
        foreach (var card in cards.All<RewardCard>())
            card.Add(new Particles(Effects.Coins) { Position = card.Size / 2 }).Play();

        Stage.Sound.Play(Sounds.Coin);
        // The screen stays up for the 3 seconds of coins, which is why waitingClose is needed.
        this.Later(SecondsOfCoins, End);
    }

    /// <summary>
    /// Both ways here have applied the reward already. That order matters, as the game is saved
    /// when the battle ends.
    /// </summary>
    private void End()
    {
        Hide();
        battle.State.battleEnded.Value = true;
        battle.State.battlePaused.Value = false;
    }

    private void ShowPage(IReadOnlyList<RewardCard> rewards, params Widget[] choices)
    {
        // The old widgets are destroyed, so callers must pass new ones each time. That is why the
        // last page builds its free cards again.
        cards.DestroyChildren();
        buttons.DestroyChildren();
        foreach (var choice in choices)
            buttons.Add(choice);
        for (var i = 0; i < rewards.Count; i++)
        {
            var card = cards.Add(rewards[i]);
            card.Scale = Vector2.Zero;
            // The cards pop up one after another, each with its own sound: the first after 0.1
            // seconds, the second after 0.22, the third after 0.34.
            card.ScaleTo(1, 0.3f).With(Ease.OutBack).After(0.1f + i * SecondsBetweenCards);
            card.Later(0.1f + i * SecondsBetweenCards, () => Stage.Sound.Play(Sounds.Coin));
        }
    }

    /// <summary>
    /// Makes a card for each positive amount only; the list is empty if the battle brought nothing.
    /// </summary>
    private List<RewardCard> FreeCards()
    {
        List<RewardCard> found = [];
        if (Reward.money > 0)
            found.Add(Card(Sprites.Icons.Gold, Reward.money, Texts.BattleRewardGold));
        if (Reward.tokens > 0)
            found.Add(Card(Sprites.Icons.Skill, Reward.tokens, Texts.BattleRewardTokens));
        if (Reward.moneyFromField > 0)
            found.Add(Card(Sprites.Icons.Pickaxe, Reward.moneyFromField, Texts.BattleRewardFieldGold));
        // The sprite is looked up only when there are boosters, and their type must then have one,
        // because Value throws on null.
        if (Reward.boosterAmount > 0)
            found.Add(Card(BoosterViewConfig.Sprite(Reward.boosterType)!.Value, Reward.boosterAmount, Texts.BattleRewardBooster));
        return found;
    }

    private List<RewardCard> BonusCards(bool isLost)
    {
        List<RewardCard> found = [];
        if (Reward.bonusMoney > 0)
            found.Add(Card(Sprites.Icons.GoldHeap, Reward.bonusMoney, Texts.BattleRewardBonusGold));
        if (Reward.crystals > 0)
            found.Add(Card(Sprites.Icons.Crystal, Reward.crystals, Texts.BattleRewardCrystals));
        // The list holds only bonus cards at this point, so the free ones on the same page get no
        // cross.
        if (isLost)
            foreach (var card in found)
                card.Add(new Picture(Sprites.Icons.Cross) { Floating = true, Width = 50, Position = new Vector2(0, 14) });
        return found;
    }

    private static RewardCard Card(SpriteId picture, double amount, Phrase name) =>
        new(picture, "+" + AmountUtils.ToPrettyString(amount), name);
}
