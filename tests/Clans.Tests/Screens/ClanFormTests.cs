/*
 * Checks the form in which a clan is founded, edited and disbanded, from the fields up to what the
 * server has stored. Tests open it with ShowClanEdit: a player without a clan founds one there,
 * and a player in a clan edits theirs. They fill in the controls, press the submit button and
 * compare the player's state, the crystals and the number of calls. Faults stand for refused,
 * failed and unanswered calls, after which the form must neither lose its text nor charge twice.
 */
using System.Numerics;
using Tarrowind.Clans.Screens.ClanForm;
using Tarrowind.Clans.Screens.Widgets;
using Tarrowind.Engine.Input;
using Tarrowind.GameCore.Ui.Kit;
using Tarrowind.LocalServer.Hosting;

namespace Tarrowind.Clans.Tests.Screens;

public sealed class ClanFormTests : ClanPagesTest
{
    [Fact]
    public void A_clan_is_paid_for_once_and_no_obstacle_costs_the_player_what_they_typed() => Play(async () =>
    {
        var form = await Open<ClanEditFragment>(static open => open.ShowClanEdit());
        var name = form.All<Field>().First();
        var submit = form.All<PriceButton>().Single();
        // One letter among spaces is not enough for a name.
        name.Text = " a  ";
        Assert.False(submit.Interactable);

        name.Text = "Stone Owls";
        // A clan costs 50, so this is one crystal short.
        World.Player.Game.Crystals = 49;
        await Tap(submit);
        Assert.True(World.Shows(Texts.ClansFormNoCrystals));

        World.Player.Game.Crystals = 120;
        const int PaymentExpired = -200;
        // An expired payment is not shown as a general error, and the form can be sent again.
        Faults.Set("/clans/clan/create", Fault.Code(PaymentExpired), times: 1);
        await Tap(submit);
        Assert.False(World.Shows(Texts.ClansErrorCommonTitle));

        Faults.Set("/clans/clan/create", Fault.Status500, times: 1);
        await Tap(submit);
        Assert.True(World.Shows(Texts.ClansErrorCommonTitle));
        // Going back closes the error and leaves the form open with its text, which the next
        // clicks send.
        form.OnBackPress();
        await Settle();

        // Nothing settles between the two clicks, so the second arrives while the first is being
        // handled. Three calls in all are the expired one, the failed one and a single one from
        // here. The crystals drop once, from 120 to 70.
        submit.Click();
        submit.Click();
        await Settle();
        Assert.Equal(("Stone Owls", 70, 3), (State.Clan?.Title, World.Player.Game.Crystals, CountOf("clan/create")));
        Assert.True(form.IsGone);
    });

    [Fact]
    public void A_clan_gets_all_that_stands_in_the_form_though_escape_was_hit_and_the_last_letter_is_being_composed() =>
        Play(async () =>
        {
            var form = await Open<ClanEditFragment>(static open => open.ShowClanEdit());
            var name = form.All<Field>().First();
            var description = form.All<Field>().Last();
            description.Edit();
            Host.Type("We share.");
            // Escape ends the typing but must not throw away the text.
            Host.PressKey(Key.Escape);
            name.Edit();
            Host.Type("수호");
            // This syllable is still being composed and not yet typed. The submit button must take
            // it into the name as well.
            Host.Stage.Input.Compose("자");

            await Tap(form.All<PriceButton>().Single());

            Assert.Equal(("수호자", "We share."), (State.Clan?.Title, State.Clan?.Description));
        });

    [Fact]
    public void Countries_stand_in_the_order_of_their_names() => Play(async () =>
    {
        var country = (await Open<ClanEditFragment>(static open => open.ShowClanEdit())).All<CountrySelector>().Single();
        country.Select("se");

        // One step of the wheel leads from Sweden to Switzerland, which are neighbours by name. By
        // their codes, se and ch would be far apart.
        Host.Stage.Input.Wheel(country.ToScreen(new Vector2(country.Width / 2, 37)), new Vector2(0, -1));

        Assert.Equal("ch", country.Selected);
    });

    [Fact]
    public void Saving_is_offered_only_while_something_differs() => Play(async () =>
    {
        await World.Player.Found("Stone Owls", emblem: 5);
        var form = await Open<ClanEditFragment>(static open => open.ShowClanEdit());
        var bar = form.All<ClanEditSubmitControl>().Single();
        var country = form.All<CountrySelector>().Single();
        Assert.False(bar.ButtonActive);

        country.Select("FR");
        Assert.True(bar.ButtonActive);
        // The clan's country is de, so choosing it again undoes the difference, and there is
        // nothing left to save.
        country.Select("de");
        Assert.False(bar.ButtonActive);

        // The clan stores this choice as cn. The emblem was not touched and must survive the
        // saving.
        country.Select("tw");
        await Tap(bar.SubmitButton);
        Assert.Equal(("cn", new PredefinedIcon(5)), (State.Clan!.Country, State.Clan.Icon));
    });

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_moderator_who_loses_the_role_loses_the_form_with_it(bool isSaving) => Play(async () =>
    {
        var ann = (await ClanOf("Ann"))[0];
        await World.Player.Join(ann.State.Clan!);
        await Succeeds(ann.Core.PromotePlayer(World.Player.Id));
        await World.Player.Refresh();
        var form = await Open<ClanEditFragment>(static open => open.ShowClanEdit());
        // Changes a value, as the form offers to save only what differs from the clan.
        await Tap(form.All<Stepper>().Single().All<RoundButton>().Last());

        // The player is not told of this. They find out either from the refused saving or from the
        // next refresh, and both must close the form with the same message.
        await Succeeds(ann.Core.DemotePlayer(World.Player.Id));
        if (isSaving)
            await Tap(form.All<PriceButton>().Single());
        else
            await World.Player.Refresh();
        await Settle();

        Assert.True(form.IsGone);
        Assert.True(World.Shows(Texts.ClansNotifErrorNoRight));
        Assert.False(World.Shows(Texts.ClansErrorCommonTitle));
    });

    [Fact]
    public void A_clan_is_founded_paid_for_and_disbanded_although_the_answers_are_lost() => Play(async () =>
    {
        var form = await Open<ClanEditFragment>(static open => open.ShowClanEdit());
        form.All<Field>().First().Text = "Stone Owls";
        // The server founds the clan but its answer is lost. The form has to find out that it
        // worked, without an error and without a second payment: 1000 - 50 = 950.
        Faults.Set("/clans/clan/create", Fault.LostReply, times: 1);

        await Tap(form.All<PriceButton>().Single());

        Assert.True(form.IsGone);
        Assert.True(State.Role.IsAdministrator());
        Assert.Equal(950, World.Player.Game.Crystals);

        form = await Open<ClanEditFragment>(static open => open.ShowClanEdit());
        // The clan is gone on the server although no answer says so, and the form must close as
        // after a normal reply.
        Faults.Set("/clans/clan/delete", Fault.LostReply, times: 1);
        await Tap(Texts.ClansFormDisband);
        await Tap(Texts.ClansAlertDesClanAct);
        Assert.True(form.IsGone);
        Assert.False(State.IsUserInClan);
    });
}
