using Tarrowind.Clans;
using Tarrowind.SampleClans;

namespace Tarrowind.Gallery.Clans;

/// <summary>A scene of the clans, with the real server behind it. Its first step waits until everything has started.</summary>
public abstract class ClansScene : GalleryScene
{
    protected ClansScene(ClansPlayground? playground = null)
    {
        // Leaves the scaling to the playground, which brings its own canvas.
        Factor = 1;
        Playground = Show(playground ?? new ClansPlayground());
        Await("start the server and the clans", () => Playground.Ready);
    }

    protected ClansPlayground Playground { get; }

    /// <summary>Available after the first step, like <see cref="Core"/>.</summary>
    protected SamplePlayer Player => Playground.Player;

    protected ClanCore Core => Playground.Core;
}
