namespace Tarrowind.GameCore.Ui.Fragments;

/// <summary>Lets the framework open pages of the clans, which it can't reference.</summary>
public interface IClansOpeners
{
    /// <summary>Whether the player has a profile in the clans, which they can edit.</summary>
    bool IsRegistered { get; }

    /// <summary>The portrait that the player has chosen for the clans, if any.</summary>
    SpriteId Portrait { get; }

    /// <summary>Ignores pages that need more than their kind to open.</summary>
    void ShowFragment(FragmentsSystem fragmentsSystem, ClanFragmentKind kind);

    void ShowClanUpgradesFragment(FragmentsSystem fragmentsSystem);
}

/// <summary>The clans window, as a layer of the framework's screens.</summary>
public interface IClansLayer
{
    void Open();

    void SwitchClansToGlobalChat();
}
