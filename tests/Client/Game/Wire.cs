using System.Net;
using System.Web;
using Microsoft.AspNetCore.Http;
using Crownmere.Server;
using Crownmere.Tests.Server;

namespace Crownmere.Tests;

/// <summary>
/// Joins the game and a server in one program, for requests and for the socket. All goes at once and in the same order each time:
/// nothing waits for a network or for another thread. Before the first requests and messages of each kind a copy is tried and put back,
/// the later ones with some damage. In half of the journeys the server's answers come first, in the others what it tells by itself. With
/// <c>LATE=answers</c> or <c>LATE=news</c> it is the same in all of them.
/// </summary>
public sealed class Wire : Component
{
    /// <summary>So often an action or message is tried out in each game. Journeys ask some hundreds of times for the same.</summary>
    const int MostTried = 5;

    /// <summary>What comes with every request.</summary>
    static readonly string[] s_envelope = ["method", "access_token", "request_id", "guide_id"];

    const string NoWay = "no way there";

    /// <summary>So many frames later comes what is late: as few as let the others overtake it.</summary>
    const int Delayed = 5;

    readonly Dictionary<string, int> m_tried = [], m_lost = [];
    readonly List<Line> m_lines = [];
    readonly PriorityQueue<Action, (int Frame, int Order)> m_underway = new();
    Random m_chance = null!;
    int m_sent;

    /// <summary>So many frames what the server tells by itself takes, for tests that want a slow line.</summary>
    public int NewsLag { get; set; }

    /// <summary>The same for what it answers.</summary>
    public int AnswerLag { get; set; }

    /// <summary>So often the answer to each request is lost before one arrives.</summary>
    public int Losses { get; set; }

    /// <summary>No word gets through in either direction. What the server tells meanwhile goes to lines that are dead already.</summary>
    public bool IsCut
    {
        get;
        set
        {
            field = value;
            if (value)
                m_lines.ForEach(static line => line.Break());
        }
    }

    /// <summary>See <see cref="GameTest.Refusing"/>.</summary>
    public Func<string, string>? Refuse { get; set; }

    public GameServer Server { get; set; } = null!;

    /// <summary>What the game last asked for under each name of an action or message, as it went over the wire.</summary>
    public Dictionary<string, JsonTree> Asked { get; } = [];

    /// <summary>The frame in which something went over the wire last.</summary>
    public int LastFrame { get; private set; }

    /// <summary>Nothing is on its way.</summary>
    public bool IsIdle => m_underway.Count == 0;

    /// <summary>Lays a wire in place of the network.</summary>
    public static Wire Lay(GameServer server)
    {
        var wire = new GameObject(nameof(Wire)) { Persistent = true }.AddComponent<Wire>();
        wire.Server = server;
        wire.m_chance = new(server.Options.Seed!.Value);
        GlobalManager.http.Client = new(new Requests(wire));
        GameSocket.Open = (url, listener) =>
        {
            var line = new Line(wire, GateAt(wire.Server, url), listener);
            wire.m_lines.Add(line);
            return line;
        };
        return wire;
    }

    /// <summary>Lets the answers be late or not, as the journey's luck has it, or one of the two, if the run wants that.</summary>
    public void BeLate() => (NewsLag, AnswerLag) = Environment.GetEnvironmentVariable("LATE") switch
    {
        "news" => (Delayed, 0),
        "answers" => (0, Delayed),
        _ => (0, int.IsEvenInteger(Server.Options.Seed!.Value) ? Delayed : 0),
    };

    /// <summary>Does something at the server of which the game doesn't hear what it has changed.</summary>
    public void Conceal(Action deed)
    {
        m_lines.ForEach(static line => line.Take());
        deed();
        m_lines.ForEach(static line => line.Take(isNews: static frame => frame.MsgNo != ZemMsgNo.ACK_NOTICE_KV));
    }

    /// <summary>Comes to the server's gate at an address, with the key in it.</summary>
    public static Gate GateAt(GameServer server, string url) =>
        new(server, HttpUtility.ParseQueryString(new Uri(url).Query)[Session.KeyField] ?? "");

