/*
 * Queues a walk through the clan form: a name that is too short, a valid submission, an edit,
 * disbanding, and then the same form for a player whom another clan's founder has promoted. The
 * constructor only adds steps, which build on the state left by earlier ones.
 */
using Tarrowind.Clans.Screens.ClanForm;
using Tarrowind.Clans.Screens.Widgets;

namespace Tarrowind.Gallery.Clans;

/// <summary>The form of a clan for its founder, its administrator and a moderator; then the support page.</summary>
public sealed class ClanFormScene : ClanWindowScene
{
    public ClanFormScene()
    {
        HoldBackBadges();
        OpenWindow();
        Step("a new clan", () => Context.Open.ShowClanEdit());
        Step("too short a name", () =>
        {
            Fields[0].Text = "Su";
            Fields[1].Edit();
        });
        Check("it cannot be sent", () => Shows(Texts.ClansErrorShortClanname) && !Bar.ButtonActive);
        Step("fill it in", () =>
        {
            Fields[0].Text = "Sunny Ramparts Club";
            Fields[1].Text = "A friendly clan for early risers. We share what we have and never leave a wall unmended.";
            ClickFront(Texts.ClansFormPrivate);
            Click(Shown<Stepper>().All<RoundButton>().Last());
        });
        StepAndWait("create it", () => Click(Bar.SubmitButton));
        // No step here enters a country, so "de" has to come from a default.
        Check("it is as filled in", () => Core.State.Clan is { IsPublic: false, JoinRequirement: > 0, Country: "de" });
        Step("change it", () => Context.Open.ShowClanEdit());
        Step("disband it", () => ClickFront(Texts.ClansFormDisband));
        StepAndWait("yes", () => ClickFront(Texts.ClansAlertDesClanAct));
        // The player is free to join only because the step before disbanded their clan. The
        // promotion is made through the founder's core, so the player must refresh before the form
        // is opened, or it would be built from the old role.
        Await("be the moderator of another", async () =>
        {
            var founder = await Playground.AddPlayer("Marigold");
            await Player.Join(await founder.Found("Stone Owls"));
            await founder.Core.PromotePlayer(Player.Id);
            await Player.Refresh();
            Context.Open.ShowClanEdit();
        });
        Check("there is nothing to write", () => Fields.Length == 0);
        Step("the support", () => Context.Open.ShowSupport());
    }

    private Field[] Fields => [.. Shown<ClanEditFragment>().All<Field>()];

    private ClanEditSubmitControl Bar => Shown<ClanEditSubmitControl>();
}
