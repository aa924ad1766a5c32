namespace Tarrowind.LocalServer.Hosting;

/// <summary>
/// Lets a client repeat a command whose response was lost: for a day, a command with an id runs only once, and gets the same
/// response each time. Errors aren't kept, because the failed command has changed nothing.
/// </summary>
internal sealed class GivenAnswers(Database database, TimeProvider time)
{
    private const long Lifetime = UnixTime.Day;

    /// <summary>
    /// Runs a command, or repeats its response if it has already run. Check the signature first: the response may contain a
    /// player's key.
    /// </summary>
    public JsonObject Once(Request request, Func<JsonObject> run)
    {
        if (request.CommandId is not { } commandId)
            return run();
        if (database.First<byte[]>("SELECT body FROM answers WHERE command_id = @commandId", new { commandId }) is { } given)
            return JsonNode.Parse(given)!.AsObject();

        var answer = run();
        database.Execute(
            "DELETE FROM answers WHERE time < @now - @Lifetime; INSERT INTO answers VALUES (@commandId, @body, @now)",
            new { commandId, body = Encoding.UTF8.GetBytes(answer.ToJsonString()), now = time.Now, Lifetime });
        return answer;
    }
}
