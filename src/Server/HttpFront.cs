using System.Text;
using Microsoft.AspNetCore.Http;

namespace Crownmere.Server;

/// <summary>Takes what arrives at the port to the right door: actions, the socket or the update files.</summary>
public sealed class HttpFront(GameServer server)
{
    const string Pictures = "/pictures/";

    readonly UpdateFiles m_files = new(server);

    public async Task Handle(HttpContext context)
    {
        if (IsFromPage(context.Request.Headers))
            context.Response.StatusCode = StatusCodes.Status403Forbidden;
        else if (context.WebSockets.IsWebSocketRequest)
            await new Gate(server, context.Request.Query[Session.KeyField].ToString()).Run(await context.WebSockets.AcceptWebSocketAsync());
        else if (context.Request.Path.Value is "/index.php" or "/proxy.php")
            await Act(context);
        // Whoever measures how fast the line is wants an answer, whatever it says.
        else if (context.Request.Path.Value is "/")
            await Write(context, "{}");
        else if (context.Request.Path.Value is "/" + WebOrders.Page)
            await Tell(context, "html", Orders.Read);
        else if (context.Request.Path.Value is "/" + WebOrders.Confirmation)
            await Tell(context, "plain", Orders.Confirm);
        else if (context.Request.Path.Value is { } path && path.StartsWith(Pictures, StringComparison.Ordinal))
            await Show(context, server.InTurn(() => server.Actions.Group<PhotoActions>().Read(path[Pictures.Length..])));
        else if (m_files.Read(context.Request.Path.Value ?? "") is { } file)
            await Write(context, file);
        else
            context.Response.StatusCode = StatusCodes.Status404NotFound;
    }

    /// <summary>
    /// Whether a web page is behind a request. It has no business here, not even by a picture's address. The game names no origin, and
    /// the pages that it opens in the browser come from nowhere else.
    /// </summary>
    static bool IsFromPage(IHeaderDictionary headers) =>
        headers.ContainsKey("Origin") || headers["Sec-Fetch-Site"].ToString() is not ("" or "none" or "same-origin");

    WebOrders Orders => server.Actions.Group<WebOrders>();

    async Task Act(HttpContext context)
    {
        var request = await ReadRequest(context.Request);
        await server.Mischief.Spoil(context, await server.Reply(request.GetString("method"), request), Write);
    }

    /// <summary>Answers whoever pays outside the game.</summary>
    async Task Tell(HttpContext context, string kind, Func<JsonTree, string> read)
    {
        var reply = server.Try("A payment", () => JsonTree.Create("text", read(Values(context.Request))));
        context.Response.ContentType = $"text/{kind}; charset=utf-8";
        (context.Response.Headers.CacheControl, context.Response.Headers.XFrameOptions) = ("no-store", "DENY");
        await context.Response.WriteAsync(reply.GetString("info.text") is { Length: > 0 } text ? text : server.InTurn(Orders.Refuse));
    }

    static JsonTree Values(HttpRequest request)
    {
        var values = new JsonTree();
        foreach (var (name, value) in request.Query)
            values[name] = value.ToString();
        return values;
    }

    /// <summary>
    /// Everything the request carries, as texts: the account log-in sends its fields in the address, all others in the body.
    /// </summary>
    static async Task<JsonTree> ReadRequest(HttpRequest request)
    {
        var tree = new JsonTree();
        if (request.HasFormContentType)
        {
            var form = await request.ReadFormAsync();
            foreach (var (name, value) in form)
                tree[name] = value.ToString();
            foreach (var file in form.Files.Where(static file => file.Length * 4 / 3 < PhotoActions.Longest))
                tree[file.Name] = await ReadFile(file);
        }
        foreach (var (name, value) in request.Query)
            tree[name] = value.ToString();
        return tree;
    }

    static async Task<string> ReadFile(IFormFile file)
    {
        using var bytes = new MemoryStream();
        await file.CopyToAsync(bytes);
        return Convert.ToBase64String(bytes.GetBuffer().AsSpan(0, (int)bytes.Length));
    }

    static async Task Show(HttpContext context, byte[]? picture)
    {
        context.Response.ContentType = "image/jpeg";
        if (picture is null)
            context.Response.StatusCode = StatusCodes.Status404NotFound;
        else
            await context.Response.Body.WriteAsync(picture);
    }

    static Task Write(HttpContext context, string text) => Write(context, Encoding.UTF8.GetBytes(text));

    static Task Write(HttpContext context, byte[] bytes)
    {
        context.Response.ContentType = "application/json; charset=utf-8";
        context.Response.ContentLength = bytes.Length;
        return context.Response.Body.WriteAsync(bytes).AsTask();
    }
}
