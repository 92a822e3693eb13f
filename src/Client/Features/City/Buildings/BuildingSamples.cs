/*
 * Opens building screens with made-up data, so that they can be looked at in a city that lacks the
 * buildings, troops or states they need. Screens maps a name to an action: the general ones go
 * through Open, which gives the screen a building and a place, while those written by hand call
 * the screen's own Show or pass it a tree of their own. PlaceOf puts a missing building into the
 * player's data and Free takes one out. Neither change is undone here, so a sample opened later
 * can meet what an earlier one left.
 */
namespace Crownmere;

/// <summary>The screens of buildings. What a new city lacks stands there for as long as the game runs, but only to look at.</summary>
sealed class BuildingSamples : ISamples
{
    /// <summary>
    /// Places in the city, not building ids. Plot goes through Free before use, so that it is
    /// empty; Refuge is passed on as it is, without a look at what stands there.
    /// </summary>
    const string Plot = "63", Refuge = "7";

    /// <summary>A building for each screen.</summary>
    static readonly Dictionary<string, string> s_buildings = new()
    {
        ["CastleBuildingInfoUI"] = "B1", ["CastleWallBuildingInfoUI"] = "B2", ["WatchTowerBuildingInfoUI"] = "B13",
        ["FunctionBuildingInfoUI"] = "B19",
        ["ResourcesBuildingInfoUI"] = "B6", ["BarracksBuildingInfoUI"] = "B7", ["HouseBuildingInfoUI"] = "B11",
        ["ResourcesBuildingDetailUI"] = "B6",
        ["BarracksBuildingDetailUI"] = "B7", ["WatchTowerDetailUI"] = "B13", ["TrainingSoldierUI"] = "B7",
        ["HospitalCureSoldierUI"] = "B17", ["CastleBuildingMilitaryInfoUI"] = "B1", ["CastleWallRepairUI"] = "B2",
    };

    public string[] OnlyHere => ["RemoveBuildingUI", "TrainingUI"];

    /// <summary>
    /// The general entries are the screens with a building, by the table or by their own name; the
    /// rest are dropped. The entries in braces are set by key afterwards, so they replace a general
    /// one of the same name, as for HospitalCureSoldierUI. Names in Layouts.Screens must differ,
    /// since the dictionary's constructor throws on a repeated key. Building this dictionary leaves
    /// the player's data alone; only running an action changes it.
    /// </summary>
    public Dictionary<string, Action> Screens => new(Layouts.Screens
        .Select(static screen => (screen, building: s_buildings.GetValueOrDefault(screen) ?? Own(screen)))
        .Where(static sample => sample.building is not null)
        .Select(static sample => KeyValuePair.Create(sample.screen, (Action)(() => Open(sample.screen, sample.building!)))))
    {
        ["CityFunctionBuildingUI"] = static () =>
            UIMgr.instance.ShowUI("CityFunctionBuildingUI",
                JsonTree.Create("buildType", "outward_resources_building", "build_idu", Free(Plot))),
        ["BuildBuildingInfoUI"] = static () =>
            UIMgr.instance.ShowUI("BuildBuildingInfoUI", JsonTree.Create("build_name", "B6", "build_idu", Free(Plot))),
        ["SoldierUpgradeUI"] = static () => UISoldierUpgrade.Show("S1", "S6", PlaceOf("B7")),
        ["UpgradeItemTipUI"] = static () => UIUpgradeItemTipUI.Show("1234", static () => { }),
        ["TrainingUI"] = static () =>
            UITraining.Show("S6", "300", int.Parse(PlaceOf("B7"))),
        ["DisbandTroopUI"] = UIDisbandTroop.Show,
        ["SoldierDetailUI"] = static () => UISoldierDetail.Show("S1"),
        ["TroopDetailUI"] = static () =>
            UIMgr.instance.ShowUI("TroopDetailUI", JsonTree.Create("soldier_list", Army.Values.OfType<JsonTree>().ToList())),
        ["HospitalCureSoldierUI"] = static () =>
        {
            // The wounded must be in the player's data before the screen opens, since Open passes
            // on only the building, its level and its place.
            Player.SetSubJsonTree("soldier_list", Army, false);
            Open("HospitalCureSoldierUI", "B17");
        },
        ["DeleteSoldierUI"] = static () => UIDeleteSoldier.Show("S1", 0, null),
        ["BuildingUpgradeStarUI"] = static () => UIBuildingUpgradeStar.Show(49, PlaceOf("B1"), "B1", ""),
        ["RemoveBuildingUI"] = static () => UIRemoveBuilding.Show("B6", PlaceOf("B6")),
        ["CityDefenseWallUI"] = static () => UICityDefenseWall.Show(PlaceOf("B2")),
        ["CityWallStatisticsUI"] = static () => UICityWallStatistics.Show("B2", $"{City.GetBuildLvByIdu(PlaceOf("B2"))}"),
        ["HeroGuardingCityUI"] = static () =>
        {
            // The formation is keyed by place, counted from 1, while Index counts from 0: three
            // heroes give the keys "1", "2" and "3". With fewer unlocked heroes the later keys are
            // missing.
            var wall = new JsonTree();
            foreach (var (place, hero) in Heroes.SortUnLockHero().Take(3).Index())
                wall[$"{place + 1}"] = hero.GetString("id");
            Player.SetSubJsonTree("wall_data.formation", wall, false);
            UIHeroGuardingCity.Show(4);
        },
        ["SelectRefugeSoldierUI"] = static () => UISelectRefugeSoldier.Show("1", 15),
        ["AlchemyDetailUI"] = static () => UIAlchemyDetail.Show(1, JsonTree.Create("id", "ESSENCE2", "end_time", Now + 500)),
        ["RefugeBuildingInfoUI"] = static () => UIMgr.instance.ShowUI("RefugeBuildingInfoUI", JsonTree.Create("build_idu", Refuge)),
        ["RefugeBuildingInfoUI hiding"] = static () =>
        {
            // This is what sets the hiding state apart from the plain sample: a lord and 1540
            // soldiers in the shelter, with 5000 seconds to go. It stays in the player's data, so
            // the plain sample opened afterwards finds it too.
            Player.SetSubJsonTree("shelter_data", JsonTree.Create("end_time", Now + 5000, "time_id", "2", "lord", 1,
                "soldier", JsonTree.Create("S1", 1200, "S6", 340)), false);
            UIMgr.instance.ShowUI("RefugeBuildingInfoUI", JsonTree.Create("build_idu", Refuge));
        },
        ["AltarSacrificeUI"] = static () => UIMgr.instance.ShowUI("AltarSacrificeUI",
            JsonTree.Create("build_idu", PlaceOf("B16"), "data", JsonTree.Create("startTime", Now - 600, "endTime", Now + 3000))),
        ["AltarSacrificeUI idle"] = static () => UIAltarSacrifice.Show(PlaceOf("B16")),
        ["SupportLegionUI"] = static () => UISupportLegion.Show(PlaceOf("B18")),
        ["SupportLegionUI allies"] = static () =>
        {
            // The server will say that nobody is there.
            GlobalManager.main_actor.GetComponent<ZemMsgDispatch>()!.RegisterHandlerOnce(ZemMsgNo.ACK_EMBASSY_HELP, GlobalManager.instance,
                static _ =>
                    UIMgr.instance.NextFrame(static _ =>
                        UIMgr.instance.OnEvent("SupportLegionUI", "OnEmbassyHelpData", JsonTree.Create("helpFormation", Troops))));
            // Comes after the handler is registered, so that the answer can't arrive before anyone
            // listens. The handler then waits for the next frame and hands the screen Troops as
            // the help that has come. It is registered for one answer, so each opening registers
            // it again.
            UISupportLegion.Show(PlaceOf("B18"));
        },
        ["StationLegionsUI"] = static () => UIStationLegions.Show(JsonTree.Create("holdFormation", Troops,
            "holdLord", JsonTree.Create("uid", "GU_2_511", "name", "Kestrin", "head", "H3", "k", Lord.k, "x", Lord.x + 4, "y", Lord.y + 2),
            "holdHero", new List<JsonTree> { JsonTree.Create("id", "H3", "lv", 24, "star", 3, "quality", 4),
                JsonTree.Create("id", "H5", "lv", 18, "star", 2, "quality", 3) })),
        ["MushroomBuildingInfoUI"] = static () =>
            UIMgr.instance.ShowUI("MushroomBuildingInfoUI", JsonTree.Create("build_idu", PlaceOf(EnumBuildName.Mushroom_House),
            "data", JsonTree.Create("reward_keys", ConfigManager.GetConfig("mushroom_house")!.GetKeysArray().Take(3).ToList()))),
    };

