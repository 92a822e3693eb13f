/*
 * Lists the levels of the rule table "immigrant_limit" and lets a king mark one for his own
 * kingdom. Show fetches the current setting before it opens the screen, and OnShow takes it over
 * as m_level. A tap on a row changes only m_level and the check marks; the save button sends the
 * level off.
 */
namespace Crownmere;

/// <summary>How strong lords may be who move into a kingdom. Everybody may look; its king decides.</summary>
public sealed class UIImmigrationControl : XUI
{
    bool m_mayChoose;

    int m_level;

    public UIImmigrationControl() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    /// <param name="isKing">The player has the king's title.</param>
    /// <param name="isInOwnK">The kingdom is his own.</param>
    public static void Show(bool isKing, bool isInOwnK, int curKid) => WorldController.GetKingdomMigrateManageView(curKid, info =>
        UIMgr.instance.ShowUI("ImmigrationControlUI",
            JsonTree.Create("isKing", isKing, "isInOwnK", isInOwnK, "curKid", curKid, "serverData", info)));

    public override void OnStart()
    {
        xButton("Btn_save").SetListener(_ => WorldController.SetKingdomMigrateManage(m_level, WhileOpen(_ =>
        {
            UIMgr.instance.ShowMessage("Maincity_1_33");
            CloseUI();
        })));
    }

    public override void OnShow(XEvent e)
    {
        // Both are needed: a king who looks at another kingdom may not choose there.
        m_mayChoose = e.ps.GetBool("isKing") && e.ps.GetBool("isInOwnK");
        m_level = e.ps.GetInt("serverData.type");
        xSubObject("Btn_save").SetActive(m_mayChoose);
        xSubObject("OnlyKing").SetActive(!m_mayChoose);
        var limits = ConfigManager.rules.GetTree("immigrant_limit");
        // Row numbers double as the table's keys, so these must run from 0 without gaps. A limit
        // of 0 gets the text without a number.
        xWidget<XList>("list").Fill(Enumerable.Range(0, limits.Count).ToList(), (row, level) =>
        {
            row.Name = $"{level}";
            row.GetWidget<Label>("desc").SetText(limits.GetInt($"{level}") is not 0 and var limit
                ? Localization.Get("Einwanderung_desc2", XUtil.ToFormatString(limit, 1)) : Localization.Get("Einwanderung_desc3"));
            row.SetListener(_ => Choose(level));
        });
        ShowChoice();
    }

    public override void OnClickScreen() => CloseUI();

    void Choose(int level)
    {
        if (!m_mayChoose)
        {
            UIMgr.instance.ShowMessage("clan_power36_1");
            return;
        }
        m_level = level;
        ShowChoice();
    }

    void ShowChoice()
    {
        var list = xWidget<XList>("list");
        // Goes through all rows, so that the former mark goes off as the new one comes on.
        for (var i = 0; i < list.count; i++)
            list[i].gameObject.GetElement("check").SetActive(i == m_level);
    }
}
