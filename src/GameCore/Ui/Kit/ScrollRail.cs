using Tarrowind.Engine.Drawing;
using Tarrowind.Engine.Interface;

namespace Tarrowind.GameCore.Ui.Kit;

/// <summary>Hangs on the right edge of a list's frame: <c>new ScrollRail(list)</c>.</summary>
public sealed class ScrollRail : ScrollBar
{
    private static readonly Color wood = Color.Hex(0x8C5530);

    public ScrollRail(ScrollView view) : base(view, new Pill(wood)) => (Anchor, Width) = (Anchor.FillRight, 6);

    protected override void Draw(Painter painter) => painter.Fill(Area, Theme.Line, Width / 2);
}
