namespace Tarrowind.Clans.Model;

/// <summary>The fields of the form that creates or edits a clan.</summary>
/// <param name="adminId">The player who creates or edits the clan.</param>
/// <param name="clan">Provides the initial values; null for a new clan.</param>
public sealed class ClanEdit(string adminId, Clan? clan = null)
{
    public readonly string adminId = adminId;

    public string Title { get; set; } = clan?.Title ?? "";

    public string Description { get; set; } = clan?.Description ?? "";

    public Icon Icon { get; set; } = clan?.Icon ?? Icon.CreateDefaultIcon();

    public string Country { get; set; } = clan?.Country ?? "";

    public double JoinRequirement { get; set; } = clan?.JoinRequirement ?? 0;

    public bool IsPublic { get; set; } = clan?.IsPublic ?? true;

    private (string, string, Icon, string, double, bool) Values => (Title, Description, Icon, Country, JoinRequirement, IsPublic);

    /// <summary>Compares the settings, but not <see cref="adminId"/>.</summary>
    public static bool Equals(ClanEdit? a, ClanEdit? b) => a?.Values == b?.Values;

    public ClanEdit Clone() => (ClanEdit)MemberwiseClone();
}

/// <param name="search">A part of the title, or a tag.</param>
/// <param name="country">Null for any.</param>
/// <param name="publicOnly">Only clans that players can join without being accepted.</param>
/// <param name="canJoin">Only clans for which the player's score is enough.</param>
public readonly record struct ClanSearch(string? search, string? country, bool publicOnly, bool canJoin)
{
    public bool CanSearch => search is { Length: > 2 };
}
