using System.IO.Compression;
using Crownmere.Server;
using Crownmere.Tests.Data;
using Microsoft.Data.Sqlite;

namespace Crownmere.Tests.Server;

/// <summary>
/// Every version opens the worlds of all earlier ones: their lord finds what he had, and his armies come home. Whoever adds a step to
/// <see cref="Upgrades"/> adds a world from just before it, unless one of these shows the change already.
/// </summary>
public sealed class OldWorldTests : SavedWorldTest
{
    const int Month = 30 * Span.Day;

    /// <summary>What armies, buildings, wonders and lords note as their next step.</summary>
    static readonly string[] s_awaited =
        ["AutoGatherActions.SendOut", "MarchActions.Next", "SiteActions.End", "Wonders.End", "Wonders.Open"];

    /// <summary>
    /// What a lord may have done the day before: he ends his alliance while it fights, and joins another. A friend looks in and doesn't come
    /// back.
    /// </summary>
    const string DayBefore = """
        post 9
        GroupAction.doDismiss {}
        GroupAction.join {"gid":"102"}
        IndexAction.index {"uid_type":"GU","uid":"device-2"}
        skip 86400
        """;

    /// <summary>What he asks for, and what the console does for him, so that something of everything waits or is half done.</summary>
    const string Life = """
        BuildingAction.buildingUpgrade {"build_idu":"61","queue":1}
        BuildingAction.trainSoldier {"build_idu":"41","soldier_id":"S1","num_soldier":5,"time":0,"quick":0}
        BuildingAction.trainTraps {"id":"T1","num":20,"quick":0}
        cart RW1 3
        growth new
        child adult_1
        child baby_3
        offer
        woo
        capture
        burn
        fall S1 30
        mourn 1 S1 10
        cardwish
        challenge
        chest
        egg
        befriend
        post 9
        impeach
        plant
        plead
        muster
        siege
        rebels call
        applicant
        merger
        help
        attack 600
        defeat
        essence
        giftcode AB RW1 1
        hallow 1
        helpdesk
        letter Hello
        lover MM10
        grace 10 3600
        reinforce
        mute 100
        notice a|b
        pack 101
        piece EQ1_3
        rebuild 2
        recommend 2
        title 9
        crown 2
        win 100
        battle 3
        merit 300
        seize
        gift AUTO_GATHER1 1
        AutoCollectAction.setMarch {"id":1,"res_id":1,"formation":{"soldier":[{"k":"S1","v":100}]}}
        AutoCollectAction.useItem {"itemId":"AUTO_GATHER1"}
        skip 60
        """;

    static readonly Lazy<Task<HashSet<string>>> s_today = new(NamesOfToday);

    static readonly JsonTree s_items = new GameTables(ContentFolder.Locate("tables"), Assert.Fail)["item"];

    /// <summary>The server's clock goes on where the world was left.</summary>
    public OldWorldTests() => Clock.UtcNow = DateTime.UnixEpoch;

    public static TheoryData<string> Worlds =>
        [.. Directory.GetFiles(ContentFolder.Locate("../tests/Server/Worlds")).Select(static file => Path.GetFileName(file)).Order()];

    [Theory, MemberData(nameof(Worlds))]
    public async Task A_lord_finds_his_city(string world)
    {
        var before = Unpack(world);
        await using var server = Open();
        Assert.DoesNotContain(server.Agenda.All.Select(static entry => entry.Method).Distinct(),
            method => server.Actions.Later(method) is null);

        var lord = LogIn(server);
        Assert.Equal((before.GetString("name"), before.GetInt("lord.lv")), (lord.Name, lord.State.GetInt("lord.lv")));
        Assert.Empty(before.GetTree("heroView.had").Keys.Except(lord.State.GetTree(HeroActions.Roster).Keys));
        Assert.All(new Records<Alliance>(server, "alliance").All, alliance => Assert.All(alliance.People, id =>
            Assert.Equal(alliance.State.GetInt("s_id"), server.Tables["neighbour"].GetInt(id + ".k", EntryActions.Kingdom))));
        Assert.All(new Records<March>(server, "march").All, march =>
            Assert.IsAssignableFrom<ITarget>(server.Actions.Find(march.Receiver)));
        var items = server.Tables["item"];
        Assert.DoesNotContain(lord.State.GetTree("bagView.item_list").Keys, id => !items.ContainsKey(id));
        foreach (var purse in (string[])["bagView.item_list", "user_info.score"])
            Assert.DoesNotContain(before.GetTree(purse).Keys, id =>
                id != "CCP" && (PurseRules.Holds(id) || items.ContainsKey(id)) && lord.Count(id) < before.GetInt64($"{purse}.{id}"));
        // His vouchers have become red diamonds.
        Assert.Equal(before.GetInt64("user_info.score.D_R") + before.GetInt64("user_info.score.CCP"), lord.Count("D_R"));

        var mails = new Records<Mailbox>(server, "mail").Find(lord.Id)!.State.Values.OfType<JsonTree>().ToList();
        Assert.DoesNotContain(mails, static mail => mail.GetTree("reward").ContainsKey("EXP_H"));
        Assert.DoesNotContain(mails.SelectMany(static mail =>
            new[] { "preview1.key", "preview2.key", "content" }.Select(part => mail.GetString(part))), GameTextsTests.IsMissing);

        AssertAllComeHome(server);
        Assert.DoesNotContain(Log, static line => line.Contains("failed") || line.Contains("Nobody knows"));
    }

