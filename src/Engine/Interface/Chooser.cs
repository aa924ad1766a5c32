namespace Tarrowind.Engine.Interface;

/// <summary>A button that opens a list to choose from, such as a dropdown.</summary>
public abstract class Chooser : Clickable
{
    private int index = -1;
    private Popup? list;

    /// <summary>Raised with the new index, if it really changes.</summary>
    public event Action<int>? Changed;

    /// <summary>Raised with true when the list opens, and with false when it closes.</summary>
    public event Action<bool>? Opened;

    /// <summary>-1 while nothing is chosen.</summary>
    public int Index
    {
        get => index;
        set
        {
            if (index == value)
                return;
            SetQuietly(value);
            Changed?.Invoke(value);
        }
    }

    public bool IsOpen => list != null;

    /// <summary>
    /// Sets the choice without raising <see cref="Changed"/>. Closes an open list, as its entries may be outdated.
    /// </summary>
    public void SetQuietly(int index)
    {
        this.index = index;
        list?.Close();
        ShowState();
    }

    /// <summary>Creates the list to open. Clicks on its entries should call <see cref="Choose"/>.</summary>
    protected abstract Widget MakeList();

    protected void Choose(int index)
    {
        list?.Close();
        Index = index;
    }

    protected override void OnClicked()
    {
        base.OnClicked();
        if (list != null)
        {
            list.Close();
            return;
        }

        list = Popup.Open(this, MakeList());
        list.Closed += Close;
        ShowState();
        Opened?.Invoke(true);
    }

    protected override void OnDisabled()
    {
        list?.Close();
        base.OnDisabled();
    }

    private void Close()
    {
        list = null;
        ShowState();
        Opened?.Invoke(false);
    }
}
