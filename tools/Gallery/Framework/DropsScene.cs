/*
 * Shows reward cards that drop items when clicked, and counters that go up as the items reach
 * them. Reward and Send hand drop data to the drop system, which flies the items over the sky
 * widget, and Receive ties a plate to a type of item and to the action that counts it.
 * OnFirstFrame must initialise the system before the first click. The script then clicks, waits
 * for the flights and checks the totals.
 */
using Tarrowind.Bulwarth.UI.Drops;
using Tarrowind.Engine.Time;
using Tarrowind.GameCore.Features.DropItemSystem;

namespace Tarrowind.Gallery.Framework;

/// <summary>Rewards that fly into their counters: tap a card.</summary>
public sealed class DropsScene : KitScene
{
    private readonly Plate gold, crystals;
    private readonly Widget sky = new() { Anchor = Anchor.Fill };
    /// <summary>
    /// Counts items that arrived, not the amounts printed on the cards; the purse adds up three
    /// types in one number.
    /// </summary>
    private int goldOwned, crystalsOwned, inPurse;

    public DropsScene()
    {
        AddComponent(new GCBehaviour(new GCConfig(), static (config, root) => FeatureStorageBuilder.BuildBasics(config, root)));
        AddComponent(new GameDropItemViewBuilder());
        Show(new Row
        {
            Anchor = Anchor.TopRight, Position = new(-12, -12), Spacing = 24,
            Children =
            [
                gold = new Plate(Sprites.Icons.Gold) { Amount = "0" },
                crystals = new Plate(Sprites.Icons.Crystal) { Amount = "0" },
            ],
        });
        // The prefix increment raises the count before it is written, so the first delivery shows
        // "1".
        Receive(gold, GameDropItemType.SoftCurrency, () => gold.Amount = $"{++goldOwned}");
        Receive(crystals, GameDropItemType.HardCurrency, () => crystals.Amount = $"{++crystalsOwned}");
        Show(new Row
        {
            Spacing = Theme.WideGap,
            Children =
            [
                Reward(Sprites.Icons.Gold, "Gold", static place => new SoftCurrencyGameDropItemData(place)),
                Reward(Sprites.Icons.Crystal, "Crystals", static place => new HardCurrencyGameDropItemData(place)),
                Reward(Sprites.Icons.Skill, "Nobody counts these", static place => new PerkGameDropItemData(place)),
            ],
        });
        var purse = Show(new Plate(Sprites.Icons.Gift) { Amount = "0", Anchor = Anchor.Bottom, Position = new(0, 24) });
        foreach (var type in new[] { GameDropItemType.SoftCurrencyUI, GameDropItemType.HardCurrencyUI, GameDropItemType.PerkUI })
            Receive(purse, type, () => purse.Amount = $"{++inPurse}");
        Show(sky);

        Step("take the gold", () => Click("Gold"));
        Step("and the crystals", () => Click("Crystals"));
        // Empty steps that only let time pass, so that the items can land before they are counted.
        for (var i = 1; i <= 6; i++)
            Step($"they fly, {i}", static () => { });
        // Accepts ranges, not exact numbers, of items per drop: 5 to 9 for gold and 1 to 4 for
        // crystals.
        Check("everything has been counted", () => goldOwned is >= 5 and < 10 && crystalsOwned is >= 1 and < 5);
        Step("a skill point", () => Click("Nobody counts these"));
        Send("gold for the counter of a screen", static place => new SoftCurrencyUIGameDropItemData(place));
        Send("crystals for it", static place => new HardCurrencyUIGameDropItemData(place));
        Send("a skill point for it", static place => new PerkUIGameDropItemData(place));
        // One total for the three drops above, from 11 to 19 items, with no count for each type.
        Check("they have arrived there", () => inPurse is >= 11 and < 20);
    }

    protected override void OnFirstFrame()
    {
        base.OnFirstFrame();
        // Relies on the component added in the constructor having built the feature, and gives it
        // the sky as the root for flying items.
        KRGC.Features.GetFeature<DropItemSystemFeature>()!.Initialize(
            new FeaturesInitOptions { DropItemSystemsRoot = sky }, KRGC.Features).Forget();
    }

    private static void Receive(Plate plate, GameDropItemType type, Action counted)
    {
        plate.Receiver = new GameDropItemReceiver(type);
        plate.Receiver.OnItemDelivered += () => counted();
    }

    private static Clickable Reward(SpriteId picture, string name, Func<Vector2, DropItemData> drop)
    {
        var card = new RewardCard(picture, "+240", name);
        // The position is worked out at the click and not when the card is built, so the items
        // start from the middle of the card where it then stands.
        return new Clickable(() => KRGC.Features.DropItemSystem()!.DropItem(drop(card.ToScreen(card.Size / 2))))
        {
            Children = [card],
        };
    }

    /// <summary>
    /// Drops from the middle of the scene without a card, then waits 3 real seconds, so each flight
    /// has time to end before the next entry begins.
    /// </summary>
    private void Send(string name, Func<Vector2, DropItemData> drop) => Await(name, () =>
    {
        KRGC.Features.DropItemSystem()!.DropItem(drop(ToScreen(Size / 2)));
        return Stage.DelayReal(3);
    });
}
