namespace Tarrowind.Clans.Model.Modules;

/// <summary>An optional part of the clans. The core notifies all modules alike, and doesn't know their classes.</summary>
public abstract class ClanModule
{
    /// <summary>Key of the module's data in the clans' save.</summary>
    public abstract string SaveKey { get; }

    public abstract JSONNode ToJson();

    /// <summary>Called before the game connects, and only if the save has data for the module.</summary>
    public abstract void FromJson(JSONNode data);

    public virtual void OnGameConnected() { }

    /// <summary>Called every frame once the game has connected.</summary>
    protected internal virtual void Update(FrameClock frames) { }

    /// <summary>Called when the player's state has been loaded from the server.</summary>
    /// <param name="info">Null outside a clan.</param>
    protected internal virtual void OnUserLoaded(PlayerMainInfo? info) { }

    protected internal virtual void OnClanCreated() { }

    /// <summary>Called before the request to join is sent; for a founder, once the clan exists.</summary>
    protected internal virtual void OnJoiningClan(Clan clan) { }

    /// <summary>Called when the player has left or disbanded their clan, or withdrawn an application; not after a kick.</summary>
    protected internal virtual void OnClanLeaved() { }

    /// <summary>Called when a text message to any chat has been sent without an error.</summary>
    protected internal virtual void OnMessageSent() { }

    /// <summary>Called when the server has accepted a message or an advert for the global chat.</summary>
    protected internal virtual void OnGlobalPostAccepted() { }

    protected internal virtual void OnStickerSent(string stickerId) { }

    /// <summary>Awaited before the player's score is reported.</summary>
    protected internal virtual Task PrepareScore() => Task.CompletedTask;
}

/// <summary>The enabled modules, in the order in which they are saved and notified.</summary>
public sealed class ClanModules
{
    private readonly List<ClanModule> modules = [];

    internal List<ClanModule> All => modules;

    /// <summary>Call this before the save is read.</summary>
    public void Add(ClanModule module) => modules.Add(module);

    public T? Get<T>() where T : ClanModule
    {
        foreach (var module in modules)
            if (module is T wanted)
                return wanted;
        return null;
    }

    public bool IsModuleActive<T>() where T : ClanModule => Get<T>() != null;

    internal void Tell(Action<ClanModule> news) => modules.ForEach(news);

    internal void ToJson(JSONNode json) => Tell(module => json[module.SaveKey] = module.ToJson());

    internal void FromJson(JSONNode data)
    {
        foreach (var module in modules.Where(module => !data[module.SaveKey].IsAbsent()))
            module.FromJson(data[module.SaveKey]);
    }
}
