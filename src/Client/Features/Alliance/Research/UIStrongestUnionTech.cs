namespace Crownmere;

/// <summary>What the alliance studies: three fields of technologies, and the skills that it can call.</summary>
public sealed class UIStrongestUnionTech : XUI
{
    public const string Name = "StrongestUnionTechUI";

    public enum TECH_TYPE { War = 1, Development, Territory, Skill = 5 }

    /// <summary>The first kingdom whose pages open one after the other, in the days after its birth.</summary>
    const int unlockServer = 58;

    string techType = "", selectTech = "", m_arrowSelectId = "";

    public UIStrongestUnionTech() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    UIToggleEx Tabs => xWidget<UIToggleEx>("Tabs");

    TechTree Tree => xWidget<TechTree>("Info");

    /// <summary>Opens it, or helps a player without an alliance to find one.</summary>
    public static void Show()
    {
        if (Alliance.isJoinUnion)
            UIMgr.instance.ShowUI(Name);
        else
            UIStrongestUnionJoin.Show(false);
    }

    public override void OnStart()
    {
        RefreshOn("groupTech");
        RenewOn(static () => Alliance.ReqTechView(null, true), AlliesDeeds);
        Tabs.SetListener(OnToggle);
        xSubObject("res1").SetTip(static () => UITip.ShowZemItemTip("GROUP_GOLD"));
        xSubObject("res2").SetTip(static () => UITip.ShowZemItemTip("POINT_U"));
        xButton("DetailBtn").SetListener(static _ =>
            UIRule.Show(0, Localization.Get("fonction_preset_war1"), "word_ruleDescription"));
        Tabs.SetTab($"{(int)TECH_TYPE.Territory}", true);
    }

    public override void OnShow(XEvent e)
    {
        foreach (var type in Enum.GetValues<TECH_TYPE>())
            Tabs.gameObject.GetElement($"{(int)type}").GetComponent<Widget>().SetGrey(DaysUntil($"{(int)type}") > 0);
        if (e.ps.GetSubJsonTree("known") is { } known)
            ShowFirst(known);
        else
            Alliance.ReqTechView(WhileOpen(ShowFirst), false);
    }

    protected override void Refresh() => UpdateUI();

    /// <summary>Shows everything anew. The panel of a technology calls it by its name.</summary>
    public void UpdateUI()
    {
        if (Player.GetSubJsonTree("groupTech") is not { } studies)
            return;
        xLabel("res1/Label").SetText(XUtil.ToFormatString(studies.GetInt64("group_gold"), 1));
        xLabel("res2/Label").SetText(XUtil.ToFormatString(studies.GetInt64("group_score"), 1));
        ShowWork(studies);
        ShowTree(studies);
        (m_arrowSelectId, selectTech) = ("", "");
    }

    /// <summary>Turns to a technology and points at it. Others call it by its name.</summary>
    public void GotoCell(string techid)
    {
        m_arrowSelectId = techid;
        Tabs.SetTab(UnionTechUtil.GetTypeById(techid), true);
    }

    void ShowFirst(JsonTree studies)
    {
        if (studies.GetString("re_tech_id") is { Length: > 0 } recommended)
            GotoCell(recommended);
        else
            UpdateUI();
    }

    void OnToggle()
    {
        var tab = Tabs.currentTab?.gameObject.Name ?? "";
        if (DaysUntil(tab) is > 0 and var days)
        {
            var left = (days - 1) * Span.Day + TimeMgr.instance.GetNextDayStartTimeStamp() - Now;
            UIMgr.instance.ShowMessage($"{Localization.Get("unlock_condition_tips2", OpenDay(tab))} "
                + $"({XCountdown.GetTimeString(left)})", true);
            return;
        }
        techType = tab;
        xSubObject("DetailBtn").SetActive(tab == AllianceRules.Skills);
        UpdateUI();
    }

    /// <summary>The running study or, on the page of skills, the one that helps now.</summary>
    void ShowWork(JsonTree studies)
    {
        var isSkill = techType == AllianceRules.Skills;
        var (id, left) = isSkill ? (studies.GetString("skill_id"), studies.GetInt("skill_end_time") - Now)
            : (studies.GetString("up_tech_id"), studies.GetInt("up_tech_time") - Now);
        xSubObject("work").SetActive(left > 0);
        if (left <= 0)
            return;
        var row = UnionTechUtil.GetTechItem(id, isSkill ? studies.GetInt("skill_lv") : Alliance.GetTechLvById(id)) ?? new();
        var name = Localization.Get(row.GetString("name_key"));
        xLabel("upgrading").SetText(Localization.Get(isSkill ? "union_skill_helps" : "upgrade_alliance", name));
        xWidget<XProgressSlideBar>("count_down").StartProgress(left,
            Math.Max(left, row.GetInt(isSkill ? "buff_time" : "need_time")), isSkill);
        xWidget<XCountdown>("count_down/Label").StartCountdown(left, Refresh);
    }

    void ShowTree(JsonTree studies)
    {
        var isSkill = techType == AllianceRules.Skills;
        var page = (isSkill ? UnionTechUtil.GetSkillList() : ConfigManager.GetConfig("union_technology", techType)) ?? new();
        var recommended = studies.GetString("re_tech_id");
        var columns = XLordTechItem.GetMaxColunm(page);
        // Lines shine as soon as the level is being studied.
        var stored = new JsonTree();
        foreach (var id in page.GetKeys())
            stored[id] = studies.GetInt($"tech_list.{id}.lv");
        Tree.Show(page, stored, columns, (node, id, levels) =>
        {
            var cell = node.GetComponent<XUnionTechTreeCell>()!;
            var level = Alliance.GetTechLvById(id);
            node.GetElement("icon_recommend").SetActive(id == recommended);
            if (isSkill)
                cell.SetSkill(id, levels, level, columns);
            else
                cell.SetInfo(id, levels, level, columns);
            node.SetListener(_ => Choose(id));
        });
        Tree.Mark(m_arrowSelectId != "" ? m_arrowSelectId : selectTech);
        // From above, so that it covers nothing of the tile.
        if (Tree.ScrollTo(m_arrowSelectId) is { } wanted)
            ArrowManager.ShowArrowAtPos(wanted, new(0, wanted.GetComponent<Widget>()!.Height / 2f, 0), ArrowDirection.BUTTOM);
    }

    void Choose(string id)
    {
        selectTech = id;
        Tree.Mark(id);
        UIStrongestUnionTechOperation.Show(techType, id);
    }

    /// <summary>The day in a kingdom's life on which a page opens, from 1.</summary>
    static int OpenDay(string tab) =>
        (ConfigManager.GetConfig("union_technology_unlock") ?? new()).GetInt(tab == AllianceRules.Skills ? "4" : tab) / Span.Day;

    /// <summary>How long a page stays closed; 0 when it is open.</summary>
    static int DaysUntil(string tab) => WorldMap.GetHomeKid() < unlockServer ? 0 : Math.Max(0,
        OpenDay(tab) - TimeMgr.instance.GetPassedServerDays(Servers.GetSourceServerStartTime(), Now) - 1);
}
