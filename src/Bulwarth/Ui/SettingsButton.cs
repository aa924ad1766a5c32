using Tarrowind.GameCore.Ui.Fragments;
using Tarrowind.GameCore.Ui.Screens;

namespace Tarrowind.Bulwarth.UI;

/// <summary>The gear that opens the settings. Every scene outside battle has it in the same corner.</summary>
internal static class SettingsButton
{
    public static RoundButton InTheCorner() =>
        new(Sprites.Icons.Gear, Open) { Anchor = Anchor.TopRight, Position = new Vector2(-4, -3) };

    private static void Open() => KRGC.Features.Screens().CoreScreensSystem?.OpenFragment(CoreFragmentKind.Settings);
}
