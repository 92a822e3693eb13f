/*
 * Tests how news of alliance buildings change the world's data and the windows that are open, and
 * how the outline of a new building is judged on the map. Tell pushes a message through the server
 * to the lord and lets the game settle, after which a test reads union_building_info or the
 * screens. A building is known by its k, x and y. Some tests hand their data straight to a window,
 * without the server.
 */
namespace Crownmere.Tests;

/// <summary>What the game knows of the buildings of alliances, and where the player may put one.</summary>
public sealed class AllianceBuildingTests : GameTest
{
    static WorldController World => Actor.GetWorldController();

    [Fact]
    public void News_change_what_is_known_of_a_building()
    {
        const string Place = """ "k": 2, "x": 88, "y": 170 """;
        // News of a building that has not been viewed are dropped: the list stays empty until
        // ACK_GROUP_BUILD_VIEW brings the whole building.
        Tell(ZemMsgNo.ACK_GROUP_BUILD_DATA_SYNC, $$"""{ {{Place}}, "participant": [{ "uid": "a" }] }""");
        Assert.Empty(World.union_building_info);

        Tell(ZemMsgNo.ACK_GROUP_BUILD_VIEW, $$"""
            {
              {{Place}}, "flagInfo": { "hp": 7 }, "publisher": { "uid": "a", "soldier": { "S1": 5 } },
              "participant": [{ "uid": "b", "soldier": { "S1": 10, "S2": 1 } }]
            }
            """);
        // The arrivals are added to those known: 5 + 10 + 1 from the view and 100 now make 116,
        // while c brings none. An empty flagInfo leaves hp at 7.
        Tell(ZemMsgNo.ACK_GROUP_BUILD_DATA_SYNC,
            $$"""{ {{Place}}, "flagInfo": {}, "participant": [{ "uid": "c" }, { "uid": "b", "soldier": { "S3": 100 } }] }""");
        Assert.Equal((116, 7), (Soldiers(), Building().GetInt("flagInfo.hp")));
        // An ally with two armies there calls back the later one first.
        Tell(ZemMsgNo.ACK_GROUP_BUILD_DEL_MARCH, $$"""{ {{Place}}, "uid": "b", "flagInfo": { "hp": 3 } }""");
        Assert.Equal((16, 3), (Soldiers(), Building().GetInt("flagInfo.hp")));

        static JsonTree Building() => World.union_building_info.GetSubJsonTree(WorldController.GetUnionBuildingDataKey(2, 88, 170))!;

        static long Soldiers() => WorldController.GetPublisherParticipantSoliderCount(Building());
    }

    [Fact]
    public void A_building_that_falls_takes_its_own_windows_along()
    {
        GoHome();
        var place = JsonTree.Create("k", 2, "x", 88, "y", 170);
        UIUnionBuildGarrison.Show((int)MAP_TP.GUILD_FLAG, place, JsonTree.Create("buildId", "UB9"));
        UIUnionBuildingBuild.ShowKXY((int)MAP_TP.GUILD_FLAG, "UB9", 2, 88, 170);
        Settle();
        // One step beside the building, y 171 and not 170, so both windows must stay.
        Tell(ZemMsgNo.ACK_GROUP_BUILD_REMOVE, """{ "k": 2, "x": 88, "y": 171 }""");
        Assert.True(Screens.IsUIActive("UnionBuildingBuildUI") && Screens.IsUIActive("UnionBuildGarrisonUI"));
        Tell(ZemMsgNo.ACK_GROUP_BUILD_REMOVE, place.ToString());
        Assert.False(Screens.IsUIActive("UnionBuildingBuildUI") || Screens.IsUIActive("UnionBuildGarrisonUI"));
        Assert.Equal("union_site_gone", Messages[^1]);
    }

    [Theory]
    [InlineData("999", "")]
    [InlineData("101", "00:03")]
    public void Its_page_closes_when_a_building_is_pulled_down_and_only_its_builders_know_when(string builder, string clock)
    {
        SetsByHand("group");
        Player.SetString("group.gid", "101", false);
        GoIntoTheWorld();
        var cell = JsonTree.Create("k", 2, "x", Player.GetInt("x") + 4, "y", Player.GetInt("y") + 4, "tp", (int)MAP_TP.GUILD_FLAG);
        var news = cell.Clone();
        // The clearTime lies 4 seconds ahead. After 1.5 the remaining 2.5 are shown rounded up as
        // 00:03, but just to a lord of the builders' alliance; after 4 more the time is over and
        // the page closes in both cases.
        news["mapFlagDetail"] = JsonTree.Create("buildId", "UB2", "hp", 1, "maxHp", 1, "status", (int)FlagState.FLAG_STATE_REMOVE,
            "gImg", "BAN1", "gid", builder, "createGid", builder, "clearTime", Now + 4);
        UIUnionBuildingOperation.Show(cell, news);
        Step(1.5f);
        Assert.Equal((true, clock), (Screens.IsUIActive("UnionBuildingOperationUI"), Text("count_down")));
        Step(4);
        Assert.False(Screens.IsUIActive("UnionBuildingOperationUI"));
    }

