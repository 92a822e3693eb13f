namespace Crownmere;

/// <summary>What the lord has with sockets for gems, and the gems of his bag.</summary>
public sealed class UIGemEquipList : XUI
{
    const string SetTab = "SetBtn", GemTab = "SyntBtn";
    const int LeastCells = 18;

    int m_select_lv;

    public UIGemEquipList() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    UIToggleEx Tabs => xWidget<UIToggleEx>("Toggle");

    XBagPopDetail Details => xWidget<XBagPopDetail>("EquipPopDetail");

    /// <param name="toggle">"SetBtn" for the equipment, "SyntBtn" for the gems.</param>
    public static void Show(string toggle)
    {
        if (Features.CheckFeatureIsUnlock("GEM"))
            UIMgr.instance.ShowUI("GemEquipListUI", JsonTree.Create("toggle", toggle));
        else
            Features.ShowUnlockTip("GEM", false);
    }

    public override void OnStart()
    {
        base.OnStart();
        Details.Init(xWidget<ScrollView>("GemListView/Scroll View"));
        Tabs.SetListener(OnTab);
        xWidget<XSelectGemTypeBar>("XSelectGemTypeBar").Init(() =>
        {
            UpdateGemList();
            xWidget<ScrollView>("GemListView/Scroll View").ResetPosition();
        });
        xWidget<EmptyState>("NoGems").SetNext(UIBuyGemBox.Show);
        RefreshOn("bagView.item_list");
        foreach (var node in (ReadOnlySpan<string>)["lord.gem", "RedPointOpenState.OpenGemRedState"])
            Guide.SetEventListener(node, this, RefreshSoon);
        xWidget<Toggle>("checkbox_bg").Value = Guide.GetGemRedOpenState();
        xWidget<Toggle>("checkbox_bg").OnChange.Add(static box => Guide.SetGemRedOpenState(box.Value));
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        Tabs.SetTab(e.ps.GetString("toggle") == GemTab ? GemTab : SetTab, true);
    }

    protected override void Refresh()
    {
        UpdateRedPoint();
        UpdateEquipList();
        UpdateGemList();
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
        xWidget<XSelectGemTypeBar>("XSelectGemTypeBar").SetSelectType(0);
        xWidget<ScrollView>("EquipListView/Scroll View").ResetPosition();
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
        var stored = Gear.GetLordEquipBag(ELordEquipType.ALL, static (one, other) => other.Lv - one.Lv);
        var pieces = worn.Concat(stored).Where(static piece => EquipController.GetGemUnlockCount(piece) > 0);
        xWidget<XList>("equipList").Fill(pieces, (row, piece) =>
        {
            row.GetWidget<XZemViewBox>("XZemViewBox").SetLordEquipItem(piece);
            row.GetWidget<Label>("Name").SetText(piece.LocalizationNameWithLv);
            row.GetElement("equip_on").SetActive(worn.Contains(piece));
            row.SetGuidePoint(Guide.IsNeedHandle($"lord.gem.inlay.{piece.Idu}"));
            row.SetListener(_ => UIGemSetBag.Show(piece.Idu!));
            GemController.ShowSockets(row.GetElement("GemList"), piece);
        });
    }

    void UpdateGemList()
    {
        var gems = xWidget<XSelectGemTypeBar>("XSelectGemTypeBar").Held(m_select_lv);
        var canImprove = Guide.GetGemRedOpenState();
        xWidget<EmptyState>("NoGems").Show(gems.Count == 0);
        xWidget<XList>("gemList").FillGrid(gems.Count == 0 ? 0 : Math.Max(gems.Count, LeastCells), gems, (box, gem) =>
        {
            box.showCount = true;
            box.SetItem(gem, Bag.GetItemCount(gem));
            box.SetRedPoint(canImprove && GemController.CanCompose(gem));
            box.SetListener(JsonTree.Empty, _ => Details.PopEquipDetail(box.gameObject, () => ShowDetails(gem)));
        });
    }

    void ShowLevels()
    {
        m_select_lv = 0;
        xWidget<XDropList>("SelectLvBtn").SetInfo<int>([.. Enumerable.Range(0, GemController.GEM_MAX_LV + 1)],
            static choice => (choice["cell"] as GameObject).GetWidget<Label>("name").SetText(Named(choice.GetInt("data"))),
            choice =>
            {
                m_select_lv = choice.GetInt("data");
                xLabel("SelectLvBtn/value").SetText(Named(m_select_lv));
                UpdateGemList();
            });

        static string Named(int level) => level == 0 ? Localization.Get("gem_all_levels") : Localization.Get("GEM_tips6", level);
    }

    void ShowDetails(string gem)
    {
        var canCompose = Bag.GetItemCount(gem) >= GemRules.Ratio;
        xLabel("Container/Name").SetText(ZemItemController.GetItemName(gem));
        GemController.ShowEffects(xWidget<XList>("Container/Attribute"), gem);
        xSubObject("UpgradeBtn").SetActive(canCompose);
        xSubObject("HintLabel").SetActive(!canCompose);
        xButton("UpgradeBtn").SetListener(_ =>
        {
            UIGemCompose.Show(gem);
            Details.CloseEquipDetail();
        });
    }
}
