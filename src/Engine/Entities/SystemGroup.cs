using System.Diagnostics;

namespace Tarrowind.Engine.Entities;

/// <summary>One rule of an entity world. It is given what it needs by its constructor.</summary>
public interface ISystem
{
    /// <summary>Once, before the group's first run.</summary>
    void Initialize() { }

    /// <summary>Once a tick.</summary>
    void Run() { }

    /// <summary>Once, after the last run.</summary>
    void Destroy() { }
}

/// <summary>Rules in their fixed order. What one changes, those after it see in the same run.</summary>
public sealed class SystemGroup(IReadOnlyList<ISystem> systems)
{
    /// <summary>Is told how long each system took. For tools: measuring takes time as well.</summary>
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

    /// <summary>In reverse, so that a system still finds what it was built on.</summary>
    public void Destroy()
    {
        for (var i = systems.Count - 1; i >= 0; i--)
            systems[i].Destroy();
    }
}
