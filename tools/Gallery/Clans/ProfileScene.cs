/*
 * Runs a fixed script against a sample clan server: two other players are seeded, then the
 * player's own profile is shown and edited through a server failure, and at last a clan mate and a
 * stranger are looked up. The constructor registers the entries in the order in which they build
 * on one another, each starting from the window that the one before left. The founder and the
 * stranger are shared between entries through fields.
 */
using Tarrowind.Clans;
using Tarrowind.Clans.Model.Badges.UserBadges;
using Tarrowind.Clans.Screens.Profile;
using Tarrowind.Clans.Screens.Widgets;
using Tarrowind.GameCore.Adapters;
using Tarrowind.LocalServer.Hosting;
using Tarrowind.SampleClans;

namespace Tarrowind.Gallery.Clans;

/// <summary>The player's profile and its form, and the profiles of others.</summary>
public sealed class ProfileScene : ClanWindowScene
{
    /// <summary>
    /// Both are assigned by the first entry's lambda, so they are read within later lambdas, not
    /// directly in the constructor body.
    /// </summary>
    private SamplePlayer founder = null!, stranger = null!;

    public ProfileScene() : base(new ClansPlayground { HasMuteSwitch = true })
    {
        Await("meet others", async () =>
        {
            founder = await Playground.AddPlayer("WWWWWWWWWWWWWWW", icon: 4, country: "fr");
            stranger = await Playground.AddPlayer("Woolly", icon: 8, country: "jp", score: 12345678);
            await founder.Found("Stone Owls", emblem: 1);
            founder.State.PlayerBadgesStorage!.UpdateBadgeProgress(CoreBadges.TotalMessagesKey, 5000, isDeltaProgress: true);
            founder.State.PlayerBadgesStorage!.UpdateBadgeProgress(CoreBadges.LifeTimeKey, 5000, isDeltaProgress: true);
            await founder.Earn(655);
            Playground.Skip(TimeSpan.FromMinutes(150));
            // This has to follow the awaited Found call, since the founder has no clan to join
            // before it.
            await Player.Join(founder.State.Clan!);
            await Player.Earn(88);
        });
        HoldBackBadges();
        OpenWindow();
        Step("the player's own", () => Context.Open.ShowPlayerInfo(Player.Id, clan: Core.State.Clan));
        Step("wear a badge", () =>
        {
            Player.Game.SubscriptionId = "sample";
            Core.State.PlayerBadgesStorage!.SetActiveBadge(CoreBadges.TotalMessagesKey, 2);
        });
        Step("edit it", () => ClickFront(Texts.ClansProfileEdit));
        Check("there is nothing to save", () => !Submit.ButtonActive);
        // Two letters keep the submit button inactive; the 14 characters of "Alice the Bold" let
        // the save go ahead.
        Step("a name that is too short", () => Form.NameInput.Text = "Al");
        Check("it cannot be saved", () => !Submit.ButtonActive);
        Step("a longer one", () => Form.NameInput.Text = "Alice the Bold");
        Await("save while the server is down", () =>
        {
            // The fault stays until the next entry clears it, so the failed save and its error can
            // be checked in between.
            Playground.Server.Faults.Set("/game", Fault.Dead);
            Click(Submit.SubmitButton);
            return Stage.DelayReal(1);
        });
        Check("nothing is paid", () => Player.Game.Purchases.Count == 0 && Shows(Texts.ClansErrorCommonTitle));
        Await("try again", () =>
        {
            Playground.Server.Faults.Clear();
            ClickFront(Texts.KrgcUiRepeat);
            return Stage.DelayReal(1);
        });
        // The list pattern wants exactly one purchase, so a retry that paid twice, or a failed
        // save that paid, would break this check.
        Check("the profile has the new name", () => !Shows<ProfileEditFragment>()
            && Shown<ProfileFragment>().All<Label>().Any(static label => label.Text == "Alice the Bold")
            && Player.Game.Purchases is [PlaceOfSpendResources.UpdatePlayer]);
        Step("close it", () => Shown<ProfileFragment>().CloseRequest());
        Step("a clan mate", () => Context.Open.ShowPlayerInfo(founder.Id, clan: Core.State.Clan));
        Step("close that", () => Shown<ProfileFragment>().CloseRequest());
        Step("a stranger, while the server is down", () =>
        {
            // The fault is set before the profile is requested, so that the first load meets it
            // and the retry doesn't.
            FailOnce("/game");
            Context.Open.ShowPlayerInfo(stranger.Id);
        });
        Step("try that again", () => ClickFront(Texts.KrgcUiRepeat));
        Check("they are shown, and cannot be edited", () => Shows("Woolly") && !Shows(Texts.ClansProfileEdit));
    }

    private PlayerForm Form => Shown<PlayerForm>();

    private ProfileCompleteEditSubmitControl Submit => Shown<ProfileCompleteEditSubmitControl>();
}
