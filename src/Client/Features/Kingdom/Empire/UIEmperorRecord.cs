/*
 * Shows the present emperor of one empire and the list of earlier reigns, with a tab for each
 * empire. OnShow sets the tab, OnStageToggle asks the server for that empire's history, and
 * UpdateUI fills the page from the answer. The name of a tab's object is the empire's id, so the
 * two must stay alike in the layout.
 */
namespace Crownmere;

/// <summary>Who rules an empire, and who has ruled it before.</summary>
public sealed class UIEmperorRecord : XUI
{
    string empire_id = "";
    UIToggleEx m_stageToggle = null!;

    public UIEmperorRecord() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    public static void Show(string empire_id) => UIMgr.instance.ShowUI("EmperorRecordUI", JsonTree.Create("empire_id", empire_id));

    public override void OnStart()
    {
        m_stageToggle = xWidget<UIToggleEx>("StageToggle").SetListener(OnStageToggle);
        xButton("DetailBtn").SetListener(static _ => UIRule.Show(-1, Localization.Get("emperorGloryRankShow"), "word_ruleDescription"));
    }

    public override void OnShow(XEvent e)
    {
        // Without this, opening the screen again on the tab it showed last would make
        // OnStageToggle return early, and nothing would be asked.
        empire_id = "";
        m_stageToggle.SetTab(e.ps.GetString("empire_id", "1"), true);
    }

    void OnStageToggle()
    {
        if (m_stageToggle.currentTab?.gameObject.Name is not { } tab || tab == empire_id)
            return;
        empire_id = tab;
        // Hidden until the answer is there, so that the ruler of the last empire doesn't stand
        // under the new tab.
        xSubObject("RankInfo").SetActive(false);
        ZemActivityController.EmperorHistoryLog(tab, WhileOpen(info =>
        {
            // Answers can come late: whoever taps "1" and then "2" may still get that for "1",
            // which is dropped because empire_id is "2" by then.
            if (tab == empire_id)
                UpdateUI(info);
        }));
    }

    void UpdateUI(JsonTree info)
    {
        xSubObject("RankInfo").SetActive(true);
        var emperor = info.GetTree("owner");
        // An owner without a uid means that nobody rules. The head is hidden and the name left
        // blank, but the history is still filled.
        var isThere = emperor.GetString("uid") != "";
        xSubObject("LordHeadNew").SetActive(isThere);
        if (isThere)
            xWidget<XLordHeadIcon>("LordHeadNew").SetHead(emperor);
        xLabel("emperorName").SetText(isThere ? NameOf(emperor.GetInt("k"), emperor.GetString("gSName"), emperor) : "");
        var reigns = info.GetSubJsonTreeList("history");
        xWidget<EmptyState>("nobody").Show(reigns.Count == 0);
        xWidget<XList>("list").Fill(reigns, static (row, reign) =>
        {
            row.GetWidget<Label>("Name").SetText(NameOf(reign.GetInt("kid"), reign.GetString("gname"), reign));
            row.GetWidget<Label>("OccupyScore").SetText(Localization.Get("capturePoints",
                XUtil.ToFormatString(reign.GetInt64("score"), 1)));
            row.GetWidget<Label>("Date").SetText(LanguageCulture.Write(reign.GetTime("hold_date"), "yyyy-MM-dd"));
            row.GetElement("InfoBtn").SetListener(_ => RankEntry.Visit(reign));
        });
    }

    /// <summary>
    /// Kingdom and tag come as arguments because the trees name them differently: "k" and "gSName"
    /// for the owner, "kid" and "gname" for a past reign.
    /// </summary>
    static string NameOf(int k, string tag, JsonTree lord) =>
        RankEntry.KingdomMark(k) + XPlayerName.WithTag(tag, lord.GetString("name"));
}