    protected override void Update()
    {
        foreach (var line in m_lines.ToArray())
            line.Deliver();
        while (m_underway.TryPeek(out _, out var due) && due.Frame <= Time.Frame)
            m_underway.Dequeue()();
        if (LastFrame == Time.Frame)
            ZemMsgDispatch.Reading.Wait();
    }

    void Note() => LastFrame = Time.Frame;

    /// <summary>Lets whoever waits go on at once and here, not on another thread.</summary>
    void Arrive(TaskCompletionSource answer)
    {
        Note();
        var context = SynchronizationContext.Current;
        SynchronizationContext.SetSynchronizationContext(null);
        answer.SetResult();
        SynchronizationContext.SetSynchronizationContext(context);
    }

    Task Delay()
    {
        if (AnswerLag == 0)
            return Task.CompletedTask;
        // News that the server told before doesn't come after the answer.
        m_lines.ForEach(static line => line.Take());
        var arrival = new TaskCompletionSource();
        Send(AnswerLag, () => Arrive(arrival));
        return arrival.Task;
    }

    void Send(int lag, Action arrive) => m_underway.Enqueue(arrive, (Time.Frame + lag, m_sent++));

    /// <summary>
    /// Asks for what the game is about to ask for, at first the same and later with rubbish in one field, which gets further than any
    /// guess. Whatever that does is put back, so that the test sees what outlives it; an exception that is no refusal goes into the
    /// server's log, where every test finds it.
    /// </summary>
    void TryOut(string action, JsonTree request, Player? player, Action<Player, JsonTree> act)
    {
        var fields = request.GetKeys().Except(s_envelope).ToList();
        if (player is null || (m_tried[action] = m_tried.GetValueOrDefault(action) + 1) > MostTried)
            return;
        var damaged = request.Clone();
        if (m_tried[action] > 1 && fields.Count > 0)
            damaged[fields[m_chance.Next(fields.Count)]] = RubbishTests.s_rubbish[m_chance.Next(RubbishTests.s_rubbish.Length)];
        // A text in place of a list is reported and read as an empty one, which is all that the server has to do about it.
        var report = JsonTree.Report;
        JsonTree.Report = null;
        try
        {
            Server.InTurn(() =>
            {
                act(Server.Players.Take(player), damaged);
                throw new Refusal("only tried");
            });
        }
        catch (Exception error)
        {
            if (error is not Refusal)
                Server.Options.Log($"{action} failed: {error}, asked with {damaged}");
        }
        finally
        {
            JsonTree.Report = report;
        }
    }

    /// <summary>Answers as the server's own door would: whatever a request carries arrives as text.</summary>
    sealed class Requests(Wire wire) : HttpMessageHandler
    {
        /// <summary>Pages and files come through the server's real door.</summary>
        async Task<HttpResponseMessage> Knock(Uri address)
        {
            using var page = new MemoryStream();
            var visit = new DefaultHttpContext
            {
                Request = { Method = "GET", Path = address.AbsolutePath, QueryString = new(address.Query) }, Response = { Body = page },
            };
            await new HttpFront(wire.Server).Handle(visit);
            var reply =
                new HttpResponseMessage((HttpStatusCode)visit.Response.StatusCode) { Content = new ByteArrayContent(page.ToArray()) };
            if (visit.Response.Headers.Location.ToString() is { Length: > 0 } elsewhere)
                reply.Headers.Location = new(elsewhere, UriKind.Relative);
            return reply;
        }

