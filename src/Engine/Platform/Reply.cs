using Tarrowind.Engine.Text;

namespace Tarrowind.Engine.Platform;

/// <summary>Why something outside of the game did not do what was asked.</summary>
/// <param name="Code">May be any number, even 0: a request without an answer has that code.</param>
/// <param name="Message">For the log.</param>
public readonly record struct Failure(long Code, string? Message = null)
{
    /// <summary>A failure without details.</summary>
    public static readonly Failure Unknown = new(-1);

    /// <summary>What the player should know or do about it, where that is clear.</summary>
    public Phrase? Advice { get; init; }

    /// <summary>
    /// Whether a server has refused. False without an answer or after an HTTP status that means "try again" (408, 429, and from
    /// 500 on): the server may still have done what was asked, perhaps at an earlier try.
    /// </summary>
    public bool IsRefusal => Code is > 0 and not (408 or 429 or (>= 500 and < 600));
}

/// <summary>
/// What something outside of the game answered: a value or a <see cref="Platform.Failure"/>. Methods can return either directly.
/// </summary>
/// <param name="Value">Only set after success.</param>
public readonly record struct Reply<T>(T? Value, Failure? Failure = null)
{
    public bool Succeeded => Failure == null;

    public long Code => Failure?.Code ?? 0;

    public string? Message => Failure?.Message;

    public static implicit operator Reply<T>(T value) => new(value);

    public static implicit operator Reply<T>(Failure failure) => new(default, failure);

    /// <summary>The same reply with its value converted; a failure stays as it is.</summary>
    public Reply<TOther> Select<TOther>(Func<T, TOther> convert) => new(Succeeded ? convert(Value!) : default, Failure);
}
