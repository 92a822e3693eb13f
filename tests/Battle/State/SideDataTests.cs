/*
 * Checks how SpawnMgr, BattleHelper and HeroController turn table rows and server answers into the
 * JSON trees that describe the sides of a battle. The constructor runs before each test and puts
 * up the grid, the spawn manager and a small "spawn" table, which the wave tests read. The arena,
 * home and newcomer tests pass trees of their own to BattleHelper and look at the "heros" part of
 * the side that comes back.
 */
namespace Crownmere.Tests;

/// <summary>How tables and the server's words become the two sides of a battle.</summary>
public sealed class SideDataTests : ResourceTest
{
    /// <summary>
    /// The keys "2" are the player's place, not the team: both teams stand in the one campList
    /// entry and differ only in team_id.
    /// </summary>
    const string Arena = """
        {
          "names": { "2": "Bea" }, "lord": { "2": { "uid": "7", "lv": 9, "npc_id": "", "is_npc": 1, "headBox": "12" } },
          "campList": { "2": [
            { "heroid": "H1", "team_id": 1, "hero_pos": 4, "property": { "lv": 130, "quality": 2 }, "star": 2 },
            { "heroid": "H2", "team_id": 2, "hero_pos": 5, "property": { "lv": 60, "quality": 3 }, "star": 3, "skills": { "H2_1": 6 } } ] }
        }
        """;

    public SideDataTests()
    {
        Root.AddComponent<GridManager>();
        SpawnMgr.instance.Init();
        // The row "two" has no wave_3, so its wave_4 is out of reach. The doubled comma in
        // wave_1_heros must be skipped without shifting the pairs of id and count, and m3, which
        // has no count, is left out of the totals: 2 + 1 + 1 makes the 4 expected below.
        AddText("spawn", """
            {
              "two": { "wave_1_dist": 3, "wave_1_heros": "m1,2,,m2,1", "wave_1_monster_factor": { "attack": 2 },
                       "wave_2_dist": 5, "wave_2_heros": "m1,1,m3", "wave_4_dist": 2, "wave_4_heros": "m9,9" },
              "none": { "wave_1_dist": 0, "wave_1_heros": "m1,1" }
            }
            """);
    }

    [Fact]
    public void A_spawn_row_holds_waves_up_to_the_first_without_a_distance()
    {
        var spawns = SpawnMgr.instance;
        Assert.Equal((2, 4, 0), (spawns.GetWaveCount("two"), spawns.GetHeroCount("two"), spawns.GetWaveCount("none")));
        Assert.Equal([new("m1", 2), new("m2", 1)], spawns.GetSpawnList("two", 0)!.hero_ids);
        // Waves are asked for from zero but named from one, so index 1 reads wave_2_dist.
        Assert.Equal(5, spawns.GetWaveDistHeadGridZ("two", 1));
        Assert.Equal(new() { ["m1"] = 3, ["m2"] = 1 }, SpawnMgr.GetSpawnMonsterIDCountList("two"));
        Assert.Empty(Errors);
        // Asking for a wave past the last gives null and logs one error, which is why the log is
        // checked for emptiness just before.
        Assert.Null(spawns.GetSpawnList("two", 2));
        Assert.Single(Errors);
    }

    [Fact]
    public void A_level_brings_each_monster_of_its_first_wave()
    {
        var side = BattleHelper.InitLevelPkData(JsonTree.Create("spawn_id", "two", "level", 0, "level_show", 3), 12)!;
        var monsters = side.GetSubJsonTreeList("heros");
        // A count of 2 becomes two entries, and wave 2 adds nothing. The level is the 12 passed
        // in, not the 0 or 3 of the record.
        Assert.Equal(["m1 12", "m1 12", "m2 12"], monsters.Select(monster => $"{monster["id"]} {monster["level"]}"));
        Assert.All(monsters, monster => Assert.Equal(2, monster.GetInt("wave_monster_factor.attack")));
        Assert.Null(BattleHelper.InitLevelPkData(JsonTree.Create("spawn_id", "none"), 1));
    }

    [Fact]
    public void An_arena_side_is_one_team_or_all_and_a_favoured_one_outgrows_its_rival()
    {
        var data = JsonTree.Parse(Arena)!;
        // The first argument picks the campList entry and the last the team_id; a last argument of
        // 0, as used for the rival below, takes both teams.
        var second = BattleHelper.GetPlayerData(2, data, 2);
        var hero = Assert.Single(second.GetSubJsonTreeList("heros"));
        Assert.Equal("H2 5 60 3 3", string.Join(' ', hero["id"], hero["hero_pos"], hero["lv"], hero["quality"], hero["star"]));
        Assert.Equal(6, hero.GetInt("skills.H2_1"));
        Assert.Equal(("Bea", "12", true), (second.GetString("name"), second.GetString("headBox"), second.GetBool("isnpc")));

        BattleHelper.InitAiyingPKData(second, BattleHelper.GetPlayerData(2, data, 0));
        // The hero was fetched before the call, so these values show that the first side is
        // changed in place: level 60 became 240, quality 3 became 6 and star 3 became 5.
        Assert.Equal((240, 6, 1, 5), (hero.GetInt("lv"), hero.GetInt("quality"), hero.GetInt("military_lv"), hero.GetInt("star")));
    }

    [Fact]
    public void Heroes_bring_all_that_they_have_at_home_to_the_arena()
    {
        var hero = JsonTree.Parse("""
            { "id": "H1", "lv": 60, "star": 3, "quality": 6, "awake_lv": 2, "guard": 1,
              "military": { "pos_1": { "id": "GEAR11_3", "exp": 500 } } }
            """)!;
        // The arena form is merged into a copy, so that the home record stays as it was for the
        // comparison.
        var fighter = hero.Clone();
        fighter.Merge(JsonTree.Create("heroid", "H1", "property", JsonTree.Create("lv", 60, "quality", 6)));
        var side = BattleHelper.GetPlayerData(1, JsonTree.Create("campList", JsonTree.Create("1", new List<JsonTree> { fighter })), 0);
        Assert.Equal(Values(hero), Values(side.GetSubJsonTree("heros.H1")!));

        static string Values(JsonTree hero) => HeroController.GetHeroProp(hero).GetSubJsonTree("n_cp")!.ToString();
    }

    /// <summary>
    /// The cases bracket two separate limits: the low rage of 250 ends somewhere before BR2_4, the
    /// quick use of active skills only before BR3_4.
    /// </summary>
    [Theory]
    [InlineData("BR1_4", true, 250)]
    [InlineData("BR2_4", true, 1000)]
    [InlineData("BR3_4", false, 1000)]
    public void Newcomers_see_active_skills_early(string level, bool isQuick, int rage)
    {
        var side = BattleHelper.InitMainlineAplayerPkData(JsonTree.Create("lord.uid", "1", "name", "Al"), level,
            new() { ["0"] = JsonTree.Create("id", "H1", "lv", 1) });
        Assert.Equal((isQuick, rage, "Al"),
            (side.GetBool("is_quick_use_active_skill"), side.GetInt("heros.0.n_cp.max_rage"), side.GetString("name")));
    }
}
