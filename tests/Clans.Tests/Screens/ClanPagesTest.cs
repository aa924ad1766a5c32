using Tarrowind.Clans.Screens.Window;
using Tarrowind.Engine.Interface;
using Tarrowind.Engine.Text;
using Tarrowind.GameCore;
using Tarrowind.GameCore.Ui.Alerts;
using Tarrowind.GameCore.Ui.Fragments;
using Tarrowind.LocalServer.Clans;

namespace Tarrowind.Clans.Tests.Screens;

/// <summary>Opens pages of the clans and taps on them.</summary>
public abstract class ClanPagesTest : ClansTest
{
    /// <summary>Long enough for an answer, and for the loader to disappear.</summary>
    private const float SettleSeconds = 1.5f;

    protected IState State => World.Core.State;

    /// <summary>Plays a script without alerts about badges, which would get in the way of its taps.</summary>
    protected void Play(
        Func<Task> script, bool hasSampleWorld = false, bool hasMuteSwitch = false, ClanRules? rules = null) => Play(() =>
    {
        KRGC.Features.Alerts().AddBlocker(this, AlertKinds.Badge);
        return script();
    }, new ClansPlayground
    {
        HasSampleWorld = hasSampleWorld, HasMuteSwitch = hasMuteSwitch,
        ConfigureServer = settings => settings with { ClanRules = rules },
    });

    protected async Task<T> Open<T>(Action<ClanOpeners> open) where T : Fragment
    {
        World.Core.IntroduceClans();
        World.Core.Show();
        await Pause(1);
        open(World.Context.Open);
        await Settle();
        return World.All<T>().Last();
    }

    protected Task Settle() => Pause(SettleSeconds);

    protected Task Tap(Phrase words) => Tap(World.All<Label>().Last(label => label.Text == words));

    /// <summary>Taps with a pointer, so that anything in front of the widget catches the tap.</summary>
    protected Task Tap(Widget target)
    {
        var middle = target.ToScreen(target.Size / 2);
        Host.Stage.Input.Press(0, middle);
        Host.Stage.Input.Release(0, middle);
        return Settle();
    }
}