    [Fact]
    public void The_outline_of_a_building_stays_in_the_middle_and_says_where_it_can_stand()
    {
        GoHome();
        Tap("World");
        StepUntil(static () => UIWorldMap.isCastleShow && !Screens.IsUIActive("CloudLoadingUI"), "The world doesn't show.");
        var ore = Do(World.FindGroupOre)!;
        var (x, y) = (ore.GetInt("voidX"), ore.GetInt("voidY"));
        // The building is asked for at y + 2 and must be placed at y, the spot that FindGroupOre
        // named. bg is hidden there and appears when the place is taken.
        Screens.OnEvent("WorldMapUI", "ShowBuildRect", JsonTree.Create("x", x, "y", y + 2, "type", (int)MAP_TP.GUILD_BASE));
        Step(1);
        Settle();
        Step(.3f);
        var map = Screens.FindUI("WorldMapUI")!;
        var (scroller, outline) = (map.GetComponentInChildren<XMapScroller>()!, map.GetComponentInChildren<XMapBuild>()!);
        Assert.Equal((.35f, (x, y), 11 * 254),
            (scroller.gameObject.Parent!.LocalScale.X, scroller.union_building_pos, outline.xWidget<Sprite>("bg").Width));
        Assert.Equal((BuildError.Normal, false), (outline.error, outline.xSubObject("bg").Active));

        // His own city is in the way.
        Screens.OnEvent("WorldMapUI", "OnScrollTo", JsonTree.Create("x", Player.GetInt("x"), "y", Player.GetInt("y") + 2));
        Settle();
        Step(.3f);
        Assert.Equal((BuildError.NotEmpty, true), (outline.error, outline.xSubObject("bg").Active));
        // Closing takes the XMapBuild away altogether and needs a step to do so.
        PlayerEvents().FireEvent(CommonEventName.UpdateMainUIViewState, JsonTree.Create("close_build_rect", true));
        Step();
        Assert.Null(map.GetComponentInChildren<XMapBuild>());

        static EventController PlayerEvents() => Actor.GetComponent<EventController>()!;
    }

    [Fact]
    public void An_army_that_hurries_and_goods_that_mend_are_reckoned_at_the_building()
    {
        GoHome();
        var place = JsonTree.Create("k", 2, "x", 88, "y", 170);
        UIUnionBuildGarrison.Show((int)MAP_TP.GUILD_FLAG, place, JsonTree.Create("buildId", "UB9"));
        Settle();
        // Both times hang on the one now: 900 seconds give 15:00, and the later list, whose id
        // matches marchId, shortens them to 300 and 05:00.
        var (now, view) = (TimeMgr.instance.GetTimeStamp(), place.Clone());
        view.Merge(JsonTree.Create("publisher", JsonTree.Create("uid", "a"),
            "participant", new List<JsonTree> { JsonTree.Create("uid", "b", "marchId", "m", "startTime", now, "endTime", now + 900) }));
        Screens.OnEvent("UnionBuildGarrisonUI", "UpdateUI", view);
        Assert.StartsWith("15:00", Left());
        Screens.OnEvent("UnionBuildGarrisonUI", "UpdateMarchInfo", new List<JsonTree>
        {
            JsonTree.Create("id", "m", "endPosX", 88, "endPosY", 170, "to", (int)MarchTo.MARCH_TO_OUT, "startTime", now,
                "endTime", now + 300),
        });
        Assert.StartsWith("05:00", Left());

        // The goods picked at first mend 2,500, so 3,200 becomes 5,700 of 6,000.
        UIWallBuyItems.ShowUI("SITE_FIX1", 3200, 6000, 2, 88, 170);
        Step(1);
        Assert.Equal("Durability: 5,700/6,000", Text("itemDesc"));

        static string Left() => Screens.GetUI("UnionBuildGarrisonUI")!.GetElement("b").GetWidget<Label>("Process").Text;
    }

    /// <summary>
    /// Pushes in the server's own turn, and settles so that the caller can look at the effect at
    /// once.
    /// </summary>
    void Tell(short number, string news)
    {
        Server.InTurn(() => Server.Players.Take(TheLord).Push(number, JsonTree.Parse(news)!));
        Settle();
    }
}
