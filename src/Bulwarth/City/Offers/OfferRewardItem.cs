namespace Tarrowind.Bulwarth.City.UI.Controllers;

/// <summary>One thing that an offer holds.</summary>
/// <param name="Description">Empty for what needs no explaining.</param>
public sealed record OfferReward(SpriteId Icon, Color Color, Phrase Name, Phrase Amount, Phrase Description = default)
{
    /// <summary>It doubles something for a whole battle.</summary>
    public bool Doubles { get; init; }

    /// <summary>The rarity of an artifact.</summary>
    public int Stars { get; init; }

    public static IEnumerable<OfferReward> In(RewardBase reward, ShoppingManager shopping, GameConfiguration config)
    {
        if (reward.crystals > 0)
            yield return new(Sprites.Icons.Crystal, Color.Hex(0xB98CF0), Texts.Crystals, AmountHelper.ToPrettyString(reward.crystals));
        if (reward.immortalTime >= 1)
        {
            yield return new(Sprites.Icons.Heart, Color.Hex(0xFFA9B2), Texts.Lives,
                Texts.MinutesShort(reward.immortalTime), Texts.RewardInfiniteLives(reward.immortalTime));
        }

        if (reward.goldFactor > 0)
        {
            yield return new(Sprites.Icons.GoldHeap, Tile.Orange, Texts.Gold,
                AmountHelper.ToPrettyString(shopping.CalculateGoldWave() * reward.goldFactor));
        }

        foreach (var entry in reward.boosters)
        {
            var booster = (BoosterType)entry.id;
            yield return new(BoosterViewConfig.Sprite(booster) ?? default, BoosterViewConfig.Color(booster),
                BoosterViewConfig.Name(booster), $"{entry.count}", BoosterViewConfig.Description(booster))
            {
                Doubles = BoosterShop.Permanent.Contains(booster),
            };
        }

        foreach (var artifact in reward.artifacts.Select(entry => config.collections.artifacts.GetById(entry.id)).OfType<ArtifactBase>())
        {
            yield return new(ArtifactViewConfig.Sprite(artifact)!.Value, ArtifactViewConfig.Color(artifact.rarity),
                ArtifactViewConfig.Name(artifact), default, ArtifactViewConfig.Effects(artifact, config))
            {
                Stars = artifact.rarity,
            };
        }
    }
}

/// <summary>The card of one thing in an offer.</summary>
public sealed class OfferRewardItem : Widget
{
    /// <param name="size">Tall where there is one row of cards, low where there are two.</param>
    /// <param name="explain">The player asks what it is.</param>
    public OfferRewardItem(OfferReward reward, Vector2 size, Action explain)
    {
        Size = size;
        var (middle, caption) = (size.X / 2, MathF.Round(size.Y * 0.35f));
        var window = new Vector2(size.X - 10, size.Y - caption - 5);
        var icon = new Picture(reward.Icon) { Width = window.Y * 0.8f, Position = new Vector2(0, window.Y * 0.06f) };
        var name = Theme.Name with { Size = size.Y > 100 ? 11 : 9, LineSpacing = 1, Case = LetterCase.Upper };
        Children =
        [
            new Pill(Theme.Outline, radius: 9.4f) { Anchor = Anchor.Fill, SizeDelta = new Vector2(2.8f) },
            new Picture(Sprites.Kit.Card) { Anchor = Anchor.Fill },
            new Showcase(window, reward.Color, icon).At(middle, caption + window.Y / 2),
            new TextLine(Theme.Bright(size.Y > 100 ? 19 : 15) with { OutlineWidth = 1.5f }, reward.Amount) { MaxWidth = window.X }
                .At(middle, caption + 4),
            new Row { Spacing = -3, Children = [.. Enumerable.Range(0, reward.Stars).Select(static _ => Star())] }
                .At(middle, caption + 3),
            new Label(reward.Name) { Style = name, Align = Align.Center, Width = window.X, MaxLines = 2, Shrinks = true }
                .At(middle, caption * 0.48f),
            new Badge { Background = Sprites.Kit.BadgeGreen, Text = reward.Doubles ? "x2" : null }.At(13, size.Y - 8),
            new RoundButton(Sprites.Icons.Help, explain) { Look = ButtonLook.SmallRoundNeutral, Active = !reward.Description.IsEmpty }
                .At(size.X - 9, size.Y - 7),
        ];
    }

    private static Picture Star() => new(Sprites.Icons.Star) { Width = 17 };
}
