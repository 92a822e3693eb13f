namespace Crownmere.Tests;

/// <summary>The city as a player sees and touches it, with the server's rules behind it.</summary>
public sealed class CitySceneTests : GameTest
{
    const string Castle = "1", Farm = "61", Mill = "62", Plot = "63", Barracks = "41";

    GameObject m_screen = null!;

    public CitySceneTests()
    {
        CityLinks.MoveTo = UIMainCity.MoveToBuildIdu;
        Enter();
    }

    XMainCityMap Map => m_screen.GetComponentInChildren<XMainCityMap>()!;

    Vector3 Offset => Map.gameObject.LocalPosition;

    [Theory]
    [InlineData(-310, -196)]
    [InlineData(0, -132)]
    [InlineData(310, -68)]
    public void The_menu_of_a_building_at_the_edge_keeps_clear_of_what_stands_there(float building, float firstButton)
    {
        GoHome();
        var castle = XMainCityMap.Shown!.GetBuildByIdu("1")!;
        castle.Position = GlobalManager.uiRoot.ToWorld(new(building, 0, 0));
        UICityMenu.Show(castle, [new("a", "btn_bangzhu", null), new("b", "btn_bangzhu", null), new("c", "btn_bangzhu", null)]);
        Step(0.3f);
        var places = Screens.GetUI("CityMenuUI")!.GetWidget<XArcList>("btn_g")
            .Select(static button => GlobalManager.uiRoot.ToLocal(button.gameObject.Position).X).Order().ToList();
        Assert.Equal(3, places.Count);
        Assert.InRange(places[0], firstButton - 10, firstButton + 10);
    }

    [Fact]
    public void A_player_harvests_opens_a_menu_and_builds()
    {
        Assert.All(ConfigManager.GetConfig("building_pos")!.GetKeysArray(), place => Assert.NotNull(Map.GetBuildByIdu(place)));
        Wait(300);
        Step(5);
        Assert.True(Part(Farm, "TipBg").Active);
        var food = Actor.GetMainActorController().GetRes("R");
        TapBuilding(Farm);
        Assert.True(Actor.GetMainActorController().GetRes("R") > food);
        Assert.False(Part(Farm, "TipBg").Active || Part(Mill, "TipBg").Active);

        TapBuilding(Castle);
        Assert.Contains("Upgrade", Menu());

        Do(cb => City.AddBuilding("B6", Plot, cb));
        Step(0.1f);
        Assert.True(Part(Plot, "Progress").Active && Part(Plot, "UpgradeBuildingAnim").Active);
        Assert.False(Part(Plot, "level_tip").Active);
        Wait(5);
        Step(0.1f);
        Assert.False(Part(Plot, "Progress").Active || Part(Plot, "UpgradeBuildingAnim").Active);
        Assert.Equal("1", Part(Plot, "level_tip/level").GetComponent<Label>()!.Text);

        Assert.True(Part(Plot, "worker").Active);
        Do(cb => City.RemoveBuilding("B6", Plot, cb));
        Step(0.1f);
        Assert.False(Part(Plot, "worker").Active);
    }

    [Fact]
    public void A_full_warehouse_says_that_it_takes_nothing_in()
    {
        Given(state => state.SetInt64("user_info.score.R", City.GetResStorageLimit("R")));
        Enter();
        Wait(300);
        Step(5);
        TapBuilding(Farm);
        Assert.Equal(Localization.Get("warehouse_full", Localization.Get("word_R")), Messages.Single());
    }

    [Theory]
    [InlineData("20", "B19", "Details, Upgrade, Research")]
    [InlineData("21", "B18", "Details, Upgrade, Reinforcements")]
    [InlineData("22", "B27", "Details, Upgrade")]
    [InlineData(Barracks, "B7", "Details, Upgrade, Train")]
    [InlineData("63", "B17", "Details, Upgrade, Heal")]
    [InlineData("3", "B13", "Details, Upgrade, Watchtower")]
    [InlineData("2", "B2", "Details, Upgrade, Defences")]
    public void Each_building_offers_what_it_is_for(string place, string kind, string menu)
    {
        Own(place, kind, 3);
        TapBuilding(place);
        Assert.Equal(menu, string.Join(", ", Menu()));
    }

    [Fact]
    public void The_menu_of_a_building_at_work_brings_the_end_nearer()
    {
        Given(state =>
        {
            state.SetInt("maincity.building_list.1.build_lv", 9);
            state.SetSubJsonTree("maincity.queue.1", JsonTree.Create("build_idu", Castle, "start_time", Now, "time", Now + 5000));
        });
        Enter();
        Assert.False(Part(Castle, "level_tip").Active);
        TapBuilding(Castle);
        Assert.DoesNotContain("Upgrade", Menu());
    }

    [Fact]
    public void A_field_has_nothing_to_collect_while_it_is_being_built()
    {
        Given(state =>
        {
            state.SetSubJsonTree("maincity.queue.1", JsonTree.Create("build_idu", Mill, "start_time", Now, "time", Now + 5000));
            state.SetInt($"maincity.building_list.{Mill}.start_time", Now + 5000);
        });
        Enter();
        Wait(300);
        Step(5);
        TapBuilding(Farm);
        Wait(300);
        Step(5);
        Assert.Equal((true, false), (Part(Farm, "TipBg").Active, Part(Mill, "TipBg").Active));
    }

