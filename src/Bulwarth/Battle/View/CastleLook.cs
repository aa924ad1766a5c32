namespace Tarrowind.Bulwarth.Battle.View;

/// <summary>
/// The pictures and sounds of one castle. Towers have the same outlines in all castles, so that figures, signs and flames fit
/// on all of them.
/// </summary>
public sealed class CastleLook(int castle)
{
    public readonly SpriteId
        Sky = Own(castle, "sky"), Hills = Own(castle, "hills"), Ground = Own(castle, "ground"), Yard = Own(castle, "yard"),
        WallLower = Own(castle, "wall-lower"), WallRear = Own(castle, "wall-rear"), Battlement = Own(castle, "battlement");

    public readonly SpriteId
        Site = Own(castle, "towers/site"), Standing = Own(castle, "towers/standing"), Burnt = Own(castle, "towers/burnt"),
        Collapsing = Own(castle, "towers/collapsing"), Ruin = Own(castle, "towers/ruin"), Repair = Own(castle, "towers/repair"),
        Banner = Own(castle, "towers/banner");

    public readonly SpriteId
        Arrow = Own(castle, "shots/arrow"), Knife = Own(castle, "shots/knife"),
        Bolt = Own(castle, "shots/bolt"), BoltTrail = Own(castle, "shots/bolt-trail"),
        EnemyShot = Own(castle, "shots/enemy"), EnemyTrail = Own(castle, "shots/enemy-trail");

    public readonly Surroundings Around = new(castle);

    /// <summary>The enemies of the second castle shoot with magic.</summary>
    public readonly SoundId EnemyShotSound = castle == 2 ? Sounds.EnemyBolt : Sounds.EnemyArrow;

    /// <summary>Snow or sand in the air; empty for a castle without either.</summary>
    public SceneObject Weather => Bulwarth.UI.Scenery.Weather.Over(castle);

    /// <summary>The snow on a building's roof. Only the second castle has any.</summary>
    public SpriteId RoofOf(BuildingType building) =>
        castle == 2 ? Own(castle, $"roofs/{building.ToString().ToLowerInvariant()}") : SpriteId.None;

    private static SpriteId Own(int castle, string picture) => new($"castle-{castle}/{picture}");
}
