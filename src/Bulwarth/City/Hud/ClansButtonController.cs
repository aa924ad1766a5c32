using Tarrowind.GameCore.Features.Clans;

namespace Tarrowind.Bulwarth.City.UI.Controllers;

/// <summary>Opens the clans, once the player has reached the wave that unlocks them.</summary>
public sealed class ClansButtonController(WorldManagers world) : CitySideButton(Sprites.Icons.ShieldPeople)
{
    public override bool IsUnlocked => world.Battles.Wave >= world.Config.data.clansUnlockLevel;

    protected override Phrase LockReason => Texts.LockedUntil(world.Config.data.clansUnlockLevel);

    protected override void OnCreated()
    {
        base.OnCreated();
        var clans = KRGC.Features.Clans();
        Active = clans != null;
        Open = () => clans?.Core.Show();
    }
}
