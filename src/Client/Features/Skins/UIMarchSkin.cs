namespace Crownmere;

/// <summary>What a lord decks himself with: skins for his castle, his armies and his motto, and frames for his face.</summary>
public sealed class UIMarchSkin : XUI
{
    const string Frames = "TXK_UNLOCK";

    /// <summary>The parts of the screen that belong to certain tabs.</summary>
    static readonly (string Part, enItemType[] Tabs)[] s_parts =
    [
        ("ListHead", [enItemType.CastleSkin, enItemType.MarchSkin, enItemType.SignSkin]),
        ("BottomInfo", [enItemType.CastleSkin, enItemType.MarchSkin, enItemType.SignSkin]),
        ("MarchEffectInfo", [enItemType.CastleSkin, enItemType.MarchSkin, enItemType.SignSkin]),
        ("LordHeadFrameInfo", [enItemType.LORD_HEAD_FRAME]), ("ArmyLine", [enItemType.MarchSkin]),
        ("CastleInfo", [enItemType.CastleSkin, enItemType.SignSkin]),
    ];

    readonly Dictionary<enItemType, ISkinPanel> skinDic = [];

    /// <summary>The tabs whose data hasn't been asked for since the screen was opened.</summary>
    readonly HashSet<enItemType> m_mustAsk = [];

    enItemType curItemType;
    string _selectCateId = "";

    public UIMarchSkin() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    UIToggleEx Tabs => xWidget<UIToggleEx>("ToggleInfo");

    /// <param name="type">The tab to begin with.</param>
    /// <param name="selectId">The skin to choose there; the one that is worn when nothing is said.</param>
    public static void Show(enItemType type, string? selectId = null)
    {
        if (IsOpen(type))
            UIMgr.instance.ShowUI("MarchSkinUI", JsonTree.Create("itemType", type, "selectId", selectId ?? ""));
    }

    public override void OnStart()
    {
        skinDic[enItemType.MarchSkin] = new MarchSkin(gameObject);
        skinDic[enItemType.CastleSkin] = new CastleSkin(gameObject);
        skinDic[enItemType.SignSkin] = new SignSkin(gameObject);
        skinDic[enItemType.LORD_HEAD_FRAME] = new LordHeadFrameSkin(gameObject, "list");
        Tabs.SetListener(OnToggle);
        xButton("BtnSetting").SetListener(_ => Filter());
        foreach (var button in (string[])["BtnRuleHint", "BtnRuleHint2"])
            xButton(button).SetListener(static _ => UIRule.Show(-1, Localization.Get("effektMarchDesc"), "word_ruleDescription"));
        xButton("BtnBuffDetail").SetListener(static _ => UIMarchSkinBuffDetail.Show());
        Player.SetPropertyChangeEventListener("bagView.item_list", this, _ => RefreshUI());
        foreach (var kind in SkinKind.All)
            Guide.SetEventListener("skin_red_point." + kind.Name, this, _ => UpdateToggleRedPoint());
    }

    public override void OnShow(XEvent e)
    {
        foreach (var (type, panel) in skinDic)
        {
            panel.Clear();
            m_mustAsk.Add(type);
        }
        _selectCateId = e.ps.GetString("selectId");
        xWidget<UIMarchSkinAnimation>("treeRoot").Init();
        curItemType = enItemType.none;
        Tabs.gameObject.GetElement($"{enItemType.LORD_HEAD_FRAME}").SetActive(Features.CheckFeatureIsUnlock(Frames));
        Tabs.SetTab($"{(e.ps["itemType"] is enItemType first and not enItemType.none ? first : enItemType.CastleSkin)}", true);
        UpdateToggleRedPoint();
    }

    public override void OnRenderFrameUpdate() => skinDic.GetValueOrDefault(curItemType)?.OnUpdate();

    /// <summary>Shows what has changed, and keeps what is chosen. Others call this by its name.</summary>
    public void RefreshUI()
    {
        if (curItemType != enItemType.none && IsOpen(curItemType))
            ReqMarchSkin(false, "", false);
    }

    /// <summary>Shows what has changed when a skin has run out, which only the server knows. Others call this by its name.</summary>
    public void RefreshData()
    {
        if (curItemType != enItemType.none && IsOpen(curItemType))
            ReqMarchSkin(false, "", true);
    }

    /// <summary>Tells the player what a closed kind waits for.</summary>
    static bool IsOpen(enItemType type)
    {
        var feature = MarchSkinController.GetUnlockKey(type);
        var isOpen = Features.CheckFeatureIsUnlock(feature);
        if (!isOpen)
            Features.ShowUnlockTip(feature, true);
        return isOpen;
    }

    void OnToggle()
    {
        if (!Enum.TryParse<enItemType>(Tabs.currentTab.Alive()?.gameObject.Name, out var type))
        {
            CloseUI();
            return;
        }
        if (type == curItemType)
            return;
        if (!IsOpen(type))
        {
            if (curItemType != enItemType.none)
                Tabs.SetTab($"{curItemType}", false);
            return;
        }
        curItemType = type;
        xWidget<UIMarchSkinAnimation>("treeRoot").PauseMove();
        foreach (var (part, tabs) in s_parts)
            xSubObject(part).SetActive(tabs.Contains(type));
        var select = _selectCateId;
        _selectCateId = "";
        ReqMarchSkin(true, select, m_mustAsk.Remove(type));
    }

    void ReqMarchSkin(bool resetSelect, string selectCateId, bool forceReq)
    {
        var type = curItemType;
        Skins.SkinView(type, WhileOpen(data =>
        {
            // The tabs share their elements, so an answer that comes late would show in another one.
            if (type == curItemType)
                skinDic[type].UpdateUI(data, resetSelect, selectCateId);
            UpdateToggleRedPoint();
        }), forceReq);
    }

    void UpdateToggleRedPoint()
    {
        foreach (var kind in SkinKind.All)
            xSubObject($"{(enItemType)kind.Type}").SetGuidePoint(Guide.IsNeedHandle("skin_red_point." + kind.Name));
    }

    void Filter()
    {
        if (skinDic.GetValueOrDefault(curItemType) is BaseWorldSkin panel)
            UIMarchSkinFilter.Show(curItemType, panel.boostsFx, panel.timeFx, (boosts, times) =>
            {
                (panel.boostsFx, panel.timeFx) = (boosts, times);
                RefreshUI();
            });
    }
}
