namespace Tarrowind.Gallery.Kit;

/// <summary>Widgets on paper, as they stand on most screens.</summary>
public abstract class KitScene : GalleryScene
{
    private static readonly Color paper = Color.Hex(0xFBEFD3);

    private int fingers;

    protected override void OnFirstFrame() => Add(new FocusRing());

    protected override void Draw(Painter painter) => painter.Fill(Rect.Of(Extent), paper);

    /// <summary>A finger goes down and stays, so that pressed widgets can be looked at.</summary>
    protected void Hold(SceneObject target) => Stage.Input.Press(++fingers, MiddleOf(target));

    protected void Hover(SceneObject target) => Stage.Input.MoveTo(++fingers, MiddleOf(target));

    private static Vector2 MiddleOf(SceneObject target) => target.ToScreen(((Widget)target).Size / 2);
}
