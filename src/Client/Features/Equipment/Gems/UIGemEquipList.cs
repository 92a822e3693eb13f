/*
 * Shows two tabs: the equipment with open sockets, and the gems of the bag by kind and level.
 * OnShow picks a tab, and OnTab switches the views and fills them; the grid of gems and its
 * details come from the base, which asks Held, HasDot and ShowButtons for what differs here.
 * Changes of the bag or of the red dots lead to Refresh, which redoes both views whichever is
 * open.
 */
namespace Crownmere;

/// <summary>What the lord has with sockets for gems, and the gems of his bag.</summary>
public sealed class UIGemEquipList : UIBaseGems
{
    const string SetTab = "SetBtn", GemTab = "SyntBtn";

    /// <summary>
    /// The level that the grid is limited to; 0 stands for all levels.
    /// </summary>
    int m_select_lv;

    protected override (string List, string Scroll, int LeastCells) Shelf => ("gemList", "GemListView/Scroll View", 18);

    UIToggleEx Tabs => xWidget<UIToggleEx>("Toggle");

    /// <param name="toggle">"SetBtn" for the equipment, "SyntBtn" for the gems.</param>
    public static void Show(string toggle) => Open("GemEquipListUI", JsonTree.Create("toggle", toggle));

    public override void OnStart()
    {
        // Goes first, as it sets up Details and Kinds, which OnTab relies on.
        base.OnStart();
        Tabs.SetListener(OnTab);
        foreach (var node in (ReadOnlySpan<string>)["lord.gem", "RedPointOpenState.OpenGemRedState"])
            Guide.SetEventListener(node, this, RefreshSoon);
        // The box gets its stored state before the listener is added, so that showing it doesn't
        // write it back.
        xWidget<Toggle>("checkbox_bg").Value = Guide.GetGemRedOpenState();
        xWidget<Toggle>("checkbox_bg").OnChange.Add(static box => Guide.SetGemRedOpenState(box.Value));
    }

    /// <summary>
    /// Any text but "SyntBtn" leads to the equipment.
    /// </summary>
    public override void OnShow(XEvent e) => Tabs.SetTab(e.ps.GetString("toggle") == GemTab ? GemTab : SetTab, true);

    protected override void Refresh()
    {
        UpdateRedPoint();
        UpdateEquipList();
        UpdateGems();
    }

    protected override List<string> Held() => Kinds.Held(m_select_lv);

    protected override bool HasDot(string gem) => Guide.GetGemRedOpenState() && GemController.CanCompose(gem);

    protected override void ShowButtons(string gem)
    {
        // The two tests aren't opposites: ten gems of the highest level get neither the button nor
        // the hint, as there are enough but no next level.
        xSubObject("UpgradeBtn").SetActive(GemController.CanCompose(gem));
        xSubObject("HintLabel").SetActive(Bag.GetItemCount(gem) < GemRules.Ratio);
        xButton("UpgradeBtn").SetListener(_ =>
        {
            UIGemCompose.Show(gem);
            Details.CloseEquipDetail();
        });
    }

    void OnTab()
    {
        var isGems = Tabs.currentTab!.gameObject.Name == GemTab;
        xLabel("TitleBG/title").SetText(Localization.Get(isGems ? "word_my_gem" : "gem_title_set"));
        xSubObject("EquipListView").SetActive(!isGems);
        xSubObject("GemListView").SetActive(isGems);
        Details.CloseEquipDetail();
        if (isGems)
            ShowLevels();
        UpdateRedPoint();
        UpdateEquipList();
        // Comes after ShowLevels, which sets the level back to 0, so that the grid filled by the
        // base's callback isn't limited by an earlier choice.
        Kinds.SetSelectType(0);
    }

    void UpdateRedPoint()
    {
        xSubObject(GemTab).SetGuidePoint(Guide.IsNeedHandle("lord.gem.synthetic"));
        xSubObject(SetTab).SetGuidePoint(Guide.IsNeedHandle("lord.gem.inlay"));
    }

    /// <summary>What is worn comes first, then the best of the bag; what has no open socket is left out.</summary>
    void UpdateEquipList()
    {
        var worn = Gear.GetLordEquipOn(ELordEquipType.ALL, static (one, other) => one.Site - other.Site);
        // The operands are swapped to put high levels first: level 30 against 40 gives 10, so 40
        // goes ahead.
        var stored = Gear.GetLordEquipBag(ELordEquipType.ALL, static (one, other) => other.Lv - one.Lv);
        var pieces = worn.Concat(stored).Where(static piece => EquipController.GetGemUnlockCount(piece) > 0);
        xWidget<XList>("equipList").Fill(pieces, (row, piece) =>
        {
            row.GetWidget<XZemViewBox>("XZemViewBox").SetLordEquipItem(piece);
            row.GetWidget<Label>("Name").SetText(piece.LocalizationNameWithLv);
            row.GetElement("equip_on").SetActive(worn.Contains(piece));
            // The dot belongs to the single piece, by its Idu. GemController sets it for worn
            // pieces only, so those from the bag show none.
            row.SetGuidePoint(Guide.IsNeedHandle($"lord.gem.inlay.{piece.Idu}"));
            row.SetListener(_ => UIGemSetBag.Show(piece.Idu!));
            GemController.ShowSockets(row.GetElement("GemList"), piece);
        });
    }

    void ShowLevels()
    {
        m_select_lv = 0;
        // One entry more than there are levels, as 0 leads the list.
        xWidget<XDropList>("SelectLvBtn").SetInfo<int>([.. Enumerable.Range(0, GemController.GEM_MAX_LV + 1)],
            static choice => (choice["cell"] as GameObject).GetWidget<Label>("name").SetText(Named(choice.GetInt("data"))),
            choice =>
            {
                m_select_lv = choice.GetInt("data");
                xLabel("SelectLvBtn/value").SetText(Named(m_select_lv));
                UpdateGems();
            });

        static string Named(int level) => level == 0 ? Localization.Get("gem_all_levels") : Localization.Get("GEM_tips6", level);
    }
}
