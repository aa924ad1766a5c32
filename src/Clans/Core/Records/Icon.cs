namespace Tarrowind.Clans.Model;

public enum IconType
{
    PredefinedIcon = 0,
    CustomIcon = 1,
}

/// <summary>The picture that a player or a clan chose. Icons never change, so they are shared without copying.</summary>
public abstract record Icon
{
    public const string TypeKey = "t";

    public abstract IconType Type { get; }

    public static Icon CreateDefaultIcon() => new PredefinedIcon(0);

    /// <summary>Reads an icon. A missing or unknown one becomes the first picture.</summary>
    public static Icon Build(JSONNode node) => (IconType)node[TypeKey].AsInt() == IconType.PredefinedIcon
        ? new PredefinedIcon(node[PredefinedIcon.IdKey].AsInt())
        : CreateDefaultIcon();

    public static Icon Build(string? text) => JSONNode.TryParse(text ?? "", out var node) ? Build(node) : CreateDefaultIcon();

    /// <summary>Reads a player's icon; <see cref="PredefinedIcon.DefaultIcon"/> if they haven't chosen one.</summary>
    public static Icon OfPlayer(string? text) =>
        JSONNode.TryParse(text ?? "", out var node) && node.IsObject ? Build(node) : PredefinedIcon.DefaultIcon;

    public JSONNode ToJson()
    {
        var json = JSONNode.Object();
        json[TypeKey] = (int)Type;
        FillJson(json);
        return json;
    }

    protected abstract void FillJson(JSONNode json);
}

/// <param name="Id">Index in a <see cref="PredefinedIconsContainer"/>.</param>
public sealed record PredefinedIcon(int Id = 0) : Icon
{
    public const string IdKey = "id";

    /// <summary>No icon chosen: each container shows its default picture.</summary>
    public static readonly PredefinedIcon DefaultIcon = new(-1);

    public override IconType Type => IconType.PredefinedIcon;

    protected override void FillJson(JSONNode json) => json[IdKey] = Id;
}
