using Tarrowind.GameCore.Ui.Fragments;
using Tarrowind.GameCore.Ui.Screens;

namespace Tarrowind.Bulwarth.UI;

/// <summary>The gear that opens the settings. Every scene outside battle has it in the same corner.</summary>
public sealed class SettingsButton : RoundButton
{
    public SettingsButton() : base(Sprites.Icons.Gear) => (Anchor, Position) = (Anchor.TopRight, new Vector2(-4, -3));

    protected override void OnCreated()
    {
        base.OnCreated();
        var screens = KRGC.Features.Screens();
        Active = screens != null;
        Clicked += () => screens?.CoreScreensSystem?.OpenFragment(CoreFragmentKind.Settings);
    }
}
