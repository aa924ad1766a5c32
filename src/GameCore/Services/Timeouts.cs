using Tarrowind.Engine.Hosting;

namespace Tarrowind.GameCore.Services;

/// <summary>For calls to outside services, which may throw or never answer.</summary>
internal static class Timeouts
{
    /// <summary>The operation's reply, or a failure if it throws or takes longer than this many real seconds.</summary>
    public static async Task<Reply<T>> Within<T>(this Stage stage, float seconds, Func<Task<Reply<T>>> operation)
    {
        var reply = Replies.Caught(operation);
        await Task.WhenAny(reply, stage.DelayReal(seconds));
        return reply.IsCompleted ? await reply : new Failure(-1, $"No answer within {seconds} seconds");
    }
}
