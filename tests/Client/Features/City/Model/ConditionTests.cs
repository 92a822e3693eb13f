/*
 * Checks the rules and lookups around buildings: what an upgrade needs, where a building goes,
 * which limits the levels give, where the player is led and which screens open. The tests mostly
 * set levels or stocks first and then put one question to City or ZemCityController. Expected
 * limits are read from the same table rows the game uses, so they follow changes of balance.
 */
namespace Crownmere.Tests;

public sealed class ConditionTests : GameTest
{
    /// <summary>
    /// Null means the conditions are met. An empty text means refused without a reason, as for
    /// castle level 99 or a second new farm too many.
    /// </summary>
    [Theory]
    [InlineData("B1", 2, "", null)]
    [InlineData("B1", 3, "", "Farm Level 2")]
    [InlineData("B1", 3, "61=2", null)]
    [InlineData("B1", 9, "1=8 2=8 23=7", "Institute Level 1")] // there is none
    [InlineData("B1", 99, "", "")]
    [InlineData("B6", 1, "", null)]
    [InlineData("B6", 1, "63=B6", "")] // no more of them yet
    [InlineData("B7", 1, "W=0", "Something is still missing.")]
    [InlineData("B6", 6, "1=6 S=90000", null)]
    [InlineData("B6", 6, "1=6 S=0", "Something is still missing.")]
    public void What_a_building_needs(string kind, int level, string changes, string? missing)
    {
        Given(state =>
        {
            foreach (var change in changes.Split(' ', StringSplitOptions.RemoveEmptyEntries))
            {
                var (name, value) = (change.Split('=')[0], change.Split('=')[1]);
                // A change takes one of three forms: "W=0" sets a stock, "61=2" sets the level of
                // a place, and "63=B6" puts a new level 1 building there, as B6 is no number.
                if (!char.IsDigit(name[0]))
                    state.SetInt($"user_info.score.{name}", int.Parse(value));
                else if (int.TryParse(value, out var reached))
                    state.SetInt($"maincity.building_list.{name}.build_lv", reached);
                else
                    state.SetSubJsonTree($"maincity.building_list.{name}",
                        JsonTree.Create("build_idu", name, "build_id", value, "build_lv", 1));
            }
        });
        SetsByHand("user_info.score");
        // R and W are raised so that they don't cause a refusal in the other rows. W is multiplied
        // instead of set, so a row with W=0 still has none.
        Player.SetInt64("user_info.score.R", 100_000_000, false);
        Player.SetInt64("user_info.score.W", Player.GetInt64("user_info.score.W") * 10000, false);

        var isMet = City.CanBuildBuilding(kind, level, out var condition);

        Assert.Equal((missing is null, missing ?? ""), (isMet, condition ?? ""));
    }

    /// <summary>
    /// With isNew the answer is a free place, otherwise one where the kind already stands. An empty
    /// text means there is no place.
    /// </summary>
    [Theory]
    [InlineData("B6", false, "61")] // the one that stands
    [InlineData("B6", true, "63")]
    [InlineData("B3", true, "63")]
    [InlineData("B7", true, "41")]
    [InlineData("B1", true, "")]
    [InlineData("B19", true, "")] // its own place opens later
    public void Where_a_building_goes(string kind, bool isNew, string place) => Assert.Equal(place, City.FindBuild(kind, isNew));

    [Fact]
    public void Limits_grow_with_the_buildings()
    {
        Given(state =>
        {
            state.SetInt("maincity.building_list.1.build_lv", 12);
            state.SetInt("maincity.building_list.23.build_lv", 5);
        });
        var castle = Row("B1", 12).GetSubJsonTree("effect")!;
        Assert.Equal((castle.GetInt("soldier_limit"), castle.GetInt("hero_limit"), castle.GetInt("array_limit")),
            (City.maxArmySize, City.GetHeroMarchLimit(), City.GetMarchLimit()));
        // Place 23 holds the B20 whose level was set above, and its row gives the storage limit.
        Assert.Equal(Row("B20", 5).GetInt64("resource_storage_limit.W"), City.GetResStorageLimit("W"));
        Assert.Equal(0, City.GetMassLimit());
        Assert.True(City.GetResLimit("W") > 0);

        // A timed bonus of 1.9 adds one march.
        Player.SetSubJsonTreeList("time_buff.10_array_limit",
            [JsonTree.Create("add", 1.9, "endTime", Now + 60), JsonTree.Create("add", 5, "endTime", Now)], false);
        // The second bonus ends exactly now and no longer counts; with it the sum of 6.9 would add
        // six marches.
        Assert.Equal(castle.GetInt("array_limit") + 1, City.GetMarchLimit());
    }

