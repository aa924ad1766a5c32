namespace Tarrowind.GameCore.Networking;

/// <summary>
/// Asks with its parameters in the address. Of the envelope around the answer only the error code is required: the reply is a
/// node without a value when there is nothing in it.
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
        var (code, response) = (reply["error_code"].AsLong(), reply["response"]);
        if (!reply.IsObject)
            return new Failure(-1, "responseData is null");
        if (code != 0 || response.Kind == JSONKind.Null)
            return new Failure(code, reply["error_message"].GetStringOrDefault(""));
        return response;
    }
}
