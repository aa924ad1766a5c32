namespace Tarrowind.Clans.Chat.Actions;

/// <summary>On screens wider than the reference, stretches its widget across the parent, with padding at the sides.</summary>
/// <param name="referenceResolution">Only its proportions count.</param>
/// <param name="normalizedPadding">On each side, as a fraction of the parent's width.</param>
public sealed class FeedSizeFitter(Vector2 referenceResolution, float normalizedPadding) : Component
{
    protected override void OnFirstFrame()
    {
        var screen = Stage.Screen.Size / referenceResolution;
        if (screen.X <= screen.Y)
            return;

        var widget = (Widget)Object;
        var anchor = widget.Anchor;
        var min = anchor.Min with { X = normalizedPadding };
        var max = anchor.Max with { X = 1 - normalizedPadding };
        widget.Anchor = anchor with { Min = min, Max = max };
    }
}

/// <summary>Turns its object clockwise.</summary>
public sealed class KRClansRotator(float degreesPerSecond = 270) : Component, IUpdate
{
    public void Update() => Object.Rotation = (Object.Rotation - degreesPerSecond * Stage.Clock.RealDelta) % 360;
}

/// <summary>Lets taps pass through its button while the button is disabled.</summary>
public sealed class ButtonRaycastTargetSwitcher : Component, IUpdate
{
    public void Update()
    {
        var button = (Widget)Object;
        button.IsHitTestVisible = button.Interactable;
    }
}

/// <summary>Shows the shadow while the object with this component is inactive.</summary>
public sealed class TabBarShadowController(SceneObject shadowObject) : Component
{
    protected override void OnEnabled() => shadowObject.Active = false;

    protected override void OnDisabled() => shadowObject.Active = true;
}
