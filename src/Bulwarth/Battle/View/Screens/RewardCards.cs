namespace Tarrowind.Bulwarth.Battle.UI.Controllers;

/// <summary>The parts of a battle's reward, a card each. They pop up one after another.</summary>
/// <param name="isModest">Without rays and jingle: a consolation must not look like a prize.</param>
public sealed class RewardCards(bool isModest) : Row
{
    private const float SecondsBetweenCards = 0.12f;

    private readonly List<(RewardCard Card, GameDropItemType Kind)> money = [];

    /// <summary>The cards whose gold or crystals the player gets.</summary>
    public IReadOnlyList<(RewardCard Card, GameDropItemType Kind)> Money => money;

    public void Clear()
    {
        money.Clear();
        DestroyChildren();
    }

    public void AddFreePart(in BattleReward reward)
    {
        Pays(Show(Sprites.Icons.Gold, reward.money, Texts.BattleRewardGold), GameDropItemType.SoftCurrency);
        Show(Sprites.Icons.Skill, reward.tokens, Texts.BattleRewardTokens);
        Pays(Show(Sprites.Icons.Pickaxe, reward.moneyFromField, Texts.BattleRewardFieldGold), GameDropItemType.SoftCurrency);
        Show(BoosterViewConfig.Sprite(reward.boosterType) ?? default, reward.boosterAmount,
            BoosterViewConfig.Name(reward.boosterType), isSpecial: true);
    }

    /// <param name="isLost">The player has turned it down: it is crossed out.</param>
    public void AddBonus(in BattleReward reward, bool isLost)
    {
        Offer(Show(Sprites.Icons.GoldHeap, reward.bonusMoney, Texts.BattleRewardBonusGold), GameDropItemType.SoftCurrency);
        Offer(Show(Sprites.Icons.Crystal, reward.crystals, Texts.BattleRewardCrystals), GameDropItemType.HardCurrency);

        void Offer(RewardCard? card, GameDropItemType kind)
        {
            if (isLost)
                card?.Add(new Picture(Sprites.Icons.Cross) { Floating = true, Width = 50, Position = new Vector2(0, 14) });
            else
                Pays(card, kind);
        }
    }

    /// <returns>Null when there is nothing of this kind.</returns>
    private RewardCard? Show(SpriteId picture, double amount, Phrase name, bool isSpecial = false)
    {
        if (amount <= 0)
            return null;
        var wait = 0.1f + Children.Count(static card => !card.IsGone) * SecondsBetweenCards;
        var card = Add(new RewardCard(picture, "+" + AmountUtils.ToPrettyString(amount), name.For(amount))
        {
            Scale = Vector2.Zero, HasRays = !isModest, IsNew = isSpecial && !isModest,
        });
        card.ScaleTo(1, 0.3f).With(isModest ? Ease.OutQuad : Ease.OutBack).After(wait);
        if (!isModest)
            card.Later(wait, () => Stage.Sound.Play(Sounds.Coin));
        return card;
    }

    private void Pays(RewardCard? card, GameDropItemType kind)
    {
        if (card != null)
            money.Add((card, kind));
    }
}
