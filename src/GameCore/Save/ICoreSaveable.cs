namespace Tarrowind.GameCore.Features;

/// <summary>A feature that keeps a part of the save.</summary>
public interface ICoreSaveable
{
    /// <summary>The name of its part; no other feature has the same.</summary>
    string SaveKey { get; }

    /// <summary>Its part as of now. Asked for on every save.</summary>
    JSONNode GenerateSaveData();

    /// <summary>Once at the start, when a valid save has a part of this feature, be it a JSON null.</summary>
    void PrepareFromSave(JSONNode saveData);

    /// <summary>Once at the start, when there is no valid save. Not called when a valid save only lacks this part.</summary>
    void SaveNotFound() { }
}
