using System.Diagnostics;

namespace Tarrowind.Engine.Entities;

/// <summary>One step of an entity world's tick, such as a rule. Its constructor takes what it needs.</summary>
public interface ISystem
{
    /// <summary>Called once, before the group's first run.</summary>
    void Initialize() { }

    /// <summary>Called once a tick.</summary>
    void Run() { }

    /// <summary>Called once, after the group's last run.</summary>
    void Destroy() { }
}

/// <summary>Runs systems in a fixed order. Each sees what the earlier ones have changed in the same run.</summary>
public sealed class SystemGroup(IReadOnlyList<ISystem> systems)
{
    /// <summary>Receives the time that each system took. For tools only, as measuring takes time too.</summary>
    public Action<ISystem, TimeSpan>? Observer { get; set; }

    public void Initialize()
    {
        for (var i = 0; i < systems.Count; i++)
            systems[i].Initialize();
    }

    public void Run()
    {
        for (var i = 0; i < systems.Count; i++)
        {
            var start = Observer == null ? 0 : Stopwatch.GetTimestamp();
            systems[i].Run();
            Observer?.Invoke(systems[i], Stopwatch.GetElapsedTime(start));
        }
    }

    /// <summary>Destroys the systems in reverse order, as later ones may build on earlier ones.</summary>
    public void Destroy()
    {
        for (var i = systems.Count - 1; i >= 0; i--)
            systems[i].Destroy();
    }
}
