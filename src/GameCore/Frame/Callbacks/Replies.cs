using Tarrowind.GameCore;

namespace Tarrowind;

public static class Replies
{
    /// <summary>
    /// Logs an exception of the operation and makes a failure of it, for callers that must go on either way. That goes for a
    /// cancellation too: libraries report their time-outs in this way.
    /// </summary>
    public static async Task<Reply<T>> Caught<T>(Func<Task<Reply<T>>> operation)
    {
        try
        {
            return await operation();
        }
        catch (Exception error)
        {
            Logger.Exception(error);
            return new Failure(-1, error.ToString())
            {
                Advice = error is IOException or UnauthorizedAccessException ? Texts.KrgcInitErrorDisk : null,
            };
        }
    }
}
