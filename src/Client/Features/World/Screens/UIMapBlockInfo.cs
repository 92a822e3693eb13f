/*
 * Tells what a cell of the world map is and offers to camp on it, read its rules or plant an
 * alliance building. Show reads the land type once and passes it on with the place; as Kind stays
 * NULL, the base asks the server for nothing and goes straight to Fill. Fill writes the land's
 * name and text, lets ShowThing replace them when the map records something there, then sets the
 * buttons and fits the frame last. Build repeats the checks behind its button and explains a
 * refusal.
 */
namespace Crownmere;

/// <summary>
/// A cell of the world map: what land it is, and what the player may do there. Of what stands on it only the name is told;
/// things that can be used have screens of their own.
/// </summary>
public sealed partial class UIMapBlockInfo() : UIMapCell("", place: "CurPos", mark: "MarkBtn", share: "NoticeBtn")
{
    const int OwnText = -1;

    /// <summary>Towers reach out of their pictures.</summary>
    const float HighestThing = 135;

    const string Camp = "teleport_function_3", Rules = "teleport_function_9";

    /// <summary>What each kind of land is called, and what is said about it.</summary>
    static readonly Dictionary<int, (string Name, string? Says)> s_lands = new()
    {
        [EnumKingdom.TITLE_normal] = ("public_tile_name_0", null),
        [EnumKingdom.TITLE_DISABLED] = ("word_lake", null),
        [EnumKingdom.TITLE_WONDER_PROVINCE] = ("teleport_function_7", "teleport_function_8"),
        [EnumKingdom.TITLE_WONDER_LAND] = ("teleport_function_5", "teleport_function_6"),
        [EnumKingdom.TITLE_BOUNDARY] = ("map_boundry", ""),
        [EnumKingdom.TITLE_WATER] = ("word_black_river", null),
        [EnumKingdom.TITLE_WATER_3] = ("word_black_river", null),
        [EnumKingdom.TITLE_MOUNTAIN] = ("word_mountain", null),
        [EnumKingdom.TITLE_WATER_2] = ("word_lake", null),
        [EnumKingdom.TITLE_SAFE_AREA] = ("emperorGlorySafeZone", "emperorGloryCanntAttack1"),
    };

    /// <summary>The empire map has names of its own.</summary>
    static readonly Dictionary<int, (string Name, string? Says)> s_empire = new()
    {
        [EnumKingdom.TITLE_WONDER_PROVINCE] = ("emperorGlorySpZone", "teleport_function_8"),
        [EnumKingdom.TITLE_WONDER_LAND] = ("emperorGloryBan", "emperorGloryCanntEnter"),
    };

    /// <summary>
    /// Read back from the label, so others are told the name that is on screen, even after a click
    /// has swapped it for the English one. Fill must have run first.
    /// </summary>
    protected override string Subject => xLabel("BlockName").Text;

    int m_type => viewData!.GetInt("type");

    bool IsOpenLand => m_type == EnumKingdom.TITLE_normal;

    /// <summary>Whether a city can stand there.</summary>
    bool IsLand => Cell is null && (IsOpenLand || m_type is EnumKingdom.TITLE_WONDER_PROVINCE or EnumKingdom.TITLE_SAFE_AREA);

    public static void Show(int k, int x, int y) => UIMgr.instance.ShowUI("MapBlockInfoUI",
        JsonTree.Create("k", k, "x", x, "y", y, "type", MapMgr.instance.GetTileProperty(x, y, "type")));

    public override void OnStart()
    {
        base.OnStart();
        xButton("TransferBtn").SetListener(_ => Move());
        xButton("Btn").SetListener(_ => Act());
        xButton("buildFlagBtn").SetListener(_ => Build());
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        // The base plays Sound only from Renew, which takes the server's answer; nothing is asked
        // here, so the click is played directly.
        UIMgr.instance.PlaySound("sound/click_mouse");
    }

