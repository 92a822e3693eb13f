namespace Crownmere;

/// <summary>What the item table's column "pack" says: the page of the bag on which an item lies.</summary>
public enum enPackType { Special = 1, Resource, Battle, Accelerate, Other, LordSuit, Equip = 8, Hide = 99 }

/// <summary>The bag: all that the player owns, page by page, and above it what the chosen item is good for.</summary>
public sealed class UIPacket : XUI
{
    const string Owned = "bagView.item_list", News = "MORE.bagView.special";

    const int Columns = 6;

    List<JsonTree> m_items = [];
    string m_chosen = "";

    public UIPacket() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    XScrollList Grid => xWidget<XScrollList>("Packet");

    JsonTree? Chosen => m_items.Find(item => KeyOf(item) == m_chosen);

    /// <summary>Fetches the bag and opens it on a page.</summary>
    public static void ShowUI(enPackType select) => Bag.GetBagView(_ =>
        UIMgr.instance.ShowUI("PacketUI", JsonTree.Create("select", select.ToString().ToLowerInvariant())));

    public override void OnStart()
    {
        Grid.SetUpdateItemCallback((index, cell, _) => ShowCell(index, cell.GetComponent<XZemViewBox>()!));
        xWidget<UIToggleEx>("Category").SetListener(ShowPage);
        xButton("ResSpeedBtn").SetListener(static _ => UIResourceSpeedStatistics.Show());
        xButton("tip_useBtn").SetListener(_ => Bag.bagUseItem(Chosen));
        xButton("tip_useBtn2").SetListener(static _ => UIDarknessActivity.Show());
        xButton("btn_decompose").SetListener(_ => UIDecomposeShop.Show(Scrap(Chosen)));
        RefreshOn(Owned, HeroGear.Bag);
        Guide.SetEventListener(News, this, OnNews);
    }

    public override void OnShow(XEvent e)
    {
        xWidget<UIToggleEx>("Category").SetTab(e.ps.GetString("select") is { Length: > 0 } page ? page : "special", true);
        OnNews(e);
    }

    void ShowPage()
    {
        m_chosen = KeyOf(GetItems().FirstOrDefault());
        UpdateCurrentCategory();
    }

    /// <summary>When the last one of an item is gone, nothing is chosen: another tap on "Use" must not spend what lies beside it.</summary>
    void UpdateCurrentCategory()
    {
        m_items = GetItems();
        Grid.Resize(Math.Max(1, (m_items.Count + Columns - 1) / Columns) * Columns);
        ShowPacketTip();
    }

    /// <summary>What lies on the open page. In the mines only some items help.</summary>
    List<JsonTree> GetItems()
    {
        var page = Enum.Parse<enPackType>(xWidget<UIToggleEx>("Category").currentTab!.gameObject.Name, ignoreCase: true);
        var isInMines = GlobalManager.is_mine_war_map && UIMain.inWorld;
        var items = page == enPackType.Equip ? Bag.GetHeroEquipList()
            : Player.GetTree(Owned).GetKeysArray().Select(static id => Bag.GetItemFormBag(id, true))
                .OfType<JsonTree>();
        return [.. items.Where(item => item.GetInt("pack") == (int)page && (!isInMines || item.GetInt("mine_show") != 0))
            .OrderBy(item => page == enPackType.Equip ? 0 : item.GetInt("sort")).ThenByDescending(static item => item.GetInt("quality"))
            .ThenByDescending(HeroController.GetHeroEquipLv)];
    }

    /// <summary>Gear lies in piles, which have names of their own.</summary>
    static string KeyOf(JsonTree? item) => item is null ? "" : item.GetString(item.HaveOwnValue("unid") ? "unid" : "id");

    void ShowCell(int index, XZemViewBox cell)
    {
        if (index >= m_items.Count)
        {
            cell.Clear();
            cell.SetBg("dent");
            return;
        }
        var item = m_items[index];
        Show(cell, item);
        cell.SetRedPoint(IsNews(item));
        cell.SetListener(item, Choose);
        if (KeyOf(item) == m_chosen)
            XZemViewBox.s_current = cell;
        else if (XZemViewBox.s_current == cell)
            XZemViewBox.s_current = null;
    }

