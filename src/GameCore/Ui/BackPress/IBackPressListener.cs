namespace Tarrowind.GameCore.Ui.BackPress;

public interface IBackPressListener
{
    /// <returns>Whether it had a use for the back key; if not, the next one is asked.</returns>
    bool OnBackPress();
}
