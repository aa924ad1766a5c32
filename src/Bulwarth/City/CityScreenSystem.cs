namespace Tarrowind.Bulwarth.City.UI.Controllers.Screens;

/// <summary>All screens of the city, each made when it is first needed, and the queue of those that open by themselves.</summary>
public sealed class CityScreenSystem(WorldManagers world) : ScreenSystem, IUpdate
{
    private readonly Queue<Action> waiting = [];
    private bool isCovered;

    public TownHallScreen TownHall => field ??= new(world);

    public BarracksScreen Barracks => field ??= new(world);

    public WallScreen Wall => field ??= new(world);

    /// <summary>A screen covers the town, or is about to.</summary>
    public bool IsBusy => isCovered || waiting.Count > 0;

    public void ShowTownhallScreen() => ShowScreen(TownHall);

    public void ShowBarracksScreen() => ShowScreen(Barracks);

    public void ShowWallScreen() => ShowScreen(Wall);

    /// <summary>Opens a screen that the player has not asked for, once those before it are closed.</summary>
    public void Enqueue(Action open) => waiting.Enqueue(open);

    public void Update()
    {
        // Not at the moment of hiding: a screen that leads to another hides first.
        if (!isCovered && waiting.TryDequeue(out var open))
            open();
    }

    protected override void OnCreated() => ScreenChanged += _ => isCovered = Current != null;
}
