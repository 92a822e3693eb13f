/*
 * Draws the lord's talents as one tree, together with his free points, used points and current
 * page. Show has the controller fetch fresh data before the window opens. Refresh redraws
 * everything from the Player properties, which the controller writes after each answer, so the
 * buttons here need not update the view themselves. Clicking a talent opens UIUpgradeTech with its
 * id and branch.
 */
namespace Crownmere;

/// <summary>The tree of the lord's talents, with his points and the page that he spends them on.</summary>
public sealed class UILordTech : XUI
{
    const int Columns = 4;

    public UILordTech() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    static string Page => Player.GetString("genius_page.current_page");

    TechTree Tree => xWidget<TechTree>("Info");

    /// <param name="techId">The talent that a task asks for; empty for none.</param>
    public static void Show(string techId = "") =>
        Genius.GetLordGeniusInfo(_ => UIMgr.instance.ShowUI("LordTechUI", JsonTree.Create("techId", techId)));

    /// <summary>Asks the player first when an army that he keeps ready goes with the present page.</summary>
    public static void BeforeChange(Action change) => WorldMap.CheckIsOpenMesageBoxByMarchProfile("genius", Page, _ => change()); // sic

    public override void OnStart()
    {
        // Three steps in order: the player picks how to pay, BeforeChange may ask about a waiting
        // army, and only then is the reset sent with the chosen type.
        xButton("ResetGenius").SetListener(static _ => UIUseItem.Show(ItemIds.Forgetting, 1,
            static paid => BeforeChange(() => Genius.ResetLordGenius(paid.GetString("type"), null))));
        foreach (var pages in (ReadOnlySpan<string>)["GemiusPage", "PageAddBtn"])
            xButton(pages).SetListener(static _ => UILordGeniusPage.Show(0, null));
        xButton("DetailBtn").SetListener(static _ => UITip.ShowTextTip(Localization.Get("notice_change_talent")));
        // These are the properties that Refresh reads, directly or through CurrentName; a new one
        // shown there belongs in this list as well.
        RefreshOn("genius_point", "genius_page", "genius");
        PlayerEvents.SetEventListener(CommonEventName.ChangeGeniusName, this, CheckRed);
    }

    public override void OnShow(XEvent e)
    {
        Refresh();
    }

    public override void OnClose(XEvent e)
    {
        if (Player.GetInt("genius_point") > 0)
            UIMgr.instance.ShowMessage("msg_talent_unused");
    }

    protected override void Refresh()
    {
        xLabel("GeniusPointNum").SetInt(Player.GetInt("genius_point"));
        // With no points spent there is nothing to reset, so the button goes, and the row is laid
        // out after that.
        xSubObject("ResetGenius").SetActive(Player.GetInt("genius_page.used_point") != 0);
        xSubObject("buttons").LayRow(gap: 12);
        xLabel("PageName").SetText(LordGeniusController.CurrentName);
        xLabel("PageGenius").SetInt(Player.GetInt("genius_page.used_point"));
        UpdateShowTech();
        CheckRed(null);
    }

    void UpdateShowTech()
    {
        // A player without talents yet gets an empty tree of levels.
        var levels = Player.GetSubJsonTree("genius") ?? new();
        var all = new JsonTree();
        var branches = new Dictionary<string, string>();
        // Flattens the table from branch, then id, to id alone, and remembers the branch for the
        // click. Ids must therefore be unique across branches, as a later one would replace an
        // earlier.
        foreach (var (branch, talents) in ConfigManager.GetTable("tolvar_genius").Rows)
            foreach (var (id, rows) in talents)
                (all[id], branches[id]) = (rows, branch);

        Tree.Show(all, levels, Columns, (node, id, rows) =>
        {
            node.GetComponent<XLordTechItem>()!.SetInfo(id, rows, City, levels, Columns);
            node.SetListener(_ =>
            {
                UIUpgradeTech.Show(id, branches[id]);
                Tree.Mark(id);
            });
            if (TaskManager.instance.waitTask is not { type: TASK_SUB_TYPE.TALENT_LV } task || task.target != id)
                return;
            // Cleared once its talent is found, so that later refreshes do not bring the arrow
            // back.
            TaskManager.instance.waitTask = null;
            ArrowManager.ShowArrowAtObj(node, ArrowDirection.RIGHT);
        });
        Tree.Mark(null);
    }

    /// <summary>A dot as long as some page has no name.</summary>
    void CheckRed(XEvent? e) => xSubObject("tips").SetActive(Genius.geniusNameList.Contains(""));
}
