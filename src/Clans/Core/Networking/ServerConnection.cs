namespace Tarrowind.Clans.Networking;

/// <summary>
/// Posts a form to a path of the clans server, again if need be, and gives back what is in the envelope of the reply.
/// </summary>
/// <param name="commandId">By which the server knows a command that it must carry out once; null for all else.</param>
public delegate Task<Reply<JSONNode>> ClanSender(string path, JSONNode form, string? commandId);

/// <summary>Signs and sends the commands of the clans server. They run side by side.</summary>
public sealed partial class ServerConnection(ClansConfiguration configuration, ClanSender send)
{
    private static readonly Failure noData = new(-1, "No required data"), incorrectInput = new(-1, "Incorrect input data");
    private static readonly Failure unreadable = new(-1, "Parse server answer error");

    private string? playerKey;

    /// <summary>
    /// The last command of each kind, if no answer came. Given again, it keeps its id, and so happens only once.
    /// </summary>
    private readonly Dictionary<string, (string Command, string Id)> unanswered = [];

    /// <summary>The player's. What they say in another clan is said anew, even in the same words.</summary>
    public string? ClanId { get; set; }

    public void PlayerKeyAcquired(string? key) => playerKey = key;

    /// <summary>
    /// A look at the player's standing has told what became of the last command. The same one is meant anew from now on, for
    /// instance when a player whom it has let in has left and applies again.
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

    /// <summary>What the game wants to tell besides. It goes ahead of the command's own fields.</summary>
    private static IEnumerable<(string, JSONNode)> Fields(JSONNode gameData) =>
        gameData.Names.Select(name => (name, gameData[name]));

    private static Task<Reply<T>> Now<T>(Reply<T> reply) => Task.FromResult(reply);

    /// <summary>For what must not happen twice: the server carries it out once, even if only its reply was lost.</summary>
    /// <param name="kind">A later command of the same kind may undo this one, which then has to happen anew.</param>
    private async Task<Reply<T>> Do<T>(string path, Signature signature, (string Name, JSONNode Value)[] fields,
        Func<JSONNode, T?> read, Failure? refusal = null, string kind = "") where T : class
    {
        // Whoever has changed their nickname meanwhile still says the same.
        var command = $"{path} {ClanId} {JSONNode.Of(fields.Where(static field => field.Name != SenderNickname))}";
        var id = unanswered.GetValueOrDefault(kind) is var last && last.Command == command ? last.Id : $"{Guid.NewGuid()}";
        var reply = await Ask(path, signature, fields, read, refusal, id);
        if (reply.Failure is { IsRefusal: false })
            unanswered[kind] = (command, id);
        else
            unanswered.Remove(kind);
        return reply;
    }

    /// <summary>The same for what appears in the chats, and which no other command undoes.</summary>
    private Task<Reply<T>> Post<T>(string path, Signature signature, (string Name, JSONNode Value)[] fields,
        Func<JSONNode, T?> read) where T : class => Do(path, signature, fields, read, kind: path);

    /// <param name="path">Below the server's address.</param>
    /// <param name="signature">Null for the few commands that anybody may give.</param>
    /// <param name="fields">In the order in which they are sent. Those with a JSON null are left out.</param>
    /// <param name="read">Makes the record of the reply; null refuses it.</param>
    /// <param name="refusal">The failure of a command that lacks a part of its signature.</param>
    /// <param name="commandId">Of a command that must not be carried out twice.</param>
    private async Task<Reply<T>> Ask<T>(string path, Signature? signature, IEnumerable<(string Name, JSONNode Value)> fields,
        Func<JSONNode, T?> read, Failure? refusal = null, string? commandId = null) where T : class
    {
        if (signature is { IsIncomplete: true })
            return refusal ?? noData;

        var form = JSONNode.Of(fields.Where(static field => field.Value != null));
        if (signature != null)
        {
            var randKey = Security.GetRandKey();
            var signed = signature.Text + randKey + (signature.IsOwn ? playerKey : "") + configuration.Secret;
            (form["rand_key"], form["key"]) = (randKey, Security.GetMD5Hash(signed, Security.MD5Format.Lower));
        }

        // The server knows no desktops.
        form["os"] = "and";
        form["app_version"] = configuration.ServerApiVersion;
        form["rev"] = AppVersion.Name;

        var reply = await send(path, form, commandId);
        if (reply.Failure is { } failure)
            return failure;
        // Readers are lenient: they would make a record full of zeros of any number or text.
        return reply.Value!.IsObject && read(reply.Value) is { } record ? record : unreadable;
    }

    private sealed record Signature(string Text, bool IsOwn, bool IsIncomplete)
    {
        /// <summary>The command is not sent when something else that it needs is missing.</summary>
        public Signature Unless(bool isMissing) => this with { IsIncomplete = IsIncomplete || isMissing };
    }
}
