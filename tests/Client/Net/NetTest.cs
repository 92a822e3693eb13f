using System.Net;
using System.Runtime.CompilerServices;

namespace Crownmere.Tests;

/// <summary>
/// The network with a server that answers as the test says and with lines that the test opens and cuts. Time passes only in
/// <see cref="ScreenTest.Step"/>.
/// </summary>
public abstract class NetTest : ScreenTest
{
    protected NetTest()
    {
        GlobalManager.userInfo = JsonTree.Create("userID", "device-1", "login_platform_id", "mobile");
        ResourceManager.clientConfig = JsonTree.Create("channel", "test");
        UseServers(["http://one/"], ["ws://one/"]);

        NetLinks.CurrentState = () => State;
        NetLinks.GotoState = name => Told.Add("goto " + name);
        NetLinks.LeaveBattle = () => Told.Add("leave battle");
        NetLinks.ServerRefused = (code, _) => Told.Add("refused " + code);
        NetLinks.ShowNotice = (key, closed) => { Told.Add("notice " + key); CloseNotice = closed; };
        NetLinks.ShowBox = (text, closed) => { Told.Add("box " + text); CloseNotice = closed; };
        NetLinks.ShowMessage = text => Told.Add("message " + text);
        NetLinks.ShowLoading = wanted => IsLoading = wanted;

        ThreadManager.Initialize();
        GlobalManager.eventService = GlobalManager.root.AddComponent<EventController>();
        GlobalManager.root.AddComponent<NetworkCheckMgr>();
        GlobalManager.http = GlobalManager.root.AddComponent<HttpController>();
        GlobalManager.http.Client = new(Server);
        Bridge = GlobalManager.requestMgr = GlobalManager.root.AddComponent<ZemBridge>();
        Step();
    }

    protected ScriptedServer Server { get; } = new();

    protected ZemBridge Bridge { get; }

    protected string State { get; set; } = "City";

    /// <summary>What the player was told and where the game went.</summary>
    protected List<string> Told { get; } = [];

    protected bool IsLoading { get; private set; }

    protected Action CloseNotice { get; private set; } = () => { };

    protected static void UseServers(List<string> http, List<string> sockets)
    {
        ResourceManager.serverConfig = JsonTree.Create("server_url", http, "socket_server_url", sockets, "login_platform", "mobile");
        ResourceManager.InitServerUrl();
    }

    /// <summary>Lets frames pass until something has happened, for what runs beside the game.</summary>
    /// <param name="happened">Whether it has.</param>
    /// <param name="frame">How long each frame is; with 0 the game's clocks stand still meanwhile.</param>
    /// <param name="what">What is awaited.</param>
    protected void StepUntil(Func<bool> happened, float frame = Frame, [CallerArgumentExpression(nameof(happened))] string what = "") =>
        Patience.Until(happened, () => World.Step(frame), what, () => string.Join('\n', Errors.Concat(Told)));

    protected sealed record Sent(string Url, string Body)
    {
        public string Action => Field("method", new Uri(Url).Query);

        public string Field(string name) => Field(name, "?" + Body);

        public static string Field(string name, string fields) => fields[1..].Split('&').Select(field => field.Split('='))
            .Where(field => field[0] == name).Select(field => WebUtility.UrlDecode(field[1])).FirstOrDefault("");
    }

    /// <summary>Answers each request with the next reply, and with a plain "ok" when there is none.</summary>
    protected sealed class ScriptedServer : HttpMessageHandler
    {
        public const string Ok = """{"msg":"ok"}""";

        public List<Sent> Requests { get; } = [];

        public Queue<Func<HttpResponseMessage>> Replies { get; } = [];

        public IEnumerable<string> Actions => Requests.Select(request => request.Action);

        public void Reply(params ReadOnlySpan<string> texts)
        {
            foreach (var text in texts)
                Replies.Enqueue(() => new(HttpStatusCode.OK) { Content = new StringContent(text) });
        }

        public void Fail(int times, HttpStatusCode status = HttpStatusCode.InternalServerError, string? reason = null)
        {
            for (var i = 0; i < times; i++)
                Replies.Enqueue(() => new(status) { ReasonPhrase = reason });
        }

        public void Cut(int times)
        {
            for (var i = 0; i < times; i++)
                Replies.Enqueue(() => throw new HttpRequestException("no way there"));
        }

        protected override async Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken end)
        {
            Requests.Add(new(request.RequestUri!.AbsoluteUri, request.Content is { } content ? await content.ReadAsStringAsync(end) : ""));
            return Replies.TryDequeue(out var reply) ? reply() : new(HttpStatusCode.OK) { Content = new StringContent(Ok) };
        }
    }
}
