/*
 * Show fetches the set crystals before it opens the screen, so that OnShow already finds them in
 * the player's data. UpdateUI then draws the tabs' dots, the set crystal on the left and the held
 * ones on the right, for the place in m_slot. The buttons act on m_cur_select_has_id and only send
 * requests; the screen redraws through Refresh when the crystals or the bag change.
 */
namespace Crownmere;

/// <summary>The treasury: the crystal of each kind that is set, and the others that the player has.</summary>
public sealed class UITreasure : XUI
{
    const string House = "B34";
    const int LeastCells = 12;

    /// <summary>The tabs in the order of the places.</summary>
    static readonly string[] s_tabs = ["justice", "brave", "venery"];

    /// <summary>
    /// Index into s_tabs and also the place in Treasury.Crystals. It changes only to an open place
    /// or back to 0, so OnTab can return to it.
    /// </summary>
    int m_slot;
    /// <summary>
    /// Id of the chosen crystal in the bag, or "" when none is held for the place. UpdateRightInfo
    /// checks it against the bag at each redraw.
    /// </summary>
    string m_cur_select_has_id = "";

    public UITreasure() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    UIToggleEx Tabs => xWidget<UIToggleEx>("Toggle");

    XBagPopDetail Details => xWidget<XBagPopDetail>("EquipPopDetail");

    /// <param name="data">Not used.</param>
    public static void Show(JsonTree? data)
    {
        if (Features.CheckFeatureIsUnlock(House))
            Treasury.CrystalView(static info => UIMgr.instance.ShowUI("TreasureUI", info));
        else
            UIMgr.instance.ShowMessage(Features.GetUnlockTip(House));
    }

    public override void OnStart()
    {
        Details.Init(xWidget<ScrollView>("Panel"));
        Tabs.SetListener(OnTab);
        // The listeners read the field when pressed, so a new choice needs no new listener.
        xButton("setBtn").SetListener(_ => Treasury.CrystalSet(m_cur_select_has_id, null));
        xButton("synthesisBtn").SetListener(_ => UISynthesis.Show(m_cur_select_has_id, Bag.GetItemCount(m_cur_select_has_id)));
        xWidget<EmptyState>("noTreasureTip").SetNext(() =>
        {
            CloseUI();
            UIWorldMap.openSearchRes(EnumKingdom.TYPE_NEST);
        });
        RefreshOn("crystal", "bagView.item_list");
        Guide.SetEventListener("crystal", this, _ => NextFrameOnce(nameof(UpdateRedPoint), _ => UpdateRedPoint()));
    }

    public override void OnShow(XEvent e)
    {
        // The tab is set without calling OnTab, so m_slot and the redraw have to be taken care of
        // here.
        m_slot = 0;
        Tabs.SetTab(s_tabs[0], false);
        UpdateUI();
    }

    protected override void Refresh() => UpdateUI();

    void OnTab()
    {
        // The tab's object name gives the place: "brave" is 1. The names in the layout must
        // therefore match s_tabs.
        var slot = Array.IndexOf(s_tabs, Tabs.currentTab!.gameObject.Name);
        var needed = TreasureController.GetUnLockLv(slot);
        if (City.castleLevel >= needed)
        {
            m_slot = slot;
            UpdateUI();
            return;
        }
        // Without telling anyone: the tab before may be locked too.
        Tabs.SetTab(s_tabs[m_slot], false);
        UIMgr.instance.ShowMessage(Localization.Get("Maincity_259", Localization.Get("NewKingdom_Events_3"), needed));
    }

    void UpdateUI()
    {
        Details.CloseEquipDetail();
        UpdateRedPoint();
        UpdateLeftInfo();
        UpdateRightInfo();
    }

    void UpdateRedPoint()
    {
        for (var slot = 0; slot < s_tabs.Length; slot++)
            xSubObject($"Toggle/{s_tabs[slot]}").SetGuidePoint(Guide.IsNeedHandle($"crystal.{slot}"));
    }

    void UpdateLeftInfo()
    {
        // A place beyond the end of the list counts as empty, like "".
        var set = Treasury.Crystals.ElementAtOrDefault(m_slot) ?? "";
        var item = ZemItemController.GetItemCfg(set);
        xSubObject("CurOn/Add").SetActive(set == "");
        xSubObject("unSet").SetActive(set != "");
        xLabel("condition").SetText(set == "" ? Localization.Get("word_Inlaid") : "");
        xLabel("CurOn/title").SetText(set == "" ? "" : ZemItemController.GetItemName(item));
        xLabel("CurOn/level").SetText(set == "" ? "" : Localization.Get(item?.GetString("describe") ?? ""));
        xWidget<XZemViewBox>("CurOn/vb").Clear();
        if (set != "")
            xWidget<XZemViewBox>("CurOn/vb").SetItem(set, 0);
        // Set anew at each redraw because it captures the crystal now shown; an older listener
        // would take out the one before.
        xButton("unSet").SetListener(_ => Treasury.CrystalUnSet(set, null));
    }

    void UpdateRightInfo()
    {
        // The best crystal comes first, so when the chosen one is used up or the tab changes, the
        // choice falls on the best one held.
        var held = TreasureController.Held(m_slot);
        // Something is always chosen, so that the buttons work at once.
        if (!held.Exists(crystal => crystal.GetString("id") == m_cur_select_has_id))
            m_cur_select_has_id = held.FirstOrDefault()?.GetString("id") ?? "";
        foreach (var button in (ReadOnlySpan<string>)["setBtn", "synthesisBtn"])
            xSubObject(button).SetActive(held.Count > 0);
        ShowPossible();
        xWidget<EmptyState>("noTreasureTip").Show(held.Count == 0);
        // The grid has at least 12 cells once something is held: 5 entries give 12 cells, 15 give
        // 15, and none gives 0 beside the empty state.
        xWidget<XList>("list").FillGrid(held.Count == 0 ? 0 : Math.Max(held.Count, LeastCells), held, (box, crystal) =>
        {
            var id = crystal.GetString("id");
            box.showCount = true;
            box.SetItem(id, crystal.GetInt("count"));
            box.SetRedPoint(TreasureController.CanFuse(crystal, m_slot));
            box.SetListener(JsonTree.Empty, _ =>
            {
                // Must precede ShowPossible, which reads the field.
                m_cur_select_has_id = id;
                ShowPossible();
                Details.PopEquipDetail(box.gameObject, () => ShowDetails(id));
            });
            // The boxes are filled anew at each redraw, so the static mark has to be put on the
            // chosen one again.
            if (id == m_cur_select_has_id)
                XZemViewBox.s_current = box;
        });
    }

    /// <summary>Whether the chosen crystal can be set or fused.</summary>
    void ShowPossible()
    {
        // Setting the crystal that is already in this place would change nothing.
        xButton("setBtn").IsEnabled = m_cur_select_has_id != Treasury.Crystals.ElementAtOrDefault(m_slot);
        // Only the level counts here, not the number held: with 3 crystals the fusing screen still
        // opens, and offers 0 fusions.
        xSubObject("synthesisBtn").SetPossible(!ZemItemController.CrystalIsMaxLv(m_cur_select_has_id));
    }

    /// <summary>
    /// Fills the labels of the details once PopEquipDetail calls back; an id without a
    /// configuration gets the text for "" as its description.
    /// </summary>
    void ShowDetails(string id)
    {
        xLabel("Container/Name").SetText(ZemItemController.GetItemName(id));
        xLabel("Container/describe").SetText(Localization.Get(ZemItemController.GetItemCfg(id)?.GetString("describe") ?? ""));
    }
}
