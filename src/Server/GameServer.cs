using System.Diagnostics;
using System.Net;
using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Hosting;

namespace Crownmere.Server;

/// <summary>
/// The stand-in game server: answers the game's HTTP actions and its socket on this machine and keeps every player in a folder.
/// It runs inside the game, inside a test with a driven clock, or on its own.
/// </summary>
public sealed partial class GameServer : IAsyncDisposable
{
    /// <summary>So many names that nobody answers are remembered.</summary>
    const int MostUnknown = 100;

    static readonly TimeSpan TickInterval = TimeSpan.FromSeconds(0.5);

    /// <summary>So often the saves are copied, also for players who never end the game.</summary>
    static readonly TimeSpan CopyInterval = TimeSpan.FromHours(1);

    static readonly Passwords s_atOnce = new(isAtOnce: true);

    readonly Lazy<ActionTable> m_actions;
    readonly SortedSet<string> m_unknown = [];

    /// <summary>What those were answered who aren't logged in.</summary>
    readonly AnswerBook m_strangers = new();

    WebApplication? m_host;
    Timer? m_ticker, m_copier;
    int m_serial = 1;
    Task m_ready = Task.CompletedTask;

    public GameServer(ServerOptions options)
    {
        Options = options;
        Clock = new(options.Clock, options.DoubtsLeaps);
#pragma warning disable RS0030 // Here the luck begins.
        Chance = options.Seed is { } seed ? new(seed) : new();
#pragma warning restore RS0030
        Store = new(options.SaveFolder, options.Log);
        m_actions = new(() => new(this));
        m_realms = new(this, "realm");
        Players = new(this);
        Agenda = new(this);
        Console = new(this);
        Standing = new(this);
        Setbacks = new(this);
        Tables = new(options.TableFolder, options.Log);
        Prices = new(Tables, Clock, (player, seconds) => Actions.Group<SpeedUpActions>().CountHaste(player, seconds));
    }

    public ServerOptions Options { get; }

    public ServerClock Clock { get; }

    public Store Store { get; }

    public Players Players { get; }

    public Agenda Agenda { get; }

    /// <summary>Everything that happens by chance. Tests load the dice.</summary>
    public Random Chance { get; set; }

    /// <summary>The actions and messages that clients sent and nobody answers.</summary>
    public IReadOnlyCollection<string> Unknown => m_unknown;

    public Sessions Sessions { get; } = new();

    /// <summary>The hashes of passwords, for the turn that goes on.</summary>
    public Passwords Passwords { get; private set; } = s_atOnce;

    public ActionTable Actions => m_actions.Value;

    public GameTables Tables { get; }

    public Prices Prices { get; }

    public Standing Standing { get; }

    public Setbacks Setbacks { get; }

    public ServerConsole Console { get; }

    /// <summary>What the operator has planned for the next replies.</summary>
    public Mischief Mischief { get; } = new();

    /// <summary>The text shown before the log-in: title, then lines; empty for none.</summary>
    public string Notice { get; set; } = "";

    public int Port { get; private set; }

    public string Url => $"http://127.0.0.1:{Port}/";

    public string SocketUrl => SocketOf(Url);

    /// <summary>What the client's server settings must say to reach this server.</summary>
    public JsonTree ClientSettings
    {
        get
        {
            var settings = SettingsFor(Url);
            settings.Merge(Actions.Group<WebOrders>().Settings(Url));
            return settings;
        }
    }

    /// <summary>What the client's server settings must say to reach a server of this kind that runs elsewhere.</summary>
    public static JsonTree SettingsFor(string url) => JsonTree.Create(
        "server_url", url,
        "socket_server_url", SocketOf(url),
        "down_url", url + "files",
        "server_update_url", url + "update",
        "login_platform", "mobile",
        "pretend_store", true);

    public async Task Start()
    {
        await Listen();
        await m_ready;
    }

    /// <summary>Opens the door, while the saves are still being read. Whoever knocks early waits, unless he only wants files.</summary>
    public async Task Listen()
    {
        m_ready = Task.Run(Open);
        var front = new HttpFront(this);
        var builder = WebApplication.CreateEmptyBuilder(new());
        builder.WebHost.UseKestrelCore().ConfigureKestrel(kestrel => kestrel.Listen(IPAddress.Loopback, Options.Port));
        // A page whose name suddenly points to this machine could else read what it is answered.
        builder.Services.AddHostFiltering(static filter => filter.AllowedHosts = ["127.0.0.1", "localhost"]);
        m_host = builder.Build();
        m_host.UseHostFiltering();
        m_host.UseWebSockets();
        m_host.Run(async context =>
        {
            if (!UpdateFiles.IsOne(context.Request.Path))
                await m_ready;
            await front.Handle(context);
        });
        await m_host.StartAsync();
        Port = new Uri(m_host.Urls.First()).Port;
        m_ticker = new(_ => TickWhenFree(), null, TickInterval, TickInterval);
        m_copier = new(_ => Alone(Store.Copy), null, CopyInterval, CopyInterval);
    }

    public async Task Stop()
    {
        foreach (var timer in new[] { m_ticker, m_copier }.OfType<Timer>())
            await timer.DisposeAsync();
        if (m_host is not null)
        {
            Alone(() =>
            {
                foreach (var player in Players.Present)
                    player.Gate?.Close();
            });
            // Clients that don't hang up by themselves are cut off.
            using var patience = new CancellationTokenSource(TimeSpan.FromSeconds(1));
            await m_host.StopAsync(patience.Token);
            await m_host.DisposeAsync();
            m_host = null;
        }
        Alone(Store.Close);
    }

    public async ValueTask DisposeAsync() => await Stop();

