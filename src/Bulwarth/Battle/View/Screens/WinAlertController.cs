/*
 * Dresses the end-of-battle alert as a victory. The constructor adds rays, sparks and two sources
 * of confetti to what the base class builds. Show then starts the sounds, the turning of the rays,
 * the confetti and the rise of the crest. Hide may ask for a rating before it closes the alert.
 */
namespace Tarrowind.Bulwarth.Battle.UI.Controllers;

/// <summary>Shows the victory and its reward.</summary>
public sealed class WinAlertController : EndBattleAlertController
{
    /// <summary>
    /// One full turn of the rays, so 9 degrees a second.
    /// </summary>
    private const float SecondsOfTurn = 40;

    private readonly RateFeature rate = KRGC.Features.Rate();
    private readonly BattleSession battle;
    private readonly Picture rays = new(Sprites.Opening.Rays) { Width = 1040, Tint = Color.Hex(0xFFA040).WithAlpha(0.9f) };
    private readonly Particles left = Confetti(0, 70), right = Confetti(1, 110);

    public WinAlertController(BattleSession battle) : base(
        battle, Texts.BattleVictoryTitle, Sprites.Kit.RibbonRedLarge, Sprites.Kit.Crest,
        Texts.VictorySubtitle(battle.WaveInCastle))
    {
        this.battle = battle;
        Add(rays).SiblingIndex = 1;
        Add(new Widget
        {
            Anchor = Anchor.Center, Size = new Vector2(420, 240),
            Children =
            [
                Twinkling.Spark(12, 232, 24, 0), Twinkling.Spark(64, 258, 14, 0.5f), Twinkling.Spark(-14, 120, 16, 0.7f),
                Twinkling.Spark(404, 236, 24, 0.3f), Twinkling.Spark(352, 262, 14, 0.8f), Twinkling.Spark(434, 96, 16, 0.15f),
            ],
        });
        Add(new Widget { Anchor = Anchor.BottomLeft, Children = [left] });
        Add(new Widget { Anchor = Anchor.BottomRight, Children = [right] });
    }

    public override ScreenType Type => ScreenType.Victory;

    public override void Show()
    {
        base.Show();
        Stage.Sound.Play(Sounds.Victory);
        Stage.Sound.Play(Sounds.Cheer);
        RaiseCrest();
        rays.TurnTo(360, SecondsOfTurn).With(Ease.Linear).Repeat();
        left.Play();
        right.Play();
    }

    /// <summary>
    /// The rating is asked for only while the alert is open, so hiding a closed one doesn't ask.
    /// The tutorial must be past SecondCastle, not just at it.
    /// </summary>
    public override void Hide()
    {
        // Players who are still in the tutorial aren't asked for a rating.
        if (IsShown && battle.Tutorial.CurrentStepInMain() > LessonStep.SecondCastle)
            rate.TryToOpenRate();
        base.Hide();
    }

    /// <summary>Raises the crest from behind the ribbon.</summary>
    private void RaiseCrest()
    {
        const float Delay = 0.15f, Seconds = 0.45f;

        // Taken before the crest is moved, as this is where the slide must end.
        var place = Crest.Position;
        Crest.Position = Vector2.Zero;
        Crest.Scale = new Vector2(0.3f);
        Crest.SlideTo(place, Seconds).After(Delay).With(Ease.OutBack);
        Crest.ScaleTo(1, Seconds).After(Delay).With(Ease.OutBack);
    }

    /// <summary>
    /// The two directions used mirror each other: 180 - 70 = 110.
    /// </summary>
    private static Particles Confetti(float side, float direction) =>
        new(Effects.Confetti) { Direction = direction, Position = new Vector2(side, 40) };
}
