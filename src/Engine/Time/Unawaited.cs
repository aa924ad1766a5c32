namespace Tarrowind.Engine.Time;

public static class Unawaited
{
    /// <summary>Lets a task run unawaited. The main loop logs its exception; being cancelled is no error.</summary>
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
