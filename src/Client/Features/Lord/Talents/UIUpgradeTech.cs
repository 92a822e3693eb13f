namespace Crownmere;

/// <summary>Raises one talent by a level or as far as the points go, or opens it.</summary>
public sealed class UIUpgradeTech : XUI
{
    /// <summary>Open; closed, but what it needs can be raised; closed behind another closed one.</summary>
    const int Open = 0, Closed = 1, FarAway = 2;

    int m_unlock_state;

    public UIUpgradeTech() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    string m_techId => viewData!.GetString("techName");

    string m_type => viewData!.GetString("type");

    static int LevelOf(string id) => Player.GetInt("genius." + id);

    /// <param name="techName">The talent's id.</param>
    /// <param name="type">The branch on which it stands.</param>
    public static void Show(string techName, string type) =>
        UIMgr.instance.ShowUI("UpgradeTechUI", JsonTree.Create("techName", techName, "type", type));

    /// <summary>The rows of a talent's levels, from 0 on.</summary>
    public static JsonTree Rows(string type, string id) => ConfigManager.GetTable("tolvar_genius").GetTree($"{type}.{id}");

    /// <summary>What a level gives as a share. What it gives beside that, such as another army, stands in the talent's text.</summary>
    public static float Bonus(JsonTree? row)
    {
        var bonus = (row ?? JsonTree.Empty).GetTree("buff_effect");
        return bonus.GetKeys().Where(IsShare).Sum(key => bonus.GetFloat(key));
    }

    public override void OnStart()
    {
        xButton("UpgradeBtn").SetListener(_ => Raise(() => Genius.StudyGenius(m_type, m_techId, WhileOpen(_ => Celebrate()))));
        xButton("FullLevelBtn").SetListener(_ =>
        {
            if (m_unlock_state == Closed)
                UIMgr.instance.ShowMessage(xLabel("LockTip").Text);
            else
                Raise(() => Genius.FullLevelGenius(m_type, m_techId, "1", WhileOpen(_ =>
                {
                    Celebrate();
                    CloseUI();
                })));
        });
        xButton("UnLockBtn").SetListener(_ => Raise(() => Genius.UnlockStudyGenius(m_type, m_techId, "1", WhileOpen(_ =>
        {
            UpdataInfo();
            Celebrate();
        }))));
        foreach (var levels in (ReadOnlySpan<string>)["DetailBtn", "TechItem"])
            xButton(levels).SetListener(_ => UILordTechDetail.Show(m_type, m_techId));
        RefreshOn("genius_point");
    }

    public override void OnShow(XEvent e) => UpdataInfo();

    protected override void Refresh() => UpdataInfo();

    /// <summary>Says what stands in the way, or goes on.</summary>
    void Raise(Action study)
    {
        var barrier = m_unlock_state == FarAway ? "lord_talents_10"
            : LevelOf(m_techId) >= Rows(m_type, m_techId).Count - 1 ? "talent_mastered"
            : Player.GetInt("genius_point") < 1 ? "lord_talents_11" : "";
        if (barrier == "")
            UILordTech.BeforeChange(study);
        else
            UIMgr.instance.ShowMessage(barrier);
    }

    static bool IsShare(string bonus) => ConfigManager.GetRow("tolvar_buff_type", bonus).GetInt("percentage", 1) != 0;

    static void Celebrate() => UIMgr.instance.PlaySound("sound/building_UP_public", OtherManager.Voice_Building_Task);

    /// <summary>A talent is open as soon as one of those that it needs is high enough.</summary>
    static bool LordTechIsUnLock(JsonTree? row) =>
        row?.GetSubJsonTree("need_tech") is not { } needed || needed.GetKeysArray().Any(id => LevelOf(id) >= needed.GetInt(id));

    static JsonTree? Present(string id) => ConfigManager.GetConfig("tolvar_genius")?.Values.OfType<JsonTree>()
        .Select(branch => Row(branch.GetSubJsonTree(id), LevelOf(id))).FirstOrDefault(static row => row is not null);

    static JsonTree? Row(JsonTree? rows, int level) => rows?.GetSubJsonTree(level.ToString());

    void UpdataInfo()
    {
        var (rows, level) = (Rows(m_type, m_techId), LevelOf(m_techId));
        var (row, next) = (Row(rows, level) ?? JsonTree.Empty, Row(rows, level + 1));
        xLabel("GeniusPointNum").SetInt(Player.GetInt("genius_point"));
        var item = xWidget<XLordTechItem>("TechItem");
        item.SetPos = false;
        item.SetInfo(m_techId, rows, City, Player.GetSubJsonTree("genius"), 0);
        xLabel("title").SetTextKey(row.GetString("name_key"));
        xLabel("desc").SetTextKey(row.GetString("describe_key"));
        xLabel("CurEffect").SetText(next is null ? "" : Localization.Get("lord_talents_6") + XUtil.ToPercent(Bonus(next)));
        xLabel("GeniusPointNumAll").SetInt(rows.Count - 1 - level);

        var isOpen = LordTechIsUnLock(row);
        m_unlock_state = isOpen ? Open : ShowLock(row.GetSubJsonTree("need_tech")!);
        xLabel("CumulativeEffect").SetText(Localization.Get("lord_talents_5") + XUtil.ToPercent(Bonus(row)));
        xSubObject("CumulativeEffect").SetActive(isOpen);
        xSubObject("LockTip").SetActive(!isOpen);
        xSubObject("UnLockBtn").SetActive(!isOpen);
        xSubObject("UpgradeBtn").SetActive(isOpen && next is not null);
        xSubObject("LimitIcon").SetActive(isOpen && next is null);
        foreach (var button in (ReadOnlySpan<string>)["UpgradeBtn", "FullLevelBtn", "UnLockBtn"])
            xSubObject(button).SetPossible(next is not null && Player.GetInt("genius_point") > 0
                && (isOpen || button == "UnLockBtn" && m_unlock_state == Closed));
    }

    /// <summary>Says what the talent needs, and how far away that is.</summary>
    int ShowLock(JsonTree needed)
    {
        var first = needed.GetKeysArray()[0];
        var state = LordTechIsUnLock(Present(first)) ? Closed : FarAway;
        xLabel("LockTip").SetText((state == Closed ? "" : Tints.Worse)
            + Localization.Get("Maincity_259", Localization.Get("genius_name_" + first), needed.GetInt(first)));
        return state;
    }
}
