namespace Tarrowind.Vorn.Modules;

/// <summary>A part of the client, which may add parameters to the version check.</summary>
internal abstract class Module
{
    /// <summary>The module's letter in the list of active modules that is sent to the backend.</summary>
    public abstract string Abbreviation { get; }

    /// <summary>Null for a module that stores nothing. Such a module never counts as active.</summary>
    public abstract ModuleState? ModuleState { get; }

    public virtual void AddParametersToServerGlobalRequestParameters(JSONNode parameters) { }
}

/// <summary>What a module keeps in the state file.</summary>
internal class ModuleState
{
    public bool IsActive { get; set; }

    public virtual void DecodeData(JSONNode data) => IsActive = data["active"].AsBool();

    public virtual JSONNode EncodeData() => JSONNode.Of(("active", IsActive));
}
