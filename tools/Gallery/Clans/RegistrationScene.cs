/*
 * Scripts the registration form for a player without a nickname: a short name, a longer one, a
 * submit that fails, and one whose reply is held back until the script releases it.
 */
using Tarrowind.Clans.Screens.Landing;
using Tarrowind.Clans.Screens.Widgets;
using Tarrowind.LocalServer.Hosting;
using Tarrowind.SampleClans;

namespace Tarrowind.Gallery.Clans;

/// <summary>A new player chooses a name, tries again after a server error, and reaches the landing page.</summary>
public sealed class RegistrationScene : ClanWindowScene
{
    /// <summary>
    /// Shared by the step that holds the reply and the entry that releases it. A completion source
    /// can be completed just once, so a second SetResult would throw.
    /// </summary>
    private readonly TaskCompletionSource answer = new();

    public RegistrationScene() : base(new ClansPlayground { Nickname = null, Configure = static _ => { } })
    {
        OpenWindow();
        Step("a name that is too short", () =>
        {
            Name("Br");
            Stage.Input.SetFocus(null);
        });
        Check("it says so", () => Shows(Texts.ClansErrorShortNickname));
        Step("a long one", () => Name("Bramble Thorns"));
        Step("start while the server is dead", () =>
        {
            FailOnce("/game");
            Click(Texts.ClansRegSave);
        });
        Step("start again, and wait", () =>
        {
            Playground.Server.Faults.Set("/game", Fault.Hold(answer.Task), 1);
            Click(Texts.ClansRegSave);
        });
        Await("the server answers", () =>
        {
            answer.SetResult();
            return Stage.DelayReal(1.5f);
        });
        Check("the landing has taken over", () => Shows<LandingClanPanel>() && !Shows<PlayerRegisterClanPanel>());

        // Empties the field first, so that "Bramble Thorns" isn't typed behind the "Br" left from
        // before.
        void Name(string nickname)
        {
            var field = Shown<PlayerForm>().NameInput;
            field.Text = "";
            field.Edit();
            Stage.Input.Type(nickname);
        }
    }
}
