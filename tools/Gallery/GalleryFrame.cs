using Tarrowind.Engine.Platform;

namespace Tarrowind.Gallery;

/// <summary>
/// The gallery's window: all scenes in a list, the chosen one beside it, and its steps below. The up and down arrow keys choose a
/// scene, the right arrow key plays its next step, and Tab shows the scene alone.
/// </summary>
public sealed class GalleryFrame : Canvas
{
    /// <summary>Size of the scene beside the lists, as a fraction of the screen.</summary>
    private const float Part = 0.8f;

    private static readonly Color wood = Color.Hex(0x7A4A2B);

    private readonly List<string> names = [.. Scenes.All];
    private readonly Column menu = new() { ExpandWidth = true }, steps = new() { ExpandWidth = true };
    private readonly Widget show;
    private readonly SceneObject units;
    private int chosen, nextStep;

    public GalleryFrame(int first)
    {
        chosen = first;
        for (var i = 0; i < names.Count; i++)
        {
            var index = i;
            menu.Add(new MenuItem(names[i], () => Choose(index)));
        }

        var width = DeviceScreen.UnitsWide * Part;
        var height = DeviceScreen.UnitsHigh * Part;
        Add(Card(menu, Anchor.BottomLeft, DeviceScreen.UnitsWide - width, DeviceScreen.UnitsHigh));
        Add(Card(steps, Anchor.BottomRight, width, DeviceScreen.UnitsHigh - height));
        Add(show = new Widget { Anchor = Anchor.TopRight, Clips = true });
        units = show.Add(new SceneObject());
    }

    public GalleryScene Shown { get; private set; } = null!;

    protected override void OnCreated()
    {
        Stage.Input.KeyPressed += Press;
        // Undoes the scale of this canvas, as each scene is a canvas with its own.
        units.Scale = new(1 / Factor);
        ShowAlone(false);
        Choose(chosen);
    }

    protected override void OnDestroyed() => Stage.Input.KeyPressed -= Press;

    protected override void Draw(Painter painter) => painter.Fill(Visible, wood);

    private static Widget Card(Column list, Anchor anchor, float width, float height)
    {
        var view = new ScrollView { Content = list, FlexibleHeight = 1 };
        return new Column
        {
            Background = Sprites.Kit.Card,
            Padding = new(6, 6, 6, 8),
            ExpandWidth = true,
            Anchor = anchor,
            Size = new(width, height),
            Children = [view],
        };
    }

    private void Press(KeyPress press)
    {
        switch (press.Key)
        {
            case Key.Up:
                Choose((chosen + names.Count - 1) % names.Count);
                break;
            case Key.Down:
                Choose((chosen + 1) % names.Count);
                break;
            case Key.Right when nextStep < Shown.Steps.Count:
                Play(nextStep);
                break;
            case Key.Tab:
                ShowAlone(show.Width < Size.X);
                break;
        }
    }

    private void Choose(int index)
    {
        chosen = index;
        nextStep = 0;
        units.DestroyChildren();
        // Each scene begins with a new player, without what the last one has saved or bought.
        Stage.Platform = new PlatformServices(DataFolder.Temporary(), Stage.Window) { Date = Stage.Platform.Date };
        Shown = units.Add(Scenes.All.At(index)());

        for (var i = 0; i < names.Count; i++)
            ((MenuItem)menu.Children[i]).IsMarked = i == index;
        ((ScrollView)menu.Parent!).Reveal((MenuItem)menu.Children[index]);

        steps.DestroyChildren();
        for (var i = 0; i < Shown.Steps.Count; i++)
        {
            var step = i;
            steps.Add(new MenuItem(Shown.Steps[i].Name, () => Play(step)));
        }
    }

    private void Play(int index)
    {
        nextStep = index + 1;
        var (name, act, holds) = Shown.Steps[index];
        act?.Invoke();
        var item = (MenuItem)steps.Children[index];
        item.Text = holds == null ? $"{name}: done" : holds() ? $"{name}: yes" : $"{name}: NO";
    }

    private void ShowAlone(bool alone)
    {
        // Shrinks the scene by scaling: its layout always has the size of the whole screen.
        show.Size = Size;
        show.Scale = new(alone ? 1 : Part);
        show.BringToFront();
    }
}
