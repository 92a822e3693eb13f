/*
 * Opens the mini map, scrolls it to the player and turns taps into places to go to. OnShow first
 * sets up what the client already knows, then asks the server; the answer leads to UpdateInfo,
 * which fills in all the marks. From then on the frame updates do the rest: rendered frames draw
 * borders, logic frames clear away ended battles. Taps on the land are locked from UpdateInfo
 * until the borders are done, and closing the screen resets both the lock and the unfinished
 * drawing.
 */
namespace Crownmere;

/// <summary>The mini map: the islands, who holds what, where the allies are. A tap goes there.</summary>
public sealed partial class MiniWorld : MiniMapScreen
{
    const string Name = "MiniWorldUI", GuideKey = "miniworldGuide.";

    /// <summary>Taps lead to every fourth cell: no finger hits better.</summary>
    const int Coarse = 4;

    /// <summary>
    /// Islands with higher numbers aren't looked up among the closed ones; only a war can turn them
    /// grey.
    /// </summary>
    const int LastIsland = 9;

    public Template wonder_item = null!, player_item = null!, fire_effect = null!, smoke_effect = null!, unionBattleEnemyPoint = null!;

    ScrollView m_sc = null!;

    /// <summary>The kingdom on which the player looks.</summary>
    static int Kingdom => Player.GetInt("k");

    /// <summary>
    /// The key ends in uidk, so whether the guide was seen is remembered separately for each.
    /// </summary>
    static string GuidePreference => GuideKey + ZemPropController.uidk;

    /// <summary>Not while the borders are being drawn.</summary>
    bool canClickMap
    {
        // The initial true goes straight to the backing field without running the setter, so
        // tcpLoading isn't touched before the first assignment.
        get;
        set
        {
            field = value;
            xSubObject("tcpLoading").SetActive(!value);
        }
    } = true;

    public static void Show() => UIMgr.instance.ShowUI(Name);

    public bool CheckCanClickMap() => canClickMap;

    public override void OnStart()
    {
        m_sc = xWidget<ScrollView>("Scroll_View");
        // How far a name is pushed depends on what is in view, so it is worked out again with each
        // move.
        m_sc.MoveCallBack = KeepNamesWhole;
        mapCollider.SetListener(_ => GoToTapped());
        xSubObject("myPosition").SetListener(_ =>
        {
            if (!WorldMap.IsAbroad)
                GoTo(Player.GetInt("x"), Player.GetInt("y"));
        });
        xButton("filter").SetListener(static _ => UIBookMarkShow.Show());
        xButton("GuideBtn").SetListener(_ => Explain());
        xButton("ResBuildBtn").SetListener(_ => ShowResBuild(!showResBuild));
        xButton("WORLD_ENTRANCE").SetListener(static _ => UIEarthWorld.Show());
        PlayerEvents.SetEventListener(CommonEventName.UpdateMapUnionFlag, this, _ => SetMapFlag());
        StartSmartUpdate();
    }

    public override void OnShow(XEvent e)
    {
        init();
        xLabel("title").SetText(Localization.Get("minimap_title", Kingdom));
        InitResBuild();
        SetPlayerPos();
        SetIsland();
        SetMapFlag();
        // The answer may come after the player has closed the screen, so it is used only while the
        // screen is active.
        WorldMap.ReqGetKingdomFlagList(Kingdom, 0, () =>
        {
            if (IsActive())
                UpdateInfo();
        });
        xSubObject("WORLD_ENTRANCE").SetActive(MayTravel);
        xSubObject("filter").SetActive(!GlobalManager.is_mine_war_map);
        xSubObject("tipsBtn").SetActive(false);
        GuideManager.Tell("EnterView", "MiniWorld");
        xSubObject("GuideBtn").SetActive(!GlobalManager.IS_ANCIENT && !GlobalManager.is_empire_map && !GlobalManager.is_mine_war_map);
        xSubObject("GuideBtn").SetGuidePoint(PlayerPrefsManager.GetInt(GuidePreference, 0) == 0);
        xWidget<UIGridEx>("BtnGrid").Reposition();
    }

    public override void OnRenderFrameUpdate() => DrawBorders();

    public override void OnLogicFrameUpdate() => ForgetBattles();