    static void Show(XZemViewBox box, JsonTree item)
    {
        box.showCount = true;
        if (item.HaveOwnValue("unid"))
        {
            box.SetItem(item);
            box.SetLblText($"{item.GetInt("num")}");
            box.SetStar(HeroController.GetHeroEquipLv(item));
        }
        else
            box.SetItem(item.GetString("id"), item.GetInt64("count"));
    }

    /// <summary>Experience for the lord, and stones enough to wake a hero.</summary>
    static bool IsNews(JsonTree item) => (enItemType)item.GetInt("type") switch
    {
        enItemType.LORD_EXP => Bag.HasBooksForLord,
        enItemType.STONE1 or enItemType.STONE2 => item.GetInt("useable") != 0 && item.GetInt("count") >= item.GetInt("use_num"),
        _ => false,
    };

    void Choose(JsonTree item)
    {
        m_chosen = KeyOf(item);
        ShowPacketTip();
    }

    void ShowPacketTip()
    {
        var item = Chosen;
        xSubObject("PacketTip").SetActive(item is not null);
        xSubObject("Empty").SetActive(item is null);
        xLabel("hint").SetTextKey(m_items.Count == 0 ? "bag_empty" : "bag_choose");
        if (item is null)
            return;
        Show(xWidget<XZemViewBox>("vb"), item);
        xLabel("Name").SetText(ZemItemController.GetItemName(item, true));
        xLabel("quality").SetText(Kind(item));
        xLabel("source_content").SetText(Describe(item));
        xLabel("access_content").SetText(Hint(item));
        var type = (enItemType)item.GetInt("type");
        xSubObject("tip_useBtn").SetActive(item.GetInt("useable") != 0);
        xButton("tip_useBtn").SetTextKey(type == enItemType.LURE_DRUG_STUFF ? "word_synthesis" : "word_use");
        xSubObject("tip_useBtn2").SetActive(type == enItemType.LURE_DRUG);
        xSubObject("btn_decompose").SetActive(Scrap(item) != "" && Features.CheckFeatureIsUnlock("DECOMPOSE_SHOP"));
        xWidget<UIGridEx>("Grid").Reposition();
    }

    /// <summary>What becomes of an item that is taken apart; empty when that can't be done.</summary>
    static string Scrap(JsonTree? item) => item?.GetSubJsonTree("resolve")?.GetKeys().FirstOrDefault() ?? "";

    /// <summary>How rare it is, and for gear which heroes it suits.</summary>
    static string Kind(JsonTree item)
    {
        var quality = item.GetInt("quality");
        return ConfigManager.GetConfig("hero_eq", item.GetString("id"))?.GetInt("0.hero_type") is > 0 and var heroes
            ? $"{Localization.Get($"euqip_quality_{quality}")}  ·  {Localization.Get("word_career")}: "
                + HeroController.GetHeroTypeName(heroes)
            : XColorTable.QualityToName(quality);
    }

    /// <summary>What it does: by its numbers when it is worn, else in words.</summary>
    static string Describe(JsonTree item)
    {
        var (prefix, values) = item.HaveOwnValue("unid") ? ("", ZemItemController.GetEquipCp(item))
            : ("buff_name_", item.GetInt("type") == (int)enItemType.GEM ? GemController.GetGemEffect(item.GetString("id")) : null);
        return values is not { Count: > 0 } ? ZemItemController.GetItemNote(item) : string.Join('\n', values.GetKeysArray()
            .Select(key => $"{Localization.Get(prefix + key)}  +{PropertyFormatMgr.FormatPropValue(key, values.GetFloat(key))}"));
    }

    /// <summary>Where an item is used that has no use here; else where there is more of it.</summary>
    static string Hint(JsonTree item)
    {
        if (item.GetString("use_place") is { Length: > 0 } place)
            return Localization.Get(place);
        var ways = ZemItemController.GetItemGetWayTip(item.GetString("id")) ?? JsonTree.Empty;
        return ways.IsEmpty() ? ""
            : $"{Localization.Get("bk_access")}: "
                + string.Join(", ", ways.GetKeys().Select(key => Localization.Get("get_way_" + ways.GetString(key))));
    }

    protected override void Refresh() => UpdateCurrentCategory();

    void OnNews(XEvent e) => xSubObject("special").SetGuidePoint(Guide.IsNeedHandle(News));
}
