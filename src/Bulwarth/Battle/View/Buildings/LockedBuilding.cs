namespace Tarrowind.Bulwarth.Battle.View.Buildings;

/// <summary>A building that opens in a later wave: dull, with a lock on its door. A tap tells when.</summary>
public sealed class LockedBuilding : SceneObject
{
    /// <summary>Up to this x a notice fits on the screen when it is centred on its building.</summary>
    private const float RightEdge = 590;

    private static readonly Color dull = Color.Hex(0xC6C4D4);

    public LockedBuilding(BattleField field, BuildingType type, Vector2 place, int untilWave)
    {
        Position = place;
        var notice = field.Badges.Add(Tooltip.Locked(untilWave));
        notice.TipAt = place.X > RightEdge ? 0.8f : 0.5f;
        (notice.Pivot, notice.Position) = (new Vector2(notice.TipAt, 0), place + new Vector2(0, 38));
        Children =
        [
            new Picture(BuildingController.Look(type).House) { StandsOnOrigin = true, Tint = dull },
            new Picture(field.Look.RoofOf(type)) { StandsOnOrigin = true, Tint = dull },
            new Picture(Sprites.Icons.Lock) { Width = 24, Position = new Vector2(0, 13) },
            new TapArea(38, notice.Appear) { Position = new Vector2(0, 30) },
        ];
    }
}
