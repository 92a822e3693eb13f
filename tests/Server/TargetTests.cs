/*
 * Tries every kind of march against every kind of place and compares what the server lets in with
 * the table s_places. The constructor prepares the world and Look takes a picture of the map
 * around the lord, sorted by distance, from which Find takes the nearest place of a name. IsLetIn
 * sends an army within a turn that always fails, so that hundreds of tries leave the world as it
 * was. The picture doesn't follow the world and has to be taken again after real marches.
 */
using Crownmere.Server;

namespace Crownmere.Tests.Server;

/// <summary>What stands at a place says who may come there.</summary>
public sealed class TargetTests : LateLordTest
{
    const int Kingdom = 2;

    /// <summary>
    /// Fine is the code IsLetIn throws itself when nothing has refused the march, so it must differ
    /// from all codes of the server. The names in the other lists stand in ordinal order with one
    /// space between them, as the test compares them as text.
    /// </summary>
    const string Fine = "fine", Enemies = "ATK_PLAYER MASS_PUBLISH SCOUT", Hunters = "MONSTER MONSTER_NEW";

    /// <summary>Where a lord late in the game can send armies, and for what.</summary>
    static readonly (string Place, string Marches, Func<TargetTests, JsonTree, bool> Is)[] s_places =
    [
        ("open land", "OCCUPY", static (_, cell) => cell.GetInt("tp") == (int)MAP_TP.NULL),
        ("a camp", "ATK_PLAYER MASS_PUBLISH OCCUPY SCOUT", static (_, cell) => cell.GetInt("tp") == (int)MAP_TP.HOLD),
        ("a field", "COLLECT", static (_, cell) => Is(cell, MAP_TP.RES) && cell.GetString("uid") == ""),
        ("a field with gatherers", "ATK_PLAYER COLLECT MASS_PUBLISH SCOUT", static (_, cell) =>
            Is(cell, MAP_TP.RES) && cell.GetString("uid") != ""),
        ("a monster", Hunters, static (_, cell) => Is(cell, MAP_TP.NPC)),
        ("a great beast", Hunters, static (_, cell) => Is(cell, MAP_TP.MONSTER_NEW) && cell.GetString("uid") == ""),
        ("somebody in need", Hunters, static (_, cell) => Is(cell, MAP_TP.MONSTER_NEW) && cell.GetString("uid") != ""),
        ("a lair", "MASS_PUBLISH SCOUT", static (_, cell) => Is(cell, MAP_TP.BOSS)),
        ("an enemy's city", Enemies, static (test, cell) => Is(cell, MAP_TP.CITY) && !test.IsAllied(cell) && IsOpen(cell)),
        ("a city with a shield", "", static (test, cell) => Is(cell, MAP_TP.CITY) && !test.IsAllied(cell) && !IsOpen(cell)),
        ("an ally's city", "GARRISON HELP TRANSPORT", static (test, cell) =>
            Is(cell, MAP_TP.CITY) && test.IsAllied(cell) && cell.GetString("uid") != test.Player.Key),
        ("a flag of others", Enemies, static (test, cell) => Is(cell, MAP_TP.GUILD_FLAG) && !test.IsAllied(cell)),
        ("a flag of allies", "BUILD_PUBLISH DEF GUILD_BUILD", static (test, cell) => Is(cell, MAP_TP.GUILD_FLAG) && test.IsAllied(cell)),
        ("a bridge of others", Enemies, static (test, cell) => Is(cell, MAP_TP.WONDER) && !test.IsAllied(cell)),
        ("a bridge of allies", "DEF HELP", static (test, cell) => Is(cell, MAP_TP.WONDER) && test.IsAllied(cell)),
        ("a vein of ore", "", static (_, cell) => Is(cell, MAP_TP.GUIDE_RES)),
    ];

    /// <summary>
    /// A picture from the last Look. Changes in the world show here only after another one.
    /// </summary>
    List<JsonTree> m_map;

    public TargetTests()
    {
        // Whoever gathers is still there when somebody looks.
        Server.Tables["tolvar_rule"].SetInt("collect_speed", 1);
        // Both commands come before the first Look, so that the picture already holds what they
        // change.
        Server.Console.Run("gates");
        Server.Console.Run("win 111");
        m_map = Look();
    }

