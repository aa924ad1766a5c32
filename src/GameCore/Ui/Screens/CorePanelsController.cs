using Tarrowind.Engine.Interface;
using Tarrowind.GameCore.Ui.Fragments;

namespace Tarrowind.GameCore.Ui.Screens;

/// <summary>The framework's own layer: a stack of pages, and what opens over it.</summary>
internal sealed class CorePanelsController(FragmentsSystemFactory fragmentsSystemFactory, Widget root)
    : PanelsController(fragmentsSystemFactory, root)
{
    /// <param name="show">Opens the page.</param>
    /// <param name="checkShowed">Leaves alone what the player is doing in this layer already.</param>
    public void OpenFragment(Action<FragmentsSystem> show, bool checkShowed = true)
    {
        if (IsShowed && checkShowed)
            return;
        var panel = OpenedPanels.OfType<FragmentsPanel>().FirstOrDefault() ?? Place(new FragmentsPanel());
        show(panel.FragmentsSystem!);
        if (panel.IsEmpty)
        {
            // Nobody had such a page.
            panel.Destroy();
            return;
        }

        ShowRoot(instant: true);
        IsShowed = true;
    }
}
