namespace Tarrowind.Bulwarth.City.UI.Controllers;

/// <summary>
/// Opens the map. Once the player has several castles, it shows how full their mines are in total. A badge points out a newly
/// opened castle.
/// </summary>
public sealed class MapButtonController : CitySideButton
{
    private const float PulseSeconds = 3;

    private readonly WorldManagers world;
    private double percent = -1;

    public MapButtonController(WorldManagers world, Action open) : base(Sprites.Icons.Map, open)
    {
        this.world = world;
        Button.ValueIcon = Sprites.Icons.Gold;
        AddComponent(new Pulsing(PulseSeconds, () => HasSeveralCastles && world.Mines.PartOfAll >= 1) { Scale = 1.12f });
    }

    public override bool IsUnlocked => world.Battles.Wave >= world.Config.data.mapUnlockLevel;

    private bool HasSeveralCastles => world.Battles.IsOpen(2, world.Config);

    protected override Phrase LockReason => Texts.LockedUntil(world.Config.data.mapUnlockLevel);

    public override void Update()
    {
        base.Update();
        if (!HasSeveralCastles)
            return;
        var newCastles = world.Battles.NewCastle(world.Config) == null ? 0 : 1;
        if (newCastles != Button.Count)
            Button.Count = newCastles;
        var now = Math.Round(world.Mines.PartOfAll * 100, MidpointRounding.AwayFromZero);
        if (now != percent)
        {
            percent = now;
            Button.Value = $"{now:0}%";
        }
    }
}
