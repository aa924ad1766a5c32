namespace Tarrowind.Vorn.Modules;

/// <summary>A part of the client that may take part in the version check.</summary>
internal abstract class Module
{
    /// <summary>Its letter in the list of active modules that the backend is told.</summary>
    public abstract string Abbreviation { get; }

    /// <summary>None for a module that stores nothing. Such a one is never active.</summary>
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
