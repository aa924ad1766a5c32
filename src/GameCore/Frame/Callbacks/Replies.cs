using Tarrowind.GameCore;

namespace Tarrowind;

/// <summary>The border between pairs of callbacks and awaited replies, in both directions.</summary>
public static class Replies
{
    /// <summary>
    /// Awaits an operation that calls back: <c>await Replies.Of&lt;Clan&gt;((done, fail) => core.Load(id, done, fail))</c>.
    /// The first call counts, and what follows runs from the main loop, never inside that call.
    /// </summary>
    public static Task<Reply<T>> Of<T>(Action<Block<T>, FailBlock> operation)
    {
        var reply = new TaskCompletionSource<Reply<T>>(TaskCreationOptions.RunContinuationsAsynchronously);
        operation(value => reply.TrySetResult(value), (code, message) => reply.TrySetResult(new Failure(code, message)));
        return reply.Task;
    }

    public static Task<Reply<Null>> Of(Action<Block, FailBlock> operation) =>
        Of<Null>((done, fail) => operation(() => done(Null.Value), fail));

    /// <summary>Ends in exactly one of the callbacks, at once if the reply is there. An exception is logged, and fails.</summary>
    public static void Report<T>(this Task<Reply<T>> task, Block<T>? onSuccess, FailBlock? onFail)
    {
        Tell().Forget();

        async Task Tell()
        {
            var reply = await Caught(() => task);
            if (reply.Succeeded)
                onSuccess.SafeInvoke(reply.Value!);
            else
                onFail.SafeInvoke(reply.Code, reply.Message);
        }
    }

    public static void Report(this Task<Reply<Null>> task, Block? onSuccess, FailBlock? onFail) =>
        task.Report(_ => onSuccess.SafeInvoke(), onFail);

    /// <summary>Logs an exception of the operation and makes a failure of it, for callers that must go on either way.</summary>
    public static async Task<Reply<T>> Caught<T>(Func<Task<Reply<T>>> operation)
    {
        try
        {
            return await operation();
        }
        catch (Exception error)
        {
            Logger.Exception(error);
            return new Failure(-1, error.ToString());
        }
    }

    /// <summary>
    /// Like <see cref="Caught"/>, for an operation that the caller never cancels. Its cancellation is a failure then: libraries
    /// report their time-outs in this way.
    /// </summary>
    public static async Task<Reply<T>> Settled<T>(Func<Task<Reply<T>>> operation)
    {
        try
        {
            return await Caught(operation);
        }
        catch (OperationCanceledException error)
        {
            return new Failure(-1, error.Message);
        }
    }
}
