namespace Tarrowind.Bulwarth.Battle.UI.Controllers;

/// <summary>The parts of a battle's reward, a card each. They pop up one after another.</summary>
/// <param name="isModest">Leaves out rays and jingle: a consolation must not look like a prize.</param>
public sealed class RewardCards(bool isModest) : Row
{
    private const float SecondsBetweenCards = 0.12f;

    /// <summary>The number of wide cards that fit on the narrowest page.</summary>
    private const int MostWideCards = 2;

    private readonly List<(RewardCard Card, GameDropItemType Kind)> money = [];

    /// <summary>The cards whose gold or crystals the player gets.</summary>
    public IReadOnlyList<(RewardCard Card, GameDropItemType Kind)> Money => money;

    /// <summary>Replaces all cards. Parts without an amount get none.</summary>
    public void Show(IEnumerable<RewardPart> parts)
    {
        money.Clear();
        DestroyChildren();
        RewardPart[] present = [.. parts.Where(static part => part.Amount > 0)];
        foreach (var (place, part) in present.Index())
        {
            var card = CreateCard(part, isWide: present.Length <= MostWideCards);
            if (part is { IsLost: false, Money: { } kind })
                money.Add((card, kind));
            PopUp(card, 0.1f + place * SecondsBetweenCards);
        }
    }

    private RewardCard CreateCard(in RewardPart part, bool isWide) =>
        Add(new RewardCard(part.Picture, "+" + AmountUtils.ToPrettyString(part.Amount), part.Name.For(part.Amount), isWide)
        {
            Scale = Vector2.Zero, HasRays = !isModest, IsNew = part.IsSpecial && !isModest, IsLost = part.IsLost,
        });

    private void PopUp(RewardCard card, float wait)
    {
        card.ScaleTo(1, 0.3f).With(isModest ? Ease.OutQuad : Ease.OutBack).After(wait);
        if (!isModest)
            card.Later(wait, () => Stage.Sound.Play(Sounds.Coin));
    }
}
