using Crownmere.Server;
using static Crownmere.Span;

namespace Crownmere.Tests.Server;

/// <summary>Wherever a lord begins, and in whatever alliance, there is life around him in the first two weeks.</summary>
public sealed class KingdomLifeTests : LivingWorldTest
{
    const int Castle = 12, Veterans = 30_000, Realm = 90, Visit = 10 * Minute;

    const string Soldier = "S6", Best = "S26", Stronghold = "UB1", Farm = "62";

    /// <summary>The alliances that take newcomers, and "" for one that a lord founds himself.</summary>
    [Theory]
    [InlineData(2, "", "101", "102", "103")]
    [InlineData(2, "106", "107", "108")]
    [InlineData(3, "", "109", "110")]
    [InlineData(4, "")]
    [InlineData(5, "", "114")]
    [InlineData(58, "", "113")]
    public void Each_alliance_of_each_kingdom_lives(int k, params string[] alliances)
    {
        Open();
        // Else only those live in 58 who have played for long.
        Server.Tables["kingdom"].SetInt("58.lock_reg", 0);
        var lords = Come();
        foreach (var (lord, gid) in lords.Zip(alliances))
        {
            Given(lord, static player =>
            {
                player.State.SetInt("maincity.building_list.1.build_lv", Castle);
                // A hall for rallies, which builders need.
                player.State.SetSubJsonTree("maincity.building_list.22",
                    JsonTree.Create("build_idu", "22", "build_id", "B27", "build_lv", Castle, "start_time", 0));
                player.Receive(JsonTree.Create("D", 1000));
                Arm(player, Soldier, 4000);
                // Whoever has played for a month is as strong, and others still come.
                Arm(player, Best, Veterans);
            });
            if (gid != "")
                lord.Do("GroupAction.join", "gid", gid);
            else
                Found(lord);
        }
        var (met, levels) = (lords.ConvertAll(static _ => new HashSet<string>()), new int[lords.Count]);
        for (var day = 0; day < 14; day++)
        {
            Live(Visit / 2);
            lords.ForEach(AskForHelp);
            Live(Visit / 2);
            foreach (var (i, lord) in lords.Index())
            {
                if (lord.Hear(ZemMsgNo.ACK_SYS_NOTICE_HELP).Count > 1)
                    met[i].Add("help");
                if (alliances[i] == "")
                    Study(lord);
                // They study on in the second week.
                if (day == 7)
                    levels[i] = Levels(lord);
            }
            lords.ForEach(static lord => lord.Player.Gate!.End());
            Clock.Advance(Day - Visit);
            lords = Come();
        }
        // In the realm strangers come too.
        foreach (var (i, lord) in lords.Index())
            if (Read<Mailbox>("mail").Single(box => box.Id == lord.Id).State.Values.OfType<JsonTree>()
                .Any(static mail => mail.GetString("preview1.key") is "report_scouted" or "report_defence_won" or "report_defence_lost"))
                met[i].Add("attacks");
        // The season of the realm has begun.
        Server.Console.Run("events EXPEDITION start");
        Assert.Equal("", Server.Console.Run($"join {Realm}"));
        Live(Visit);
        // Whoever comes to a city that somebody else has just emptied tries another one.
        for (var tries = 3; tries > 0 && lords.Exists(static lord => Points(lord) == 0); tries--)
        {
            foreach (var (i, lord) in lords.Index().Where(static one => Points(one.Item) == 0))
                AttackForeigner(lord, i);
            // The other kingdoms' coasts are far.
            Clock.Advance(3 * Hour);
            Server.Tick();
        }
        foreach (var (i, lord) in lords.Index())
        {
            var alliance = AllianceOf(lord);
            foreach (var (what, isThere) in new[]
            {
                ("members", alliance.People.Count >= 4),
                ("research", Levels(lord) > levels[i] && levels[i] > 0),
                ("land", lord.Do("GroupAction.groupWarehouseView").GetInt64("warehouseView.UG.speed") > 0),
                ("chat", Read<Talk>("talk").Any(talk => talk.Id == $"alliance-{alliance.Id}" && talk.Lines.Count > 5)),
                ("allies", There().Any(one => alliance.Has(one.Id))),
                ("points", Points(lord) > 0),
            })
                if (isThere)
                    met[i].Add(what);
        }
        Assert.Equal(alliances.Select(static gid => $"{gid}: allies, attacks, chat, help, land, members, points, research"),
            alliances.Zip(met, static (gid, all) => $"{gid}: {string.Join(", ", all.Order())}"));
        AssertNothingFailed();

        List<OtherLord> Come() => [.. Enumerable.Range(1, alliances.Length).Select(i => Enter(k, $"device-{i}"))];
    }

