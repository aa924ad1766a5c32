namespace Tarrowind.GameCore.Adapters;

/// <summary>Its progress starts at 0 in every session and is never written.</summary>
public sealed class ClanBadge : BaseBadge
{
    public ClanBadge(string id, int level = 0) : base(id) => Level = level;
}
