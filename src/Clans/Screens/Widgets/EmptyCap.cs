namespace Tarrowind.Clans.Screens.Widgets;

/// <summary>A picture and a text in the middle of an empty list.</summary>
public sealed class EmptyCap : Column
{
    private static readonly TextStyle letters = new(12.5f) { Color = Theme.FaintInk };

    public EmptyCap(SpriteId picture, Phrase words)
    {
        Floating = true;
        Spacing = Theme.Gap;
        Children =
            [new Picture(picture) { Width = 48 }, new Label(words) { Style = letters, Align = Align.Center, MaxWidth = 250 }];
    }
}
