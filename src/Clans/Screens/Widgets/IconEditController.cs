namespace Tarrowind.Clans.Screens.Widgets;

/// <summary>Chooses a portrait or an emblem. It begins with one picked by chance.</summary>
public sealed class IconEditController : IconPicker
{
    private readonly int count;

    public IconEditController(PredefinedIconsContainer icons, float size = 84) : base(PicturesOf(icons), Random.Shared, size)
    {
        count = icons.Count;
        OnIconChange += () => Icon = count > 0 ? new PredefinedIcon(Index) : PredefinedIcon.DefaultIcon;
        Index = Random.Shared.Next(count);
    }

    public PredefinedIcon Icon { get; private set; } = PredefinedIcon.DefaultIcon;

    /// <summary>An icon that is not among those to choose from leaves the choice as it is.</summary>
    public void SetIcon(Icon? icon)
    {
        if (icon is PredefinedIcon { Id: >= 0 and var id } && id < count)
            Index = id;
    }

    /// <summary>An empty set has its default picture.</summary>
    private static SpriteId[] PicturesOf(PredefinedIconsContainer icons) =>
        [.. Enumerable.Range(0, Math.Max(1, icons.Count)).Select(index => icons.GetIconByIndexOrDefault(index).BigIcon)];
}
