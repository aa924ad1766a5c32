namespace Tarrowind.Clans.Model.Modules;

/// <summary>An optional part of the clans. The core knows none of them by class: it tells them all what happens.</summary>
public abstract class ClanModule
{
    /// <summary>The name of its member in the clans' part of the save.</summary>
    public abstract string SaveKey { get; }

    public abstract JSONNode ToJson();

    /// <summary>Before the game connects, and only if the save has its member.</summary>
    public abstract void FromJson(JSONNode data);

    public virtual void OnGameConnected() { }

    /// <summary>In every frame after the game has connected.</summary>
    protected internal virtual void Update(FrameClock frames) { }

    /// <summary>The state has just been filled from the server.</summary>
    /// <param name="info">Null outside a clan.</param>
    protected internal virtual void OnUserLoaded(PlayerMainInfo? info) { }

    protected internal virtual void OnClanCreated() { }

    /// <summary>Before the server is asked; for a founder, once there is a clan.</summary>
    protected internal virtual void OnJoiningClan(Clan clan) { }

    /// <summary>The player has left their clan or disbanded it.</summary>
    protected internal virtual void OnClanLeaved() { }

    /// <summary>The server has answered a written message, in whichever chat.</summary>
    protected internal virtual void OnMessageSent() { }

    /// <summary>The server has taken a message or an advert for the global chat.</summary>
    protected internal virtual void OnGlobalPostAccepted() { }

    protected internal virtual void OnStickerSent(string stickerId) { }

    /// <summary>The score is reported when this is over.</summary>
    protected internal virtual Task PrepareScore() => Task.CompletedTask;
}

/// <summary>The modules that are switched on, in the order in which they are saved and told.</summary>
public sealed class ClanModules
{
    private readonly List<ClanModule> modules = [];

    internal List<ClanModule> All => modules;

    /// <summary>Before the save is read.</summary>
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
        foreach (var module in modules.Where(module => data[module.SaveKey] != null))
            module.FromJson(data[module.SaveKey]);
    }
}
