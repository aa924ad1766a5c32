/*
 * Draws one outcome of the wheel as a card with a picture on a coloured pill and, below it, either
 * an amount or a row of stars. The constructor fixes all of that from the reward; afterwards only
 * IsSelected changes the look, which the strip sets through its Highlight method.
 */
using static Tarrowind.Bulwarth.Configuration.Base.FortuneRewardBase;

namespace Tarrowind.Bulwarth.City.UI.Controllers.Fortune;

/// <summary>One card of the wheel.</summary>
public sealed class FortuneOutcomeController : Widget
{
    /// <summary>From this many on, crystals are drawn as a cluster.</summary>
    private const int ManyCrystals = 25;

    private static readonly Color won = Color.Hex(0xD8433B);

    private readonly Picture face = new(Sprites.Fair.Card);
    private readonly TextLine amount = new(new TextStyle(17, Weight.Black) { Color = Theme.Ink }) { MaxWidth = 48 };

    public FortuneOutcomeController(OutcomeBase outcome)
    {
        var reward = outcome.reward;
        Outcome = outcome;
        Size = new Vector2(60, 96);
        amount.Text = Description(reward);
        // A reward of 25 crystals gets the cluster and one of 24 the ordinary picture of its type.
        // A type without a picture falls back to the default sprite.
        Icon = reward is { type: TypeReward.Crystals, crystals: >= ManyCrystals }
            ? Sprites.Fair.Crystals
            : FortuneOutcomeViewConfig.Sprite(reward.type) ?? default;
        // An artifact of rarity 3 shows three stars and hides the amount, for which Description
        // has no words anyway. Other types get no stars.
        var stars = reward.type == TypeReward.Artifact ? reward.artifactRarity : 0;
        amount.Active = stars == 0;
        Children =
        [
            face,
            new Pill(FortuneOutcomeViewConfig.Color(reward), radius: 6)
            {
                Size = new Vector2(48, 58), Position = new Vector2(0, 13),
                Children = [new Picture(Sprites.Fair.CardRays) { Floating = true }, new Picture(Icon) { Width = 43 }],
            },
            new Row
            {
                Position = new Vector2(0, -29), Spacing = -3,
                Children = [amount, .. Enumerable.Range(0, stars).Select(static _ => Star())],
            },
        ];
    }

    public OutcomeBase Outcome { get; }

    public SpriteId Icon { get; }

    /// <summary>Highlights the card on which the wheel has stopped.</summary>
    public bool IsSelected
    {
        get;
        set
        {
            field = value;
            (face.Sprite, amount.Color) = value ? (Sprites.Fair.CardWon, won) : (Sprites.Fair.Card, Theme.Ink);
            // Ends a scaling that is still running, so that two tweens don't pull the card towards
            // different sizes.
            this.KillTweens();
            this.ScaleTo(value ? 1.12f : 1, 0.25f).With(Ease.OutBack);
        }
    }

    private static Picture Star() => new(Sprites.Icons.Star) { Width = 18 };

    private static Phrase Description(FortuneRewardBase reward) => reward.type switch
    {
        TypeReward.Crystals => $"+{AmountUtils.ToPrettyString(reward.crystals)}",
        TypeReward.ExtraSpin => "+1",
        TypeReward.Booster => $"x{reward.boosters}",
        TypeReward.Immortality => Texts.FortuneMinutes(DateUtils.SecondsToFullMinutes(reward.immortalTime)),
        _ => default(Phrase),
    };
}
