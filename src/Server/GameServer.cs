using System.Diagnostics;
using System.Net;
using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Hosting;

namespace Crownmere.Server;

/// <summary>
/// The stand-in game server: answers the game's HTTP actions and its socket on this machine and keeps every player in a folder.
/// It runs inside the game, inside a test with a driven clock, or on its own.
/// </summary>
public sealed class GameServer : IAsyncDisposable
{
    static readonly TimeSpan TickInterval = TimeSpan.FromSeconds(0.5);

    readonly Lock m_turn = new();
    readonly Lock m_saving = new();
    readonly SaveFolder m_folder;
    readonly Lazy<ActionTable> m_actions;
    readonly Standing m_standing;
    WebApplication? m_host;
    Timer? m_ticker;

    public GameServer(ServerOptions options)
    {
        Options = options;
        m_folder = new(options.SaveFolder, options.Log);
        m_actions = new(() => new(this));
        Players = new(this, m_folder);
        Console = new(this);
        m_standing = new(this);
        Tables = new(options.TableFolder, options.Log);
        Prices = new(Tables, Clock);
        Tasks = new(this);
    }

    public ServerOptions Options { get; }

    public ServerClock Clock => Options.Clock;

    public PlayerStore Players { get; }

    public Sessions Sessions { get; } = new();

    public ActionTable Actions => m_actions.Value;

    public GameTables Tables { get; }

    public Prices Prices { get; }

    public TaskBook Tasks { get; }

    public ServerConsole Console { get; }

    /// <summary>What the operator has planned for the next replies.</summary>
    public Mischief Mischief { get; } = new();

    /// <summary>The text shown before the log-in: title, then lines; empty for none.</summary>
    public string Notice { get; set; } = "";

    public int Port { get; private set; }

    public string Url => $"http://127.0.0.1:{Port}/";

    public string SocketUrl => SocketOf(Url);

    /// <summary>What the client's server settings must say to reach this server.</summary>
    public JsonTree ClientSettings => SettingsFor(Url);

    /// <summary>The same for a server of this kind that runs elsewhere.</summary>
    public static JsonTree SettingsFor(string url) => JsonTree.Create(
        "server_url", url,
        "socket_server_url", SocketOf(url),
        "down_url", url + "files",
        "server_update_url", url + "update",
        "login_platform", "mobile");

    public async Task Start()
    {
        // A faulty group shows now and not at its first request.
        _ = Actions;
        var builder = WebApplication.CreateEmptyBuilder(new());
        builder.WebHost.UseKestrelCore().ConfigureKestrel(kestrel => kestrel.Listen(IPAddress.Loopback, Options.Port));
        m_host = builder.Build();
        m_host.UseWebSockets();
        m_host.Run(new HttpFront(this).Handle);
        await m_host.StartAsync();
        Port = new Uri(m_host.Urls.First()).Port;
        m_ticker = new(_ => TickSafely(), null, TickInterval, TickInterval);
    }

    public async Task Stop()
    {
        if (m_host is null)
            return;
        if (m_ticker is not null)
            await m_ticker.DisposeAsync();
        InTurn(() =>
        {
            foreach (var player in Players.All)
                player.Gate?.Close();
        });
        // Clients that don't hang up by themselves are cut off.
        using var patience = new CancellationTokenSource(TimeSpan.FromSeconds(1));
        await m_host.StopAsync(patience.Token);
        await m_host.DisposeAsync();
        m_host = null;
        Save();
    }

    public async ValueTask DisposeAsync() => await Stop();

    /// <summary>Runs one piece of work at a time: players, marches and alliances touch each other, so nothing runs beside anything else.</summary>
    public T InTurn<T>(Func<T> work)
    {
        lock (m_turn)
            return Clock.StandStill(work);
    }

    public void InTurn(Action work) => InTurn(() =>
    {
        work();
        return true;
    });

    /// <summary>Runs an action and gives the reply's text.</summary>
    /// <param name="who">The player who asks; none when he is not logged in, which a few actions allow.</param>
    public string Answer(string action, Player? who, JsonTree request)
    {
        // Whoever asks again didn't hear the answer. The work is done all the same.
        if (who?.Answers.Find(request.GetString("request_id")) is { } earlier)
            return earlier;
        var started = Stopwatch.GetTimestamp();
        var reply = new JsonTree();
        JsonTree? info = null;
        try
        {
            info = Run(action, who, request);
            reply["msg"] = "ok";
        }
        catch (Refusal refusal)
        {
            info = refusal.Info;
            reply["msg"] = refusal.Code;
        }
        catch (TableException damage)
        {
            // Asking again won't help, so the player is told why, also at the log-in.
            (reply["msg"], reply["msgPop"]) = ("server_tables_damaged", 1);
            Options.Log($"{action} failed: {damage.Message}");
        }
        catch (Exception error)
        {
            // The player sees a notice and goes on; after a failed status the client would ask again for ever.
            reply["msg"] = "service_notice_2";
            Options.Log($"{action} failed: {error}");
        }
        reply["time"] = Clock.Now;
        if (info is not null)
            reply["info"] = info;
        Options.Log($"{action}: {reply["msg"]} in {Stopwatch.GetElapsedTime(started).TotalMilliseconds:0.0} ms");
        var text = reply.ToString();
        who?.Answers.Keep(request.GetString("request_id"), text);
        return text;
    }

    /// <summary>Ends what is due, tells the players who are here, and saves.</summary>
    public void Tick()
    {
        try
        {
            InTurn(() =>
            {
                foreach (var player in Players.Present)
                    Settle(player);
            });
        }
        finally
        {
            Save();
        }
    }

    /// <summary>Brings a player up to the present moment.</summary>
    public void Settle(Player player)
    {
        foreach (var group in Actions.Groups)
            group.Settle(player);
        m_standing.Renew(player);
    }

    void TickSafely()
    {
        try
        {
            Tick();
        }
        catch (Exception error)
        {
            // On a timer's thread it would end the whole game.
            Options.Log($"A tick failed: {error}");
        }
    }

    static string SocketOf(string url) => "ws" + url["http".Length..];

    JsonTree? Run(string action, Player? who, JsonTree request)
    {
        var method = Actions.Action(action);
        if (method is OpenAction open)
            return open(request);
        if (who is null)
            throw new Refusal(Refusal.NotLoggedIn);
        Settle(who);
        who.Touched = true;
        // Any request may tell how far the newcomer's guide has led him.
        if (request.GetString("guide_id") is { Length: > 0 } part)
            who.State.SetString("client_data.task", part);
        // An unknown action is answered without "info", since an empty one could overwrite good data.
        var info = (method as PlayerAction)?.Invoke(who, request);
        m_standing.Renew(who);
        return info;
    }

    void Save()
    {
        lock (m_saving)
            foreach (var (player, text) in InTurn(Players.TakeChanges))
                try
                {
                    m_folder.Write(player.Id, text);
                }
                catch (Exception error) when (error is IOException or UnauthorizedAccessException)
                {
                    player.Touched = true;
                    Options.Log($"{player.Id} could not be saved: {error.Message}");
                }
    }
}
