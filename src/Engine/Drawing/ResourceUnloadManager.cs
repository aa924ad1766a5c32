namespace Tarrowind.Common.ResourceManagment;

/// <summary>
/// Frees downloaded pictures that nothing refers to any more, such as those of a closed page. Requests made while something is
/// loading wait, and are then carried out as one.
/// </summary>
/// <param name="unload">Starts freeing unused pictures, without waiting for the end.</param>
public sealed class ResourceUnloadManager(Action unload)
{
    private int unloadBlockers;
    private bool isRequested;

    public void RequestUnload()
    {
        isRequested = true;
        TryUnload();
    }

    /// <summary>Holds requests back until this load has ended, even if it fails.</summary>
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
