/*
 * Numbers the artifact slots as the configuration does; ArtifactBase casts slot_type straight to
 * them.
 */
namespace Tarrowind.Bulwarth.World.Artifact;

public enum ArtifactSlotType
{
    Helmet = 1,
    Medallion = 2,
    Body = 3,
    Boots = 4,
}
