namespace Tarrowind.Clans.Screens.Widgets;

/// <summary>Selects a portrait or an emblem, starting with a random one.</summary>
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

    /// <summary>Ignores an icon that isn't among those on offer.</summary>
    public void SetIcon(Icon? icon)
    {
        if (icon is PredefinedIcon { Id: >= 0 and var id } && id < count)
            Index = id;
    }

    /// <summary>For an empty set, returns its default picture.</summary>
    private static SpriteId[] PicturesOf(PredefinedIconsContainer icons) =>
        [.. Enumerable.Range(0, Math.Max(1, icons.Count)).Select(index => icons.GetIconByIndexOrDefault(index).BigIcon)];
}