    /// <summary>A lord of today who lives as one did in an old world has all that he had, under the same names.</summary>
    [Theory]
    [InlineData("2027-01-01.db.gz")]
    [InlineData("2027-01-02.db.gz")]
    public async Task What_saves_hold_keeps_its_name(string world)
    {
        var today = await s_today.Value;
        Unpack(world);
        await using (var server = Open(Usual with { DoNeighboursSleep = true }))
            LogIn(server);
        var lost = NamesIn(SaveFolder).Except(today).Order().ToList();
        Assert.True(lost.Count == 0, $"""
            Cities hold these, and the server no longer calls anything so. Whoever renames or moves a key takes along what lies there, by a step
            in "Upgrades". So does whoever ends one on purpose: his step removes it.
            {string.Join('\n', lost)}
            """);
    }

    /// <summary>He has heard the story, and his castle was high enough for things that ask for more now.</summary>
    [Fact]
    public async Task A_young_lord_keeps_what_he_had()
    {
        Unpack("2026-12-28.db.gz");
        using (var old = new Store(SaveFolder, Log.Add) { Steps = [.. Upgrades.Steps.Take(2)] })
        {
            old.Open();
            old.Change("player", static player =>
            {
                player.SetInt("state.maincity.building_list.1.build_lv", 6);
                player.SetString("state.task_data.main_task", "");
                player.SetInt("state.heroView.had.H1.awake_lv", 5);
                player.SetInt("notes.promised.battle_week.sent", 1);
                player.SetSubJsonTree("notes.merit", JsonTree.Create("season", 3, "num", 70));
                player.SetInt("notes.events_paid.ANCIENT.1.round", 3);
                return player;
            });
        }
        await using var server = Open();
        var lord = LogIn(server);
        Assert.Equal("MQ_8", lord.State.GetString("task_data.main_task"));
        // What was paid ahead isn't paid again.
        Assert.False(lord.Notes.HaveOwnValue("promised.battle_week"));
        // Friends who aren't paid yet for a season are measured by his merit.
        Assert.Equal(70, lord.Notes.GetInt("events_paid.ANCIENT.1.merit"));
        Assert.Equal((1, 0), (lord.State.GetInt("function_unlock.SKIN.kept"), lord.State.GetInt("function_unlock.REFINE.kept")));
        var calendar = server.Answer("AttackAction.activityCalendar", lord, new());
        Assert.Equal(0, JsonTree.Parse(calendar)!.GetInt("info.data.JUNGLE_EXPLORE.unLockBuildLv", -1));
        server.InTurn(() => server.Players.Take(lord).Notes.GetTree("events").Remove("PIONEER1"));
        server.InTurn(() => server.Players.Take(lord));
        Assert.True(lord.Notes.HaveOwnValue("events.PIONEER1"));

        // An awakened hero is worth what he was.
        var awake = Study();
        server.InTurn(() => server.Players.Take(lord).State.GetTree($"{HeroActions.Roster}.H1").Merge(
            JsonTree.Create("awake_lv", 0, "kept_power", 0)));
        Assert.Equal(10_000, awake - Study());

        // He knows more than his lord, so that only his power is reckoned anew.
        long Study()
        {
            server.InTurn(() =>
            {
                var state = server.Players.Take(lord).State;
                state.SetInt("lord.lv", 1);
                state.SetInt("heroView.had.H1.lv", 10);
                state.SetInt("bagView.item_list.LORE1", 1);
            });
            var reply = server.Answer("HeroAction.lvUp", lord, JsonTree.Create("hero_idu", "H1", "item", """{"LORE1":1}"""));
            return JsonTree.Parse(reply)!.GetInt64("info.sword");
        }
    }

