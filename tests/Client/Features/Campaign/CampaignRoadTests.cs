namespace Crownmere.Tests;

/// <summary>What the levels of the campaign ask of a lord who has ten heroes, fought one after the other.</summary>
public sealed class CampaignRoadTests : GameTest
{
    /// <summary>A chapter beside the road.</summary>
    const string Veterans = "CPE1";

    /// <summary>So many levels a team may have to learn for the next fight, and all that there are.</summary>
    const int Wall = 3, HighestLevel = 60;

    /// <summary>So much even the best heroes must know by the end of the second land, or nobody has to train his.</summary>
    const int Trained = 3;

    /// <summary>Gives every fight the same luck.</summary>
    const uint Seed = 7;

    /// <summary>Whoever wins first has had luck. So many levels more make up for it, and then other heroes fail so seldom at most.</summary>
    const int Spare = 2, Misled = 10;

    static readonly string[] s_wits = ["H1", "H3", "H5", "H7", "H13"], s_others = ["H1", "H2", "H4", "H6", "H9"];

    readonly List<GameObject> m_sides = [];

    [Fact]
    public void Each_chapter_asks_for_stronger_heroes_and_no_level_is_a_wall()
    {
        var (level, road, walls, misled, chapters) = (1, "", "", "", new Dictionary<string, int>());
        foreach (var (id, row) in ConfigManager.GetTable("barrier").Rows.Where(static row => row.Row.GetString("chapter") != Veterans))
        {
            var (before, byWits, byOthers) = (level, false, false);
            while (!((byWits = Wins(id, level, s_wits)) | (byOthers = Wins(id, level, s_others))))
                Assert.True(++level <= HighestLevel, $"Nobody wins {id}.{road}");
            road += $" {id} {level}";
            walls += level > before + Wall ? $" {id} {before} to {level}" : "";
            misled += byWits != byOthers && !Wins(id, level + Spare, Advise(id, level + Spare, byWits ? s_others : s_wits)) ? " " + id : "";
            chapters[row.GetString("chapter")] = level;
        }
        Assert.True(walls == "", $"Walls:{walls}. Needed:{road}");
        Assert.True(misled.Count(static letter => letter == ' ') <= Misled, $"What a defeat says doesn't help:{misled}");
        Assert.True(chapters["CP2"] >= Trained, $"The second land is won by beginners. Needed:{road}");
        Assert.True(chapters.Values.Zip(chapters.Values.Skip(1)).All(static pair => pair.First < pair.Second),
            $"A chapter asks for no more than the one before it. Needed:{road}");
    }

    /// <summary>The beaten team after all changes that the lord is told to make, the strong in front.</summary>
    static string[] Advise(string id, int level, string[] beaten)
    {
        var heroes = s_wits.Union(s_others).Select(hero => HeroController.GetHeroProp(Hero(hero, 0, level))).ToList();
        var team = heroes.FindAll(hero => beaten.Contains(hero.GetString("id")));
        while (MainlineController.BestChange(id, team, [.. heroes.Except(team)]) is var (newcomer, leaver))
            team[team.IndexOf(leaver)] = newcomer;
        return [.. team.OrderBy(static hero => hero.GetInt("formation_row")).Select(static hero => hero.GetString("id"))];
    }

    /// <summary>Whether a team wins whose heroes have learnt so much, with the stars that they need for it.</summary>
    bool Wins(string id, int level, string[] team)
    {
        var heroes = new JsonTree();
        foreach (var (place, hero) in team.Index())
            heroes[$"{place}"] = Hero(hero, place, level);
        m_sides.ForEach(static side => side.Destroy());
        m_sides.Clear();
        var row = MainlineController.GetLevelCfg(id)!;
        m_sides.Add(ObjectBuilder.CreateEmptyActor(ACTOR_LIFE.DONT_DELETE,
            BattleHelper.InitMainlineAplayerPkData(Player.__GetJsonTree(), id, heroes)));
        m_sides.Add(ObjectBuilder.CreateEmptyActor(ACTOR_LIFE.DONT_DELETE, BattleHelper.InitLevelPkData(row, 1)!));
        JsonTree? result = null;
        GlobalManager.StartBattle(GlobalManager.SN_TEST_COMBAT, BattleContext.CreateBattleContext(m_sides[0], m_sides[1],
            (int)BattleMgr.enPkType.Mainline, row.GetString("map"), ConfigManager.misc.GetInt("level_max_battle_time", 120),
            new(e => result = e.ps), randomSeed: Seed, displayMode: BattleDisplayType.NoGraphicsNoWinnerAni, level_id: id));
        StepUntil(() => result is not null, id + " doesn't end.");
        return result!.GetString("result") == "success";
    }

    static JsonTree Hero(string id, int place, int level)
    {
        var row = ConfigManager.GetRow("hero", id);
        var ranks =
            from rank in Enumerable.Range(1, 6)
            from stars in Enumerable.Range(1, 5)
            where HeroController.GetHeroMaxLevel(rank, row.GetInt("grade"), stars) >= level
            select (rank, stars);
        var (quality, star) = ranks.First();
        var skills = JsonTree.Create(row.GetString("sk5"), 1);
        for (var slot = 1; slot <= 4; slot++)
            if (SkillController.getSkillUnlockLvByPos(level, slot) is > 0 and var reached)
                skills[row.GetString($"sk{slot}")] = reached;
        return JsonTree.Create("id", id, "hero_pos", place, "lv", level, "quality", quality, "star", star,
            "skills", skills);
    }
}
