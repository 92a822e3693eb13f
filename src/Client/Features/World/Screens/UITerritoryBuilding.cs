namespace Crownmere;

/// <summary>
/// Lies over the world map while an officer chooses a place for a building of his alliance: what it is for, and what it costs.
/// The map moves below its outline meanwhile.
/// </summary>
public sealed class UITerritoryBuilding : XUI
{
    const string Screen = "TerritoryBuildingUI", Map = "WorldMapUI", FlagLine = "desc_flag_clan3";

    /// <summary>What each kind is for, in a line and at length.</summary>
    static readonly Dictionary<MAP_TP, (string Line, string Help)> s_texts = new()
    {
        [MAP_TP.RES] = ("desc_resource_centre02", "desc_resource_centre01"),
        [MAP_TP.GUILD_BASE] = ("desc_forteresse_clan2", "desc_forteresse_clan1"),
        [MAP_TP.GUILD_FLAG] = (FlagLine, "desc_flag_clan1"),
    };

    (int X, int Y) building_pos;
    bool isResEnough;

    string buildId => viewData!.GetString("buildId");

    /// <param name="buildId">A row of "union_build".</param>
    /// <param name="x">The cell on which it would stand.</param>
    /// <param name="y">The cell.</param>
    public static void Show(string buildId, int x, int y) => WorldController.REQ_Union_Res(stock =>
        UIMgr.instance.ShowUI(Screen, JsonTree.Create("buildId", buildId, "x", x, "y", y, "resData", stock)));

    public static void CloseView() => UIMgr.instance.CloseUI(Screen);

    public override void OnStart()
    {
        xButton("btn_build").SetListener(_ => Build());
        xButton("btn_help").SetListener(_ => UIRule.Show(-1, Localization.Get(Texts.Help), "word_ruleDescription"));
        PlayerEvents.SetEventListener(XMapBuild.Moved, this, OnMoved);
    }

    public override void OnShow(XEvent e)
    {
        building_pos = (e.ps.GetInt("x"), e.ps.GetInt("y"));
        xLabel("name").SetText(ZemUnionController.GetUnionBuildingName(buildId));
        xLabel("label_des").SetTextKey(GlobalManager.SELF_IN_ANCIENT && Texts.Line == FlagLine ? "desc_flag_ancient" : Texts.Line);
        ShowCosts(e.ps.GetTree("resData"));
        MakeRoom(true);
    }

    public override void OnClose(XEvent e)
    {
        // The screen may outlive the player's data at a log-out.
        if (GlobalManager.main_actor.Alive() is null)
            return;
        MakeRoom(false);
        UIMgr.instance.OnEvent(Map, nameof(UIWorldMap.ScaleTo), XMapScroller.Usual);
    }

    (string Line, string Help) Texts => s_texts.GetValueOrDefault(
        ConfigManager.GetConfig("union_build", buildId)?.GetEnum<MAP_TP>("map_type") ?? MAP_TP.NULL, ("", ""));

    void OnMoved(XEvent e)
    {
        var place = (Vector2)e.ps["pos"]!;
        building_pos = ((int)place.X, (int)place.Y);
    }

    void ShowCosts(JsonTree stock)
    {
        isResEnough = true;
        var costs = Alliance.getUnionBuildingRes(buildId);
        var goods = costs.GetKeys().FindAll(good => costs.GetInt64(good) >= 1);
        xSubObject("ResourceList").SetActive(goods.Count > 0);
        xWidget<XList>("ResourceList").Fill(goods, (row, good) =>
        {
            var (needed, owned) = (costs.GetInt64(good), stock.GetInt64(good == "POINT_U" ? "Score" : good));
            isResEnough &= owned >= needed;
            row.GetWidget<Sprite>("icon").SetSpriteName(ZemItemController.GetItemIcon(good));
            row.GetWidget<Label>("value").SetText((owned >= needed ? "" : Tints.WorseOnDark) + XUtil.ToFormatString(needed, 1));
        });
    }

    void Build()
    {
        var ((x, y), building) = (building_pos, buildId);
        if (!WantsOre || WorldMap.CheckGridRegionContainUnionRes(x, y, building))
            Place(x, y);
        else
            WorldMap.FindGroupOre(WhileOpen(ore =>
            {
                var isRoom = ore.GetInt("voidX") != 0 && ore.GetInt("voidY") != 0;
                var (toX, toY) = isRoom ? (ore.GetString("voidX"), ore.GetString("voidY")) : (ore.GetString("x"), ore.GetString("y"));
                // Zeros mean that there is none left.
                UIBuildingUnionResMessageBox.Show(answer =>
                {
                    if (answer.GetString("type") == "searchBtn")
                        UIMgr.instance.OnEvent(Map, nameof(UIWorldMap.OnScrollTo),
                            JsonTree.Create("buildId", building, "x", answer.GetInt("x"), "y", answer.GetInt("y"), "diffuse", 0));
                    else
                        Place(x, y);
                }, toX == "0" ? "" : toX, toY == "0" ? "" : toY);
            }));
    }

    /// <summary>The first stronghold of an alliance stands over ore; in the ancient realm each alliance begins anew.</summary>
    bool WantsOre =>
        buildId == AllianceRules.Base || GlobalManager.SELF_IN_ANCIENT
            && ConfigManager.GetConfig("union_build", buildId)?.GetEnum<MAP_TP>("map_type") == MAP_TP.GUILD_BASE
            && !Alliance.GetUnionBuildingByType((int)MAP_TP.GUILD_BASE)
                .Exists(static site => site.GetInt("k") == WorldMap.GetAncientKingdomId());

    void Place(int x, int y)
    {
        if (isResEnough)
            WorldMap.TryBuilding(x, y, buildId);
        else
            UIMgr.instance.ShowMessage("word_resourceClan_lack");
    }

    /// <summary>The buttons of the game give way to the map, and come back with the outline gone.</summary>
    static void MakeRoom(bool isChoosing) => PlayerEvents.FireEvent(CommonEventName.UpdateMainUIViewState, JsonTree.Create(
        "left", !isChoosing, "right", !isChoosing, "top", !isChoosing, "bottom", !isChoosing, "close_build_rect", !isChoosing));
}
