/*
 * Drives the mini map, its guide and the globe by taps and compares what they show with the world
 * controller's data. OpenMiniMap leads from the city to the mini map, while Middle and Count read
 * the live screens, so the screen they look at has to exist. Taps and touches are followed by
 * steps or settling where the map needs time to answer. The last test needs no screen and calls
 * the grouping of kingdoms directly.
 */
namespace Crownmere.Tests;

/// <summary>The whole kingdom at a glance, and all kingdoms, as a player uses them.</summary>
public sealed class OverviewTests() : GameTest(asVeteran: true)
{
    const string Map = "WorldMapUI", MiniMap = "MiniWorldUI", Globe = "EarthWorldUI";

    static (int X, int Y) Middle
    {
        get
        {
            var map = Screens.FindUI(Map)!.GetComponentInChildren<XMapScroller>()!;
            return (map.centerX, map.centerY);
        }
    }

    /// <summary>
    /// Marks that are switched off stay among the children, so the active ones alone are counted.
    /// </summary>
    static int Count(string container) =>
        Elements.Find(Screens.FindUI(MiniMap)!, container)!.Children.Count(static mark => mark.ActiveSelf);

    [Fact]
    public void The_mini_map_shows_who_is_where_and_leads_there()
    {
        OpenMiniMap();
        var wonders = WorldController.GetWonderCoordinateByMapId()!;
        Assert.Equal(wonders.GetKeys().Count, Count("wonderSp"));
        Assert.True(Count("unionPlayer") > 3);
        var bases = Count("UnionBuildSp");
        // The button is a filter: one tap narrows the alliance's marks to three, the next brings
        // all of them back.
        Tap("ResBuildBtn");
        Assert.Equal(3, Count("UnionBuildSp"));
        Tap("ResBuildBtn");
        Assert.Equal(bases, Count("UnionBuildSp"));

        // News of a battle come while the map is open, and go when it is over.
        var world = Actor.GetWorldController();
        var key = WorldController.GetMapGridKey(Player.GetInt("k"), 120, 240);
        // The battle ends 5 seconds from now, so waiting 6 passes its end. The entry must then
        // leave battleInfo as well as the picture.
        world.battleInfo[key] = JsonTree.Create("et", Now + 5, "tp", 1);
        Screens.OnEvent(MiniMap, "AddBattleInfo", key);
        Assert.Equal(1, Count("battleSp"));
        Wait(6);
        Step(1);
        Assert.Equal((0, false), (Count("battleSp"), world.battleInfo.ContainsKey(key)));

        Tap("wonderSp/111");
        Assert.False(Screens.IsUIActive(MiniMap));
        Assert.Equal((wonders.GetInt("111.pos.x"), wonders.GetInt("111.pos.y")), Middle);

        // The picture itself leads to every fourth cell, once the borders are drawn.
        Tap("MAP");
        Step(2);
        var screen = Screens.FindUI(MiniMap)!.GetComponent<MiniWorld>()!;
        // The cell becomes a point on the islands layer, then a world position, then a window
        // position where the finger goes down.
        var goal = screen.xSubObject("islands").ToWorld(new(screen.MapToTiled(200, 340), 0));
        var at = Desktop.ToWindow(goal);
        Touches.Down(0, at.X, at.Y);
        Touches.Up(0, at.X, at.Y);
        Step(1);
        Settle();
        // Both coordinates of the goal are multiples of 4, so the sum of the deviations is 0, 4 or
        // 8 at most: two grid steps in all.
        Assert.InRange(Math.Abs(Middle.X - 200) + Math.Abs(Middle.Y - 340), 0, 8);
        Assert.Equal((0, 0), (Middle.X % 4, Middle.Y % 4));
    }

