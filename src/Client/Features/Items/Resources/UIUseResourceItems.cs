namespace Crownmere;

/// <summary>
/// Brings what a price asks for and the player lacks: packs of his bag, others for diamonds, or all that fit with one tap. It closes by
/// itself when there is enough.
/// </summary>
public sealed partial class UIUseResourceItems : XUI
{
    const string Wall = "wall_hp";

    /// <summary>The pack for money that is offered to those whose bag is empty.</summary>
    const string Pack = "res_pay_id";

    const int Offer = 0, PackRow = 1;

    /// <summary>A harvest that brings less than this part of what is missing, or of what is there, isn't worth a row.</summary>
    const int Worth = 20;

    /// <summary>Screens that show prices.</summary>
    static readonly string[] s_callers =
    [
        "TrapRepairUI", "TechnologyTechItemUI", "TrapWorkShopUI", "CastleBuildingInfoUI", "CastleWallBuildingInfoUI",
        "FunctionBuildingInfoUI",
        "BarracksBuildingInfoUI", "HouseBuildingInfoUI", "ResourcesBuildingInfoUI", "WatchTowerBuildingInfoUI", "CastleWallRepairUI",
        "CityDefenseWallUI",
    ];

    /// <summary>What is needed: "itemId" is the resource's letter, "need_num" the amount; 0 only shows what there is.</summary>
    List<JsonTree> m_needs = [];

    JsonTree m_shown = JsonTree.Empty;

    public UIUseResourceItems() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    string Letter => m_shown.GetString("itemId");

    long Needed => m_shown.GetInt64("need_num");

    XMoreList Rows => xWidget<XMoreList>("list");

    UIToggleEx Tabs => xWidget<UIToggleEx>("tabs");

    /// <param name="needNum">0 when nothing certain is needed.</param>
    /// <param name="showStorageLimit">Shows how much the warehouse holds.</param>
    public static void ShowUI(enItemType itemType, long needNum, Action? cb = null, bool showStorageLimit = false) =>
        Bag.ClassIfication((int)itemType, _ => Open([Need(ZemItemController.ResType_Name(itemType), needNum)], cb, showStorageLimit));

    /// <param name="res">The resource's letter.</param>
    public static void ShowUI(string res, long needNum, Action? cb = null, bool showStorageLimit = false) =>
        ShowUI(ZemItemController.ResName_Type(PurseRules.Goods.Contains(res) ? res : "G"), needNum, cb, showStorageLimit);

    public static void ShowResMultipleType(List<JsonTree> list_need_res, Action? cb = null) => Open(list_need_res, cb, false);

    /// <summary>Offers so much of a resource more than the player has.</summary>
    public static void Fetch(string res, long missing) => ShowUI(res, missing > 0 ? Owned(res) + missing : 0);

    public static JsonTree Need(string res, long amount) => JsonTree.Create("itemId", res, "need_num", amount);

    public static long Owned(string res) => res == Wall ? WallState.Now.Durability : Lord.GetRes(res);

    public override void OnStart()
    {
        RefreshOn("bagView.item_list", Pack, "user_info.score", "wall_data.wall_info");
        Tabs.SetListener(() => ShowOneRes(Tabs.currentTab!.gameObject.Name));
        xButton("btnOneKey").SetListener(_ => UIUseResourceOneKey.ShowResMultipleType(m_needs));
        xButton("ResourceAssistance").SetListener(_ => AskAllies());
    }

    public override void OnShow(XEvent e)
    {
        m_needs = e.ps.GetSubJsonTreeList("list_need_res");
        foreach (var tab in xSubObject("tabs").Children)
            tab.SetActive(m_needs.Exists(need => need.GetString("itemId") == tab.Name));
        Tabs.SetTab(m_needs[0].GetString("itemId"), true);
    }

    public override void OnClose(XEvent e)
    {
        (viewData!["cb"] as Action)?.Invoke();
        foreach (var screen in s_callers)
            UIMgr.instance.OnEvent(screen, "UpdateUI");
    }

    public bool IsAllEnough() => m_needs.TrueForAll(static need => need.GetInt64("need_num") > 0 && !IsShort(need));

    static void Open(List<JsonTree> needs, Action? cb, bool showStorageLimit) => UIMgr.instance.ShowUI("UseResourceItemsUI",
        JsonTree.Create("list_need_res", needs, "cb", cb, "showStorageLimit", showStorageLimit));

    public static bool IsShort(JsonTree need) => Owned(need.GetString("itemId")) < need.GetInt64("need_num");

    static List<string> PacksFor(JsonTree need) => Bag.GetBagItemIdsByType(ZemItemController.ResName_Type(need.GetString("itemId")));

