namespace Tarrowind.Bulwarth.UI;

/// <summary>Hovers over a building and shows how many of its upgrades the player can afford.</summary>
public sealed class BuildingBadge : Widget
{
    private readonly Picture disc = new(), icon = new();
    private readonly Label count = new() { Style = Theme.Bright(16) with { OutlineWidth = 1.3f, Drop = 0.8f } };

    public BuildingBadge()
    {
        Add(disc);
        disc.Add(icon);
        disc.Add(count);
        Show(0);
    }

    /// <summary>Shows this number of upgrades. For 0, a faint arrow says that there are some to save up for.</summary>
    public void Show(int affordable)
    {
        disc.Sprite = affordable > 0 ? Sprites.Kit.BuildingBadgeUp : Sprites.Kit.BuildingBadge;
        icon.Active = affordable == 0;
        icon.Sprite = Sprites.Icons.ArrowUp;
        icon.Width = 18;
        icon.Alpha = 0.55f;
        count.Active = affordable > 0;
        count.Text = affordable.ToString();
    }

    public void ShowDone()
    {
        Show(0);
        icon.Sprite = Sprites.Icons.Tick;
        icon.Width = 22;
        icon.Alpha = 1;
    }
}