    static JsonTree Army
    {
        get
        {
            var army = new JsonTree();
            // The sum counts the wounded as well as the ready: S1 has 240 ready and 9 hurt, which
            // makes 249. S3 has no wounded, to show that case too.
            foreach (var (id, ready, hurt) in new[] { ("S1", 240, 9), ("S3", 1200, 0), ("S6", 310, 21), ("S12", 300, 8), ("S16", 90, 15) })
                army[id] = JsonTree.Create("soldier_id", id, "sum", ready + hurt, "curnum", ready, "hurt", hurt, "cnum", 0);
            return army;
        }
    }

    static JsonTree Troops =>
        JsonTree.Create("soldier", new List<JsonTree> { JsonTree.Create("k", "S3", "v", 1200), JsonTree.Create("k", "S12", "v", 300) });

    /// <summary>"B17BuildingDetailUI" belongs to the building B17.</summary>
    static string? Own(string screen) =>
        screen.IndexOf("BuildingDetail", StringComparison.Ordinal) is >= 0 and var end ? screen[..end] : null;

    /// <summary>
    /// Screens with "Detail" in their name are told level 12, so that they have a row in the middle
    /// to show; others get level 1. The level goes only to the screen: a building that PlaceOf has
    /// to add is still of level 1 in the player's data.
    /// </summary>
    static void Open(string screen, string id) =>
        UIMgr.instance.ShowUI(screen,
            JsonTree.Create("build_id", id, "build_lv", screen.Contains("Detail") ? 12 : 1, "build_idu", PlaceOf(id)));

    /// <summary>Clears a place, where a city that has grown has long built something.</summary>
    static string Free(string place)
    {
        // Runs when the sample is opened, not when the list of samples is made. Without a building
        // list there is nothing to remove, and the place is returned all the same.
        Player.GetSubJsonTree("maincity.building_list")?.Remove(place);
        return place;
    }

    /// <summary>
    /// Prefers a building that the city has. Otherwise it adds one at a place made from the id
    /// without its first letter, so B7 stands at "10007" and B17 at "100017", and different numbers
    /// never share a place. The result must stay a number, as the sample for TrainingUI parses it.
    /// </summary>
    internal static string PlaceOf(string id)
    {
        var place = City.GetBuildIduByIdSortByLv(id);
        if (place != "")
            return place;
        // Places are numbers; those of the city end long before.
        place = "1000" + id[1..];
        Player.SetSubJsonTree("maincity.building_list." + place, JsonTree.Create("build_idu", place, "build_id", id, "build_lv", 1), false);
        return place;
    }
}
