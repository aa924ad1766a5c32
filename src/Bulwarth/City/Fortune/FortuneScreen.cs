/*
 * Runs a spin of the wheel from the button to the prize. A click asks FortuneManager for a spin,
 * and if it agrees the strip turns to the outcome already held in the state. PrepareSelectedItem
 * then lights the card, and FinishTwist applies the reward and presents it until TakeReward puts
 * it away. Hide and Show can jump straight to FinishTwist when a reward is still pending. The
 * pending flag and rewardController together decide whether a new spin may start.
 */
using Tarrowind.Bulwarth.City.UI.Controllers.Fortune;
using Tarrowind.Bulwarth.UI.Store;
using static Tarrowind.Bulwarth.Configuration.Base.FortuneRewardBase;

namespace Tarrowind.Bulwarth.City.UI.Controllers.Screens;

/// <summary>The booth of the wheel of fortune. The rules choose the prize first; the wheel then stops on it.</summary>
public sealed class FortuneScreen : Screen, IUpdate
{
    /// <summary>How long the winning card is lit before the prize is presented.</summary>
    private const float LitSeconds = 0.5f;

    private static readonly Vector2 buttonSize = new(181, Theme.LargeButton);

    private readonly WorldManagers world;
    private readonly FortuneManager fortune;
    private readonly FortuneBooth booth;
    private readonly DropItemSystem? drops = KRGC.Features.DropItemSystem();
    private TakeFortuneRewardController? rewardController;
    private bool hintsAtFreeSpin;

    public FortuneScreen(WorldManagers world)
    {
        this.world = world;
        fortune = world.Fortune;
        Strip = new FortuneStrip(world.Fortune.Outcomes);
        var crystals = new Plate(Sprites.Icons.Crystal) { Width = 76 };
        // Both spin buttons stand at the same place, because Update shows just one of them at a
        // time.
        var room = new Room(Texts.FortuneTitle, Hide,
        [
            booth = new FortuneBooth(Strip),
            FreeSpinButton = new Button(Texts.FortuneFreeSpin, OnFreeButtonClick)
            {
                Icon = Sprites.Icons.Wheel, Size = buttonSize,
                Components = [new Pulsing(1, () => hintsAtFreeSpin && IsReady) { Scale = 1.08f }],
            }.At(333.5f, 51),
            CrystalButton = new CrystalButton(world.Shopping.State, OnCrystalButtonClick, BuyCrystals)
            {
                Size = buttonSize, Cost = fortune.SpinPrice, Words = Texts.FortunePaidSpin,
            }.At(333.5f, 51),
            crystals.At(104, 323),
        ]);
        room.Ribbon.At(333.5f, 297).Background = Sprites.Kit.RibbonGold;
        Content = room;
        AddComponent(new CurrencyController(null, crystals, world.Shopping.State));
    }

    public override ScreenType Type => ScreenType.FortuneWheel;

    public FortuneStrip Strip { get; }

    public Button FreeSpinButton { get; }

    public CrystalButton CrystalButton { get; }

    /// <summary>Puts the presented prize away; null while none is presented.</summary>
    public Button? TakeButton => rewardController?.TakeButton;

    /// <summary>Whether the player can spin: the wheel neither turns nor presents a prize.</summary>
    public bool IsReady => !fortune.State.IsRewardPending && rewardController == null;

    public override void Show()
    {
        booth.Stall = new TownLook(world.Battles.Castle).FortuneBooth;
        base.Show();
        // Read once for each showing, so the button keeps its hint until the screen is shown
        // again, though it pulses only while IsReady holds.
        hintsAtFreeSpin = fortune.IsReminderDue;
        // The game was closed while the wheel was turning.
        if (fortune.State.IsRewardPending)
            FinishTwist();
    }

    public void Update()
    {
        // While the wheel turns, the button that was pressed stays, greyed out.
        FreeSpinButton.Interactable = CrystalButton.Interactable = IsReady;
        if (fortune.State.IsRewardPending)
            return;
        // One free spin or more shows the free button, and 0 shows the crystal button.
        FreeSpinButton.Active = fortune.State.FreeSpins > 0;
        CrystalButton.Active = fortune.State.FreeSpins < 1;
    }

    /// <summary>While the wheel is turning, stops it and shows the prize instead of closing the screen.</summary>
    public override void Hide()
    {
        // Closing in mid-spin takes two steps: this call presents the prize, and a later one, with
        // nothing pending, takes the path below.
        if (IsShown && fortune.State.IsRewardPending)
        {
            FinishTwist();
            return;
        }

        // Has to come before ResetOutcomes, because it still reads the reward of the current
        // outcome.
        TakeReward();
        fortune.ResetOutcomes();
        base.Hide();
    }

    public void OnFreeButtonClick()
    {
        // IsReady is tested first, so no spin is asked of the manager while one is running or a
        // prize is on show. If the manager refuses, the wheel stays still.
        if (IsReady && fortune.SpinForFree())
            TwistFortuneWheel();
    }

