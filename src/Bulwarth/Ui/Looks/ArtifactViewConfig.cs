/*
 * Derives an artifact's sprite path, backdrop, colour, name and effect lines from its slot, kind,
 * rarity and stats. Each picture and colour passes the rarity through the same clamp to 1 to 3, so
 * they agree even for a rarity out of range. Kind counts as 1 or "anything else", in the picture
 * as well as in the name.
 */
namespace Tarrowind.Bulwarth.Configuration.View;

/// <summary>Pictures and texts of artifacts. None depends on the id, so a new artifact needs no line here.</summary>
public static class ArtifactViewConfig
{
    /// <summary>
    /// Null only for a null artifact. A medallion of kind 2 and rarity 5 gives
    /// "artifacts/medallion-2-3".
    /// </summary>
    public static SpriteId? Sprite(ArtifactBase? artifact) => artifact is null
        ? null
        : new SpriteId($"artifacts/{FileName(artifact.slotType)}-{(artifact.kind == 1 ? 1 : 2)}-{Drawn(artifact.rarity)}");

    public static SpriteId Backdrop(int rarity) => new($"artifacts/rarity-{Drawn(rarity)}");

    /// <summary>The colour of the <see cref="Backdrop"/>, for areas of another shape.</summary>
    public static Color Color(int rarity) =>
        Engine.Drawing.Color.Hex(Drawn(rarity) switch { 1 => 0x9CC47A, 2 => 0x62AEF0, _ => 0xB77BEE });

    public static Phrase Name(ArtifactBase artifact)
    {
        // Kind 1 takes the first property and any other kind the second. An unlisted slot counts
        // as boots, as in FileName, so name and picture match.
        var (thing, first, second) = artifact.slotType switch
        {
            ArtifactSlotType.Helmet => (Texts.ArtifactHelmet, Texts.ArtifactPropertyProtection, Texts.ArtifactPropertyWisdom),
            ArtifactSlotType.Medallion => (Texts.ArtifactNecklace, Texts.ArtifactPropertyEnergy, Texts.ArtifactPropertyEndurance),
            ArtifactSlotType.Body => (Texts.ArtifactArmor, Texts.ArtifactPropertyAgility, Texts.ArtifactPropertyStrength),
            _ => (Texts.ArtifactBoots, Texts.ArtifactPropertySpeed, Texts.ArtifactPropertyWealth),
        };
        return Phrase.Words("{0} {1}", thing, artifact.kind == 1 ? first : second);
    }

    /// <summary>One line for each stat that the artifact improves.</summary>
    public static Phrase Effects(ArtifactBase artifact, GameConfiguration config)
    {
        // OfType drops any null that the lookup returns, so Effect gets only real stats.
        var stats = artifact.stats.Select(config.collections.artifactStats.GetById).OfType<ArtifactStatBase>();
        return Phrase.List(",\n", stats.Select(Effect));
    }

    public static Phrase Effect(ArtifactStatBase stat)
    {
        // Rounded, as a power such as 0.15 isn't exact.
        var seconds = Math.Round(stat.power, 2);
        // A power of 0.15 reads as 15 percent or as 0.15 seconds, and the stat's type decides
        // which of the two is shown.
        var percent = Math.Round(stat.power * 100d, 2);
        return stat.statType switch
        {
            StatType.CommandantSpeed => Texts.ArtifactEffectSpeed(percent),
            StatType.WaveGoldReward => Texts.ArtifactEffectGold(percent),
            StatType.WallHealth => Texts.ArtifactEffectWall(percent),
            StatType.TowerHeal => Texts.ArtifactEffectTower(seconds),
            StatType.ProductionTime => Texts.ArtifactEffectProduction(seconds),
            StatType.ArcherDamage => Texts.ArtifactEffectArcherDamage(percent),
            StatType.ThrowerDamage => Texts.ArtifactEffectThrowerDamage(percent),
            StatType.MagicianDamage => Texts.ArtifactEffectMagicianDamage(percent),
            StatType.MagicHealRequest => Texts.ArtifactEffectMagicHeal(percent),
            _ => default,
        };
    }

    /// <summary>
    /// Rarity 0 becomes 1 and 5 becomes 3.
    /// </summary>
    private static int Drawn(int rarity) => Math.Clamp(rarity, 1, 3);

    private static string FileName(ArtifactSlotType slot) => slot switch
    {
        ArtifactSlotType.Helmet => "helmet",
        ArtifactSlotType.Medallion => "medallion",
        ArtifactSlotType.Body => "armour",
        _ => "boots",
    };
}
