namespace Tarrowind.Gallery.Kit;

/// <summary>Base of the scenes that show widgets, on the paper-coloured background of most screens.</summary>
public abstract class KitScene : GalleryScene
{
    private static readonly Color paper = Color.Hex(0xFBEFD3);

    private int fingers;

    protected override void OnFirstFrame() => Add(new FocusRing());

    protected override void Draw(Painter painter) => painter.Fill(Rect.Of(Extent), paper);

    /// <summary>Presses a widget without letting go, to show what it looks like when pressed.</summary>
    protected void Hold(SceneObject target) => Stage.Input.Press(++fingers, MiddleOf(target));

    protected void Hover(SceneObject target) => Stage.Input.MoveTo(++fingers, MiddleOf(target));

    private static Vector2 MiddleOf(SceneObject target) => target.ToScreen(((Widget)target).Size / 2);
}
