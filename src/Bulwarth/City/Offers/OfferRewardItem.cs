/*
 * Builds the card of one reward item entirely in the constructor, from the given size. Heights
 * count from the lower edge: a caption strip with the name lies at the bottom, and the window with
 * the icon fills the rest.
 */
namespace Tarrowind.Bulwarth.City.UI.Controllers;

/// <summary>The card of one item in an offer.</summary>
public sealed class OfferRewardItem : Widget
{
    /// <param name="size">Taller for a single row of cards than for two.</param>
    /// <param name="explain">Called when the player asks what the item is.</param>
    public OfferRewardItem(OfferReward reward, Vector2 size, Action explain)
    {
        Size = size;
        var middle = size.X / 2;
        // The caption takes 35% of the height. A card of 86 x 118 gets a caption of 41 and a
        // window of 76 x 72; one of 86 x 78 gets 27 and 76 x 46.
        var caption = MathF.Round(size.Y * 0.35f);
        var window = new Vector2(size.X - 10, size.Y - caption - 5);
        var icon = new Picture(reward.Icon) { Width = window.Y * 0.8f, Position = new Vector2(0, window.Y * 0.06f) };
        var name = Theme.Name with { Size = size.Y > 100 ? 11 : 9, LineSpacing = 1, Case = LetterCase.Upper };
        // Listed from back to front. Amount and stars share nearly the same spot, which works
        // because artifacts have stars but no amount, and other items have no stars.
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
            new Badge { Background = Sprites.Kit.BadgeGreen, Text = reward.Doubles ? "x2" : "" }.At(13, size.Y - 8),
            new RoundButton(Sprites.Room.Question, explain)
            {
                Look = ButtonLook.SmallRoundNeutral, Active = !reward.Description.IsEmpty,
            }.At(size.X - 9, size.Y - 7),
        ];
    }

    private static Picture Star() => new(Sprites.Icons.Star) { Width = 17 };
}