    [Fact]
    public void A_locked_plot_tells_what_it_waits_for()
    {
        TapBuilding("65");
        Assert.Equal("2", Part("65", "block_lock/lock_lv").GetComponent<Label>()!.Text);
        Assert.Equal("Needs: Castle Level 2", Messages.Single());
    }

    [Fact]
    public void Soldiers_who_need_longer_have_not_joined_the_army()
    {
        Own(Barracks, "B7", 3, "train", JsonTree.Create("soldier_id", "S1", "num", 5, "time", Now + 100, "total_time", 100));
        // The device's clock runs ahead of the server's.
        Player.SetInt($"maincity.building_list.{Barracks}.train.time", Now - 1, true);
        Step(0.1f);
        Tap(Map.GetBuildByIdu(Barracks)!, "TipBg");
        Do(_ => { });
        Assert.DoesNotContain("queue_complete_4", Messages);
        Assert.True(City.IsSoldierTraining(Barracks, false));
    }

    [Theory]
    [InlineData(1, 0)]
    [InlineData(4, 1)]
    [InlineData(40, 11)]
    [InlineData(2000, 22)]
    public void Spoils_pile_up_at_the_gate_until_they_are_fetched(int minutes, int pieces)
    {
        Player.SetInt("dungeonView.gj_start_time", Now - minutes * 60, true);
        Step(0.1f);
        Assert.Equal(pieces, Part("5", "MiJings").Children.Count);
        Player.SetInt("dungeonView.gj_start_time", Now, true);
        Step(0.1f);
        Assert.Empty(Part("5", "MiJings").Children);
    }

    [Fact]
    public void The_city_burns_while_the_player_reads_of_its_wall()
    {
        Player.SetInt("wall_data.fire_tips", 1, false);
        Screens.CloseUI("MainCityUI");
        Enter();
        Screens.GetUI(UIMain.Name)!.GetComponent<UIMain>()!.UpdateQueueList();
        Step(0.1f);
        Assert.True(Part(Castle, "fire_root").Active);
        Screens.CloseUI("MessageBox");
        Step(0.1f);
        Assert.False(Part(Castle, "fire_root").Active);
    }

    [Fact]
    public void The_back_key_closes_a_window_that_came_back_with_the_city()
    {
        GoHome();
        Screens.ShowUI("AlchemyUI");
        Step();
        UIMainCity.Show();
        Step(1);
        PressBack();
        Step(1);
        Assert.False(Screens.IsUIActive("AlchemyUI"));
    }

    [Fact]
    public void The_map_moves_to_a_building_and_lets_go_of_the_player()
    {
        var arrivals = 0;
        Map.MoveToBuildIdu(Farm, () => arrivals++, false);
        Assert.False(Touches.Enabled);
        Step(1);
        Assert.True(Touches.Enabled);
        Assert.Equal(1, arrivals);

        var there = Offset;
        Map.MoveToBuildIdu("nowhere_td", () => arrivals++, false);
        Assert.True(Touches.Enabled);
        Assert.Equal((2, there), (arrivals, Offset));
    }

    [Theory]
    [InlineData(1)]
    [InlineData(1.5f)]
    public void The_land_has_no_bare_edges(float zoom)
    {
        Map.Scale(zoom, Desktop.Pixels / 2);
        foreach (var (x, y) in new[] { (-9999, -9999), (9999, 9999) })
        {
            Map.OnScrollWolrdPos(x, y, true);
            Step();
            foreach (var corner in new[] { new Vector2(1, 1), Desktop.Size - Vector2.One })
            {
                var at = Map.gameObject.ToLocal(Desktop.ToWorld(corner));
                XMainCityMap.LocalPosToGrid(new(at.X, at.Y), out var column, out var row);
                Assert.NotNull(m_screen.FindDeep($"city{column}_{row}"));
            }
        }
    }

    [Fact]
    public void Zooming_keeps_the_land_under_the_finger()
    {
        Map.MoveToBuildIdu(Farm, null, true);
        var finger = new Vector2(500, 700);
        var before = Map.gameObject.ToLocal(GlobalManager.uiCamera.ScreenToWorld(new(finger, 0)));
        Map.Scale(1.4f, finger);
        var after = Map.gameObject.ToLocal(GlobalManager.uiCamera.ScreenToWorld(new(finger, 0)));
        Assert.True(Vector3.Distance(before, after) < 0.1f, $"{before} became {after}");
    }

    void Enter() => m_screen = Open("MainCityUI");

    /// <summary>Puts a building into the city as if it had always stood there.</summary>
    void Own(string place, string kind, int level, params ReadOnlySpan<object?> more)
    {
        var building = JsonTree.Create("build_idu", place, "build_id", kind, "build_lv", level, "start_time", Now);
        building.Merge(JsonTree.Create(more));
        Given(state => state.SetSubJsonTree("maincity.building_list." + place, building));
        Screens.ResetAllUI();
        Enter();
    }

    GameObject Part(string place, string name) => Map.GetBuildByIdu(place)!.Find(name)!;

    static IEnumerable<string> Menu() => Screens.FindUI("CityMenuUI")!.GetComponentsInChildren<Label>().Select(label => label.Text);

    void TapBuilding(string place)
    {
        Map.MoveToBuildIdu(place, null, true);
        Step(0.1f);
        Tap(Map.GetBuildByIdu(place)!, "buildIcon");
        Do(_ => { });
        Step(0.5f);
    }
}
