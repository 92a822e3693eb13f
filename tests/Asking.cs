using Crownmere.Server;

namespace Crownmere.Tests;

/// <summary>Asks the server as any lord, also one who isn't logged in.</summary>
static class Asking
{
    public static string Answer(this GameServer server, string action, Player? lord, JsonTree request) =>
        server.Try(action, () => server.Act(action, lord, request)).ToString();
}
