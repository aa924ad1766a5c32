using Tarrowind.Bulwarth.Opening;
using Tarrowind.Bulwarth.Shell;
using Tarrowind.Content;
using Tarrowind.Engine.Drawing;
using Tarrowind.Engine.Hosting;
using Tarrowind.Engine.Objects;

namespace Tarrowind.Bench;

/// <summary>
/// Thousands of turned pictures, drawn by the engine and by the plain renderer that comes with the window: the least that a game
/// could do. Then the real game.
/// </summary>
internal static class SpriteFrames
{
    private const int Width = 1334, Height = 750;

    private static readonly SpriteId[] sprites =
    [
        Sprites.Battle.Items.Arrows, Sprites.Battle.Items.FirstAid, Sprites.Battle.Items.Knives, Sprites.Battle.Items.MagicHeal,
        Sprites.Battle.Items.Mana, Sprites.Battle.Items.Water, Sprites.Battle.Loot.Coin, Sprites.Battle.Loot.Trophy,
    ];

    public static void Measure(Table table)
    {
        using var window = new HiddenWindow(Width, Height);
        foreach (var count in new[] { 2_000, 10_000 })
        {
            Play($"{count:N0} turned sprites", new Swarm(sprites, count), rounds: 40);
            using var plain = new PlainRenderer(Width, Height, sprites, count);
            table.Add("  by the plain renderer", plain.Draw, rounds: 40);
        }

        Play("the opening", new Game(new OpeningScene(() => { })), rounds: 200);

        void Play(string what, SceneObject shown, int rounds)
        {
            window.Use();
            var host = new HeadlessHost(size: (Width, Height));
            var painter = new Painter(window.Card);
            host.Show(shown);
            table.Add(what, _ =>
            {
                host.Stage.Frame(1 / 60f);
                host.Stage.Draw(painter, window.Canvas, host.Stage.Screen.FitInto(Width, Height));
                host.Stage.EndFrame();
                window.Finish();
            }, rounds);
            host.Stage.Library.Art.Dispose();
        }
    }
}
