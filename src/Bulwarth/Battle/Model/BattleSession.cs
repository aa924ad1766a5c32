using Tarrowind.Bulwarth.Battle.Model.Installers;

namespace Tarrowind.Bulwarth.Battle.Model;

/// <summary>One battle: its field, its rules, and what they need from the rest of the game.</summary>
public class BattleSession
{
    /// <summary>Sets up the next wave of the castle that the player is in.</summary>
    public BattleSession(WorldManagers player, params BoosterType[] boosters)
    {
        Player = player;
        WaveInCastle = Save.NextWaveIn(Save.Castle, Config);
        Layout = CastleLayout.Load(Library.Folder, Save.Castle);
        Tasks = [.. WaveTask.AskedFor(Config, Save)];
        Installer = new BattleSystemsInstaller(World, State, Layout, Tasks, player);
        Manager = new BattleManager(World, State, Installer, player);
        Manager.AddPermanentBoosters([.. boosters]);
        Manager.Initialize();
    }

    public WorldManagers Player { get; }

    public BattleWorld World { get; } = new();

    public BattleState State { get; } = new();

    public BattleManager Manager { get; }

    public BattleSystemsInstaller Installer { get; }

    public CastleLayout Layout { get; }

    /// <summary>The wave being fought, as the player sees it: numbered from 1 in each castle.</summary>
    public int WaveInCastle { get; }

    /// <summary>The tasks of this wave.</summary>
    public IReadOnlyList<WaveTask> Tasks { get; }

    public TutorialManager Tutorial => Player.Tutorial;

    public GameConfiguration Config => Player.Config;

    public BattleSaveState Save => Player.Battles;

    public AdsManager Ads => Player.Ads;

    public LivesManager Lives => Player.Lives;

    public ShoppingManager Shopping => Player.Shopping;

    public bool IsOver => State.battleWon.Value || State.battleDefeated.Value;
}
