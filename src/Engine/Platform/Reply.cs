namespace Tarrowind.Engine.Platform;

/// <summary>
/// What something outside of the game answered. It comes with the main loop's next turn at the earliest, never inside the call
/// that asked.
/// </summary>
/// <param name="Value">Only there after success.</param>
/// <param name="Code">0 for success.</param>
/// <param name="Message">Why it failed, for the log.</param>
public readonly record struct Reply<T>(T? Value, int Code = 0, string Message = "")
{
    public bool Succeeded => Code == 0;

    public static implicit operator Reply<T>(T value) => new(value);
}
