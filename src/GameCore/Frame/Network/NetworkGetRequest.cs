namespace Tarrowind.GameCore.Networking;

/// <summary>
/// A GET request with its parameters in the URL. An answer without a <c>response</c> succeeds too, with an absent node.
/// </summary>
public class NetworkGetRequest(string url, JSONNode? data = null) : NetworkRequest<JSONNode>(url, data)
{
    public override void Prepare()
    {
        base.Prepare();
        var query = Data.Names.Select(name => $"{Uri.EscapeDataString(name)}={Uri.EscapeDataString(Data[name].Text ?? "")}");
        Message = new HttpRequestMessage(HttpMethod.Get, Data.Count > 0 ? $"{Url}?{string.Join('&', query)}" : Url);
    }

    protected override Reply<JSONNode> Receive(string content)
    {
        JSONNode.TryParse(content, out var reply);
        var code = reply["error_code"].AsLong();
        var response = reply["response"];
        if (!reply.IsObject)
            return new Failure(-1, "responseData is null");
        if (code != 0 || response.Kind == JSONKind.Null)
            return new Failure(code, reply["error_message"].GetStringOrDefault(""));
        return response;
    }
}
