namespace Tarrowind.Engine.Interface;

/// <summary>
/// Hangs below or above the widget that opened it, in front of everything else, until the player taps elsewhere or presses the
/// back key.
/// </summary>
public sealed class Popup : Widget, IPressHandler
{
    private readonly Widget owner, content;
    private readonly float fadeSeconds;

    private Popup(Widget owner, Widget content, float fadeSeconds)
    {
        this.owner = owner;
        this.content = content;
        this.fadeSeconds = fadeSeconds;
        Anchor = Anchor.Fill;
        IsHitTarget = true;
        content.Anchor = Anchor.BottomLeft;
        Add(content);
        AddComponent(new BackKey(Close));
    }

    public event Action? Closed;

    /// <param name="owner">The widget that the popup hangs on. The popup is at least as wide as this widget.</param>
    /// <param name="content">Destroyed once the popup has closed. Shrinks to fit the screen if it can, as scroll views can.</param>
    /// <param name="fadeSeconds">How long the content fades in, and out again when the popup closes; 0 if it doesn't.</param>
    public static Popup Open(Widget owner, Widget content, float fadeSeconds = 0)
    {
        if (owner.GetUpwards<Canvas>() is not { } canvas)
            throw new InvalidOperationException($"{owner} is on no canvas and can open nothing there.");
        var popup = canvas.Add(new Popup(owner, content, fadeSeconds));
        if (fadeSeconds > 0)
        {
            content.Alpha = 0;
            content.FadeTo(1, fadeSeconds).InRealTime();
        }

        return popup;
    }

    public void Close()
    {
        if (IsGone)
            return;
        // Returns the keyboard focus from the content to the owner.
        if (Stage.Input.Focus is SceneObject focused && focused.IsWithin(this))
            Stage.Input.SetFocus(owner as IFocusable);
        if (fadeSeconds > 0 && owner.IsRunning)
            FadeContentAway();
        Destroy();
        Closed?.Invoke();
    }

    void IPressHandler.Pressed(PointerEvent pointer)
    {
        if (!content.Area.Contains(content.FromScreen(pointer.Position)))
            Close();
    }

    protected internal override void Settle()
    {
        var low = FromScreen(owner.ToScreen(Vector2.Zero));
        var high = FromScreen(owner.ToScreen(owner.Size));
        content.MinWidth = high.X - low.X;

        var below = low.Y;
        var above = Height - high.Y;
        var isBelow = content.Height <= below || below >= above;
        var room = isBelow ? below : above;
        if (content.Height > room)
            content.Height = room;
        content.Position = new Vector2(
            MathF.Max(0, low.X + content.Width <= Width ? low.X : MathF.Min(high.X, Width) - content.Width),
            isBelow ? low.Y - content.Height : high.Y);
    }

    /// <summary>Moves the content out of the popup, which would block taps and the back key until it has faded.</summary>
    private void FadeContentAway()
    {
        Parent!.Add(content);
        content.IsHitTestVisible = false;
        content.KillTweens();
        content.FadeTo(0, fadeSeconds).InRealTime().OnEnd(content.Destroy);
    }
}
