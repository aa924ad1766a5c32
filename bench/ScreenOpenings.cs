using System.Diagnostics;
using Tarrowind.Bulwarth.City;
using Tarrowind.Bulwarth.City.UI.Controllers.Screens;
using Tarrowind.Clans;
using Tarrowind.Clans.Model;
using Tarrowind.Clans.Screens.Window;
using Tarrowind.Engine.Input;
using Tarrowind.GameCore;
using Tarrowind.GameCore.Features.Clans;

namespace Tarrowind.Bench;

/// <summary>
/// Opens and closes the screens of the real game, once each, to find the longest frames, and the memory in use afterwards.
/// </summary>
internal sealed class ScreenOpenings(Table table, HiddenWindow window, Painter painter, HeadlessHost host)
{
    private const int Width = 1334, Height = 750;
    private const float FrameSeconds = 1 / 60f;

    /// <summary>Time in town before the first screen opens. Pictures are preloaded meanwhile.</summary>
    private const float ArrivalSeconds = 4;

    /// <summary>Long enough to free the downloaded pictures of closed pages, which happens at most every 10 s.</summary>
    private const float AfterwardsSeconds = 11;

    private static readonly (string Name, Action<CityScreenSystem> Show)[] screens =
    [
        ("barracks", static city => city.ShowBarracksScreen()),
        ("town hall", static city => city.ShowTownhallScreen()),
        ("wall", static city => city.ShowWallScreen()),
        ("store", static city => city.ShowStoreScreen()),
        ("store of boosters", static city => city.ShowBoosterStoreScreen()),
        ("offer", static city => city.ShowOfferScreen(-1)),
        ("get ready", static city => city.ShowSelectBoostersScreen()),
        ("reminder", static city => city.ShowAlertBeforeIntoBattleScreen(
            new(), city.GetUpwards<CityView>()!.Town.Buildings)),
        ("no lives", static city => city.ShowNoLivesScreen()),
        ("gold mine", static city => city.ShowGoldMineScreen()),
        ("wheel of fortune", static city => city.ShowFortuneScreen()),
        ("map", static city => city.ShowMapScreen()),
        ("artifacts", static city => city.ShowArtifactScreen()),
        ("announcement", static city => city.ShowAnnouncementScreen(isLocked: true, null)),
    ];

    public static void Measure(Table table)
    {
        using var window = new HiddenWindow(Width, Height);
        using var painter = new Painter(window.Card);
        var clock = new HeadlessClock();
        var host = new HeadlessHost(size: (Width, Height), clock: clock);
        var lives = Veteran.Arrive(host).Lives.State;
        // Leaves the player no lives, or the screen about that would close at once.
        lives.Hearts = 0;
        lives.NextHeartAvailTime = lives.HeartsCooldown;
        // Frames don't wait for the server, as in a real window.
        clock.HeldRequests = static () => int.MaxValue;

        var tour = new ScreenOpenings(table, window, painter, host);
        tour.VisitTown();
        tour.VisitClans(KRGC.Features.Clans()!.Core);
        table.Add("the town afterwards", tour.Watch(AfterwardsSeconds));
        table.AddMemory("memory", Process.GetCurrentProcess());
        host.Close();
        host.Stage.Library.Art.Dispose();
    }

    private void VisitTown()
    {
        var city = host.Stage.Root.All<CityView>().Single().Screens;
        // Closes what has opened by itself, so that the measurement begins in the town.
        for (; city.IsBusy; host.NextFrame())
            city.Current?.Hide();
        Watch(ArrivalSeconds);
        foreach (var (name, show) in screens)
            Visit(name, () => show(city), () => city.Current?.Hide());
        Visit("settings", host.Stage.Root.All<CityView>().Single().SettingsButton.Click);
    }

    private void VisitClans(ClanCore clans)
    {
        Visit("clans: registration", clans.Show);
        host.Await(clans.RegisterPlayer("Bench", new PredefinedIcon(1), "de"));
        clans.IntroduceClans();
        Visit("  without a clan", clans.Show);
        var offered = host.Await(clans.GetRecommendedClans()).Value!.Clans.First(static clan => clan.IsPublic);
        var clan = host.Await(clans.GetClan(offered)).Value!;
        if (!host.Await(clans.JoinClan(clan)).Succeeded)
            throw new InvalidOperationException("The sample clan does not take the player.");

        Watch(1);
        table.Add("  with a clan and its chat", Watch(1, clans.Show));
        var open = host.Stage.Root.All<ClanPanel>().Last().Context.Open;
        Visit("  tops", () => open.ShowClanTop(TopType.World));
        Visit("  clan page", () => open.ShowClanInfo(clan));
        Visit("  members", () => open.ShowClanInfo(clan, InfoType.Users));
        Visit("  clan badges", () => open.ShowClanInfo(clan, InfoType.Badges));
        Visit("  clan form", () => open.ShowClanEdit());
        Visit("  join requests", open.ShowClanJoinRequests);
        Visit("  profile", () => open.ShowPlayerInfo(clans.State.ProfileCache.LocalPlayer.Id));
        Visit("  profile form", open.ShowPlayerEdit);
        Visit("  badges", open.ShowPlayerBadges);
        Visit("  invitations", open.ShowInvites);
        Visit("  battle", open.ShowBattleEvent);
        Visit("  games", open.ShowGames);
        Visit("  support", open.ShowSupport);
        Visit("  world chat", clans.ShowGlobalChat);
        // Goes back until the window closes: an alert about a badge may have used up an earlier press of the back key.
        while (host.Stage.Root.All<ClanPanel>().Any())
            table.Add("  closing", Watch(0.5f, GoBack));
    }

    private void Visit(string name, Action open, Action? close = null) =>
        table.Add(name, [.. Watch(0.6f, open), .. Watch(0.4f, close ?? GoBack)]);

    private void GoBack() => host.Stage.Input.PressKey(new KeyPress(Key.Escape, false, false));

    /// <param name="act">Done in the first frame.</param>
    private Table.Round[] Watch(float seconds, Action? act = null) =>
        [.. Enumerable.Range(0, (int)(seconds / FrameSeconds)).Select(frame => Frame(frame == 0 ? act : null))];

    private Table.Round Frame(Action? act)
    {
        var round = Table.Round.Of(_ =>
        {
            var start = Stopwatch.GetTimestamp();
            act?.Invoke();
            host.Stage.Frame(FrameSeconds);
            host.Stage.Draw(painter, window.Canvas, host.Stage.Screen.FitInto(Width, Height), Stopwatch.GetElapsedTime(start));
            host.Stage.EndFrame();
            window.Finish();
        }, 0);
        // Waits for the rest of the frame, to give other threads the time that they have in the game.
        Thread.Sleep(TimeSpan.FromMilliseconds(Math.Max(0, FrameSeconds * 1000 - round.Milliseconds)));
        return round;
    }
}
