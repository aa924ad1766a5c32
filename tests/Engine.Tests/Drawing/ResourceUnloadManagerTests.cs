/*
 * Counts the runs of an unload action that waits for two loads: both requests made meanwhile end
 * in a single run after the second load is over, even by cancellation, while a request with
 * nothing left to wait for runs it at once.
 */
using Tarrowind.Common.ResourceManagment;

namespace Tarrowind.Engine.Tests.Drawing;

public class ResourceUnloadManagerTests
{
    [Fact]
    public void Requests_wait_for_the_last_load_even_if_it_fails_and_are_then_carried_out_as_one()
    {
        var host = new HeadlessHost(new Library("", DeviceScreen.SmallestStep));
        var unloads = 0;
        var manager = new ResourceUnloadManager(() => unloads++);
        TaskCompletionSource<int> first = new(), second = new();
        _ = manager.BlockUnload(first.Task);
        _ = manager.BlockUnload(second.Task);

        manager.RequestUnload();
        manager.RequestUnload();
        first.SetResult(1);
        host.NextFrame();
        Assert.Equal(0, unloads);

        second.SetCanceled(TestContext.Current.CancellationToken);
        host.NextFrame();
        Assert.Equal(1, unloads);

        manager.RequestUnload();
        Assert.Equal(2, unloads);
    }
}