    /// <summary>
    /// He was there for eight days and had fetched the gifts of three. The others were greater then, as were some levels of passes.
    /// </summary>
    [Theory]
    [InlineData("welcome_rest_title", "SPDB4 0 SPDA5 2")]
    [InlineData("pass_rest_title", "HERO_MEDAL 26 TRAIN_DAN 26 SPDB4 5 ACOIN 50 SPDA3 0 CALL_SEAL 0")]
    public async Task Gifts_stay_as_great_as_they_were_earned(string title, string rest)
    {
        Unpack("2026-12-28.db.gz");
        await using var server = Open();
        var lord = LogIn(server);
        var mails = JsonTree.Parse(server.Answer("MailAction.getMailInfo", lord, JsonTree.Create("type", 0)))!.GetTree("info.mail");
        var mail = mails.GetKeys().Single(id => mails.GetString(id + ".preview1.key") == title);
        var items = rest.Split(' ').Chunk(2).Select(static item => item[0]).ToList();
        var before = items.ConvertAll(lord.Count);
        server.Answer("MailAction.getMailReward", lord, JsonTree.Create("mail", mail));
        Assert.Equal(rest, string.Join(' ', items.Zip(before, (item, had) => $"{item} {lord.Count(item) - had}")));
    }

    /// <summary>Its first version knew two, and the player has ended the second.</summary>
    [Fact]
    public async Task New_alliances_come_to_a_world_and_those_that_have_ended_stay_gone()
    {
        Clock.UtcNow = new ManualClock().UtcNow;
        List<string> later;
        await using (var first = Open())
        {
            var table = first.Tables["neighbour_alliance"];
            later = table.GetKeys().FindAll(static id => id is not ("101" or "102"));
            later.ForEach(id => table.Remove(id));
            var lord = LogIn(first);
            lord.Gate = new(first);
            first.Answer("GroupAction.join", lord, JsonTree.Create("gid", "102"));
            first.Console.Run("post 9");
            Assert.Contains("ok", first.Answer("GroupAction.doDismiss", lord, new()));
        }
        for (var start = 0; start < 2; start++)
        {
            await using var next = Open();
            next.InTurn(() => { });
            Assert.Equal(["101", .. later], new Records<Alliance>(next, "alliance").All.Select(static alliance => alliance.Id).Order());
        }
    }

    /// <summary>An entry goes when it fails, or when nobody knows its method any more.</summary>
    [Fact]
    public async Task Nobody_waits_for_what_has_gone_from_the_agenda()
    {
        Unpack("2026-12-28.db.gz");
        SortedDictionary<string, int> planned;
        await using (var server = Open())
        {
            var lord = LogIn(server);
            lord.Gate = new(server);
            server.Console.Run("post 8");
            server.InTurn(() => server.Hear("REQ_GROUP_BUILD_REMOVE", lord, JsonTree.Create("k", 2, "x", 55, "y", 139)));
            server.InTurn(() => server.Players.Take(lord).Change("AUTO_GATHER1", 1));
            Assert.Contains("ok", server.Answer("AutoCollectAction.useItem", lord, JsonTree.Create("itemId", "AUTO_GATHER1")));
            planned = Awaited(server);
            Assert.Equal(s_awaited, planned.Keys);
            server.InTurn(() =>
            {
                foreach (var entry in server.Agenda.All.ToList())
                    server.Agenda.Remove(entry);
            });
        }
        await using var next = Open();
        Assert.Equal(planned, Awaited(next));
        AssertAllComeHome(next);

        static SortedDictionary<string, int> Awaited(GameServer server) => new(server.InTurn(() => server.Agenda.All)
            .Select(static entry => entry.Method).Where(static method => s_awaited.Contains(method))
            .CountBy(static method => method).ToDictionary());
    }

    /// <summary>
    /// The names in worlds of today in which a lord has lived, with his first alliance or without it. <c>WORLD=2027-01-01</c> keeps the
    /// second for later versions.
    /// </summary>
    static async Task<HashSet<string>> NamesOfToday()
    {
        var names = new HashSet<string>();
        foreach (var before in (string[])["", DayBefore])
        {
            var folder = Directory.CreateTempSubdirectory("crownmere-").FullName;
            await using (var server = new GameServer(new()
            {
                SaveFolder = folder, Clock = new ManualClock(), Veterans = true, DoNeighboursSleep = true, Seed = 1,
            }))
                Live(server, before);
            names.UnionWith(NamesIn(folder));
            if (Environment.GetEnvironmentVariable("WORLD") is { Length: > 0 } name)
            {
                var file = Path.Combine(folder, "world.db");
                using (var line = new SqliteConnection($"Data Source={file};Pooling=False"))
                {
                    line.Open();
                    using var tidy = new SqliteCommand("VACUUM", line);
                    tidy.ExecuteNonQuery();
                }
                await using var packed = File.Create(ContentFolder.Locate($"../tests/Server/Worlds/{name}.db.gz"));
                await using var zip = new GZipStream(packed, CompressionLevel.SmallestSize);
                await zip.WriteAsync(await File.ReadAllBytesAsync(file));
            }
            Directory.Delete(folder, recursive: true);
        }
        return names;
    }

