namespace Tarrowind.Clans.Chat;

/// <summary>Makes its widget answer a click with the place of it on the device screen, where a menu can open.</summary>
public sealed class ButtonWithEventData(Action<Vector2> clicked) : Component, IPressed
{
    void IPressed.Clicked(PointerEvent pointer)
    {
        if (!((Widget)Object).IsInteractable)
            return;

        Stage.Sound.Play(Sounds.Tap);
        clicked(pointer.Position);
    }

    protected override void OnCreated() => ((Widget)Object).TakesHits = true;
}
