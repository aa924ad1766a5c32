namespace Tarrowind.GameCore.Ui.Fragments;

/// <summary>Lets the framework open pages of the clans, which it can't reference.</summary>
public interface IClansOpeners
{
    /// <summary>Whether the player has a clans profile to edit.</summary>
    bool IsRegistered { get; }

    /// <summary>The portrait that the player has chosen for the clans, if any.</summary>
    SpriteId Portrait { get; }

    /// <summary>Opens a page of the clans. Supports only some kinds, and ignores the others.</summary>
    void ShowFragment(FragmentsSystem fragmentsSystem, ClanFragmentKind kind);

    void ShowClanUpgradesFragment(FragmentsSystem fragmentsSystem);
}

/// <summary>The clans window, as a layer of the framework's screens.</summary>
public interface IClansLayer
{
    void Open();

    void SwitchClansToGlobalChat();
}
