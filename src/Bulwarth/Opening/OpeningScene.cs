using Tarrowind.Engine.Drawing;
using Tarrowind.Engine.Interface;
using Tarrowind.Engine.Text;

namespace Tarrowind.Bulwarth.Opening;

/// <summary>What the player sees first.</summary>
public sealed class OpeningScene : Canvas
{
    public OpeningScene() => Add(new Label("Bulwarth") { Style = new TextStyle(48) });

    protected override void Draw(Painter painter) => painter.Fill(Visible, Color.Hex(0x8CC4DE));
}
