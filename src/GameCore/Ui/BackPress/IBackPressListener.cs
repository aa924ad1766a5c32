namespace Tarrowind.GameCore.Ui.BackPress;

public interface IBackPressListener
{
    /// <returns>Whether it has handled the back key; if not, the next listener is asked.</returns>
    bool OnBackPress();
}