    void ShowOneRes(string letter)
    {
        m_shown = m_needs.Find(need => need.GetString("itemId") == letter) ?? JsonTree.Empty;
        UpdateUI();
        topFrame!.FitTo(xWidget<ScrollView>("list"), Rows.GetComponent<Widget>()!.Height, EmptyState.Room);
    }

    /// <summary>Shows everything anew. Others call this by its name.</summary>
    public void UpdateUI()
    {
        foreach (var need in m_needs)
            MarkTab(need);
        UpdateMyRes();
        // Whoever only looks at what he has lacks nothing that packs could fill up.
        var (isNeeded, mayAsk) = (m_needs.Exists(static need => need.GetInt64("need_num") > 0),
            Letter != Wall && Player.GetInt("group.status") >= (int)UNION_MEMBER_POST.DEPUTY_LEADER);
        xSubObject("btnOneKey").SetActive(isNeeded);
        xSubObject("ResourceAssistance").SetActive(mayAsk);
        xSubObject("goods").ShowFoot(isNeeded || mayAsk);
        xSubObject("buttons").LayRow(gap: 12);
        xButton("btnOneKey").IsEnabled = m_needs.Exists(static need => IsShort(need) && PacksFor(need).Count > 0);
        ShowOffers(Offers());
    }

    void ShowOffers(List<string> offers)
    {
        var pack = Letter == Wall || offers.Exists(static id => Bag.GetItemCount64(id) > 0) ? "" : Player.GetString(Pack);
        Rows.Clear();
        ShowHarvest();
        if (pack != "")
            Rows.AddElement(PackRow)?.GetComponent<PackOffer>()!.Show(pack);
        foreach (var id in offers)
            if (Rows.AddElement(Offer) is { } row)
                ItemRow.Show(row.gameObject, id, () => Use(id), () => Buy(id));
        Rows.Layout(false);
        xSubObject("Empty").SetActive(Rows.count == 0);
    }

    /// <summary>What lies in his own fields comes before all that costs something, unless he already has what he needs.</summary>
    void ShowHarvest()
    {
        if (Letter == Wall || Needed > 0 && !IsShort(m_shown))
            return;
        var waiting = City.GetWaitingHarvest(Letter);
        // Whoever only looks compares it with what he has.
        var whole = Needed > 0 ? Needed - Owned(Letter) : Owned(Letter);
        if (waiting.Amount > whole / Worth && Rows.AddElement(Offer) is { } row)
            ItemRow.Show(row.gameObject, ZemCityController.ResNameToResIcon(Letter), Localization.Get("build_name_" + waiting.Kind),
                Localization.Get("supplies_harvest", Amount.Text(waiting.Amount)), "word_receive",
                () => City.GetBuildingResource(waiting.Fields, WhileOpen(_ => Refresh())));
    }

    void MarkTab(JsonTree need)
    {
        var tab = xSubObject("tabs").GetElement(need.GetString("itemId"));
        var isShort = IsShort(need);
        var canFill = isShort && Owned(need.GetString("itemId")) + HeldInPacks(need.GetString("itemId")) >= need.GetInt64("need_num");
        tab.GetElement("point").SetActive(isShort && !canFill);
        tab.GetElement("point_red").SetActive(canFill);
    }

    /// <summary>Owned packs, and for sale those that are needed; of packs that would be enough by themselves only the first.</summary>
    List<string> Offers()
    {
        var (owned, isFound) = (Owned(Letter), false);
        return Bag.GetItemIDsByTypeInBagOrCanBuy(ZemItemController.ResName_Type(Letter), Needed).FindAll(id =>
        {
            if (Bag.GetItemCount64(id) > 0)
                return true;
            if (owned >= Needed || isFound)
                return false;
            isFound = owned + AmountIn(id) >= Needed;
            return true;
        });
    }

    void AskAllies() => UIMgr.instance.ShowOKCancelMessageBox(Localization.Get("ask_aide_notice2", Localization.Get("item_name_" + Letter)),
        () => Alliance.AskResSupport(Letter, static _ => UIMgr.instance.ShowMessage("aid_comes")));

    void Use(string id) => UIUseItems.ShowUI(id, Bag.GetItemCount(id), (int)Math.Min(Needed, int.MaxValue), true, null);

    void Buy(string id)
    {
        var (missing, each) = (Needed - Owned(Letter), AmountIn(id));
        if (Letter == Wall && missing > 0)
            UIWallBuyItems.ShowUI(id, Needed, null);
        else
            UIBuyItems.ShowUI(id, each > 0 ? (int)Math.Max(1, (missing + each - 1) / each) : 1);
    }

    protected override void Refresh()
    {
        if (IsAllEnough())
            CloseUI();
        else
            UpdateUI();
    }
}
