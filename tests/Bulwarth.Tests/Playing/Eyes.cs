using System.Numerics;
using Tarrowind.Bulwarth.SceneManagment;
using Tarrowind.Engine.Drawing;
using Tarrowind.Engine.Hosting;
using Tarrowind.Engine.Interface;
using Tarrowind.Engine.Objects;
using Tarrowind.Engine.Text;
using Tarrowind.GameCore.Ui.Kit;

namespace Tarrowind.Bulwarth.Tests.Playing;

/// <summary>Sees what is drawn, and nothing else: pictures and words that are neither faded, nor covered, nor off the screen.</summary>
public sealed class Eyes(Stage stage)
{
    private const float Faintest = 0.4f;

    private static readonly Rect screen = new(0, 0, DeviceScreen.UnitsWide, DeviceScreen.UnitsHigh);

    private readonly List<Sight> seen = [];

    /// <returns>From the back to the front.</returns>
    public IReadOnlyList<Sight> Look()
    {
        seen.Clear();
        Look(stage.Root, 1);
        return seen;
    }

    private void Look(SceneObject at, float alpha)
    {
        alpha *= at.Alpha;
        if (!at.Active || alpha < Faintest)
            return;

        switch (at)
        {
            case Shade or Curtain:
                seen.Clear();
                break;
            case Picture { Sprite.IsNone: false } picture:
                See(new Sight(picture.Sprite, default, MiddleOf(picture), SizeOf(picture)));
                break;
            case Label { Text.IsEmpty: false } label:
                See(new Sight(default, label.Text, MiddleOf(label), SizeOf(label)));
                break;
        }

        foreach (var child in at.Children)
            Look(child, alpha);
    }

    private void See(Sight sight)
    {
        if (!screen.Contains(sight.Middle))
            return;
        seen.RemoveAll(behind => sight.Covers(behind));
        seen.Add(sight);
    }

    private Vector2 MiddleOf(Widget widget) => widget.ToScreen(widget.Size / 2) / stage.Screen.Step;

    private Vector2 SizeOf(Widget widget) =>
        Vector2.Abs(widget.ToScreen(widget.Size) - widget.ToScreen(Vector2.Zero)) / stage.Screen.Step;
}
