namespace Tarrowind.Engine.Interface;

/// <summary>Clicks turn it on and off: the base of switches, check boxes, radio buttons and tabs.</summary>
public class Toggle : Clickable
{
    private bool isOn;

    /// <summary>Raised only if the state really changes.</summary>
    public event Action<bool>? Changed;

    public bool IsOn
    {
        get => isOn;
        set => Switch(value, quietly: false);
    }

    public ToggleGroup? Group
    {
        get;
        init
        {
            field = value;
            value?.Add(this);
        }
    }

    /// <summary>What a tab opens: active only while the toggle is on.</summary>
    public SceneObject? Page
    {
        get;
        init
        {
            field = value;
            value?.Active = isOn;
        }
    }

    /// <summary>Sets the state without raising the event.</summary>
    public void SetQuietly(bool on) => Switch(on, quietly: true);

    protected override void OnClicked()
    {
        IsOn = Group != null || !isOn;
        base.OnClicked();
    }

    protected override bool OnKey(KeyPress press)
    {
        var step = press.Key switch
        {
            Key.Left or Key.Up => -1,
            Key.Right or Key.Down => 1,
            _ => 0,
        };
        if (step == 0 || Group == null)
            return base.OnKey(press);
        Group.Step(step);
        return true;
    }

    private void Switch(bool on, bool quietly)
    {
        if (isOn == on)
            return;
        isOn = on;
        Page?.Active = on;
        ShowState();
        if (on)
            Group?.TurnOffOthers(this, quietly);
        if (quietly)
            return;
        Changed?.Invoke(on);
        if (on)
            Group?.Tell();
    }
}

/// <summary>Toggles of which only one can be on: <c>new Tab { Group = tabs }</c>.</summary>
public sealed class ToggleGroup
{
    private readonly List<Toggle> toggles = [];

    /// <summary>Raised with the index of the toggle that is now on. Toggles are numbered in the order they joined.</summary>
    public event Action<int>? Changed;

    /// <summary>-1 while none is on.</summary>
    public int Index
    {
        get => toggles.FindIndex(static toggle => toggle.IsOn);
        set => toggles[value].IsOn = true;
    }

    /// <summary>Sets the choice without raising the event.</summary>
    public void SetQuietly(int index) => toggles[index].SetQuietly(true);

    internal void Add(Toggle toggle)
    {
        toggles.Add(toggle);
        if (toggle.IsOn)
            TurnOffOthers(toggle, quietly: true);
    }

    internal void TurnOffOthers(Toggle winner, bool quietly)
    {
        foreach (var toggle in toggles)
        {
            if (toggle == winner)
                continue;
            if (quietly)
                toggle.SetQuietly(false);
            else
                toggle.IsOn = false;
        }
    }

    /// <summary>Turns on the next toggle that isn't disabled, or for -1 the previous one, wrapping around at the ends.</summary>
    internal void Step(int by)
    {
        for (int count = toggles.Count, step = 1; step < count; step++)
        {
            var next = toggles[(((Index + step * by) % count) + count) % count];
            if (!next.IsInteractable)
                continue;
            next.IsOn = true;
            if (next.IsRunning)
                next.Stage.Input.SetFocus(next);
            return;
        }
    }

    internal void Tell() => Changed?.Invoke(Index);
}
