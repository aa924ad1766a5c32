namespace Tarrowind.Common.ResourceManagment;

/// <summary>
/// Has pictures freed that nothing refers to any more, such as downloads that a closed page has shown. While something is
/// loading, requests wait and are then carried out as one.
/// </summary>
/// <param name="unload">Begins the work and does not wait for it.</param>
public sealed class ResourceUnloadManager(Action unload)
{
    private int unloadBlockers;
    private bool isRequested;

    public void RequestUnload()
    {
        isRequested = true;
        TryUnload();
    }

    /// <summary>Holds requests back until this load has ended, in whatever way.</summary>
    public async Task<T> BlockUnload<T>(Task<T> load)
    {
        unloadBlockers++;
        try
        {
            return await load;
        }
        finally
        {
            unloadBlockers--;
            TryUnload();
        }
    }

    private void TryUnload()
    {
        if (!isRequested || unloadBlockers > 0)
            return;
        isRequested = false;
        unload();
    }
}
