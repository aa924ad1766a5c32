using Tarrowind.Bulwarth.City;
using Tarrowind.Bulwarth.Saving;
using Tarrowind.Bulwarth.Shell;
using Tarrowind.Bulwarth.UI;
using Tarrowind.Bulwarth.World.Lives;
using Tarrowind.Bulwarth.World.Shopping;
using Tarrowind.Engine.Hosting;
using Tarrowind.Engine.Text;
using Tarrowind.GameCore;
using Tarrowind.GameCore.Backend;
using Tarrowind.GameCore.Ui.Kit;

namespace Tarrowind.Bulwarth.Tests.City;

public class CityViewTests
{
    private static readonly Library library = new(Library.Folder, DeviceScreen.SmallestStep);

    private readonly HeadlessHost host = new(library);
    private readonly BattleSaveState save = new() { Level = 24, Castle = 2, CastleWave = 4 };
    private readonly LivesState lives = new() { Hearts = 3, MaxHearts = 5 };
    private readonly ShoppingManager shopping = new(new ShoppingState(), null!);
    private readonly CityView city;
    private int battles;

    public CityViewTests()
    {
        shopping.AddMoney(12400);
        shopping.AddCrystals(86);
        city = new CityView(save, shopping.State, lives, () => battles++);
        host.Show(new Game(city));
        host.Run(0.5f);
    }

    [Fact]
    public void Shows_the_next_wave_of_this_castle_and_what_the_player_owns()
    {
        Assert.Equal(["3/5", "5", "12.4k", "86"], Numbers());

        shopping.AddMoney(1480);
        shopping.SpendCrystals(80, null, null);
        host.Run(3);
        Assert.Equal(["3/5", "5", "13.88k", "6"], Numbers());
    }

    [Fact]
    public void Tells_when_the_next_heart_comes_only_to_those_who_have_none()
    {
        var now = KRGC.Features.Chronometer().TotalTime;
        (lives.Hearts, lives.NextHeartAvailTime) = (2, now + 90);
        Assert.Equal("2/5", HeartsAndTime());

        lives.Hearts = 0;
        Assert.Equal("0 [01:30]", HeartsAndTime());

        lives.ImmortalEndsTime = now + 3661;
        Assert.Equal("∞ [01:01:01]", HeartsAndTime());

        string HeartsAndTime()
        {
            host.NextFrame();
            return string.Join(' ', city.All<Plate>().First().All<Label>().Select(label => library.Terms.Say(label.Text)));
        }
    }

    [Fact]
    public void A_tap_on_the_town_is_only_for_fun_and_a_hasty_one_on_the_button_leads_into_one_battle()
    {
        for (var x = 10; x < 480; x += 25)
            for (var y = 10; y < 330; y += 25)
                host.Tap(x, y);
        host.Run(1);
        Assert.Equal(0, battles);
        Assert.Equal(["3/5", "5", "12.4k", "86"], Numbers());

        var toBattle = city.All<BattleButton>().Single();
        host.Tap(toBattle);
        host.Tap(toBattle);
        Assert.Equal(1, battles);

        host.Run(1);
        host.Tap(toBattle);
        Assert.Equal(2, battles);
        Assert.Empty(library.Problems.Found);
    }

    private string[] Numbers() => [.. city.All<Plate>().Select(static counter => counter.Amount.Text)];
}