    public override void OnClose(XEvent e)
    {
        (m_territory, canClickMap) = (null, true);
        // With m_territory gone, DrawBorders does nothing more, even if borders were left in the
        // queue. When the game is quitting, the lines are left alone.
        if (!GlobalManager.m_isQuiting)
            xWidget<MiniMapLines>("map").Clear();
    }

    /// <summary>Whether the globe is open to the player.</summary>
    internal static bool MayTravel => Player.GetInt("actAuthority.earth") == 1 && Features.CheckFeatureIsUnlock("WORLD_ENTRANCE")
        && !GlobalManager.is_lord_in_mine_war_map;

    /// <summary>The server has told what is on the map.</summary>
    void UpdateInfo()
    {
        // Locks taps until DrawBorders has finished what UpdateFlag starts below. InitWonder has
        // to come before UpdateUnionBuild, which reads the wonders' marks.
        canClickMap = false;
        InitWonder();
        UpdateWonderWarTip();
        SetUnionPlayers(Data.GetSubJsonTree("pos"));
        UpdateFlag();
        UpdateUnionBuild();
        UpdateBattleInfo();
        SetUnionBattleEnemy(Data.GetSubJsonTree("unionBattle_pos"));
    }

    void SetPlayerPos()
    {
        var (home, here) = (xSubObject("myPosition"), xSubObject("curPosition"));
        home.SetActive(!WorldMap.IsAbroad);
        xWidget<Sprite>("home").SetSpriteName($"{WorldController.GetCastleTileID(City.castleLevel)}{MapRelations.Own}");
        home.LocalPosition = new(MapToTiled(Player.GetInt("x"), Player.GetInt("y")), 0);
        here.SetActive(UIWorldMap.CurPos != Vector2.Zero);
        here.LocalPosition = new(MapToTiled((int)UIWorldMap.CurPos.X, (int)UIWorldMap.CurPos.Y), 0);
        // Reads ActiveSelf, so it must follow the SetActive above: without a current position the
        // view starts at the player's home.
        Show((here.ActiveSelf ? here : home).LocalPosition.X);
    }

    /// <summary>Begins as near to the middle, where the names stand side by side, as a place may lie from the edge of the screen.</summary>
    void Show(float place)
    {
        const float Edge = 60;
        var reach = m_sc.Panel.Width / 2 - Edge;
        var middle = Math.Clamp(mapPicW / 2, place - reach, place + reach);
        // For a panel 600 wide, reach is 240. If the map is 1000 wide and the place is at 100, the
        // middle of 500 is cut to 340, so the map moves to -40 and the place lies 60 from the left
        // edge.
        m_sc.MoveTo(m_sc.gameObject.LocalPosition with { X = m_sc.Panel.Width / 2 - middle });
        m_sc.RestrictWithinBounds(true);
    }

    /// <summary>Closed islands are grey. For those in a war between kingdoms, so is all land that isn't fought over.</summary>
    void SetIsland()
    {
        var isWar = CrossWar.IsJoinCrossWar() && !GlobalManager.IS_ANCIENT && !GlobalManager.is_mine_war_map;
        // An island is grey if it is closed, or if there is a war and it isn't part of it. On the
        // empire map neither counts.
        foreach (var island in Islands)
            SetIslandGrey(island, !GlobalManager.is_empire_map
                && (island <= LastIsland && WorldMap.closeIsland.Contains(island)
                    || isWar && !CrossWarController.IsCrossWarArea($"{island}")));
    }

    void GoToTapped()
    {
        if (!canClickMap)
        {
            GlobalManager.Log("false MapCollider");
            return;
        }
        var at = TappedPlace();
        // Rows are half a grid height apart, and y falls towards the bottom, so row is negative
        // there and its sign is turned below.
        var (column, row) = ((int)MathF.Round(at.X / gridW), (int)MathF.Round(at.Y / gridH * 2));
        // Whole-number division cuts down to a multiple of four: column 7 gives 14 / 4 = 3 and so
        // x = 12; row -9 gives 9 / 4 = 2 and so y = 8.
        GoTo(Coarse * (2 * column / Coarse), Coarse * (-row / Coarse));
    }

    void Explain()
    {
        // The stored 1 keeps the guide point from coming back the next time OnShow runs.
        PlayerPrefsManager.SetInt(GuidePreference, 1, 0);
        xSubObject("GuideBtn").SetGuidePoint(false);
        GuideManager.Tell("cleanGuide", "MiniWorldGuide");
        MiniWorldGuide.Show();
    }
}
