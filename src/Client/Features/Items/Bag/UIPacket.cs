namespace Crownmere;

/// <summary>What the item table's column "pack" says: the page of the bag on which an item lies.</summary>
public enum enPackType { Special = 1, Resource, Battle, Accelerate, Other, LordSuit, Equip = 8, Hide = 99 }

/// <summary>The bag: all that the player owns, page by page, and below it what the chosen item is good for.</summary>
public sealed class UIPacket : XUI
{
    const string Owned = "bagView.item_list", News = "MORE.bagView.special";

    /// <summary>The page is covered with boxes, be they empty.</summary>
    const int LeastBoxes = 80, Columns = 8;

    List<JsonTree> m_items = [];
    string m_chosen = "";

    public UIPacket() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    XScrollList Grid => xWidget<XScrollList>("Packet");

    /// <summary>Fetches the bag and opens it on a page.</summary>
    public static void ShowUI(enPackType select) => Bag.GetBagView(_ =>
        UIMgr.instance.ShowUI("PacketUI", JsonTree.Create("select", select.ToString().ToLowerInvariant())));

    public override void OnStart()
    {
        base.OnStart();
        Grid.SetUpdateItemCallback((index, cell, _) => ShowCell(index, cell.GetComponent<XZemViewBox>()!));
        xWidget<UIToggleEx>("Category").SetListener(ShowPage);
        xButton("ResSpeedBtn").SetListener(static _ => UIResourceSpeedStatistics.Show());
        xButton("tip_useBtn").SetListener(_ => Bag.bagUseItem(m_chosen));
        RefreshOn(Owned);
        Guide.SetEventListener(News, this, OnNews);
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        xWidget<UIToggleEx>("Category").SetTab(e.ps.GetString("select") is { Length: > 0 } page ? page : "special", true);
        OnNews(e);
    }

    void ShowPage()
    {
        m_chosen = "";
        UpdateCurrentCategory();
        xWidget<ScrollView>("Packet")?.ResetPosition();
    }

    void UpdateCurrentCategory()
    {
        m_items = GetItemsByPackType(Enum.Parse<enPackType>(xWidget<UIToggleEx>("Category").currentTab!.gameObject.Name, ignoreCase: true));
        if (!m_items.Exists(item => item.GetString("id") == m_chosen))
            m_chosen = m_items.FirstOrDefault()?.GetString("id") ?? "";
        Grid.Resize(Math.Max(LeastBoxes, (m_items.Count + Columns - 1) / Columns * Columns));
        xSubObject("Empty").SetActive(m_items.Count == 0);
        ShowPacketTip();
    }

    /// <summary>In the mines only some items help.</summary>
    static List<JsonTree> GetItemsByPackType(enPackType page)
    {
        var isInMines = GlobalManager.is_mine_war_map && UIMain.inWorld;
        var items = Player.GetSubJsonTree(Owned) ?? JsonTree.Empty;
        return [.. items.GetKeysArray().Select(static id => Bag.GetItemFormBag(id, true)).OfType<JsonTree>()
            .Where(item => item.GetInt("pack") == (int)page && (!isInMines || item.GetInt("mine_show") != 0))
            .OrderBy(static item => item.GetInt("sort")).ThenByDescending(static item => item.GetInt("quality"))];
    }

    void ShowCell(int index, XZemViewBox cell)
    {
        if (index >= m_items.Count)
        {
            cell.Clear();
            cell.SetBg("dent");
            return;
        }
        var item = m_items[index];
        var id = item.GetString("id");
        cell.SetItem(id, item.GetInt64("count"));
        cell.SetRedPoint(IsNews(item));
        cell.SetListener(item, Choose);
        if (id == m_chosen)
            XZemViewBox.s_current = cell;
    }

    /// <summary>Experience for the lord, and stones enough to wake a hero.</summary>
    static bool IsNews(JsonTree item) => (enItemType)item.GetInt("type") switch
    {
        enItemType.LORD_EXP => true,
        enItemType.STONE1 or enItemType.STONE2 => item.GetInt("useable") != 0 && item.GetInt("count") >= item.GetInt("use_num"),
        _ => false,
    };

    void Choose(JsonTree item)
    {
        m_chosen = item.GetString("id");
        ShowPacketTip();
    }

    void ShowPacketTip()
    {
        var item = m_items.Find(item => item.GetString("id") == m_chosen);
        xSubObject("PacketTip").SetActive(item is not null);
        if (item is null)
            return;
        var box = xWidget<XZemViewBox>("PacketTip/vb");
        box.showCount = true;
        box.SetItem(m_chosen, item.GetInt64("count"));
        xLabel("Name").SetText(ZemItemController.GetItemName(item, true));
        xLabel("quality").SetText(XColorTable.QualityToName(item.GetInt("quality")));
        xLabel("source_content").SetText(ZemItemController.GetItemNote(item));
        xLabel("access_content").SetText(Hint(item));
        xSubObject("tip_useBtn").SetActive(item.GetInt("useable") != 0);
    }

    /// <summary>Where an item is used that has no use here; else where there is more of it.</summary>
    static string Hint(JsonTree item)
    {
        if (item.GetString("use_place") is { Length: > 0 } place)
            return Localization.Get(place);
        var ways = ZemItemController.GetItemGetWayTip(item.GetString("id")) ?? JsonTree.Empty;
        return ways.IsEmpty() ? ""
            : $"{Localization.Get("bk_access")}: {string.Join(", ", ways.GetKeys().Select(key => Localization.Get("get_way_" + ways.GetString(key))))}";
    }

    protected override void Refresh() => UpdateCurrentCategory();

    void OnNews(XEvent e) => xSubObject("special").SetGuidePoint(Guide.IsNeedHandle(News));
}
