namespace Tarrowind.GameCore.Features;

/// <summary>A feature, or a part of one, that stores its state in the save.</summary>
public interface ICoreSaveable
{
    /// <summary>The unique name of this object's part of the save.</summary>
    string SaveKey { get; }

    /// <summary>Returns the current state. Called whenever the running game is saved.</summary>
    JSONNode GenerateSaveData();

    /// <summary>Called once at the start if there is a valid save with this part, even if the part is a JSON null.</summary>
    void PrepareFromSave(JSONNode saveData);

    /// <summary>Called once at the start if there is no valid save, but not if a valid save just lacks this part.</summary>
    void SaveNotFound() { }
}
