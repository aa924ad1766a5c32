using System.Collections;

namespace Tarrowind.Engine.Hosting;

/// <summary>The scenes that a program can start with. The first one is the default.</summary>
public sealed class SceneList<T> : IEnumerable<string> where T : SceneObject
{
    private readonly List<(string Name, Func<T> Make)> scenes = [];

    public void Add(string name, Func<T> make) => scenes.Add((name, make));

    /// <summary>Index of a scene; null means the default. An unknown name throws here, before anything opens.</summary>
    public int IndexOf(string? name)
    {
        var index = name == null ? 0 : scenes.FindIndex(scene => scene.Name == name);
        return index >= 0 ? index : throw new StartException($"There is no scene {name}. There are {string.Join(", ", this)}.");
    }

    /// <returns>A function that makes the scene.</returns>
    public Func<T> Find(string? name) => At(IndexOf(name));

    public Func<T> At(int index) => () =>
    {
        var made = scenes[index].Make();
        made.Name = scenes[index].Name;
        return made;
    };

    public IEnumerator<string> GetEnumerator() => scenes.Select(scene => scene.Name).GetEnumerator();

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();
}