    [Fact]
    public void Each_place_lets_those_in_who_have_something_to_do_there()
    {
        // The map is sorted by distance, so these are the nearest enemies first.
        var enemies = m_map.Where(cell => Is(cell, MAP_TP.CITY) && !IsAllied(cell))
            .Select(cell => Server.Players.All.Single(lord => lord.Key == cell.GetString("uid"))).ToList();
        // A field with gatherers and a camp aren't there by themselves. Two enemies march in turns
        // that are kept, and after the time for their way the map is looked at again to find them.
        Server.InTurn(() => Send(enemies[0], MARCH_TP.MARCH_TP_COLLECT, Find("a field"), withSoldiers: true));
        Server.InTurn(() => Send(enemies[1], MARCH_TP.MARCH_TP_OCCUPY, Find("open land"), withSoldiers: true));
        Pass(1000);
        m_map = Look();
        // Compares all places at once, so that a failure shows the whole table. The kind's name
        // loses its prefix: MARCH_TP_SCOUT becomes SCOUT.
        Assert.Equal(s_places.Select(static place => (place.Place, place.Marches)), s_places.Select(place =>
            (place.Place, string.Join(' ', Enum.GetValues<MARCH_TP>()
                .Where(kind => kind <= MARCH_TP.MARCH_TP_MINE_MINERAL && IsLetIn(kind, Find(place.Place)))
                .Select(static kind => $"{kind}"["MARCH_TP_".Length..]).Order(StringComparer.Ordinal)))));
    }

    /// <summary>A rally is an attack like any other, and a scout is none.</summary>
    [Fact]
    public void War_takes_hold_of_all_who_attack_others_wherever_that_is()
    {
        foreach (var place in (string[])["an enemy's city", "a flag of others", "a bridge of others"])
            foreach (var kind in (MARCH_TP[])[MARCH_TP.MARCH_TP_SCOUT, MARCH_TP.MARCH_TP_ATK_PLAYER, MARCH_TP.MARCH_TP_MASS_PUBLISH])
            {
                // Read within the turn, as the end of the war is undone together with the march.
                // For the same reason an attack on one place can't be mistaken for the scout's
                // doing at the next.
                var end = 0L;
                Assert.True(IsLetIn(kind, Find(place), lord => end = lord.State.GetInt64("crazy_endtime")));
                // The first comparison is made first: for a scout the end must be 0, and for both
                // attacks it must not be.
                Assert.True(kind == MARCH_TP.MARCH_TP_SCOUT == (end == 0), $"{kind} to {place}");
            }

        // Allies were faster.
        var bridge = Find("a bridge of others");
        // This march isn't undone, unlike those of IsLetIn. The bridge changes hands while the
        // army is on its way, so the refusal comes on arrival and not when it sets out.
        Server.InTurn(() => Send(Player, MARCH_TP.MARCH_TP_ATK_PLAYER, bridge, withSoldiers: true));
        Server.Console.Run("win " + bridge.GetString("info.id"));
        Pass(10_000);
        Assert.Equal("march_own_now", Assert.Single(Lord.Hear(ZemMsgNo.ACK_ERR)).GetString("code"));
    }

    [Fact]
    public void Places_that_lie_on_no_map_are_refused_and_leave_no_mark()
    {
        const int Nowhere = int.MaxValue;
        // Just one of the three values is wrong each time: x, then y, then the kingdom.
        foreach (var (k, x, y) in new[] { (1, Nowhere, 10), (1, 10, Nowhere), (999, 10, 10) })
            foreach (var message in (ReadOnlySpan<short>)[ZemMsgNo.REQ_MAP_GRID_DETAIL, ZemMsgNo.REQ_MAP_GRID_LIST_NEW])
                Lord.Say(message, "k", k, "x", x, "y", y);
        // Lets the world go on for a day and then asks for something ordinary, so that anything
        // the bad places left behind has a chance to do harm.
        Pass(Span.Day);
        Lord.Do("LordAction.lordView");
    }

    /// <summary>
    /// Takes the first match, which is the nearest. A name that isn't in the table fails in Single,
    /// and a place that isn't on the map fails with its name.
    /// </summary>
    JsonTree Find(string name) => m_map.Find(cell => s_places.Single(place => place.Place == name).Is(this, cell))
        ?? throw new InvalidOperationException($"There is no such place as {name}.");

