namespace Tarrowind.Bulwarth.Battle.View.Buildings;

/// <summary>A building that opens in a later wave: pale, with a lock on its door. A tap says which wave.</summary>
public sealed class LockedBuilding : SceneObject
{
    /// <summary>Up to this x, a notice centred on its building fits on the screen.</summary>
    private const float RightEdge = 590;

    public LockedBuilding(BattleField field, BuildingType type, Vector2 place, int untilWave)
    {
        Position = place;
        var notice = field.Badges.Add(Tooltip.Locked(untilWave));
        notice.TipAt = place.X > RightEdge ? 0.8f : 0.5f;
        notice.Pivot = new Vector2(notice.TipAt, 0);
        notice.Position = place + new Vector2(0, 38);
        SpriteId[] house = [BuildingController.Look(type).House, field.Look.RoofOf(type)];
        Children =
        [
            .. house.Select(static part => new Picture(part) { StandsOnOrigin = true }),
            // A hint of the colours shows through the grey.
            .. house.Select(static part => new Picture(part) { StandsOnOrigin = true, IsGrey = true, Alpha = 0.6f }),
            new Picture(Sprites.Icons.Lock) { Width = 24, Position = new Vector2(0, 13) },
            new TapArea(38, notice.Appear) { Position = new Vector2(0, 30) },
        ];
    }
}
