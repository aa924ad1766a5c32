/*
 * Times frames of a crowded battle for one wave per castle, first only played and then also drawn.
 * One hidden window and one painter serve all waves, while each wave has its own host and battle.
 */
using Tarrowind.Gallery.Battle;

namespace Tarrowind.Bench;

/// <summary>Frames of a crowded battle in each castle, first without and then with drawing on the graphics card.</summary>
internal static class BattleFrames
{
    private const int Width = 1334, Height = 750;

    /// <summary>One for each castle.</summary>
    public static readonly int[] Waves = [12, 31, 42];

    public static void Measure(Table table)
    {
        using var window = new HiddenWindow(Width, Height);
        using var painter = new Painter(window.Card);
        foreach (var wave in Waves)
        {
            var host = new HeadlessHost(size: (Width, Height));
            var battle = new CrowdedBattleScene(wave);
            battle.Play(host);
            table.Add($"wave {wave}, played", _ => Play());
            table.Add("  and drawn", _ =>
            {
                Play();
                window.Use();
                host.Stage.Draw(painter, window.Canvas, host.Stage.Screen.FitInto(Width, Height));
                // Waits for the card, so that its work counts in the measured time and not just
                // the sending of commands.
                window.Finish();
            });
            // Makes this window's context current again before the art is disposed, as other code
            // may have switched it.
            window.Use();
            host.Stage.Library.Art.Dispose();
            host.Close();

            void Play()
            {
                battle.GoOn();
                host.Stage.Frame(1 / 60f);
                host.Stage.EndFrame();
            }
        }
    }
}