    /// <summary>The whole kingdom, as far as something stands there, and some open land.</summary>
    List<JsonTree> Look()
    {
        // Asks for 25 views around the lord, 60 apart in x and 120 in y. Near the edge Max turns
        // negative corners into 0, so views may overlap and a cell may come twice, which does no
        // harm to Find.
        var (x, y) = (Player.State.GetInt("x"), Player.State.GetInt("y"));
        var map = new List<JsonTree>();
        for (var right = -2; right <= 2; right++)
            for (var down = -2; down <= 2; down++)
            {
                Lord.Say(ZemMsgNo.REQ_MAP_GRID_LIST, "k", Kingdom, "x", Math.Max(0, x + 60 * right), "y", Math.Max(0, y + 120 * down));
                map.AddRange(Lord.Hear(ZemMsgNo.ACK_MAP_GRID_LIST).Single().GetSubJsonTreeList("mapCellData"));
            }
        map.Sort((one, other) => Away(one).CompareTo(Away(other)));
        // The views tell only where something stands, so open land is worked out here: normal
        // ground with nothing closer than 3 steps, counted along x and y. With a thing at (10,
        // 10), (11, 11) is too close at 2 and (12, 11) will do at 3. The cell gets no tp, and that
        // is how Find knows it.
        var land = WorldLand.Of(LandPlan.Of(1), Server.Tables[LandPlan.Of(1).Places]);
        map.Add(MapCells.Footprint(x, y, 20).Where(cell => land.Type(cell.X, cell.Y) == EnumKingdom.TITLE_normal
            && !map.Exists(thing => Math.Abs(thing.GetInt("x") - cell.X) + Math.Abs(thing.GetInt("y") - cell.Y) < 3))
            .Select(static cell => JsonTree.Create("x", cell.X, "y", cell.Y)).First());
        return map;

        int Away(JsonTree cell) => MarchRules.Distance((x, y), (cell.GetInt("x"), cell.GetInt("y")));
    }

    /// <summary>Whether an army would be let in. It doesn't go.</summary>
    bool IsLetIn(MARCH_TP kind, JsonTree cell, Action<Player>? look = null) => Assert.Throws<Refusal>(() => Server.InTurn(() =>
    {
        // Who is in need waits for help, not for soldiers.
        var isAlone = kind is MARCH_TP.MARCH_TP_SCOUT or MARCH_TP.MARCH_TP_TRANSPORT
            || Is(cell, MAP_TP.MONSTER_NEW) && cell.GetString("uid") != "";
        // If Send is refused, that code gets out and the rest is skipped. Otherwise look sees the
        // lord as the march has left him, and Fine undoes it all.
        Send(Player, kind, cell, !isAlone);
        look?.Invoke(Server.Players.Take(Player));
        throw new Refusal(Fine);
    })).Code == Fine;

    void Send(Player lord, MARCH_TP kind, JsonTree cell, bool withSoldiers)
    {
        var count = withSoldiers ? 1 : 0;
        // Takes one kind of soldier of whom there are at least ten, as five of them are sent.
        // Without soldiers the hero stays at home too, since count is 0 for both.
        var soldiers = lord.State.GetSubJsonTreeList("soldier_list").Where(static row => row.GetInt("curnum") > 9).Take(count);
        var heroes = lord.State.GetTree("heroView.had").Keys.Take(count);
        // One message serves all kinds of march, so it carries the time for a rally and the load
        // for a transport even when neither is asked for.
        Server.Hear("REQ_MARCH_OUT", Server.Players.Take(lord), JsonTree.Create("k", Kingdom, "x", cell["x"], "y", cell["y"],
            "tp", (int)kind, "lastTime", Server.Tables["tolvar_aggregation"].GetInt("2"), "massId", "1",
            "resources", new List<JsonTree> { JsonTree.Create("k", "R", "v", Server.Tables["tolvar_rule"].GetInt("union_carry_limit")) },
            "formation", JsonTree.Create("soldier", soldiers.Select(static row => JsonTree.Create("k", row["soldier_id"], "v", 5)).ToList(),
                "hero", heroes.Select(static id => JsonTree.Create("k", id, "v", 0)).ToList())));
    }

    /// <summary>
    /// Where a cell names a createGid, that decides and its gid is not looked at.
    /// </summary>
    bool IsAllied(JsonTree cell) =>
        cell.GetString(cell.ContainsKey("createGid") ? "createGid" : "gid") == Player.State.GetString("group.gid");

    /// <summary>
    /// Either of the two, shield or peace, is enough to close a city.
    /// </summary>
    static bool IsOpen(JsonTree cell) => cell.GetInt64("info.shield") == 0 && cell.GetInt64("info.peace") == 0;

    static bool Is(JsonTree cell, MAP_TP kind) => cell.GetInt("tp") == (int)kind;
}
