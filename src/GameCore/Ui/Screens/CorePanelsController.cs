using Tarrowind.GameCore.Ui.Settings;

namespace Tarrowind.GameCore.Ui.Screens;

/// <summary>The framework's own layer: a stack of pages, and panels that open in front of it.</summary>
internal sealed class CorePanelsController(FragmentsSystemFactory fragmentsSystemFactory, Widget root)
    : PanelsController(fragmentsSystemFactory, root)
{
    /// <param name="show">Opens the page.</param>
    /// <param name="checkShowed">Whether to do nothing if the player already has something open in this layer.</param>
    public void OpenFragment(Action<FragmentsSystem> show, bool checkShowed = true)
    {
        if (IsShowed && checkShowed)
            return;
        var panel = OpenedPanels.OfType<FragmentsPanel>().FirstOrDefault();
        if (panel == null)
            Place(panel = new FragmentsPanel());
        show(panel.FragmentsSystem!);
        // The panel is empty if there is no such page.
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