    public override void OnClose(XEvent e)
    {
        base.OnClose(e);
        // The screen may outlive the player's data at a log-out.
        GlobalManager.main_actor.Alive()?.GetPropController().SetBool("group.posLinkClicked", false, false);
    }

    protected override void Fill()
    {
        // The empire map's names come first, then the common ones, then an empty name. There
        // TITLE_WONDER_LAND becomes "emperorGloryBan", while TITLE_MOUNTAIN, absent from s_empire,
        // still gives "word_mountain".
        var (name, says) = (GlobalManager.is_empire_map ? s_empire : s_lands).GetValueOrDefault(m_type,
            s_lands.GetValueOrDefault(m_type, ("", null)));
        if (name == "word_black_river" && GlobalManager.IS_ANCIENT)
            name = "word_black_river1";
        ShowName("BlockName", name);
        var isTempleIsle = GlobalManager.IS_ANCIENT && m_type == EnumKingdom.TITLE_WONDER_PROVINCE
            && s_isles.ContainsKey(MapMgr.instance.GetIslandId(x, y));
        // A null text means the general line with the kingdom's number, while "" means no line at
        // all, as for TITLE_BOUNDARY. The temple isle's text goes before both and holds a line
        // break, which FitWindow looks for.
        xLabel("KingTip").SetText(isTempleIsle ? $"{Localization.Get("msg_ban_attack")}\n{Localization.Get("islandUnderAttack")}"
            : says switch { null => Localization.Get("teleport_function_1", k), "" => "", _ => Localization.Get(says) });
        xWidget<Sprite>("BlockIcon").SetSpriteNameAndAdjust("map_touched");
        if (Cell is { } thing)
            ShowThing(thing);

        xSubObject("BtnInfo").SetActive(IsLand && !UIWorldMap.isViewUnionBattleOtherCountry);
        xButton("Btn").SetTextKey(IsOpenLand ? Camp : Rules);
        xSubObject("Btn").SetPossible(!IsOpenLand || !IsAbroad);
        var centre = Player.GetTree("group.union_center_pos");
        // Lit only while the flag of the clicked link is set; OnClose clears it, so the next cell
        // opens unlit.
        xSubObject("light").SetActive(Player.GetBool("group.posLinkClicked")
            && MapCells.IsAmongAllies((x, y), (centre.GetInt("x"), centre.GetInt("y"))));
        ShowMove();
        ShowBuilding();
        FitWindow();
    }

    /// <summary>
    /// Must run after the land's name, picture and text are set, since it replaces them. The land's
    /// text stays when neither a builder nor a holder is named.
    /// </summary>
    void ShowThing(JsonTree thing)
    {
        var (builder, holder) = (thing.GetString("createGName"), thing.GetString("gN"));
        var about = JsonTree.Create("mapFlagDetail", JsonTree.Create("buildId", thing.GetString("info.buildId")));
        ShowName("BlockName", CellNames.Of(thing, about));
        var (kind, wonder) = (thing.GetEnum<MAP_TP>("tp"), thing.GetString("info.id"));
        var icon = xWidget<Sprite>("BlockIcon");
        icon.SetSpriteNameAndAdjust(kind == MAP_TP.WONDER
            ? WorldController.GetWonderCfg(wonder)?.GetString("pic_key") ?? "" : XMapItem.PictureOf(kind));
        // Shrinks a tall picture to 135 and keeps its proportions, but enlarges none: a height of
        // 270 gives 0.5, while 100 would give 1.35 and is held at 1.
        var scale = Math.Min(1, HighestThing / icon.Height);
        (icon.Width, icon.Height) = ((int)(icon.Width * scale), (int)(icon.Height * scale));
        if (builder + holder != "")
            xLabel("KingTip").SetText(Localization.Get("teleport_function_38", Markup.Escape(builder != "" ? builder : holder)));
    }