    public void OnCrystalButtonClick()
    {
        if (IsReady && fortune.SpinForCrystals())
            TwistFortuneWheel();
    }

    /// <summary>
    /// With a prize on show, the back button puts only the prize away and the screen stays open;
    /// otherwise the base class decides.
    /// </summary>
    protected override bool HandleBackPress()
    {
        if (rewardController == null)
            return base.HandleBackPress();
        TakeReward();
        return true;
    }

    private void BuyCrystals() => this.GoToStore(fortune.SpinPrice, CurrencyType.Crystals);

    private void TwistFortuneWheel()
    {
        booth.IsExcited = true;
        // CurrentOutcome must be set by now, which is why this runs only after a spin method has
        // returned true.
        Strip.Spin(fortune.State.CurrentOutcome!, PrepareSelectedItem);
    }

    private void PrepareSelectedItem()
    {
        Strip.Highlight(true);
        booth.Cheer();
        Stage.Sound.Play(Sounds.Reward);
        Strip.Later(LitSeconds, FinishTwist);
    }

    /// <summary>
    /// Reached after a full spin, from Hide during one, or from Show for a spin left over, so it
    /// can't assume where the ring stands.
    /// </summary>
    private void FinishTwist()
    {
        var outcome = fortune.State.CurrentOutcome!;
        // Highlight works on the card under the pointer, so the light goes out before StopAt can
        // move another card there.
        Strip.Highlight(false);
        Strip.StopAt(outcome);
        booth.IsExcited = false;
        fortune.ApplyReward();
        rewardController = Content.Add(Present(outcome.reward));
        Stage.Sound.Play(Sounds.Prize);
    }

    /// <summary>
    /// Call it after ApplyReward, since the artifact branch counts what the player owns. For a
    /// prize of 1, a count of 1 means the artifact is new and 2 means the player had it before.
    /// </summary>
    private TakeFortuneRewardController Present(FortuneRewardBase reward)
    {
        var color = FortuneOutcomeViewConfig.Color(reward);
        if (world.Config.collections.artifacts.GetById(reward.ArtifactId) is { } artifact)
        {
            var unlockWave = world.Config.data.artifactsUnlockLevel;
            // The count already includes the prize itself.
            var isOwned = world.Artifacts.OwnedCount(artifact.Id) > reward.artifactsAmount;
            // Adds one note at most below the effects: that the artifact was already owned or, for
            // a new one, that it has to wait for the unlock wave. At that wave or later, a new
            // artifact gets no note.
            return new(ArtifactViewConfig.Sprite(artifact)!.Value, color, ArtifactViewConfig.Name(artifact), TakeReward,
            [
                ArtifactViewConfig.Effects(artifact, world.Config),
                .. isOwned ? [Texts.ArtifactOwned]
                    : world.Battles.Wave < unlockWave ? [Texts.FortuneArtifactLater(unlockWave)]
                    : Array.Empty<Phrase>(),
            ]);
        }

        // Rewards whose ArtifactId finds no artifact come here. The last case borrows the icon of
        // the card under the pointer, which is the winner because StopAt has already run, and
        // leaves the description empty.
        var (picture, description) = reward.type switch
        {
            TypeReward.Crystals =>
                (Sprites.Fair.Prizes.Crystals, Texts.RewardCrystals(AmountUtils.ToPrettyString(reward.crystals))),
            TypeReward.ExtraSpin => (Sprites.Announcements.Wheel, Texts.RouletteExtraSpin),
            TypeReward.Booster => (LargePicture(reward.BoosterType),
                Phrase.Words("{0} x{1}", BoosterViewConfig.Name(reward.BoosterType), reward.boosters)),
            TypeReward.Immortality =>
                (Sprites.Fair.Prizes.Lives, Texts.RewardInfiniteLives(DateUtils.SecondsToFullMinutes(reward.immortalTime))),
            _ => (Strip.UnderPointer.Icon, default),
        };
        return new(picture, color, description, TakeReward);
    }

    private static SpriteId LargePicture(BoosterType booster) => booster switch
    {
        BoosterType.SuperSpeed => Sprites.Fair.Prizes.Speed,
        BoosterType.SuperDamage => Sprites.Fair.Prizes.Damage,
        BoosterType.SuperProduction => Sprites.Fair.Prizes.Production,
        BoosterType.MagicWand => Sprites.Fair.Prizes.MagicWand,
        _ => Sprites.Fair.Prizes.Hurricane,
    };

    /// <summary>
    /// Does nothing when no prize is on show, so Hide can call it every time.
    /// </summary>
    private void TakeReward()
    {
        if (rewardController == null)
            return;
        // The drop needs the place of the prize on the screen, so it is made before the widget is
        // destroyed. Without a drop system this step is skipped.
        if (fortune.State.CurrentOutcome!.reward.crystals > 0)
            drops?.DropItem(new HardCurrencyGameDropItemData(rewardController.ToScreen(rewardController.Size / 2)));
        rewardController.Destroy();
        // Clearing the field is what lets IsReady become true again.
        rewardController = null;
    }
}
