/*
 * Checks how heroes grow in level, star, quality and skills, on controllers that hang on one game
 * object. The constructor fills PropController from a small JSON state and then adds
 * HeroController, so each test begins with the heroes H1 and H2. Tests change the state through
 * either controller and read it back through the other, which shows that both keep the same books.
 * xUnit makes a new instance for each test, and so each has a player of its own.
 */
namespace Crownmere.Tests;

public sealed class HeroTests : ResourceTest
{
    readonly PropController m_player;
    readonly HeroController m_heroes;
    readonly List<string> m_news = [];

    public HeroTests()
    {
        // The main actor is a static place, so the player of each new test takes that of the one
        // before.
        var player = GlobalManager.main_actor = new GameObject("player");
        player.AddComponent<EventController>().SetEventListener("hero_count_change", player.GetEventController(), _ => m_news.Add("count"));
        m_player = player.AddComponent<PropController>();
        player.AddComponent<MainActorController>();
        player.AddComponent<ZemItemController>();
        player.AddComponent<SkillController>();
        player.AddComponent<MagicDoorController>();
        player.AddComponent<ZemActivityController>();
        m_player.SetJson(JsonTree.Parse("""
            {"lord":{"lv":10,"head":"H2"},"user_info":{"score":{"HEP":2000,"M":2000}},"bagView":{"item_list":{"H1S":25}},
             "heroView":{"had":{"H1":{"id":"H1","lv":3,"exp":900,"star":1,"max_star":5,"quality":1,"skills":{"H1_1":1}},"H2":{"id":"H2","lv":9,"star":2,"quality":1}}}}
            """)!);
        // The roster must be there first: this controller comes after SetJson has filled the
        // state.
        m_heroes = player.AddComponent<HeroController>();
        Run(1);
    }

    /// <summary>
    /// Fetched anew at each use, so that it shows what a test has just changed.
    /// </summary>
    JsonTree Captain => m_heroes.GetHeroByID("H1")!;

    [Fact]
    public void Level_stars_and_quality_make_a_hero_stronger()
    {
        var values = Captain.GetSubJsonTree("n_cp")!;
        // Each step raises one thing alone: first the level from 3 to 4, then the star, then the
        // quality.
        int[] power =
        [
            HeroController.GetHeroSword(values, 3), Better(4, 1, 1), Better(4, 2, 1), Better(4, 2, 2),
        ];
        // Sorting and dropping doubles leaves the list as it was only if each value is greater
        // than the one before.
        Assert.Equal(power.Order().Distinct(), power);
        // The computed n_cp belongs to the hero that GetHeroByID gives and must not leak into the
        // server's data.
        Assert.False(m_heroes.GetHeroServerDataByID("H1")!.ContainsKey("n_cp"));

        int Better(int level, int star, int quality) =>
            HeroController.GetHeroSword(HeroController.GetHeroProp(Captain, level, star, quality).GetSubJsonTree("n_cp")!, level);
    }

    [Fact]
    public void A_hero_rises_while_the_player_can_pay_and_his_stars_allow_it()
    {
        Assert.True(m_heroes.HeroCanUpLV(Captain, false));
        m_player.SetInt("user_info.score.M", 0, false);
        Assert.False(m_heroes.HeroCanUpLV(Captain, false));

        // With both purses full, only the highest level can still hold him back.
        m_player.SetInt("user_info.score.M", 1_000_000, false);
        m_player.SetInt("user_info.score.HEP", 1_000_000, false);
        m_heroes.SetHeroLv("H1", HeroController.GetHeroMaxLevel(Captain));
        Assert.False(m_heroes.HeroCanUpLV(Captain, false));
    }

    [Fact]
    public void Soul_stones_bring_stars_and_full_stars_the_next_quality()
    {
        Assert.True(m_heroes.HeroCanUpStar(Captain, out var own, out var need));
        Assert.Equal((25, 20), (own, need));
        m_heroes.SetHeroStarData("H1", 2, need);
        // Of 25 stones 20 are spent; the 5 that remain must stand both with the hero and in the
        // bag.
        Assert.Equal((2, 5, 5), (Captain.GetInt("star"), Captain.GetInt("soul_stone"), m_player.GetInt("bagView.item_list.H1S")));
        Assert.False(m_heroes.HeroCanUpStar(Captain));

        // He has 2 of his 5 stars; the next quality opens with the fifth.
        Assert.False(m_heroes.HeroCanUpQuality(Captain, false));
        m_heroes.SetHeroStarData("H1", 5, 0);
        Assert.True(m_heroes.HeroCanUpQuality(Captain, false));
        Assert.False(m_heroes.HeroCanUpQuality(Captain, true));
    }

    [Fact]
    public void A_new_hero_knows_what_his_first_level_teaches_and_learns_more_with_the_next()
    {
        m_heroes.AddHeroData(JsonTree.Create("id", "H3", "sword", 300));
        Assert.Equal(3, m_heroes.hero_count);
        Assert.NotEmpty(m_news);
        Assert.Equal(["H3_1", "H3_2", "H3_3"], m_heroes.GetHeroServerDataByID("H3")!.GetSubJsonTree("skills")!.GetKeys());

        // The fourth skill comes with level 5, and the 400 handed over replaces the sword of 300.
        m_heroes.SetHeroLv("H3", 5, 400);
        Assert.Equal((1, 400), (m_player.GetInt("heroView.had.H3.skills.H3_4"), HeroController.GetHeroSword(m_heroes.GetHeroByID("H3")!)));
    }

    /// <summary>
    /// H2 leads H1 with level 9 against 3. Neither H3 nor H99 is in the roster, and an empty march
    /// has no leader.
    /// </summary>
    [Theory]
    [InlineData("H1 H2", "H2")]
    [InlineData("H1 H99", "H99")]
    [InlineData("H1 H3", "H1")]
    [InlineData("", "")]
    public void The_best_hero_stands_for_a_march(string heroes, string leader)
    {
        var march = new JsonTree { ["formation"] = new JsonTree() };
        // Without RemoveEmptyEntries an empty text would give one hero with an empty id instead of
        // none.
        march.SetSubJsonTreeList("formation.hero",
            [.. heroes.Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(static id => JsonTree.Create("k", id))]);
        Assert.Equal(leader, m_heroes.GetHeroID(march));
    }

    /// <summary>
    /// Level 2 begins at exactly 100, and the greatest int must stop at level 60 without overflow.
    /// </summary>
    [Theory]
    [InlineData(0, 1)]
    [InlineData(99, 1)]
    [InlineData(100, 2)]
    [InlineData(int.MaxValue, 60)]
    public void Experience_makes_the_level(int exp, int level) => Assert.Equal(level, HeroController.GetLevelByExp(exp));
}
