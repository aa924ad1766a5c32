using Microsoft.AspNetCore.Http;
using Microsoft.AspNetCore.Http.Features;
using Microsoft.Extensions.Primitives;

namespace Tarrowind.LocalServer.Wire;

/// <summary>
/// The fields of a form or query. Reading one throws a <see cref="RequestException"/> if it is too long, out of range, or
/// required but missing.
/// </summary>
internal sealed class Request(IReadOnlyDictionary<string, string> members, string origin, string? sender, byte[]? file = null)
{
    /// <summary>Enough for every id, key and code.</summary>
    private const int ShortText = 128;

    public IReadOnlyDictionary<string, string> Members => members;

    /// <summary>The server's address as the client knows it, for links in responses.</summary>
    public string Origin => origin;

    /// <summary>The network address that the request came from; null if the transport has none.</summary>
    public string? Sender => sender;

    /// <summary>The file part of a multipart form.</summary>
    public byte[]? File => file;

    public string RandKey => Text("rand_key");

    /// <summary>
    /// Identifies a command that the client may send again; null for other commands. It is a digest of the id that the client
    /// sent, the path and the fields, so that no other command gets the same response.
    /// </summary>
    public string? CommandId { get; private init; }

    public bool SpoilsCheckValues { get; set; }

    public static async Task<Request> Read(HttpContext context, int maxBodyBytes)
    {
        var http = context.Request;
        var origin = $"{http.Scheme}://{http.Host}";
        var sender = context.Connection.RemoteIpAddress?.ToString();
        if (!http.HasFormContentType)
            return new Request(Flatten(http.Query), origin, sender);

        try
        {
            context.Features.GetRequiredFeature<IHttpMaxRequestBodySizeFeature>().MaxRequestBodySize = maxBodyBytes;
            var form = await http.ReadFormAsync(new FormOptions { MemoryBufferThreshold = maxBodyBytes });
            var members = Flatten(form);
            return new Request(members, origin, sender, form.Files is [var part, ..] ? await ReadAll(part) : null)
            {
                CommandId = http.Headers["Idempotency-Key"] is [{ Length: > 0 and <= ShortText } id]
                    ? Digests.Md5($"{id} {http.Path}{Unsigned(members)}")
                    : null,
            };
        }
        catch (Exception failure) when (failure is IOException or InvalidDataException or InvalidOperationException
            or NotSupportedException)
        {
            throw RequestException.Malformed("the form");
        }
    }

    public bool Has(string name) => members.TryGetValue(name, out var text) && text.Length > 0;

    /// <summary>A required text, which can't be empty. Lengths count UTF-16 units, as the clients' input fields do.</summary>
    public string Text(string name, int maxLength = ShortText) =>
        OptionalText(name, maxLength) is { Length: > 0 } text ? text : throw RequestException.Malformed(name);

    public string? OptionalText(string name, int maxLength = ShortText)
    {
        var text = members.GetValueOrDefault(name);
        return text == null || (text.Length <= maxLength && !text.Contains('\0')) ? text : throw RequestException.Malformed(name);
    }

    public long Integer(string name, long min = 0, long max = long.MaxValue) =>
        long.TryParse(Text(name), NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out var number)
        && number >= min && number <= max
            ? number
            : throw RequestException.Malformed(name);

    /// <summary>A score or an amount: not negative, and small enough for sums to stay exact.</summary>
    public double Amount(string name) =>
        double.TryParse(Text(name), NumberStyles.Float, CultureInfo.InvariantCulture, out var number)
        && number is >= 0 and <= 1e15
            ? number
            : throw RequestException.Malformed(name);

    /// <summary>The number of rows before the requested page. Pages count from 1, and an empty one ends the list.</summary>
    public long Skipped(int pageSize) => (Integer("page", 1, int.MaxValue) - 1) * pageSize;

    /// <summary>The fields <c>name[0]</c>, <c>name[1]</c> and so on, each followed by <paramref name="suffix"/>.</summary>
    public List<string> List(string name, int maxCount, string suffix = "")
    {
        List<string> items = [];
        while (OptionalText($"{name}[{items.Count}]{suffix}") is { } item)
            items.Add(item);
        return items.Count <= maxCount ? items : throw RequestException.Malformed(name);
    }

    public JsonObject Json(string name, int maxLength)
    {
        try
        {
            var options = new JsonDocumentOptions { MaxDepth = 16, AllowDuplicateProperties = false };
            var json = JsonNode.Parse(Text(name, maxLength), documentOptions: options) as JsonObject;

            // Writes the JSON as a test: half a surrogate pair can be parsed, but never sent to other players.
            return json?.ToJsonString() != null ? json : throw RequestException.Malformed(name);
        }
        catch (Exception failure) when (failure is JsonException or InvalidOperationException)
        {
            throw RequestException.Malformed(name);
        }
    }

    /// <summary>Rejects the request unless its "key" is the digest of <paramref name="text"/>.</summary>
    public void CheckSignature(string text)
    {
        if (!Digests.AreEqual(Text("key").ToLowerInvariant(), Digests.Md5(text)))
            throw new RequestException(ErrorCodes.BadSignature, "Wrong signature", StatusCodes.Status403Forbidden);
    }

    public void CheckApiKey(string name, string expected)
    {
        if (!Digests.AreEqual(Text(name), expected))
            throw new RequestException(ErrorCodes.UnknownApiKey, "Unknown API key", StatusCodes.Status403Forbidden);
    }

    /// <summary>The digest that proves to the client that the response is from this server.</summary>
    public string CheckValue(string text) => Digests.Md5(SpoilsCheckValues ? $"not {text}" : text);

    /// <summary>
    /// The fields that stay the same when a command is sent again. Its signature and the sender's name may change.
    /// </summary>
    private static QueryString Unsigned(Dictionary<string, string> members) => QueryString.Create(members
        .Where(static member => member.Key is not ("rand_key" or "key" or "sender_nick"))
        .Select(static member => KeyValuePair.Create<string, string?>(member.Key, member.Value)));

    private static Dictionary<string, string> Flatten(IEnumerable<KeyValuePair<string, StringValues>> members) =>
        members.ToDictionary(member => member.Key, member => member.Value[^1] ?? "");

    private static async Task<byte[]> ReadAll(IFormFile part)
    {
        var bytes = new byte[part.Length];
        await using var stream = part.OpenReadStream();
        await stream.ReadExactlyAsync(bytes);
        return bytes;
    }
}