    [Fact]
    public void Veins_on_the_mini_map_are_there()
    {
        var world = Actor.GetWorldController();
        GoIntoTheWorld();
        foreach (var row in ConfigManager.GetConfig("map_coordinate")!.Values.OfType<JsonTree>())
        {
            var (x, y) = (row.GetInt("pos.x"), row.GetInt("pos.y"));
            Step(.5f);
            world.ReqMapGridData(2, x, y, false);
            Settle();
            var vein = world.GetMapGridData(2, x, y);
            // Where no vein has arrived the left side is null, which fails the comparison instead
            // of throwing.
            Assert.Equal(((int)MAP_TP.GUIDE_RES, row.GetInt("lv")), (vein?.GetInt("tp"), vein?.GetInt("lv")));
        }
    }

    [Fact]
    public void The_guide_explains_the_map_in_seven_steps()
    {
        OpenMiniMap();
        Tap("GuideBtn");
        for (var step = 1; step < 7; step++)
        {
            Assert.Equal(Localization.Get($"minimap_guide_{step}"), Text("caption"));
            Tap("ui");
        }
        Assert.False(Screens.IsUIActive("MiniWorldGuideUI"));
        Assert.True(Screens.IsUIActive(MiniMap));
    }

    [Fact]
    public void A_lord_finds_another_kingdom_visits_it_and_comes_home()
    {
        OpenMiniMap();
        Tap("WORLD_ENTRANCE");
        Step(3);
        Assert.Equal("K1-K5", Text("serverRange"));
        Tap("kingdomInfo1");
        Tap("Visit");
        Assert.True(Reads(Localization.Get("msg_ban_testServ")));

        Tap("SearchBtn");
        // Kingdom 59 isn't found, while 58 is shown alone, so its label has no range.
        Search("59");
        Assert.True(Reads(Localization.Get("globe_none")));
        Search("58");
        Step(2);
        Assert.Equal("K58", Text("serverRange"));
        Tap("Visit");
        StepUntil(static () => Screens.IsUIActive(Map) && !Screens.IsUIActive(Globe), "The other kingdom doesn't show.");
        Settle();
        Assert.Equal((58, 2), (Player.GetInt("k"), GlobalManager.MAP_ID));

        UIEarthWorld.Show();
        Settle();
        Step(3);
        // Closing the globe during a visit leads home: the kingdom in view is 2 again and the map
        // is centred on the city.
        Tap("Close");
        StepUntil(static () => Screens.IsUIActive(Map) && !Screens.IsUIActive(Globe), "The way home is lost.");
        Settle();
        Assert.Equal((2, Player.GetInt("lord.x"), Player.GetInt("lord.y")), (Player.GetInt("k"), Middle.X, Middle.Y));
    }

    [Fact]
    public void Each_war_zone_has_globes_of_its_own()
    {
        // Kingdoms 6 to 9 are in zone 1 and come first, 1 to 5 in zone 2. With three to a globe,
        // zone 2 splits into 3 and 2. Kingdom 9 has another map_id and is left out.
        var kingdoms = Enumerable.Range(1, 9).Select(static k => JsonTree.Create(
            "kid", k, "cross_zone", k > 5 ? 1 : 2, "map_id", k == 9 ? 4 : 1));
        Assert.Equal([[6, 7, 8], [1, 2, 3], [4, 5]],
            PreviewerEarthManager.Group(kingdoms, 3).Select(static globe => globe.Select(static k => k.GetInt("kid"))));
        Assert.Equal(2, PreviewerEarthManager.Group(kingdoms, 0).Count);
    }

    void OpenMiniMap()
    {
        GoIntoTheWorld();
        Tap("MAP");
        Step(2);
    }

    /// <summary>
    /// The search panel must be open already. SearchBtn, which opened it, also starts the search
    /// once the number is confirmed.
    /// </summary>
    void Search(string number)
    {
        Tap("NumBtn");
        foreach (var digit in number)
            Tap(digit + "Btn");
        Tap("SureBtn");
        Tap("SearchBtn");
    }
}
