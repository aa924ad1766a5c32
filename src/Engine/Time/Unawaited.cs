namespace Tarrowind.Engine.Time;

public static class Unawaited
{
    /// <summary>Lets a task run that nobody waits for. If it throws, the main loop logs that; being cancelled is no error.</summary>
    public static async void Forget(this Task task)
    {
        try
        {
            await task;
        }
        catch (OperationCanceledException)
        {
        }
    }
}
