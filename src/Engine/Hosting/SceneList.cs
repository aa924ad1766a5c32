using System.Collections;
using Tarrowind.Engine.Objects;

namespace Tarrowind.Engine.Hosting;

/// <summary>All that a program can start with. The first one is shown when nothing else is asked for.</summary>
public sealed class SceneList<T> : IEnumerable<string> where T : SceneObject
{
    private readonly List<(string Name, Func<T> Make)> scenes = [];

    public void Add(string name, Func<T> make) => scenes.Add((name, make));

    /// <returns>Makes the scene. An unknown name is told at once, before anything opens.</returns>
    public Func<T> Find(string? name)
    {
        var index = name == null ? 0 : scenes.FindIndex(scene => scene.Name == name);
        if (index < 0)
            throw new StartException($"There is no scene {name}. There are {string.Join(", ", this)}.");
        var found = scenes[index];
        return () =>
        {
            var made = found.Make();
            made.Name = found.Name;
            return made;
        };
    }

    public IEnumerator<string> GetEnumerator() => scenes.Select(scene => scene.Name).GetEnumerator();

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();
}