    [Fact]
    public void The_player_is_led_to_what_he_can_do_next()
    {
        var seen = new List<string>();
        // Records the places instead of moving the view, so the calls below can be told apart by
        // what they add.
        CityLinks.MoveTo = (place, _) => seen.Add(place);
        Assert.True(City.CheckCanBuildIdu(only_check: true));
        City.CheckCanBuildIdu(only_check: false);
        City.CheckCanUpgradeBuild();
        Assert.Equal("62", City.FindBuildingById("B3"));

        // 63 comes from the check that may move, 1 from the upgrade and 62 from the search for B3.
        // The call with only_check leaves no trace.
        Assert.Equal(["63", "1", "62"], seen);
    }

    [Fact]
    public void Buildings_open_their_screens()
    {
        City.ShowBuildUpgradePanel("1");
        Step();
        Assert.Equal("1", Screens.GetUI("CastleBuildingInfoUI")!.GetComponent<XUI>()!.viewData!.GetString("build_idu"));
        ZemCityController.ShowBuildDetailUI("B1", 3, "1");
        Assert.True(Screens.IsUIActive("B1BuildingDetailUI"));
        ZemCityController.ShowBuildDetailUI("B12", 1, "7");
        // A kind without a detail screen is reported and not thrown, and the test has to claim
        // that report.
        Expect("UI Building Detail Not Fount:B12");

        // One that is being built is shown in the city instead, and nobody is led to it.
        GrowTo(2);
        Assert.Equal("61", City.GetMinLvCanUpdateById("B6")!.GetString("build_idu"));
        Do(cb => City.UpgradeBuilding("B6", "61", cb));
        // The only farm is busy, so there is none left to suggest.
        Assert.Null(City.GetMinLvCanUpdateById("B6"));
        City.ShowBuildUpgradePanel("61");
        Assert.False(Screens.IsUIActive("ResourcesBuildingInfoUI"));
    }

    /// <remarks>Above level 30 most buildings list their stars, a few their further levels.</remarks>
    [Theory]
    [InlineData("B1", 35, "30", 30)]
    [InlineData("B16", 45, "1★ 5/10", 60)]
    public void The_levels_of_a_building_are_listed_and_its_own_is_lit(string kind, int level, string own, int all)
    {
        ZemCityController.ShowBuildDetailUI(kind, level, "1");
        Step();
        var list = Screens.GetUI($"{kind}BuildingDetailUI")!.GetWidget<XList>("list");
        // The lit row is known only by its background sprite.
        var lit = list.Where(static row => row.gameObject.GetComponent<Sprite>()!.SpriteName == "bg_hengdi");
        // At level 35 the castle's list ends at 30, so that last row is lit. B16 lists all 60
        // levels, and 45 is 15 steps above 30: one star and 5 of 10.
        Assert.Equal((own, all), (Assert.Single(lit).gameObject.GetWidget<Label>("number").Text, list.Count()));
    }

    /// <summary>
    /// S0 and S31 lie just outside the numbers with a badge, and T3 has another letter: they get an
    /// empty name instead of an error.
    /// </summary>
    [Theory]
    [InlineData("S1", "bubing_biao")]
    [InlineData("S10", "qiangbing_biao")]
    [InlineData("S30", "qiangbing_biao")]
    [InlineData("S31", "")]
    [InlineData("S0", "")]
    [InlineData("T3", "")]
    public void Soldiers_wear_the_badge_of_their_kind(string soldier, string badge) =>
        Assert.Equal(badge, ZemCityController.GetSoldierTypeSpriteName(soldier));
}