    static void Live(GameServer server, string before)
    {
        server.Answer("IndexAction.index", JsonTree.Create("uid_type", "GU", "uid", "device-1"));
        var lord = server.Players.WithAccount.Single();
        lord.Gate = new(server);
        DoAll();
        Follow(before.Split('\n'));
        Camp();
        // He has begun whatever is on, and the rest begins now.
        Follow(server.Tables["event_schedule"].GetKeys().Where(one => !lord.Notes.HaveOwnValue("events." + one))
            .Select(static one => $"events {one} start"));
        Follow(Life.Split('\n'));
        DoAll();
        // He comes back, as he will in later versions.
        server.Answer("IndexAction.index", JsonTree.Create("uid_type", "GU", "uid", "device-1"));

        void Follow(IEnumerable<string> lines)
        {
            foreach (var line in lines)
                if (line.Split(' ', 2) is [var action, var request] && action.Contains('.'))
                    Assert.Contains("ok", server.Answer(action, lord, JsonTree.Parse(request)!));
                else
                    server.Console.Run(line);
        }

        void DoAll()
        {
            var foe = server.Players.All.First(static lord => !lord.HasAccount).Id;
            server.InTurn(() =>
            {
                foreach (var deed in Enum.GetValues<Deed>())
                    foreach (var group in server.Actions.Groups.OfType<TimedEvent>())
                        group.Count(server.Players.Take(lord), deed, deed == Deed.Kill ? foe : "1", 1);
            });
        }

        // On the nearest land that is free.
        void Camp() => Assert.Contains(MapCells.Footprint(lord.State.GetInt("x"), lord.State.GetInt("y"), 20), place =>
        {
            try
            {
                server.InTurn(() => server.Hear("REQ_MARCH_OUT", lord, JsonTree.Create("k", lord.State["k"], "x", place.X, "y", place.Y,
                    "tp", (int)MARCH_TP.MARCH_TP_OCCUPY, "formation", JsonTree.Parse("""{"soldier":[{"k":"S1","v":10}]}"""))));
                return true;
            }
            catch (Refusal)
            {
                return false;
            }
        });
    }

    /// <summary>All paths in the records of a world, with a star for each id. What armies find on the map is luck, so it's left out.</summary>
    static HashSet<string> NamesIn(string folder)
    {
        using var line = new SqliteConnection($"Data Source={Path.Combine(folder, "world.db")};Pooling=False");
        line.Open();
        using var command = new SqliteCommand("SELECT kind, text FROM saved WHERE kind NOT IN ('kingdom', 'march')", line);
        using var records = command.ExecuteReader();
        var names = new HashSet<string>();
        while (records.Read())
            Add(records.GetString(0), JsonTree.Parse(records.GetString(1)));
        return names;

        void Add(string path, object? value)
        {
            names.Add(path);
            if (value is JsonTree tree)
                foreach (var (key, part) in tree)
                    Add($"{path}.{(key.Any(char.IsDigit) || s_items.ContainsKey(key) ? "*" : key)}", part);
            else if (value is System.Collections.IList list)
                foreach (var part in list)
                    Add(path, part);
        }
    }

    Player LogIn(GameServer server)
    {
        var answer = server.Answer("IndexAction.index", JsonTree.Create("uid_type", "GU", "uid", "device-1"));
        Assert.True(JsonTree.Parse(answer)!.GetString("msg") == "ok", string.Join('\n', Log));
        return server.Players.WithAccount.First();
    }

    static void AssertAllComeHome(GameServer server)
    {
        server.InTurn(() => server.Clock.Skip(Month));
        server.InTurn(() => { });
        Assert.Empty(server.Players.All.Where(static player => player.State.GetSubJsonTreeList("soldier_list").Exists(IsAway))
            .Select(static player => player.Name));

        static bool IsAway(JsonTree soldiers) => soldiers.GetInt("march") != 0;
    }

    /// <summary>Lays a world down as its version left it, and tells what its lord had.</summary>
    JsonTree Unpack(string world)
    {
        var stored = ContentFolder.Locate("../tests/Server/Worlds/" + world);
        using (var packed = new GZipStream(File.OpenRead(stored), CompressionMode.Decompress))
        using (var file = File.Create(Path.Combine(SaveFolder, "world.db")))
            packed.CopyTo(file);
        using var line = new SqliteConnection($"Data Source={Path.Combine(SaveFolder, "world.db")};Pooling=False");
        line.Open();
        using var command = new SqliteCommand("SELECT name FROM sqlite_master WHERE type = 'table'", line);
        command.CommandText = $"SELECT text FROM {command.ExecuteScalar()} WHERE kind = 'player' AND id = '1001'";
        return JsonTree.Parse((string)command.ExecuteScalar()!)!.GetTree("state");
    }
}
