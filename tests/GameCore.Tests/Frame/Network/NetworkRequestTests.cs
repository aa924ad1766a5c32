/*
 * Sends requests of several kinds over real HTTP and checks both what arrives at the server and
 * what the caller is told. A test sets up how SmallServer shall behave, then passes a request to
 * Send, which awaits the reply through the headless host and flattens it to one string with Told.
 * The server's Question, ContentType and Body describe the last request, so they have to be read
 * before another one is sent. The test of repeated tries uses a TestServer and a host of its own
 * instead.
 */
using Tarrowind.Common.Defaults;
using Tarrowind.GameCore.Networking;

namespace Tarrowind.GameCore.Tests.Frame.Network;

public sealed class NetworkRequestTests : IDisposable
{
    private const string Good = """{"error_code":0,"response":{"id":7}}""";

    private readonly HeadlessHost host = new(new Library("", DeviceScreen.SmallestStep));
    private readonly SmallServer server = new() { Answer = Good };
    private readonly SceneObject sender;

    /// <summary>
    /// Requests are sent on behalf of a scene object, so one has to be on the stage before any test
    /// runs.
    /// </summary>
    public NetworkRequestTests() => sender = host.Show(new SceneObject());

    [Fact]
    public void A_form_carries_texts_numbers_arrays_and_objects()
    {
        var request = new NetworkApiRequest(server.Url + "player/create");
        request.AddRequestValue("nick", "first");
        request.AddRequestValue("ids", JSONNode.Array("a", 2, true));
        request.AddRequestValue("data", JSONNode.Parse("""{"nick":"\"Ann\" & Bob"}"""));
        // A JSON null is left out of the form altogether, unlike a null string, which makes the
        // whole request fail.
        request.AddRequestValue("missing", JSONNode.Null());
        // Adding a key again replaces its value: "first" must not appear in the body.
        request.AddRequestValue("nick", "ä+b");

        Assert.Equal("""{"id":7}""", Send(request));
        Assert.Equal(("POST /player/create", "application/x-www-form-urlencoded"), (server.Question, server.ContentType));
        // Form encoding writes a space as a plus, and UnescapeDataString does not undo that, so it
        // is done first. The plus inside "ä+b" survives because it travels as %2B.
        Assert.Equal(
            """nick=ä+b&ids[0]=a&ids[1]=2&ids[2]=True&data={"nick":"\"Ann\" & Bob"}""",
            Uri.UnescapeDataString(server.Body.Replace('+', ' ')));
    }

    [Fact]
    public void Files_follow_the_other_parameters()
    {
        var request = new NetworkApiRequest(server.Url);
        request.AddRequestValue("state_file", "zipped"u8.ToArray(), "my save", "archive/zip");
        request.AddRequestValue("state_meta[name]", "my save");
        Send(request);

        // The boundary stands in quotes in the content type. Splitting the body by it leaves only
        // the leading dashes in parts[0], so parts[1] is the first field: the text, although the
        // file was added before it.
        var parts = server.Body.Split(server.ContentType!.Split('"')[1]);
        Assert.Contains("application/json\r\nContent-Disposition: form-data; name=\"state_meta[name]\"", parts[1]);
        Assert.Contains("\r\n\r\nmy save\r\n", parts[1]);
        Assert.Contains("archive/zip\r\nContent-Disposition: form-data; name=\"state_file\"; filename=\"my save\"\r\n", parts[2]);
        Assert.Contains("\r\n\r\nzipped\r\n", parts[2]);
    }

    /// <summary>
    /// The columns are the server's answer, then the outcome for a POST and for a GET, which
    /// differ. Without a response field a POST fails with code 0 and no message, while a GET
    /// succeeds with a JSON null. With both message fields present, a POST tells error_msg and a
    /// GET error_message. JSON that is cut short counts as null for both.
    /// </summary>
    [Theory]
    [InlineData(Good, """{"id":7}""", """{"id":7}""")]
    [InlineData("""{"error_code":0}""", "0: none", "null")]
    [InlineData("""{"error_code":0,"response":null}""", "0: none", "0: ")]
    [InlineData("""{"error_code":5,"error_msg":"one","error_message":"two","response":1}""", "5: one", "5: two")]
    [InlineData("""{"error_code":5,"error_message":"two"}""", "5: two", "5: two")]
    [InlineData("null", "-1: responseData is null", "-1: responseData is null")]
    [InlineData("""{"error_code":""", "-1: responseData is null", "-1: responseData is null")]
    [InlineData("", "0: none", "-1: responseData is null")]
    public void Answers_come_in_an_envelope(string answer, string toPost, string toGet)
    {
        server.Answer = answer;

        Assert.Equal(toPost, Send(new NetworkApiRequest(server.Url)));
        Assert.Equal(toGet, Send(new NetworkGetRequest(server.Url)));
    }

    [Fact]
    public void An_address_carries_whatever_players_write()
    {
        var request = new NetworkGetRequest(server.Url + "time");
        request.AddRequestValue("nick", "Tom & Jerry=?");
        // In an address a null text becomes an empty value and the request is still sent.
        request.AddRequestValue("none", (string?)null);

        Assert.Equal("""{"id":7}""", Send(request));
        Assert.Equal("GET /time?nick=Tom%20%26%20Jerry%3D%3F&none=", server.Question);
    }

