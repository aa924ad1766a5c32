using System.Net.Http.Headers;

namespace Tarrowind.GameCore.Networking;

/// <summary>Posts its parameters as a form, and replies with the <c>response</c> field of the answer.</summary>
public class NetworkApiRequest(string url, JSONNode? data = null) : NetworkRequest<JSONNode>(url, data)
{
    /// <summary>Identifies the request and all its repeats, so that the server can run it once and repeat its answer.</summary>
    public string? CommandId { get; init; }

    public override void Prepare()
    {
        base.Prepare();
        var fields = Fields();
        if (fields.FirstOrDefault(static field => field.Value == null).Key is { } name)
        {
            // The other values must not be logged: keys and tokens are among them.
            Logger.Exception($"ArgumentNullException in NetworkApiRequest. url: {Url}; item.Key: {name}; item.Value: *nothing*");
            return;
        }

        Message = new HttpRequestMessage(HttpMethod.Post, Url)
        {
            Content = FilesData.Count > 0 ? Multipart(fields!) : new FormUrlEncodedContent(fields!),
        };
        if (CommandId != null)
            Message.Headers.Add("Idempotency-Key", CommandId);
    }

    protected override Reply<JSONNode> Receive(string content)
    {
        JSONNode.TryParse(content, out var reply);
        var code = reply["error_code"].AsLong();
        var response = reply["response"];
        if (reply.IsAbsent())
            return new Failure(-1, "responseData is null");
        if (code != 0 || response.IsAbsent())
            return new Failure(code, reply["error_msg"].GetStringOrDefault(reply["error_message"].GetStringOrDefault(null)));
        return response;
    }

    /// <summary>As servers expect, an array becomes numbered fields, one per element. An object becomes its JSON text.</summary>
    private OrderedDictionary<string, string?> Fields()
    {
        var fields = new OrderedDictionary<string, string?>();
        foreach (var name in Data.Names)
        {
            var value = Data[name];
            if (!value.IsArray)
                fields[name] = value.IsObject ? value.ToString() : value.Text;
            for (var i = 0; value.IsArray && i < value.Count; i++)
                fields[$"{name}[{i}]"] = value[i].GetStringOrDefault(null);
        }

        return fields;
    }

    private MultipartFormDataContent Multipart(OrderedDictionary<string, string> fields)
    {
        var parts = new MultipartFormDataContent();
        foreach (var (name, value) in fields)
            parts.Add(new StringContent(value, new MediaTypeHeaderValue("application/json")), $"\"{name}\"");
        foreach (var (name, file) in FilesData)
        {
            var part = new ByteArrayContent(file.Data) { Headers = { ContentType = new MediaTypeHeaderValue(file.Mime) } };
            // Escapes what would end the header, as browsers do.
            var fileName = file.Name.Replace("\"", "%22").Replace("\r", "%0D").Replace("\n", "%0A");
            parts.Add(part, $"\"{name}\"", $"\"{fileName}\"");
            // Drops the second file name, filename*, which common servers refuse in a form.
            part.Headers.ContentDisposition!.FileNameStar = null;
        }

        return parts;
    }
}
