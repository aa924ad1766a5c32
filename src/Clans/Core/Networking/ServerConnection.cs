namespace Tarrowind.Clans.Networking;

/// <summary>
/// Posts a form to a path on the clans server, repeatedly if necessary, and returns the content of the reply's envelope.
/// </summary>
/// <param name="commandId">Identifies a command that the server must carry out only once; null for others.</param>
public delegate Task<Reply<JSONNode>> ClanSender(string path, JSONNode form, string? commandId);

/// <summary>Signs and sends commands to the clans server. They run in parallel.</summary>
public sealed partial class ServerConnection(ClansConfiguration configuration, ClanSender send)
{
    private static readonly Failure noData = new(-1, "No required data"), incorrectInput = new(-1, "Incorrect input data");
    private static readonly Failure unreadable = new(-1, "Parse server answer error");

    private string? playerKey;

    /// <summary>
    /// The last command of each kind, if no answer came. It keeps its id when repeated, so the server carries it out only once.
    /// </summary>
    private readonly Dictionary<string, (string Command, string Id)> unanswered = [];

    /// <summary>The player's clan. The same message sent to another clan counts as a new one.</summary>
    public string? ClanId { get; set; }

    public void PlayerKeyAcquired(string? key) => playerKey = key;

    /// <summary>
    /// Call this once the player's reloaded state shows what became of the last command. The same command then counts as a new
    /// one: for instance, a player whom it accepted may have left and applied again.
    /// </summary>
    public void LearntOutcome() => unanswered.Remove("");

    /// <summary>A signature that only this player can make. Every part of it is required.</summary>
    private static Signature SignedByPlayer(params string[] parts) =>
        new(string.Concat(parts), IsOwn: true, parts.Any(string.IsNullOrEmpty));

    private static Signature Plain(string text) => new(text, IsOwn: false, IsIncomplete: false);

    private static Func<JSONNode, NetworkSuccessAnswer> Flag(string key = "successful") =>
        reply => reply[key].AsBool() ? NetworkSuccessAnswer.Success : NetworkSuccessAnswer.NotSuccess;

    private static JSONNode Bit(bool flag) => flag ? "1" : "0";

    /// <summary>The value of a field that is not sent when it is empty.</summary>
    private static JSONNode IfAny(string? text) => string.IsNullOrEmpty(text) ? JSONNode.Null() : text;

    private static JSONNode List(IEnumerable<string> texts) => JSONNode.Array(texts.Select(static text => (JSONNode)text));

    /// <summary>Extra data from the game, sent before the command's own fields.</summary>
    private static IEnumerable<(string, JSONNode)> Fields(JSONNode gameData) =>
        gameData.Names.Select(name => (name, gameData[name]));

    private static Task<Reply<T>> Now<T>(Reply<T> reply) => Task.FromResult(reply);

    /// <summary>Sends a command that must not happen twice: if only its reply was lost, repeating it does nothing more.</summary>
    /// <param name="kind">
    /// Commands of one kind can undo each other. If another one was sent in between, a repeated command counts as new.
    /// </param>
    private async Task<Reply<T>> Do<T>(string path, Signature signature, (string Name, JSONNode Value)[] fields,
        Func<JSONNode, T?> read, Failure? refusal = null, string kind = "") where T : class
    {
        // It's the same message even if the player has changed their nickname since.
        var command = $"{path} {ClanId} {JSONNode.Of(fields.Where(static field => field.Name != SenderNickname))}";
        var id = unanswered.GetValueOrDefault(kind) is var last && last.Command == command ? last.Id : $"{Guid.NewGuid()}";
        var reply = await Ask(path, signature, fields, read, refusal, id);
        if (reply.Failure is { IsRefusal: false })
            unanswered[kind] = (command, id);
        else
            unanswered.Remove(kind);
        return reply;
    }

    /// <summary>Like <see cref="Do"/>, for commands that add to a chat. Other commands don't undo them.</summary>
    private Task<Reply<T>> Post<T>(string path, Signature signature, (string Name, JSONNode Value)[] fields,
        Func<JSONNode, T?> read) where T : class => Do(path, signature, fields, read, kind: path);

    /// <param name="path">Relative to the server's address.</param>
    /// <param name="signature">Null for the few commands that need none.</param>
    /// <param name="fields">In the order in which they are sent. Those with a JSON null are left out.</param>
    /// <param name="read">Converts the reply; returns null to reject it.</param>
    /// <param name="refusal">The failure to return if part of the signature is missing.</param>
    /// <param name="commandId">Identifies a command that must not be carried out twice.</param>
    private async Task<Reply<T>> Ask<T>(string path, Signature? signature, IEnumerable<(string Name, JSONNode Value)> fields,
        Func<JSONNode, T?> read, Failure? refusal = null, string? commandId = null) where T : class
    {
        if (signature is { IsIncomplete: true })
            return refusal ?? noData;

        var form = JSONNode.Of(fields.Where(static field => !field.Value.IsAbsent()));
        if (signature != null)
        {
            var randKey = Security.GetRandKey();
            var signed = signature.Text + randKey + (signature.IsOwn ? playerKey : "") + configuration.Secret;
            form["rand_key"] = randKey;
            form["key"] = Security.GetMD5Hash(signed, Security.MD5Format.Lower);
        }

        // The server doesn't know desktops, so the system is given as Android.
        form["os"] = "and";
        form["app_version"] = configuration.ServerApiVersion;
        form["rev"] = AppVersion.Name;

        var reply = await send(path, form, commandId);
        if (reply.Failure is { } failure)
            return failure;
        // Readers are lenient: they would turn any number or text into a record full of zeros.
        return reply.Value!.IsObject && read(reply.Value) is { } record ? record : unreadable;
    }

    private sealed record Signature(string Text, bool IsOwn, bool IsIncomplete)
    {
        /// <summary>Adds a condition: the command isn't sent if another required value is missing.</summary>
        public Signature Unless(bool isMissing) => this with { IsIncomplete = IsIncomplete || isMissing };
    }
}