    /// <summary>His first allies are small, but they lead him to the lairs around them.</summary>
    [Fact]
    public void A_founder_is_called_to_rallies_in_his_first_days()
    {
        Open();
        var (callers, friends) = (new HashSet<string>(), new HashSet<string>());
        for (var day = 0; day < 3; day++)
        {
            var lord = Enter(2, "device-1");
            if (day == 0)
            {
                Given(lord, static player =>
                {
                    player.State.SetInt("maincity.building_list.1.build_lv", Castle);
                    player.Receive(JsonTree.Create("D", 1000));
                });
                lord.Do("GroupAction.create", "name", "Night Owls", "shortName", "OWL", "img", "BAN1", "lang", "en", "type", 0);
            }
            for (var time = 0; time < 2 * Hour; time += Visit)
            {
                Live(Visit);
                callers.UnionWith(Read<March>("march").Where(static march => march.Kind == MARCH_TP.MARCH_TP_MASS_PUBLISH)
                    .Select(static march => march.Owner));
            }
            friends.UnionWith(AllianceOf(lord).People);
            lord.Player.Gate!.End();
            Clock.Advance(Day - 2 * Hour);
        }
        Assert.NotEmpty(callers.Intersect(friends));
    }

    /// <summary>Nobody lives in a realm, so those who have come there fight for it, also against the player.</summary>
    [Fact]
    public void Others_come_for_a_city_in_a_realm_too()
    {
        Open();
        Enter(3, "device-1").Player.Gate!.End();
        // The borders between the kingdoms' coasts are open by then.
        Clock.Advance(15 * Day);
        var lord = Enter(3, "device-1");
        Given(lord, static player => player.State.SetInt("maincity.building_list.1.build_lv", Castle));
        Assert.Equal("", Server.Console.Run($"join {Realm}"));
        for (var i = 0; i < 10 && !IsThreatened(); i++)
        {
            Live(Visit);
            Server.Console.Run($"attack {Hour}");
        }
        Assert.True(IsThreatened());

        bool IsThreatened() => Read<March>("march").Any(march => march.K == Realm && march.State.GetString("dstUid") == lord.Player.Key);
    }

    /// <summary>Or whose members have all left: he needn't wait weeks for new ones.</summary>
    [Fact]
    public void Whoever_has_founded_an_alliance_where_nobody_lived_finds_company_on_his_next_visit()
    {
        const int Small = 3;
        Open();
        var lord = Enter(Small, "device-1");
        Given(lord, static player =>
        {
            player.State.SetInt("maincity.building_list.1.build_lv", Castle);
            player.Receive(JsonTree.Create("D", 1000));
        });
        lord.Do("GroupAction.create", "name", "Night Owls", "shortName", "OWL", "img", "BAN1", "lang", "en", "type", 0);
        Live(Visit);
        var members = AllianceOf(lord).People.FindAll(id => id != lord.Id).ConvertAll(id => Server.Players.Find(id)!.Key);
        lord.Do("GroupAction.doKick", "fid", string.Join(',', members));
        Assert.Single(AllianceOf(lord).People);
        lord.Player.Gate!.End();
        Clock.Advance(4 * Day);
        lord = Enter(Small, "device-1");
        Live(Hour);
        Assert.InRange(AllianceOf(lord).People.Count, 4, 8);
    }

    [Fact]
    public void The_last_lords_of_a_small_kingdom_stay_rivals_of_its_only_alliance_unless_they_are_invited()
    {
        const int Small = 4;
        Open(Usual with { DoNeighboursSleep = true });
        var lord = Enter(Small, "device-1");
        Given(lord, static player =>
        {
            player.State.SetInt("maincity.building_list.1.build_lv", Castle);
            player.Receive(JsonTree.Create("D", 1000));
        });
        lord.Do("GroupAction.create", "name", "Night Owls", "shortName", "OWL", "img", "BAN1", "lang", "en", "type", 0);
        for (var i = 0; i < 20; i++)
            Server.Console.Run("applicant");
        var rivals = Rivals();
        Assert.Equal(4, rivals.Count);
        // One of them is still to be feared.
        Assert.Equal(Server.Players.All.Where(static one => !one.HasAccount && one.State.GetInt("lord.k") == Small).Max(CastleOf),
            rivals.Max(CastleOf));

        lord.Do("GroupAction.inviteUid", "fidk", rivals[0].Key);
        Live(Minute);
        Assert.Equal(rivals[1..], Rivals());

        List<Player> Rivals() => [.. Server.Players.All.Where(one => one.State.GetInt("lord.k") == Small && !AllianceOf(lord).Has(one.Id))];

        static int CastleOf(Player lord) => lord.State.GetInt("maincity.building_list.1.build_lv");
    }

