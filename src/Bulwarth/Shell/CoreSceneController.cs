using Tarrowind.Bulwarth.Shell;
using Tarrowind.GameCore;
using Tarrowind.GameCore.Adapters;

namespace Tarrowind.Bulwarth.Core;

/// <summary>The game's side of the start-up.</summary>
public sealed class CoreSceneController(CoreCanvasController coreCanvas, Campaign? campaign) : AppController(coreCanvas)
{
    protected override void InitGame(Block<IGameAdapter?> onSuccess, FailBlock onFail)
    {
        campaign?.Restore();
        onSuccess(null);
    }

    /// <summary>The player stands in front of the castle already.</summary>
    protected override void LaunchGame() { }
}
