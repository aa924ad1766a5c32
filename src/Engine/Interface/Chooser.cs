namespace Tarrowind.Engine.Interface;

/// <summary>Opens a list from which the player chooses one thing: every dropdown is one.</summary>
public abstract class Chooser : Clickable
{
    private int index = -1;
    private Popup? list;

    /// <summary>Another thing was chosen. Told only of real changes.</summary>
    public event Action<int>? Changed;

    /// <summary>The list has opened, or closed.</summary>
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

    /// <summary>Sets the choice without raising the event. An open list, which may offer other things than now, closes.</summary>
    public void SetQuietly(int index)
    {
        this.index = index;
        list?.Close();
        ShowState();
    }

    /// <summary>What opens. Its entries can be clicked and call <see cref="Choose"/>.</summary>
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