    /// <summary>
    /// Does what is due, and brings whoever plays here up to the present. Then he needn't wait for it when he logs in.
    /// </summary>
    public void Expect() => Try("The welcome", () =>
    {
        if (Players.WithAccount.FirstOrDefault() is { } player)
            Players.Take(player);
        return null;
    });

    /// <summary>
    /// Answers a request of whoever holds the access token in it. A turn that lacks a password's hash is done anew when that is there.
    /// </summary>
    public async Task<string> Reply(string action, JsonTree request)
    {
        action = LogLine.Short(action);
        for (var passwords = new Passwords(); ; await passwords.MakeWanted().ConfigureAwait(false))
            lock (m_lock)
            {
                var session = Sessions.ByToken(request.GetString("access_token"));
                var (answers, name) = session is null ? (m_strangers, AnswerBook.NameOf(request))
                    : (session.Answers, request.GetString("request_id"));
                // Whoever asks again didn't hear the answer. The work is done all the same.
                if (answers.Find(name) is { } earlier)
                    return earlier;
                Passwords = passwords;
                try
                {
                    var (started, serial, bonuses, turn) = (Stopwatch.GetTimestamp(), 0, session?.Player.Bonuses, (Turn?)null);
                    var reply = Try(action, () =>
                    {
                        turn = Turn;
                        turn.Asker = session?.Player;
                        var info = Act(action, session?.Player, request);
                        // What follows from the action at the end of its turn is newer than its answer.
                        serial = NextSerial();
                        return info;
                    });
                    // They are told as news too, which may come later than what has changed them.
                    if (session?.Player.Bonuses is { } now && now != bonuses && reply.GetString("msg") == "ok")
                        reply["update_buff"] = now;
                    if (turn?.News is { } news)
                        (reply["news"], news["serial"]) = (news, NextSerial());
                    (reply["time"], reply["serial"]) = (Clock.Now, serial == 0 ? NextSerial() : serial);
                    Options.Log($"{action}: {reply["msg"]} in {Stopwatch.GetElapsedTime(started).TotalMilliseconds:0.0} ms"
                        + (session is null ? "" : $" for {session.Player.Id}"));
                    var text = reply.ToString();
                    answers.Keep(name, text);
                    return text;
                }
                catch (HashIsMissing)
                {
                    // Others may go on meanwhile.
                }
                finally
                {
                    Passwords = s_atOnce;
                }
            }
    }

    /// <summary>Answers a request for those who can't do anything else meanwhile.</summary>
    public string Answer(string action, JsonTree request) => Reply(action, request).GetAwaiter().GetResult();

    /// <summary>Does something in a turn and says how that went: "msg" is "ok" or why it failed.</summary>
    public JsonTree Try(string what, Func<JsonTree?> work)
    {
        var reply = new JsonTree();
        JsonTree? info = null;
        try
        {
            info = InTurn(work);
            reply["msg"] = "ok";
        }
        catch (Refusal refusal)
        {
            info = refusal.Info;
            reply["msg"] = refusal.Code;
        }
        catch (StoreException loss)
        {
            (reply["msg"], reply["msgPop"]) = (loss.Code, 1);
            if (Options.ShowsFolder)
                info = JsonTree.Create("saves", Path.GetFullPath(Options.SaveFolder));
            Options.Log($"{what} couldn't be saved: {loss.Message}");
        }
        catch (TableException damage)
        {
            // Asking again won't help, so the player is told why, also at the log-in.
            (reply["msg"], reply["msgPop"]) = ("server_tables_damaged", 1);
            Options.Log($"{what} failed: {damage.Message}");
        }
        catch (Exception error) when (error is not HashIsMissing)
        {
            // The player sees a notice and goes on; after a failed status the client would ask again for ever.
            reply["msg"] = "service_notice_2";
            Options.Log($"{what} failed: {error}");
        }
        if (info is not null)
            reply["info"] = info;
        return reply;
    }

    /// <summary>Does what somebody asks for, within a turn.</summary>
    /// <param name="who">None when he is not logged in, which a few actions allow.</param>
    public JsonTree? Act(string action, Player? who, JsonTree request)
    {
        var method = Actions.Action(action);
        if (method is OpenAction open)
            return open(request);
        if (who is null)
            throw Sessions.Refuse(request.GetString("access_token"));
        Players.Take(who);
        // Any request may tell how far the newcomer's guide has led him.
        if (request.OptionalId("guide_id") is { Length: > 0 } part)
            who.State.SetString("client_data.task", part);
        if (method is not PlayerAction known)
            throw Refuse(action);
        var agreement = new Agreement(Tables, who, request);
        who.BeginReply();
        var reply = known(who, request);
        agreement.Check();
        return who.EndReply(reply);
    }

    /// <summary>Takes in a message of a player, within a turn.</summary>
    public void Hear(string name, Player player, JsonTree message)
    {
        var answer = Actions.Message(name) ?? throw Refuse(name);
        var agreement = new Agreement(Tables, Players.Take(player), message);
        answer(player, message);
        agreement.Check();
    }

    void Open()
    {
        // A faulty group shows now and not at its first request. Saves that can't be read are told of at the log-in.
        var actions = Task.Run(() => Actions);
        try
        {
            Alone(WakeUp);
        }
        catch (Exception error)
        {
            Options.Log($"The start failed: {error}");
        }
        actions.Wait();
    }

    /// <summary>Numbers what clients are told, since news and answers go different ways and an older one may come later.</summary>
    internal int NextSerial() => ++m_serial;

    static string SocketOf(string url) => "ws" + url["http".Length..];

    Refusal Refuse(string name)
    {
        if (m_unknown.Count < MostUnknown)
            m_unknown.Add(name);
        Options.Log($"Nobody answers {name}.");
        return new(Refusal.BadRequest);
    }
}
