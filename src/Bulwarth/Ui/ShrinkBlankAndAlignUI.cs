namespace Tarrowind.Bulwarth.UI.Other;

/// <summary>A line of texts of any width, each close behind the one before it, as in "120 → 150".</summary>
public sealed class ShrinkBlankAndAlignUI : Row
{
    public ShrinkBlankAndAlignUI()
    {
        Spacing = 5;
        Align = Align.Left;
    }
}
