/*
 * Lists the titles of type OfLords and lets the lord put one on or take it off. The fetched view
 * becomes viewData, where a key equal to a title's id means that he has it. m_selectTitle is the
 * title looked at, while m_curTitle is read from Titles each time, so no copy of it can grow old.
 * ShowTitles refills the list and ends in RefreshUI, which alone is enough when just the choice or
 * the worn title changes.
 */
namespace Crownmere;

/// <summary>All titles that a lord can win. He wears one of those that he has.</summary>
public sealed class UILordTitle : XUI
{
    const int OfLords = 1;

    string m_selectTitle = "";

    public UILordTitle() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    static string m_curTitle => Titles.GetLordTitle();

    /// <param name="selectId">The title to begin with; empty for the worn one.</param>
    public static void Show(string selectId = "") => LordTitleController.GetLordTitleView(info =>
    {
        // The answer is merged into a new tree, so selectId is not written into the one that the
        // controller gave.
        var own = new JsonTree();
        own.Merge(info);
        if (selectId != "")
            own["selectId"] = selectId;
        UIMgr.instance.ShowUI("LordTitleUI", own);
    });

    public override void OnStart()
    {
        xButton("SetBtn").SetListener(_ =>
        {
            // A title that he lacks gets a message. Setting the worn title again sends an empty
            // id, which takes it off; another own title sends its own id.
            if (!IsOwn(m_selectTitle))
                UIMgr.instance.ShowMessage(m_selectTitle == "" ? "select_title" : "title_not_won");
            else
                Titles.SetLordTitle(m_selectTitle == m_curTitle ? "" : m_selectTitle, WhileOpen(_ => RefreshUI()));
        });
        // An army may win him one while he looks.
        RenewOn(() => LordTitleController.GetLordTitleView(WhileOpen(own =>
        {
            // Merged into the tree that IsOwn reads. ShowTitles leaves m_selectTitle alone, so the
            // player's choice survives the renewal.
            viewData!.Merge(own);
            ShowTitles();
        })), FarDeeds);
    }

    public override void OnShow(XEvent e)
    {
        m_selectTitle = e.ps.GetString("selectId", m_curTitle);
        xWidget<XModelPreviewer>("figure").PreviewModel(MainActorController.lordResPath, 1);
        ShowTitles();
    }

    void ShowTitles()
    {
        xWidget<XList>("TitleList").Fill(GetTitleList(), (row, id) =>
        {
            row.Name = id;
            var icon = row.GetWidget<Sprite>("icon");
            icon.SetLangSprite(Row(id)!.GetString("icon"));
            icon.SetGrey(!IsOwn(id));
            row.SetListener(_ =>
            {
                m_selectTitle = id;
                RefreshUI();
            });
        });
        RefreshUI();
    }

    static JsonTree? Row(string id) => id == "" ? null : ConfigManager.GetConfig("lord_title", id);

    /// <summary>The worn title changes places with the first one.</summary>
    static List<string> GetTitleList()
    {
        var titles = ConfigManager.GetTable("lord_title").GetKeys().FindAll(static id => Row(id)!.GetInt("type") == OfLords);
        // IndexOf gives -1 when the worn title isn't listed and 0 when it is first already;
        // neither needs a swap. With A, B, C and C worn, the list becomes C, B, A.
        if (titles.IndexOf(m_curTitle) is > 0 and var worn)
            (titles[0], titles[worn]) = (titles[worn], titles[0]);
        return titles;
    }

    bool IsOwn(string id)
    {
        if (id == "" || !viewData!.ContainsKey(id))
            return false;
        // A title in the view without a row in lord_title is logged and counts as not owned, since
        // there is no icon or text to show for it.
        if (Row(id) is null)
            GlobalManager.LogError("lord_title has no row " + id);
        return Row(id) is not null;
    }

    void RefreshUI()
    {
        var row = Row(m_selectTitle);
        var isOwn = IsOwn(m_selectTitle);
        // Also true when both ids are empty, so the button below asks for isOwn as well, which is
        // false for an empty id.
        var isWorn = m_selectTitle == m_curTitle;
        xSubObject("SelectTitle").SetActive(row is not null);
        if (row is not null)
            xWidget<Sprite>("SelectTitle").SetLangSprite(row.GetString("icon"));
        xLabel("Des").SetTextKey(row?.GetString("desc") ?? "select_title");
        xSubObject("SetBtn").SetPossible(isOwn);
        xButton("SetBtn").SetBack(isOwn && isWorn);
        xButton("SetBtn").SetTextKey(isOwn && isWorn ? "title_uninstall" : "word_wear");
        foreach (var title in xWidget<XList>("TitleList"))
        {
            title.gameObject.GetElement("select").SetActive(title.gameObject.Name == m_selectTitle);
            title.gameObject.GetElement("equipped").SetActive(title.gameObject.Name == m_curTitle);
        }
    }
}
