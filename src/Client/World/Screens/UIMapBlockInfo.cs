namespace Crownmere;

/// <summary>A cell of the world map on which nothing stands: what land it is, and what the player may do there.</summary>
public sealed partial class UIMapBlockInfo() : UIMapCell("", place: "CurPos", mark: "MarkBtn", share: "NoticeBtn")
{
    const int OwnText = -1;

    const string Rules = "teleport_function_9";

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

    protected override string Subject => xLabel("BlockName").Text;

    int m_type => viewData!.GetInt("type");

    /// <summary>Whether a city can stand there.</summary>
    bool IsLand => m_type is EnumKingdom.TITLE_normal or EnumKingdom.TITLE_WONDER_PROVINCE or EnumKingdom.TITLE_SAFE_AREA;

    public static void Show(int k, int x, int y) => UIMgr.instance.ShowUI("MapBlockInfoUI",
        JsonTree.Create("k", k, "x", x, "y", y, "type", MapMgr.instance.GetTileProperty(x, y, "type")));

    public override void OnStart()
    {
        base.OnStart();
        xButton("TransferBtn").SetListener(_ => Move());
        xButton("Btn").SetListener(_ => UIRule.Show(m_type == EnumKingdom.TITLE_SAFE_AREA ? OwnText : (int)UIRule.RULE_TYPE.WONDER_PROVINC,
            m_type == EnumKingdom.TITLE_SAFE_AREA ? Localization.Get("emperorGloryCanntAttack2") : "", "word_ruleDescription"));
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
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
        var (name, says) = (GlobalManager.is_empire_map ? s_empire : s_lands).GetValueOrDefault(m_type, s_lands.GetValueOrDefault(m_type, ("", null)));
        if (name == "word_black_river" && GlobalManager.IS_ANCIENT)
            name = "word_black_river1";
        ShowName("BlockName", name);
        xLabel("KingTip").SetText(says switch { null => Localization.Get("teleport_function_1", k), "" => "", _ => Localization.Get(says) });

        // Troops can't be sent to hold open land yet, so only land with rules of its own has something to say.
        xSubObject("BtnInfo").SetActive(m_type is EnumKingdom.TITLE_WONDER_PROVINCE or EnumKingdom.TITLE_SAFE_AREA);
        xButton("Btn").SetTextKey(Rules);
        xSubObject("TransferBtn").SetActive(IsLand && !IsAbroad && !GlobalManager.is_empire_map && !GlobalManager.is_mine_war_map);
        FitWindow();
    }

    void FitWindow()
    {
        const int Line = 28;
        var (buttons, text) = (xWidget<UIGridEx>("buttons"), xLabel("KingTip"));
        text.gameObject.ShowFoot(UIGridEx.ShownChildren(buttons.gameObject).Count > 0);
        topFrame!.FitTo(text, text.Text.Length > 70 ? 2 * Line : Line);
        buttons.Reposition();
    }
}
