using Tarrowind.Bulwarth.City;
using Tarrowind.Bulwarth.Configuration;
using Tarrowind.Bulwarth.Start.Opening;
using Tarrowind.Bulwarth.Start;
using Tarrowind.Bulwarth.World;
using Tarrowind.Engine.Objects;

namespace Tarrowind.Bench;

/// <summary>
/// Thousands of rotated pictures, drawn by the engine and, as a baseline, by SDL's own renderer. Then two scenes of the game.
/// </summary>
internal static class SpriteFrames
{
    private const int Width = 1334, Height = 750;

    /// <summary>Small pictures, like the parts of a figure.</summary>
    private static readonly SpriteId[] sprites =
    [
        Sprites.Battle.Items.Arrows, Sprites.Battle.Items.Knives, Sprites.Battle.Items.Water, Sprites.Battle.Loot.Trophy,
        Sprites.Battle.Towers.Flame, Sprites.Battle.Towers.Hammer,
    ];

    public static void Measure(Table table)
    {
        using var window = new HiddenWindow(Width, Height);
        using var painter = new Painter(window.Card);
        foreach (var count in new[] { 2_000, 10_000 })
        {
            var swarm = Show(new Swarm(sprites, count));
            using var plain = new PlainRenderer(Width, Height, sprites, count);
            table.Compare(60, ($"{count:N0} turned sprites", _ => Draw(swarm)), ("  by the plain renderer", plain.Draw));
            End(swarm);
        }

        var opening = Show(new Game(new OpeningScene(() => { })));
        table.Add("the opening", _ => Draw(opening));
        End(opening);
        var player = new WorldManagers(ConfigurationFiles.LoadBuiltIn());
        var city = Show(new Game(new CityView(player, static () => { })));
        table.Add("the city", _ => Draw(city));
        End(city);

        void Draw(HeadlessHost host)
        {
            window.Use();
            host.Stage.Frame(1 / 60f);
            host.Stage.Draw(painter, window.Canvas, host.Stage.Screen.FitInto(Width, Height));
            host.Stage.EndFrame();
            window.Finish();
        }

        void End(HeadlessHost host)
        {
            window.Use();
            host.Stage.Library.Art.Dispose();
            host.Close();
        }
    }

    private static HeadlessHost Show(SceneObject shown)
    {
        var host = new HeadlessHost(size: (Width, Height));
        host.Show(shown);
        // Reads all drawings now, or other threads would do so during the first seconds, and slow down the measured frames.
        host.Stage.Library.Art.ReadAll();
        return host;
    }
}
