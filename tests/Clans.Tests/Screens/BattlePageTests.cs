using Tarrowind.Clans.Screens.Events;
using Tarrowind.Clans.Screens.Tops;
using Tarrowind.Engine.Input;
using Tarrowind.Engine.Text;
using Tarrowind.GameCore;
using Tarrowind.GameCore.Ui.Alerts;

namespace Tarrowind.Clans.Tests.Screens;

public sealed class BattlePageTests : ClanPagesTest
{
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Card_and_page_count_down_to_the_second_battle_too_and_still_lead_to_the_last_result(bool isResultSeen) => Play(async () =>
    {
        KRGC.Features.Alerts().AddBlocker(this, AlertKinds.Badge);
        await World.Player.Join((await ClanOf("Ann", "Bob"))[0].State.Clan!);
        await World.Player.Refresh();
        var battle = State.EventsCore!.BattleEvent;
        var first = battle.NextBattleTime;
        await ComeBackAt(first - 3600);
        Assert.True(World.Shows(Texts.ClansBattleStarts));

        await GoTo(first + 3600);
        Assert.True(World.Shows(Texts.ClansBattleEnds));
        await GoTo(first + 48 * 3600);
        Assert.True(World.Shows(Texts.ClansBattleOver));
        if (isResultSeen)
        {
            (await SeeResult(Texts.ClansBattlePlace(1))).CloseRequest();
            await Settle();
        }

        Host.Stage.Input.PressKey(new KeyPress(Key.Escape));
        await Settle();
        await ComeBackAt(first + 7 * 86400 - 3600);
        var page = await SeeResult(Texts.ClansBattleStarts);
        await GoTo(first + 7 * 86400 + 3);
        Assert.True(page.Shows(Texts.ClansBattleEnds));
    }, AsShipped);

    private async Task<BattleEventFragment> SeeResult(Phrase words)
    {
        await Tap(World.All<ClanBattleCard>().Single());
        var page = World.All<BattleEventFragment>().Single();
        Assert.True(page.Shows(words));
        Assert.Single(page.All<ClanCellController>());
        return page;
    }

    private Task ComeBackAt(long time)
    {
        World.Skip(TimeSpan.FromSeconds(time - World.Now));
        World.Core.Show();
        return Settle();
    }

    private async Task GoTo(long time)
    {
        World.Skip(TimeSpan.FromSeconds(time - World.Now));
        await Settle();
    }
}
