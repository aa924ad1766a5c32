namespace Tarrowind.LocalServer.Hosting;

/// <summary>
/// Lets a client whose answer was lost send its command again: a command with an id runs once, and is answered alike each time.
/// A refusal has changed nothing and is not kept.
/// </summary>
internal sealed class GivenAnswers(Database database, TimeProvider time)
{
    private const long Lifetime = UnixTime.Day;

    public Answer Once(string commandId, Func<Answer> run)
    {
        if (database.First<byte[]>("SELECT body FROM answers WHERE command_id = @commandId", new { commandId }) is { } given)
            return new Answer(given, "application/json");

        var answer = run();
        database.Execute(
            "DELETE FROM answers WHERE time < @now - @Lifetime; INSERT INTO answers VALUES (@commandId, @Body, @now)",
            new { commandId, answer.Body, now = time.Now, Lifetime });
        return answer;
    }
}
