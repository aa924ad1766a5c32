namespace Tarrowind.LocalServer.Hosting;

/// <summary>A way in which a test makes the server misbehave. The command isn't run, except by the faults that say so.</summary>
public sealed class Fault
{
    private Fault(Misbehaviour apply) => Apply = apply;

    /// <param name="hold">Holds the request until a task completes; false if the client has disconnected by then.</param>
    /// <returns>Null drops the connection.</returns>
    internal delegate Task<Response?> Misbehaviour(Request request, Func<Response> run, Func<Task, Task<bool>> hold);

    /// <summary>Drops the connection.</summary>
    public static Fault Dead { get; } = Instead(null);

    /// <summary>Keeps the connection open without a response, until the client gives up.</summary>
    public static Fault Silence { get; } = After(() => new TaskCompletionSource().Task);

    public static Fault Status500 { get; } = Instead(Response.ServerError);

    /// <summary>Status 200 with a body that is neither JSON nor an archive.</summary>
    public static Fault Garbage { get; } = Body("<html>\u0001{{ not what was asked for");

    /// <summary>Runs the command, then drops the connection.</summary>
    public static Fault LostReply { get; } = new((_, run, _) =>
    {
        run();
        return Task.FromResult<Response?>(null);
    });

    /// <summary>
    /// Runs the command, but spoils the check value in the response: that of the time, a referral reward or the files.
    /// </summary>
    public static Fault WrongCheckValue { get; } = new((request, run, _) =>
    {
        request.SpoilsCheckValues = true;
        return Task.FromResult<Response?>(run());
    });

    internal Misbehaviour Apply { get; }

    /// <summary>An error in the usual JSON envelope.</summary>
    public static Fault Code(int code, string message = "Refused") => Instead(Response.Failure(code, message));

    public static Fault Body(string text, int status = 200) => Instead(Response.Text(text, status));

    public static Fault Body(byte[] bytes) => Instead(new Response(bytes, "application/octet-stream"));

    /// <summary>Runs the command only once the test has completed <paramref name="release"/>.</summary>
    public static Fault Hold(Task release) => After(() => release);

    /// <summary>Runs the command at once but holds back its response, which is out of date when it arrives.</summary>
    public static Fault HoldReply(Task release) => new(async (_, run, hold) =>
    {
        var answer = run();
        return await hold(release) ? answer : null;
    });

    private static Fault Instead(Response? answer) => new((_, _, _) => Task.FromResult(answer));

    private static Fault After(Func<Task> wait) =>
        new(async (_, run, hold) => await hold(wait()) ? run() : null);
}