    [Fact]
    public void A_text_that_is_missing_is_told_at_once_and_no_value_reaches_the_log()
    {
        var report = "";
        // The reporter is static, so reports that lack this server's address, with its own port,
        // are ignored. It is reset as soon as the request has been sent.
        Logger.CrashReporter = error => report = error.Message.Contains(server.Url) ? error.Message : report;
        var request = new NetworkApiRequest(server.Url);
        request.AddRequestValue("key", "secret");
        request.AddRequestValue("nick", (string?)null);

        var reply = request.Send(sender);
        Logger.CrashReporter = null;

        // The reply is complete before the host is awaited, so the missing text was noticed
        // without waiting for an answer.
        Assert.True(reply.IsCompleted);
        Assert.Equal("-1: request is null", Told(host.Await(reply)));
        Assert.Contains("item.Key: nick", report);
        Assert.DoesNotContain("secret", report);
    }

    [Fact]
    public void Whatever_goes_wrong_on_the_way_is_told()
    {
        server.Status = 500;
        Assert.StartsWith("500: ", Send(new NetworkApiRequest(server.Url)));

        // The server reads the request but never answers, so only RequestTimeout can end the wait.
        server.IsSilent = true;
        Assert.Equal("0: Request timeout", Send(new NetworkApiRequest(server.Url) { RequestTimeout = 1 }));

        Assert.StartsWith("0: ", Send(new NetworkGetRequest("nowhere")));
        // With the listener closed, the last request finds nobody at the address. Dispose runs
        // once more after the test, which HttpListener.Close tolerates.
        server.Dispose();
        Assert.StartsWith("0: ", Send(new NetworkApiRequest(server.Url)));
    }

    /// <summary>
    /// An exception from Prepare or from Receive must not escape to the caller. It becomes a failed
    /// reply with code 0 and the exception's message.
    /// </summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_request_that_throws_ends_in_a_reply(bool throwsAtOnce) =>
        Assert.Equal("0: Broken", Send(new BrokenRequest(server.Url, throwsAtOnce)));

    [Fact]
    public void A_file_is_there_completely_or_not_at_all()
    {
        server.Answer = "all of it";
        var path = Send(new NetworkFileRequest("test_{0}.tmp", server.Url));
        Assert.Equal(("all of it", "test_1.tmp"), (File.ReadAllText(path), Path.GetFileName(path)));

        // The server now announces 19 bytes, sends 9 and breaks off. Afterwards not even the file
        // of the first, complete download may be left at its path.
        server.Missing = 10;
        Assert.Equal(
            $"-1: Something went wrong with file-request: {server.Url}",
            Send(new NetworkFileRequest("test_{0}.tmp", server.Url)));
        Assert.False(File.Exists(path));
    }

    [Theory]
    [InlineData("form")]
    [InlineData("address")]
    [InlineData("bytes")]
    [InlineData("file")]
    public void An_answer_without_end_fills_neither_memory_nor_disk(string kind)
    {
        server.IsEndless = true;

        var reply = kind switch
        {
            "form" => Send(new NetworkApiRequest(server.Url)),
            "address" => Send(new NetworkGetRequest(server.Url)),
            "bytes" => Send(new NetworkBytesRequest(server.Url)),
            _ => Send(new NetworkFileRequest("endless_{0}.tmp", server.Url)),
        };

        Assert.Matches("^(0|-1): ", reply);
        // The limit is 32 MiB. The server counts in steps of 1 MiB after each finished write, so
        // the lower bound proves that the client did read part of the flood before giving up.
        Assert.InRange(server.TakenBytes, 1, 32 << 20);
        Assert.False(File.Exists(Path.Combine(DefaultPaths.TemporaryDirectory, "endless_1.tmp")));
    }

    [Theory]
    [InlineData("silent")]
    [InlineData("dead")]
    public void A_late_answer_to_the_first_try_is_heard_at_once_whatever_the_others_bring(string others)
    {
        const string Command = "/vorn/firstcheck";
        using var server = new TestServer();
        var game = server.NewHost();
        var release = new TaskCompletionSource();
        // The first try reaches the server and its reply is held until the test releases it.
        server.Faults.Set(Command, Fault.HoldReply(release.Task));
        var reply = new NetworkApiRequest(server.Address + Command[1..], JSONNode.Of(("vorn_version", "1.0")))
        {
            IsRepeatable = true,
        }.Send(game.Show(new SceneObject()));
        // The first try must have arrived before the fault is exchanged, or it would meet the
        // fault meant for the later ones.
        game.Run(0.1f);
        server.Faults.Set(Command, TestServer.FaultOf(others));

        game.Run(8);
        // Neither silence nor failure of the later tries may settle the reply while the first is
        // still open.
        Assert.False(reply.IsCompleted);
        release.SetResult();
        game.Run(0.1f);

        Assert.True(reply.IsCompleted);
        Assert.True(game.Await(reply).Succeeded);
        // One held try and two repeated ones.
        Assert.Equal(3, server.Requests.To(Command).Count);
    }

    public void Dispose() => server.Dispose();

    private string Send<T>(NetworkRequest<T> request) => Told(host.Await(request.Send(sender)));

    /// <summary>
    /// A failure without a message shows as "none", which keeps it apart from an empty message: "0:
    /// none" against "0: ".
    /// </summary>
    private static string Told<T>(Reply<T> reply) =>
        reply.Succeeded ? $"{reply.Value}" : $"{reply.Code}: {reply.Message ?? "none"}";

    /// <summary>
    /// Throws from Prepare if asked to, otherwise only once an answer has arrived and Receive is
    /// called.
    /// </summary>
    private sealed class BrokenRequest(string url, bool throwsAtOnce) : NetworkGetRequest(url)
    {
        private static InvalidOperationException Broken => new("Broken");

        public override void Prepare()
        {
            if (throwsAtOnce)
                throw Broken;
            base.Prepare();
        }

        protected override Reply<JSONNode> Receive(string content) => throw Broken;
    }
}
