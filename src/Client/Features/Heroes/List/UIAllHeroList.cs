namespace Crownmere;

/// <summary>All heroes: the player's own, and below them those whom he can win.</summary>
public sealed partial class UIAllHeroList : XUI
{
    const string All = "all", Special = "special", Liked = "collect";

    /// <summary>The node of the dots that tell of heroes who belong together.</summary>
    const string FettersNews = "hero.fetters";

    string m_toggleIndex = All;

    /// <summary>The arrow to the campaign comes back when the player is done with his heroes.</summary>
    bool m_needEventLevelArrow = true;

    /// <summary>The player's heroes in their order, and those whom he lacks, the nearest first.</summary>
    List<JsonTree> m_unlockHeros = [], m_lockHeros = [];

    public UIAllHeroList() => (m_modal, isSupportRestore) = (MODAL_TYPE.MODAL_WITH_DARK, true);

    /// <param name="toggleType">
    /// The tab to begin with: "all", a kind of soldiers, "special" or "collect"; empty for the last one.
    /// </param>
    public static void Show(string toggleType) => UIMgr.instance.ShowUI("AllHeroListUI", JsonTree.Create("toggleType", toggleType));

    /// <summary>The player has looked at a hero and goes on where he was.</summary>
    public static void ComeBack() => UIMgr.instance.ShowUI("AllHeroListUI", new(), isRestore: true);

    public override void OnStart()
    {
        xWidget<UIToggleEx>("toggle").SetListener(OnTab);
        xButton("btn_pub").SetListener(static _ => UIPubLottery.Show());
        RefreshOn("heroView", "user_info.score", "bagView.item_list");
        Guide.SetEventListener("hero", this, RefreshSoon);
    }

    public override void OnShow(XEvent e)
    {
        m_needEventLevelArrow = true;
        if (e.ps.GetString("toggleType") is { Length: > 0 } tab)
            m_toggleIndex = tab;
        xWidget<UIToggleEx>("toggle").SetTab(m_toggleIndex, false);
        ShowWays();
        xWidget<XLordMainInfo>("LordMainInfo").UpdateUI();
        Refresh();
        GuideActionManager.ForceAddClickRect("btn_hero_list_head_2", xSubObject("UnLockList"));
        GuideActionManager.ForceAddClickRect("btn_hero_list_close", xSubObject("Close"));
        GuideManager.Tell("EnterView", "view_hero_list");
        NextFrame(_ => CheckArrow());
    }

    public override void OnRestore(XEvent e)
    {
        var view = xWidget<ScrollView>("HeroPanel");
        var place = view.gameObject.LocalPosition;
        base.OnRestore(e);
        view.MoveTo(place);
        view.RestrictWithinBounds(true);
    }

    public override void OnClose(XEvent e)
    {
        if (m_needEventLevelArrow)
            GlobalManager.main_actor.Alive()?.FireEvent(CommonEventName.Show_Level_Arrow, JsonTree.Create("isShow", true));
    }

    protected override void Refresh()
    {
        m_unlockHeros = Heroes.SortUnLockHero();
        m_lockHeros = [.. Heroes.GetNoActivateHeros(IsKnown).OrderByDescending(Progress)];
        UpdateUI();
        // A hero who has joined leaves no gap.
        xWidget<ScrollView>("HeroPanel").RestrictWithinBounds(true);
    }

    /// <summary>Players hear of a hero some days before he comes.</summary>
    static bool IsKnown(JsonTree hero) => Player.isAdmin() || Heroes.CheckHeroUnLockByOpenDay(hero.GetString("id"), true);

    /// <summary>How much of what calls a hero the player has.</summary>
    static float Progress(JsonTree hero) => (Stones(hero), Soulstones.ToCall(Tables, hero)) switch
    {
        ( > 0, 0) => float.MaxValue,
        (_, 0) => -1,
        var (own, need) => own / (float)need,
    };

    static int Stones(JsonTree hero) => Bag.GetItemCount(hero.GetString("soulstone"));

    void OnTab()
    {
        m_toggleIndex = xWidget<UIToggleEx>("toggle").currentTab!.gameObject.Name;
        UpdateUI();
    }

    void UpdateUI()
    {
        xLabel("hero_nums").SetText($"{Tints.Strong}{m_unlockHeros.Count}[-]/{m_unlockHeros.Count + m_lockHeros.Count}");
        foreach (var amount in xSubObject("conditionG").GetComponentsInChildren<Amount>())
            amount.ShowOwned();
        var (own, others) = (m_unlockHeros.FindAll(Belongs), m_lockHeros.FindAll(Belongs));
        ShowOwn(own);
        ShowOthers(others);
        xSubObject("empty").SetActive(own.Count + others.Count == 0);
        xSubObject("btn_fetters").SetGuidePoint(Guide.IsNeedHandle(FettersNews));
        xWidget<UIGridEx>("Content").ResetPositionAndAdjustParentSize();
    }

    bool Belongs(JsonTree hero) => m_toggleIndex switch
    {
        All => true,
        Special => hero.GetInt("special_sign") == 1,
        Liked => Heroes.CheckFagHero(hero.GetString("id")),
        _ => hero.GetString("soldier_type") == m_toggleIndex,
    };

    /// <summary>The ways to what makes heroes stronger or brings new ones.</summary>
    void ShowWays()
    {
        xSubObject("btn_skinBuff").LeadTo(Features.CheckFeatureIsUnlock("HERO_SKIN") ? UIHeroSkinBuffCollect.Show : null);
        xSubObject("btn_MYSTERY_SHOP").LeadTo(Features.CheckFeatureIsUnlock("MESTERYSTORE")
            ? static () => UIMysteryStoreShop.Show(UIMysteryStoreShop.ShopConst.MythShop) : null);
        xSubObject("btn_red_set").LeadTo(UIHeroRedSet.Show);
        xSubObject("btn_fetters").LeadTo(FettersController.CheckFunctionUnlock() ? UIFettersList.Show : null);
        xSubObject("BtnAddDiamond").SetListener(static _ => UIStoredValueNew.Show("hero", "boss_tips11"));
        xSubObject("other_btns").LayRow(Pivot.Right, 6);
        xSubObject("conditionG").LayRow(Pivot.Left, 6);
    }
}
