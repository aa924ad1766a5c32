namespace Tarrowind.GameCore.Adapters;

/// <summary>Its progress is counted anew in every session and never written.</summary>
public sealed class ClanBadge : BaseBadge
{
    public ClanBadge(string id, int level = 0) : base(id) => Level = level;
}
