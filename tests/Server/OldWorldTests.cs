using System.IO.Compression;
using Crownmere.Server;
using Microsoft.Data.Sqlite;

namespace Crownmere.Tests.Server;

/// <summary>
/// Every version opens the worlds of all earlier ones: their lord finds what he had, and his armies come home. Whoever adds a step to
/// <see cref="Upgrades"/> adds a world from just before it, unless one of these shows the change already.
/// </summary>
public sealed class OldWorldTests : IDisposable
{
    const int Month = 30 * 24 * 60 * 60;

    readonly string m_folder = Directory.CreateTempSubdirectory("crownmere-").FullName;
    readonly List<string> m_log = [];

    public static TheoryData<string> Worlds =>
        [.. Directory.GetFiles(ContentFolder.Locate("../tests/Server/Worlds")).Select(static file => Path.GetFileName(file)).Order()];

    public void Dispose() => Directory.Delete(m_folder, recursive: true);

    [Theory, MemberData(nameof(Worlds))]
    public async Task A_lord_finds_his_city(string world)
    {
        var before = Unpack(world);
        // The clock goes on where the world was left.
        await using var server = new GameServer(new() { SaveFolder = m_folder, Clock = new(static () => 0), Log = m_log.Add });
        await server.Start();
        Assert.DoesNotContain(server.Agenda.All.Select(static entry => entry.Method).Distinct(), method => server.Actions.Later(method) is null);

        var answer = JsonTree.Parse(server.Answer("IndexAction.index", JsonTree.Create("uid_type", "GU", "uid", "device-1")))!;
        Assert.True(answer.GetString("msg") == "ok", string.Join('\n', m_log));
        var lord = server.Players.All.Single(static player => player.HasAccount);
        Assert.Equal((before.GetString("name"), before.GetInt("lord.lv")), (lord.Name, lord.State.GetInt("lord.lv")));
        Assert.Empty(before.GetTree("heroView.had").Keys.Except(lord.State.GetTree(HeroActions.Roster).Keys));
        var items = server.Tables["item"];
        Assert.DoesNotContain(lord.State.GetTree("bagView.item_list").Keys, id => !items.ContainsKey(id));
        foreach (var purse in (string[])["bagView.item_list", "user_info.score"])
            Assert.DoesNotContain(before.GetTree(purse).Keys, id =>
                (Player.IsResource(id) || items.ContainsKey(id)) && lord.Count(id) < before.GetInt64($"{purse}.{id}"));

        server.Clock.Skip(Month);
        server.InTurn(() => server.Players.Take(lord));
        Assert.Empty(server.Players.All.Where(static player => player.State.GetSubJsonTreeList("soldier_list").Exists(IsAway))
            .Select(static player => player.Name));
        Assert.DoesNotContain(m_log, static line => line.Contains("failed") || line.Contains("Nobody knows"));

        static bool IsAway(JsonTree soldiers) => soldiers.GetInt("march") != 0;
    }

    /// <summary>Lays a world down as its version left it, and tells what its lord had.</summary>
    JsonTree Unpack(string world)
    {
        using (var packed = new GZipStream(File.OpenRead(ContentFolder.Locate("../tests/Server/Worlds/" + world)), CompressionMode.Decompress))
        using (var file = File.Create(Path.Combine(m_folder, "world.db")))
            packed.CopyTo(file);
        using var line = new SqliteConnection($"Data Source={Path.Combine(m_folder, "world.db")};Pooling=False");
        line.Open();
        using var command = new SqliteCommand("SELECT name FROM sqlite_master WHERE type = 'table'", line);
        command.CommandText = $"SELECT text FROM {command.ExecuteScalar()} WHERE kind = 'player' AND id = '1001'";
        return JsonTree.Parse((string)command.ExecuteScalar()!)!.GetTree("state");
    }
}
