using Tarrowind.Vavodazev;

namespace Tarrowind.GameCore.Scaling;

/// <summary>
/// The pictures of some folders below <c>content/art</c>. It fails when a folder has none at all; for a single damaged one there
/// is a stand-in.
/// </summary>
/// <param name="owner">Its frames drive the start.</param>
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

/// <summary>What every screen and alert of the framework is made of.</summary>
public sealed class CoreCache(Behaviour owner) : BaseAtlasCache(owner, ["kit", "icons"]);

/// <summary>What the game shows while it starts.</summary>
public sealed class GameCache(Behaviour owner, params string[] folders) : BaseAtlasCache(owner, folders);