        protected override async Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken end)
        {
            wire.Note();
            if (wire.IsCut)
                throw new HttpRequestException(NoWay);
            if (request.Method == HttpMethod.Get)
                return await Knock(request.RequestUri!);
            var fields = new JsonTree();
            Read(request.RequestUri!.Query.TrimStart('?'));
            if (request.Content is MultipartFormDataContent parts)
                foreach (var part in parts)
                    fields[part.Headers.ContentDisposition!.Name!.Trim('"')] = part.Headers.ContentDisposition.FileName is null
                        ? await part.ReadAsStringAsync(end) : Convert.ToBase64String(await part.ReadAsByteArrayAsync(end));
            else if (request.Content is { } form)
                Read(await form.ReadAsStringAsync(end));
            wire.Asked[fields.GetString("method")] = fields;
            if (wire.Server.Actions.Action(fields.GetString("method")) is PlayerAction act)
                wire.TryOut(fields.GetString("method"), fields,
                    wire.Server.Sessions.ByToken(fields.GetString("access_token"))?.Player, (player, request) => act(player, request));
            var answer = wire.Refuse?.Invoke(fields.GetString("method")) is { Length: > 0 } code
                ? wire.Server.Answer("", new()).Replace("err_login", code)
                : wire.Server.Answer(fields.GetString("method"), fields);
            await wire.Delay().ConfigureAwait(false);
            var name = fields.GetString("request_id");
            if (wire.m_lost.GetValueOrDefault(name) is var lost && lost < wire.Losses)
            {
                wire.m_lost[name] = lost + 1;
                throw new HttpRequestException(NoWay);
            }
            return wire.Server.Mischief.Next(out _) switch
            {
                Trouble.Lost => throw new HttpRequestException(NoWay),
                Trouble.Failed => new(HttpStatusCode.InternalServerError),
                var trouble => new() { Content = new StringContent(Mischief.Damage(trouble, answer)) },
            };

            void Read(string pairs)
            {
                foreach (var pair in pairs.Split('&', StringSplitOptions.RemoveEmptyEntries).Select(static pair => pair.Split('=', 2)))
                    fields[WebUtility.UrlDecode(pair[0])] = WebUtility.UrlDecode(pair[1]);
            }
        }
    }

    /// <summary>The player's open socket.</summary>
    sealed class Line(Wire wire, Gate gate, ISocketListener listener) : IGameSocket
    {
        bool m_isOpen, m_isBroken;

        /// <summary>Neither side notices at once.</summary>
        public void Break() => m_isBroken = true;

        public void Send(byte[] message)
        {
            if (m_isBroken)
                return;
            wire.Note();
            if (NetFrame.TryRead(message, out var frame) && !frame.IsProtobuf)
            {
                var (name, said) = (MessageRegistry.NameOf(frame.MsgNo), JsonTree.Parse(frame.Text)!);
                wire.Asked[name] = said;
                if (wire.Server.Actions.Message(name) is { } hear)
                    wire.TryOut(name, said, gate.Player, (player, damaged) => hear(player, damaged));
            }
            gate.Receive(message);
        }

        public void Close()
        {
            if (wire.m_lines.Remove(this) && !m_isBroken)
                gate.End();
        }

        /// <summary>Hands over what has arrived since the last frame.</summary>
        public void Deliver()
        {
            if (m_isBroken || wire.IsCut)
            {
                m_isBroken = true;
                if (!wire.IsCut || !m_isOpen)
                    listener.OnFailed("", new IOException(NoWay));
                return;
            }
            if (!m_isOpen)
            {
                m_isOpen = true;
                listener.OnOpened();
            }
            Take();
            if (gate.Outgoing.Completion.IsCompleted && wire.m_lines.Contains(this))
                listener.OnClosed(0, "");
        }

        /// <summary>Sends on what the server has told meanwhile.</summary>
        /// <param name="isNews">What gets through of it.</param>
        public void Take(Func<NetFrame, bool>? isNews = null)
        {
            if (m_isBroken)
                return;
            while (gate.Outgoing.TryRead(out var message))
            {
                if (isNews is not null && NetFrame.TryRead(message, out var frame) && !isNews(frame))
                    continue;
                wire.Note();
                if (wire.NewsLag == 0)
                    listener.OnMessage(message);
                else
                    wire.Send(wire.NewsLag, () => Tell(message));
            }
        }

        void Tell(byte[] message)
        {
            wire.Note();
            if (wire.m_lines.Contains(this) && !m_isBroken)
                listener.OnMessage(message);
        }
    }
}