    /// <summary>Somebody begins in a kingdom, or comes back to his city there.</summary>
    OtherLord Enter(int k, string device)
    {
        _ = new OtherLord(Server, device);
        Server.Answer("IndexAction.index", JsonTree.Create("uid_type", "GU", "uid", device, "world", k));
        return new OtherLord(Server, device).Listen();
    }

    void Given(OtherLord lord, Action<Player> change) => Server.InTurn(() => change(Server.Players.Take(lord.Player)));

    Alliance AllianceOf(OtherLord lord) => Read<Alliance>("alliance").Single(one => one.Has(lord.Id));

    int Levels(OtherLord lord) => AllianceOf(lord).Notes.GetTree("studies.tech_list").Rows.Sum(static study => study.Row.GetInt("lv"));

    /// <summary>He founds an alliance, and sends builders to the ore that is nearest.</summary>
    static void Found(OtherLord lord)
    {
        lord.Do("GroupAction.create", "name", "Night Owls", "shortName", "OWL", "img", "BAN1", "lang", "en", "type", 0);
        var ore = lord.Do("WorldwarAction.findGroupOre");
        var (k, x, y) = (lord.Player.State["k"], ore["voidX"], ore["voidY"]);
        lord.Say(ZemMsgNo.REQ_GROUP_BUILD, "k", k, "x", x, "y", y, "buildId", Stronghold);
        lord.Say(ZemMsgNo.REQ_MARCH_OUT, "k", k, "x", x, "y", y, "tp", (int)MARCH_TP.MARCH_TP_GUILD_BUILD,
            "formation", JsonTree.Create("soldier", new List<JsonTree> { JsonTree.Create("k", Soldier, "v", 500) }));
        Assert.Equal("", string.Join(" ", lord.Hear(ZemMsgNo.ACK_ERR).Select(static error => error.GetString("code"))));
    }

    /// <summary>The lords of the server who have come to the realm.</summary>
    IEnumerable<Player> There() => Server.Players.All.Where(static one => !one.HasAccount && one.State.GetInt("lord.k") == Realm);

    /// <summary>Only soldiers of other kingdoms count in the realm, so each player goes to another lord from there.</summary>
    void AttackForeigner(OtherLord lord, int number)
    {
        Given(lord, static player => Arm(player, Best, 50_000));
        var home = lord.Player.Notes.GetInt("home.k");
        // Whoever fights for a temple lives on its isle, out of reach.
        var land = WorldLand.Of(LandPlan.Ancient, Server.Tables[LandPlan.Ancient.Places]);
        var rival = There().Where(one => Server.Tables["neighbour"].GetTree(one.Id) is var row && row.GetInt("k") != home
            && row.GetInt("is_shielded") == 0
            && land.Island(one.State.GetInt("lord.x"), one.State.GetInt("lord.y")) < LandPlan.Ancient.Isles
            && one.State.GetSubJsonTreeList("soldier_list").Exists(static kind => kind.GetInt64("curnum") > 0)).ElementAt(number).State;
        lord.Say(ZemMsgNo.REQ_MARCH_OUT, "k", Realm, "x", rival["x"], "y", rival["y"], "tp", (int)MARCH_TP.MARCH_TP_ATK_PLAYER,
            "formation", JsonTree.Create("soldier", new List<JsonTree> { JsonTree.Create("k", Best, "v", 5000) }));
        Assert.Equal("", string.Join(" ", lord.Hear(ZemMsgNo.ACK_ERR).Select(static error => error.GetString("code"))));
    }

    static long Points(OtherLord lord) => lord.Do("TaskAction.expeditionActivityView").GetInt64("score");

    /// <summary>The leader has all studied for which his allies have given enough.</summary>
    void Study(OtherLord lord)
    {
        foreach (var id in Server.Tables["union_technology"].Rows.SelectMany(static field => field.Row.GetKeys()))
            lord.Ask("GroupAction.techUpgrade", "tech_id", id);
    }

    void AskForHelp(OtherLord lord)
    {
        lord.Ask("BuildingAction.buildingUpgrade", "build_id", "B3", "build_idu", Farm, "queue", 1);
        Given(lord, player => player.State.SetInt64("maincity.queue.1.time", Now + Hour));
        lord.Ask("GroupAction.askGroupHelp", "build_idu", Farm, "type", 1);
    }
}