    /// <summary>Sends troops to hold open land. Other land has rules to read.</summary>
    void Act()
    {
        // Tested before the general rules, because a safe area isn't open land either and would
        // otherwise show the wonder province's rules.
        if (m_type == EnumKingdom.TITLE_SAFE_AREA)
            UIRule.Show(OwnText, Localization.Get("emperorGloryCanntAttack2"), "word_ruleDescription");
        else if (!IsOpenLand)
            UIRule.Show((int)UIRule.RULE_TYPE.WONDER_PROVINC, "", "word_ruleDescription");
        else if (GlobalManager.is_mine_war_map && ActivityController.CheckMineWarOnPrepareTime())
            UIMgr.instance.ShowMessage("wold_diggings_caozuo1");
        else if (WorldController.CheckIsSameKingdom(k, true) && WorldMap.CheckCanMarchTemple(x, y, MARCH_TP.MARCH_TP_OCCUPY))
        {
            CloseUI();
            UISelectArmyToMarch.Show(MARCH_TP.MARCH_TP_OCCUPY, Place);
        }
    }

    /// <summary>An alliance's officers plant its flags, once it has a base.</summary>
    void ShowBuilding()
    {
        var isShown = IsLand && IsOpenLand && GlobalManager.IS_NEW_MAP && k == Lord.k && Alliance.isJoinUnion
            && !GlobalManager.is_empire_map && !GlobalManager.is_mine_war_map && !CrossWar.IsJoinCrossWar();
        xSubObject("buildFlagBtn").SetActive(isShown);
        if (!isShown)
            return;
        // Members without the rank still see the button, marked as not possible; Build tells them
        // why.
        xSubObject("buildFlagBtn").SetPossible(Alliance.IsManager && !IsInBattle);
        if (Alliance.IsManager)
            Alliance.RequestUnionBuildingData(WhileOpen(_ => ShowText()));
        // Writes the text at once from what is known; the answer requested above writes it again,
        // since HasBase may have changed.
        ShowText();

        void ShowText() => xButton("buildFlagBtn").SetTextKey(!Alliance.HasBase ? "creat_allianceF"
            : GlobalManager.SELF_IN_ANCIENT ? "build_flag_expedition" : "build_flag_clan");
    }

    /// <summary>Nobody plants flags where his city only fights.</summary>
    static bool IsInBattle => Alliance.IsInOtherServer() == ZemUnionController.CrossServerType.UnionBattle;

    void Build()
    {
        const int Below = 4;
        if (IsInBattle)
        {
            UIMgr.instance.ShowMessage("Maincity_288");
            return;
        }
        if (!Alliance.IsManager)
        {
            UIMgr.instance.ShowMessage("msg_leaderNofficer_only");
            return;
        }
        // Both targets are taken before closing. A flag goes four cells further in y than the cell
        // shown, (10, 20) giving (10, 24), while a first base starts from the map's current
        // position, whatever cell was opened.
        var ((toX, toY), centre) = ((x, y + Below), UIWorldMap.CurPos);
        CloseUI();
        if (Alliance.HasBase)
            UIWorldMap.ShowAndMove(toX, toY, buildId: AllianceRules.Flag);
        else
            UIWorldMap.ShowAndMove((int)centre.X, (int)centre.Y, buildId: AllianceRules.Base);
    }

    void FitWindow()
    {
        const int Line = 28;
        var (buttons, text) = (xWidget<UIGridEx>("buttons"), xLabel("KingTip"));
        text.gameObject.ShowFoot(UIGridEx.ShownChildren(buttons.gameObject).Count > 0);
        // More than 70 characters, or a line break, count as two lines, 56 high; exactly 70 stay
        // at 28. The text must be final by now, so Fill calls this last.
        topFrame!.FitTo(text, text.Text.Length > 70 || text.Text.Contains('\n') ? 2 * Line : Line);
        buttons.Reposition();
    }
}
