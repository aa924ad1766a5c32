using Tarrowind.GameCore.Ui.Settings;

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
        var panel = OpenedPanels.OfType<FragmentsPanel>().FirstOrDefault();
        if (panel == null)
            Place(panel = new FragmentsPanel());
        show(panel.FragmentsSystem!);
        // Perhaps nobody had such a page.
        if (panel.IsEmpty)
            panel.Destroy();
        else
            Enter();
    }

    public void OpenCouponPanel()
    {
        if (CurrentPanel is not CouponPanel)
            Open(new CouponPanel());
    }
}
