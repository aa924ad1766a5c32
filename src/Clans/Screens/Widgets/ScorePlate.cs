namespace Tarrowind.Clans.Screens.Widgets;

/// <summary>The score of a ranking's row, on one plate with its icon.</summary>
public sealed class ScorePlate : Pill
{
    public ScorePlate(params Widget[] content) : base(Theme.Sand.WithAlpha(0.4f), radius: 12)
    {
        Size = new Vector2(74, 24);
        Padding = new Insets(5, 0, 7, 0);
        Spacing = 2;
        Children = content;
    }
}
