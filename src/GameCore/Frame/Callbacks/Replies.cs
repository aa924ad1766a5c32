using Tarrowind.GameCore;

namespace Tarrowind;

public static class Replies
{
    /// <summary>
    /// Runs an operation and turns an exception into a failure, which is also logged. This includes cancellations: libraries
    /// report their time-outs that way.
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
                Advice = error is IOException or UnauthorizedAccessException ? Texts.KrgcInitErrorDisk : default(Phrase?),
            };
        }
    }
}
