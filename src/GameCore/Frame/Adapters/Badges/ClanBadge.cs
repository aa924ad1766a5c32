namespace Tarrowind.GameCore.Adapters;

/// <summary>A clan's badge. Unlike a player's, it is stored without its progress.</summary>
public sealed class ClanBadge : BaseBadge
{
    public ClanBadge(string id, int level = 0) : base(id) => Level = level;
}
