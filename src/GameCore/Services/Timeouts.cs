using Tarrowind.Engine.Hosting;

namespace Tarrowind.GameCore.Services;

/// <summary>For calls to outside services, which may throw or never answer.</summary>
internal static class Timeouts
{
    /// <summary>The operation's reply, or a failure when it throws or is silent for this many real seconds.</summary>
    public static async Task<Reply<T>> Within<T>(this Stage stage, float seconds, Func<Task<Reply<T>>> operation)
    {
        var reply = Replies.Caught(operation);
        if (reply.IsCompleted)
            return await reply;

        using var answered = new CancellationTokenSource();
        await Task.WhenAny(reply, TimeIsUp());
        answered.Cancel();
        return reply.IsCompleted ? await reply : new Failure(-1, $"No answer within {seconds} seconds");

        // Awaited here, it ends on the main loop. Given to WhenAny as it is, it would go by way of the thread pool, and frames
        // would pass while that is busy.
        async Task TimeIsUp() => await stage.DelayReal(seconds, answered.Token);
    }
}
