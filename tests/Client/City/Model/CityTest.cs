using System.Net;
using Crownmere.Server;

namespace Crownmere.Tests;

/// <summary>
/// A logged-in player with all his controllers, and the stand-in server beside him. Requests go straight into the server, and
/// both share the clock that the test moves.
/// </summary>
public abstract class CityTest : ScreenTest
{
    /// <summary>Screens that the model opens and that have no layout.</summary>
    static readonly string[] s_screens = ["LordLevelUpUI", "CompensationUI"];

    readonly ZemBridge m_bridge;

    protected CityTest()
    {
        foreach (var name in s_screens.Where(name => !Layouts.Has(name)))
            Layouts.Add(name, $"""<screen name="{name}" class="BareScreen"/>""");
        Layouts.AddAssembly(typeof(BareScreen).Assembly);
        GlobalManager.eventService = GlobalManager.root.AddComponent<EventController>();
        GlobalManager.root.AddComponent<TimerMgr>();
        GlobalManager.root.AddComponent<UIObjectPool>();
        GlobalManager.http = GlobalManager.root.AddComponent<HttpController>();
        m_bridge = GlobalManager.requestMgr = GlobalManager.root.AddComponent<ZemBridge>();
        NetLinks.ServerRefused = (code, _) => Refused.Add(code);
        (CityLinks.MoveTo, CityLinks.CloseUp) = ((_, arrived) => arrived?.Invoke(), (_, _, ready) => ready());
        Screens.eventService.SetEventListener("ui_show.AutoHiddenMessageUI", m_bridge, e => Messages.Add(e.ps.GetString("msg")));

        var folder = Path.Combine(Path.GetTempPath(), "crownmere-" + Guid.NewGuid().ToString("N"));
        Server = new(new() { SaveFolder = folder, Clock = new(() => new DateTimeOffset(Clock.UtcNow).ToUnixTimeSeconds()), Log = Log.Add });
        GlobalManager.http.Client = new(new Line(Server));
        ResourceManager.serverConfig = JsonTree.Create("server_url", "http://server/");
        ResourceManager.InitServerUrl();
        LogIn();
    }

    protected GameServer Server { get; }

    protected List<string> Log { get; } = [];

    /// <summary>What the player was told, and what the server refused.</summary>
    protected List<string> Messages { get; } = [];

    protected List<string> Refused { get; } = [];

    protected static GameObject Actor => GlobalManager.main_actor;

    protected static new PropController Player => Actor.GetPropController();

    protected static ZemCityController City => Actor.GetZemCityController();

    protected static int Now => TimeMgr.instance.GetTimeStamp();

    /// <summary>The player's data as the server has them.</summary>
    protected JsonTree Truth => Server.Players.All.Single().State;

    public override void Dispose()
    {
        ResourceManager.serverConfig = new();
        base.Dispose();
    }

    /// <summary>Enters the game, again or for the first time: the player's object is made anew from what the server knows.</summary>
    protected void LogIn()
    {
        var entry = Ask("IndexAction.index", null, JsonTree.Create("uid_type", "GU", "uid", "device-1"));
        m_bridge.access_token = entry.GetString("access_token");
        ResourceManager.SetServerUrl(JsonTree.Create("http_server_url", new List<string> { "http://server/" }, "is_new_map", 1));
        var player = Server.Players.All.Single();
        var data = Ask("IndexAction.run", player, new());
        data.Merge(Ask("ZovozirAction.run", player, new()));

        Actor.DestroyNow();
        var actor = new GameObject("main_actor");
        actor.AddComponent<EventController>();
        actor.AddComponent<PropController>().SetJson(data);
        foreach (var controller in (Type[])
            [
                typeof(ZemPropController), typeof(ZemMsgDispatch), typeof(ItemController), typeof(ZemItemController), typeof(MainActorController),
                typeof(FeatureController), typeof(ZemCityController), typeof(ZemHospitalController), typeof(GuideController),
                typeof(CompensationController), typeof(ZemUnionController), typeof(ZemBuffController), typeof(VIPController),
                typeof(BuildingController), typeof(SoldierController), typeof(MushroomController), typeof(MainlineController), typeof(TaskController),
                typeof(ZemActivityController), typeof(ChatController), typeof(ZemEmailController), typeof(WorldController), typeof(WatchTowerController), typeof(ZemShopController),
            ])
            actor.AddComponent(controller);
        GlobalManager.main_actor = actor;
        Step();
    }

    /// <summary>Lets the game talk with the server until all is said, and gives what the last callback was told.</summary>
    protected JsonTree? Do(Action<UIEventCallback> ask)
    {
        JsonTree? answer = null;
        ask(info => answer = info);
        var patience = System.Diagnostics.Stopwatch.StartNew();
        for (var quiet = 0; quiet < 4; quiet = m_bridge.curReq is null ? quiet + 1 : 0)
        {
            Assert.True(patience.Elapsed.TotalSeconds < 20, "The server doesn't answer.");
            Step();
            Thread.Yield();
        }
        return answer;
    }

    /// <summary>Lets time pass for the game and the server, and what was waiting for it happen.</summary>
    protected void Wait(int seconds)
    {
        Clock.UtcNow = Clock.UtcNow.AddSeconds(seconds);
        Step(1);
        Do(_ => { });
    }

    /// <summary>Changes the player's data on the server and enters again.</summary>
    protected void Given(Action<JsonTree> change)
    {
        change(Truth);
        LogIn();
    }

    protected static JsonTree Row(string kind, int level) => ZemCityController.GetBuildingCfg(kind, level)!;

    JsonTree Ask(string action, Player? player, JsonTree request)
    {
        var reply = JsonTree.Parse(Server.Answer(action, player, request))!;
        Assert.True(reply.GetString("msg") == "ok", $"{reply}\n{string.Join('\n', Log)}");
        return reply.GetSubJsonTree("info")!;
    }

    /// <summary>Hands requests to the server without a network.</summary>
    sealed class Line(GameServer server) : HttpMessageHandler
    {
        protected override async Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken end)
        {
            var fields = new JsonTree();
            if (request.Content is MultipartFormDataContent parts)
                foreach (var part in parts)
                    fields[part.Headers.ContentDisposition!.Name!.Trim('"')] = await part.ReadAsStringAsync(end);
            else
                foreach (var field in (await request.Content!.ReadAsStringAsync(end)).Split('&').Select(field => field.Split('=')))
                    fields[WebUtility.UrlDecode(field[0])] = WebUtility.UrlDecode(field[1]);
            var action = request.RequestUri!.Query.Split("method=")[1];
            return new() { Content = new StringContent(server.Answer(action, server.Sessions.ByToken(fields.GetString("access_token")), fields)) };
        }
    }
}

public sealed class BareScreen : XUI;
