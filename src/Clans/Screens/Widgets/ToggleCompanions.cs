namespace Tarrowind.Clans.Screens.Widgets;

/// <summary>A label that is red while a toggle is on.</summary>
public sealed class ToggledLabel : Label
{
    public ToggledLabel(Toggle toggle, Phrase text) : base(text)
    {
        Style = Theme.Name with { Size = 10.5f, Weight = Weight.Bold };
        toggle.Changed += OnToggleValueChanged;
        OnToggleValueChanged(toggle.IsOn);
    }

    private void OnToggleValueChanged(bool isOn) => Color = isOn ? Theme.Fault : Theme.TypedInk;
}

/// <summary>Shows objects only while its toggle is on. Does nothing before the toggle's first change.</summary>
public sealed class ToggledObjectsGroup(params SceneObject[] toggledObjects) : Component
{
    protected override void OnCreated() => ((Toggle)Object).Changed += isOn =>
    {
        foreach (var toggled in toggledObjects)
            toggled.Active = isOn;
    };
}
