using Tarrowind.Clans.Screens.Window;
using Tarrowind.GameCore.Networking;
using Tarrowind.GameCore.Ui.Alerts;
using Tarrowind.LocalServer.Hosting;
using Tarrowind.SampleClans;

namespace Tarrowind.Gallery.Clans;

/// <summary>A scene in the clans window, which the step of <see cref="OpenWindow"/> opens.</summary>
public abstract class ClanWindowScene(ClansPlayground? playground = null) : ClansScene(playground)
{
    /// <summary>The context of the panel in front.</summary>
    protected ClansContext Context => Playground.Context;

    /// <summary>Adds the step that opens the window, without the page of recommended clans that new players are shown.</summary>
    protected void OpenWindow() => Await("open the window", async () =>
    {
        Core.IntroduceClans();
        Core.Show();
        await Stage.DelayReal(0.5f);
    });

    /// <summary>Adds a step that holds back alerts about new badges, which would cover the scene.</summary>
    protected void HoldBackBadges() =>
        Step("hold back the news of badges", () => KRGC.Features.Alerts().AddBlocker(this, AlertKinds.Badge));

    /// <summary>Makes the next request to this path fail, including its automatic retries.</summary>
    protected void FailOnce(string path) => Playground.Server.Faults.Set(path, Fault.Dead, NetworkApiRequest.MostTries);

    /// <summary>Adds a step that loads something, and gives the loader time to disappear.</summary>
    protected void StepAndWait(string name, Action act) => Await(name, () =>
    {
        act();
        return Stage.DelayReal(1);
    });

    /// <summary>The object of this type that is shown; the one in front, if there are several.</summary>
    protected T Shown<T>() where T : class =>
        All<T>().LastOrDefault() ?? throw new InvalidOperationException($"{this} shows no {typeof(T).Name}.");

    protected bool Shows<T>() where T : class => All<T>().Any();

    protected bool Shows(Phrase words) => All<Label>().Any(label => label.Text == words);

    /// <summary>Taps the label with this text; the one in front, as the panel under a page may have the same text.</summary>
    protected void ClickFront(Phrase words) => Click(All<Label>().Last(label => label.Text == words));

    protected void Escape() => Stage.Input.PressKey(new KeyPress(Key.Escape));
}
