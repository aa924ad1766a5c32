/*
 * Clicks on the town's controls once and twice at the same spot and compares where the player ends
 * up. Both runs start from a new Customer, so they differ only in the second click.
 */
namespace Tarrowind.Bulwarth.Tests.City;

public class DoubleClickTests
{
    [Theory]
    [InlineData(0.1f)]
    [InlineData(0.3f)]
    [InlineData(0.6f)]
    public void Wherever_the_first_click_leads_from_the_town_the_second_one_changes_nothing_there(float seconds)
    {
        var buttons = Buttons(new Customer(wave: 22)).Count;
        // Guards the check below, which would pass on an empty list.
        Assert.True(buttons > 8);
        Assert.All(Enumerable.Range(0, buttons), button =>
            Assert.Equal(Click(button, seconds, again: false), Click(button, seconds, again: true)));
    }

    private static List<Clickable> Buttons(Customer player) =>
        [.. player.One<CityView>().All<Clickable>().Where(static button => button.IsInteractable)];

    private static (ScreenType? Screen, (double, double) Purse, bool IsInBattle) Click(int button, float seconds, bool again)
    {
        var player = new Customer(wave: 22, gold: 500, crystals: 100);
        // The index is valid for a new player because the same wave yields the same buttons.
        var place = player.Host.MiddleOf(Buttons(player)[button]);
        player.Host.Tap(place.X, place.Y);
        player.Host.Run(seconds);
        if (again)
            player.Host.Tap(place.X, place.Y);
        player.Host.Run(2);
        return (player.Sees, player.Purse, player.IsInBattle);
    }
}
