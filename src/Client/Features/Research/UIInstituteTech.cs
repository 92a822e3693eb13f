/*
 * Lists the fields of research and opens the tree of the one that the player picks. UpdateUI lets
 * the base class read the institute first, then UpdateList fills a row for each field in the
 * technology table, with its lock, its mark and a listener. A technology to lead to, kept in
 * m_arrowSelectId, gives its field an arrow and is handed on to UITechnologyTech when a field is
 * opened.
 */
namespace Crownmere;

/// <summary>The institute: the fields of research, each with the level of the institute that opens it.</summary>
public sealed class UIInstituteTech : UIBaseInstituteTech
{
    /// <summary>
    /// First technology of a field that needs more than the institute's level; GetTechIsUnlock and
    /// the message for a locked field both look for it.
    /// </summary>
    const string AllianceArmy = "UBT11";
    const string Table = "tolvar_technology";

    /// <summary>
    /// By the field's key in the technology table. A field that is missing here still gets a row,
    /// with an empty name and a substitute icon.
    /// </summary>
    static readonly Dictionary<string, (string Name, string Icon)> s_fields = new()
    {
        ["1"] = ("Institute_2", "btn_junshi"), ["2"] = ("Institute_3", "btn_jingji"), ["3"] = ("Institute_1", "btn_chengfang"),
        ["4"] = ("Institute_4", "btn_mowuliesha"), ["5"] = ("Institute_Advanced", "btn_jinjiejunshi"),
        ["6"] = ("Institute_queue", "btn_xingjunbuzhen"), ["9"] = ("soldatenUp", "btn_shibingjinjie"),
        ["10"] = ("allianzeBattle", "btn_lianmengduijuevs"), ["11"] = ("allianzeBattle_ military", "btn_lianmengduijuejunshi"), // sic
        ["12"] = ("tech_name_corps", "btn_tezhongbudui"),
    };

    /// <summary>
    /// Empty when there is nothing to lead to. It outlasts refreshes, so the arrow returns until a
    /// field has been opened.
    /// </summary>
    string m_arrowSelectId = "";

    /// <param name="techId">A technology to lead the player to; empty for none.</param>
    public static void Show(string build_idu, string? techId = "") =>
        UIMgr.instance.ShowUI("InstituteTechUI", JsonTree.Create("build_idu", build_idu, "techId", techId ?? ""));

    public override void OnStart()
    {
        base.OnStart();
        RefreshOn("maincity.building_list", "user_info.score", "user_info.vip_lv");
        // A finished technology only changes the marks here, so the list isn't filled again.
        Player.SetPropertyChangeEventListener("techView.tech", this, OnResearched);
    }

    public override void OnShow(XEvent e)
    {
        // A technology asked for by the caller goes before that of a waiting task. It must be set
        // before base.OnShow, which already fills the list.
        m_arrowSelectId = e.ps.GetString("techId") is { Length: > 0 } asked ? asked
            : TaskManager.instance.waitTask is { type: TASK_SUB_TYPE.TECH_LV or TASK_SUB_TYPE.FIRST_TECH_LV } task ? task.target : "";
        base.OnShow(e);
    }

    protected override void Refresh() => UpdateUI();

    public override void UpdateUI()
    {
        // Goes first because it sets m_build_lv, against which the fields' locks are checked.
        base.UpdateUI();
        UpdateList(ConfigManager.GetTable(Table));
    }

    public void UpdateList(JsonTree technologyCfg)
    {
        GameObject? target = null;
        // Should several fields hold the technology, the last one gets the arrow, so there is only
        // one.
        var wanted = technologyCfg.GetKeysArray()
            .LastOrDefault(type => m_arrowSelectId != "" && Field(technologyCfg, type)?.IsSubJsonTree(m_arrowSelectId) == true);
        xWidget<XList>("list").Fill(technologyCfg.GetKeysArray().Where(type => Field(technologyCfg, type) is not null), (element, type) =>
        {
            element.Name = type;
            ShowField(element, type, Field(technologyCfg, type)!);
            if (type == wanted)
                target = element;
        });
        if (target is not null)
            ArrowManager.ShowArrowAtObj(target, ArrowDirection.RIGHT);
    }

    /// <summary>Whether a field is open; else what it waits for, if the institute must grow.</summary>
    public bool GetTechIsUnlock(JsonTree cfg, out string lvTip)
    {
        // The field opens with its first technology: row 0 of that one names the level of the
        // institute. Without such a row the need is 0.
        var first = JsonTreeEx.GetId(cfg);
        var row = cfg.GetSubJsonTree(first + ".0");
        var need = row?.GetInt("up_need_buildlv") ?? 0;
        lvTip = m_build_lv < need
            ? $"{Localization.Get("build_name_B19")} {BuildingStars.Level(need)}"
            : "";
        // The tip above tells only of the institute's level, so the alliance field can be locked
        // with an empty tip.
        return m_build_lv >= need && (first != AllianceArmy || City.IsTechUnlock(row));
    }

    /// <summary>Marks the fields in which something can be researched now.</summary>
    public void UpdateRed()
    {
        // Rows carry their field's key as name, set in UpdateList.
        foreach (var element in xWidget<XList>("list"))
            element.gameObject.SetGuidePoint(City.CheckTechTypeRed(element.gameObject.Name));
    }

    static JsonTree? Field(JsonTree technologyCfg, string type) => technologyCfg.GetSubJsonTree(type);

    void ShowField(GameObject element, string type, JsonTree technologies)
    {
        var (name, icon) = s_fields.GetValueOrDefault(type, ("", "btn_jingqingqidai"));
        var isOpen = GetTechIsUnlock(technologies, out var tip);
        element.GetWidget<Label>("name").SetText(Localization.Get(name));
        element.GetWidget<Sprite>("Sprite").SetSpriteName(icon);
        element.GetWidget<Sprite>("Sprite").SetGrey(!isOpen);
        element.GetWidget<Label>("lockTip").SetText(tip);
        element.GetElement("Lock").SetActive(!isOpen);
        element.SetGuidePoint(City.CheckTechTypeRed(type));
        // Keeps the lock state from when the row was filled; a change of the building list fills
        // the rows anew.
        element.SetListener(_ =>
        {
            if (isOpen)
            {
                UITechnologyTech.Show(int.Parse(type), name, technologies, m_build_idu, m_arrowSelectId);
                // Cleared once handed on, so the arrow doesn't come back at the next refresh.
                m_arrowSelectId = "";
            }
            else
                UIMgr.instance.ShowMessage(JsonTreeEx.GetId(technologies) == AllianceArmy ? "wold_Unlock1" : "msg_code_7");
        });
    }

    void OnResearched(XEvent e) => UpdateRed();
}
