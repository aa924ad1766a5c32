/*
 * Spins the wheel once for free and once for crystals, then shows further prizes without spinning.
 * Hiding the wheel in mid-spin cuts the wait short and brings up the prize. Win uses the same way
 * for a chosen outcome, by storing it as a pending reward and opening the screen again.
 */
namespace Tarrowind.Gallery.City;

/// <summary>The wheel of fortune and each kind of prize.</summary>
public sealed class FortuneScene : TownScene
{
    public FortuneScene() : base(wave: 8)
    {
        Step("earn a free spin", () => Player.Fortune.State.FreeSpins = 1);
        Step("the booth", () => Screens.ShowFortuneScreen());
        Step("a winning card", () => Screens.Fortune.Strip.Highlight(true));
        Step("put it out", () => Screens.Fortune.Strip.Highlight(false));
        Step("spin", () => Click(Texts.FortuneFreeSpin));
        Step("stop the wheel", () => Screens.Fortune.Hide());
        Step("take the crystals", () => Click(Texts.FortuneTake));
        Check("they are in the purse", () => Player.Shopping.State.Crystals == 10);
        Step("pay for a spin", () => Click(Texts.FortunePaidSpin));
        Step("an artifact", () => Screens.Fortune.Hide());
        Step("the same once more", () => Win(7));
        Step("boosters", () => Win(5));
        Step("endless lives", () => Win(6));
        Step("one more spin", () => Win(3));
        Step("too few crystals", () =>
        {
            Player.Fortune.State.FreeSpins = 0;
            Player.Shopping.SpendCrystals(3);
            Click(Texts.FortuneTake);
        });
    }

    /// <summary>Opens the wheel with this outcome already won, as after a game that was closed in mid-spin.</summary>
    private void Win(int outcome)
    {
        // The screen is closed first, so that showing it again makes it pick up the outcome stored
        // in between.
        Screens.Fortune.Hide();
        Player.Fortune.State.CurrentOutcome = Player.Config.collections.outcomes.GetById(outcome);
        Player.Fortune.State.IsRewardPending = true;
        Screens.ShowFortuneScreen();
    }
}
