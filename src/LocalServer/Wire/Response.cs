namespace Tarrowind.LocalServer.Wire;

internal sealed record Response(byte[] Body, string ContentType, int Status = 200)
{
    public static Response ServerError { get; } = Text("Internal server error", 500);

    /// <summary>
    /// A success in the JSON envelope. Clients treat a missing "response" as a failure, so there is always one.
    /// </summary>
    public static Response Success(JsonObject response) => Json(new() { ["error_code"] = 0, ["response"] = response });

    /// <summary>
    /// An error in the JSON envelope. Sent with status 200, since clients don't read the body of other responses. After a GET,
    /// they expect the text in "error_message".
    /// </summary>
    public static Response Failure(int code, string message) =>
        Json(new() { ["error_code"] = code, ["error_msg"] = message, ["error_message"] = message });

    public static Response Json(JsonObject json) => new(Encoding.UTF8.GetBytes(json.ToJsonString()), "application/json");

    public static Response Text(string text, int status) =>
        new(Encoding.UTF8.GetBytes(text), "text/plain; charset=utf-8", status);

    public static Response Html(string page) => new(Encoding.UTF8.GetBytes(page), "text/html; charset=utf-8");
}
