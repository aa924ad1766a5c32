using Tarrowind.Vavodazev;

namespace Tarrowind.GameCore.Scaling;

/// <summary>
/// Loads the pictures in some folders of <c>content/art</c>. Fails if a folder has no pictures. A damaged picture is replaced by
/// a placeholder.
/// </summary>
/// <param name="owner">The pictures are loaded by its stage.</param>
public abstract class BaseAtlasCache(Behaviour owner, string[] folders) : ResourceCache
{
    protected override async Task Load()
    {
        var loading = Array.ConvertAll(folders, owner.Stage.Library.Art.Load);
        await owner.WaitFor(Wait.ForAnswer(Task.WhenAll(loading), float.PositiveInfinity));
        var missing = folders.Where((_, i) => !loading[i].GetAwaiter().GetResult()).ToList();
        if (missing.Count > 0)
            throw new IOException($"There are no pictures in {string.Join(", ", missing)}.");
    }
}

/// <summary>The pictures that the framework's screens and alerts are made of.</summary>
public sealed class CoreCache(Behaviour owner) : BaseAtlasCache(owner, ["kit", "icons"]);

/// <summary>The pictures that the game shows while it starts.</summary>
public sealed class GameCache(Behaviour owner, params string[] folders) : BaseAtlasCache(owner, folders);
