namespace Tarrowind.Bulwarth.City.UI.Controllers;

/// <summary>
/// Opens the artifacts, once the player owns one and has reached the wave that unlocks them. Shows how many are new.
/// </summary>
public sealed class ArtifactsButtonController(WorldManagers world, Action open) : CitySideButton(Sprites.Icons.Helmet, open)
{
    public override bool IsUnlocked => HasWave && world.Artifacts.State.AvailableArtifacts.Count > 0;

    protected override Phrase LockReason =>
        HasWave ? Texts.ArtifactsEmptyLocked : Texts.LockedUntil(world.Config.data.artifactsUnlockLevel);

    private bool HasWave => world.Battles.Wave >= world.Config.data.artifactsUnlockLevel;

    public override void Update()
    {
        base.Update();
        var count = IsUnlocked ? world.Artifacts.NewArtifactsCount : 0;
        if (count != Button.Count)
            Button.Count = count;
    }
}
