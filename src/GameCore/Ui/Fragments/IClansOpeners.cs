namespace Tarrowind.GameCore.Ui.Fragments;

/// <summary>What the framework opens of the clans, which stand above it.</summary>
public interface IClansOpeners
{
    /// <summary>The player has a profile there that they can edit.</summary>
    bool IsRegistered { get; }

    /// <summary>The portrait that the player has chosen there; none before that.</summary>
    SpriteId Portrait { get; }

    /// <summary>Pages that need more than their kind to open are left alone.</summary>
    void ShowFragment(FragmentsSystem fragmentsSystem, ClanFragmentKind kind);

    void ShowClanUpgradesFragment(FragmentsSystem fragmentsSystem);
}

/// <summary>The panels of the clans window, which the clans connect to the screens as their layer.</summary>
public interface IClansLayer
{
    void Open();

    void SwitchClansToGlobalChat();
}
