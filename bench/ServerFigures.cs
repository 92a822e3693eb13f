/*
 * Starts a game server on a temporary save folder and times it over HTTP, as a client reaches it.
 * Measure logs one player in, and his token goes with each later request. Order matters: each step
 * leaves the same server with more lords or more time passed for the next, so moving one figure
 * changes what the others mean.
 */
using System.Diagnostics;
using Crownmere.Server;

namespace Crownmere.Bench;

/// <summary>The stand-in server under a lord who has everything, with few neighbours, with many, and after a time without him.</summary>
public sealed class ServerFigures : IFigures
{
    const int Trips = 400, Lords = 60, Carts = 200;

    readonly HttpClient m_http = new();

    public IEnumerable<Figure> Measure()
    {
        var folder = Directory.CreateTempSubdirectory("crownmere-bench").FullName;
        var server = new GameServer(new() { SaveFolder = folder, Veterans = true });
        server.Start().Wait();
        try
        {
            var token = Ask(server, "index.php?method=IndexAction.index&uid=bench&uid_type=GU", "").GetString("info.access_token");
            server.Console.Run("neighbours");
            // Run once for nothing, so that compiling and other first-time work stays out of the
            // figure that the next one is divided by.
            Change(server, token);
            var few = Change(server, token);
            yield return new("an action of a veteran, there, saved and back", few, 3, "ms");

            server.InTurn(() =>
            {
                // Adds 9 x 60 = 540 lords to the 60 that the figure takes as there already.
                for (var i = 0; i < 9 * Lords; i++)
                    server.Players.Take(server.Players.Create());
            });
            yield return new("the same with ten times as many lords", Change(server, token) / few, 1.2, "times");

            yield return new("a week away, caught up", Away(server, token, 7), 0.5, "s");
            yield return new("a month away, caught up", Away(server, token, 30), 0.5, "s");
            yield return new("ten years away, caught up", Away(server, token, 3652), 1, "s");
        }
        finally
        {
            server.Stop().Wait();
            Directory.Delete(folder, recursive: true);
        }
    }

    /// <summary>Seconds until a player is back in whose absence much has happened.</summary>
    double Away(GameServer server, string token, int days)
    {
        // Spreads 200 caravans evenly over the absence, the last at its very end. The cast comes
        // first, so that the product with i can't overflow an int.
        for (var i = 1; i <= Carts; i++)
            server.Console.Run($"caravan {501 + i % Lords} {(long)days * Span.Day * i / Carts} RW1");
        var start = Stopwatch.GetTimestamp();
        server.Console.Run($"skip {days * Span.Day}");
        Ask(server, "proxy.php?method=ZovozirAction.run", token);
        return Stopwatch.GetElapsedTime(start).TotalSeconds;
    }

    /// <summary>The time of an action that changes something each time. The slower ones say more of what else the machine does.</summary>
    double Change(GameServer server, string token) => Enumerable.Range(0, Trips).Select(i =>
    {
        var start = Stopwatch.GetTimestamp();
        // The value alternates between 0 and 1; as 400 is even, a run ends on 1 and the next
        // begins with 0.
        Ask(server, $"proxy.php?method=LordAction.setSex&sex={i % 2}", token);
        return Stopwatch.GetElapsedTime(start).TotalMilliseconds;
    }).Order().ElementAt(Trips / 4);

    JsonTree Ask(GameServer server, string address, string token)
    {
        using var reply = m_http.PostAsync(server.Url + address, new FormUrlEncodedContent([new("access_token", token)])).Result;
        return JsonTree.Parse(reply.Content.ReadAsStringAsync().Result)!;
    }
}
