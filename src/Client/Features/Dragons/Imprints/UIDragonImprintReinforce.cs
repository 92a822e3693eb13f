namespace Crownmere;

/// <summary>Strengthens an imprint: a level with each click, or one after the other while the button is held.</summary>
public sealed class UIDragonImprintReinforce : XUI
{
    const float interval_time = 0.8f, Pace = 0.1f;
    const string Pearl = "BALL", Box = "SA_BOX2", Rarest = "DRA_10", Pack = "10005";

    /// <summary>How much there is, less what the levels take that the server hasn't heard of.</summary>
    readonly JsonTree m_itemData = new();

    int m_curLv, m_serverLv;
    bool m_wasHeld;

    public UIDragonImprintReinforce() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    string Item => viewData!.GetString("itemId");

    XHoldOnEx Hold => xSubObject("btnUp").GetOrAdd<XHoldOnEx>();

    /// <summary>What the next level costs; null after the last one.</summary>
    JsonTree? Need => ConfigManager.GetConfig(DragonController.Reinforcements, $"{Item}.{m_curLv + 1}.1")?.GetSubJsonTree("need");

    /// <param name="pos">The position that wears it; 0 for one of the store.</param>
    public static void Show(string itemId, int lv, int pos) =>
        UIMgr.instance.ShowUI("DragonImprintReinforceUI", JsonTree.Create("itemId", itemId, "lv", lv, "pos", pos));

    public override void OnStart()
    {
        xButton("btnUp").SetListener(_ => OnTap());
        xSubObject("btnUp").SetPressListener((_, pressed) => HoldOnUpLv(pressed));
        RefreshOn("bagView.item_list");
    }

    public override void OnShow(XEvent e)
    {
        m_curLv = m_serverLv = e.ps.GetInt("lv");
        Refresh();
    }

    protected override void Refresh()
    {
        // What comes into the bag while the player holds the button is counted when he lets go.
        if (m_curLv != m_serverLv)
            return;
        m_itemData.Clear();
        foreach (var item in Imprint.AllMaterials())
            m_itemData[item] = Bag.GetItemCount(item);
        UpdateUI();
    }

    protected internal override void OnRefused()
    {
        m_curLv = m_serverLv;
        base.OnRefused();
    }

    void UpdateUI()
    {
        var (imprint, need) = (new Imprint(Item, m_curLv), Need);
        imprint.ShowIn(xWidget<XZemViewBox>("vb1"));
        (imprint with { Lv = m_curLv + 1 }).ShowIn(xWidget<XZemViewBox>("vb2"));
        xLabel("itemName").SetText(ZemItemController.GetItemName(Item));
        foreach (var part in (ReadOnlySpan<string>)["vb2", "arrow", "price"])
            xSubObject(part).SetActive(need is not null);
        xSubObject("top").SetActive(need is null);
        xSubObject("btnUp").SetPossible(need is not null);
        var now = DragonController.ImprintBuff(Item, m_curLv);
        if (need is null)
            DragonBuffs.Show(xWidget<XList>("list"), now);
        else
        {
            DragonBuffs.Compare(xWidget<XList>("list"), now, DragonController.ImprintBuff(Item, m_curLv + 1));
            xWidget<XList>("needs").Fill(need.GetKeys(), (cell, item) =>
                cell.GetComponent<Cost>()!.Show(item, need.GetInt64(item), m_itemData.GetInt(item),
                    () => UIGetItem.Show("Item", item, null, need.GetInt(item))));
        }
    }

    void OnTap()
    {
        if (!m_wasHeld && Need is { } need && !OfferMissing(need))
            UpImprint(m_curLv + 1);
        m_wasHeld = false;
    }

    /// <summary>Where the player can get what he lacks; a material comes before pearls.</summary>
    bool OfferMissing(JsonTree need)
    {
        var missing = need.GetKeys().FindAll(item => m_itemData.GetInt(item) < need.GetInt(item))
            .OrderByDescending(static item => ZemItemController.GetItemCfg(item)?.GetInt("type") == (int)enItemType.IMPRINT_MATERIAL)
            .FirstOrDefault();
        if (missing is null)
            return false;
        List<BuyNormalItem> ways = [new(3, 3, missing)];
        if (missing == Pearl)
            ways.Add(new(1, 1, Pack));
        else if (missing != Rarest)
            ways.Add(new(2, 2, Box));
        UIBuyNormal.Show(missing, ways, need.GetInt(missing));
        return true;
    }

    void HoldOnUpLv(bool pressed)
    {
        if (pressed)
            m_wasHeld = false;
        Hold.SetHoldOnListener(pressed, interval_time, Pace, new(this, _ =>
        {
            m_wasHeld = true;
            if (CountLevel())
                return;
            Hold.SetEnd();
        }), new(this, _ => Send()));
    }

    /// <summary>Shows the next level and takes its cost from what the screen shows.</summary>
    bool CountLevel()
    {
        if (Need is not { } need)
            return false;
        if (need.GetKeys().Find(item => m_itemData.GetInt(item) < need.GetInt(item)) is { } missing)
        {
            UIMgr.instance.ShowMessage("no_enough_part");
            UIGetItem.Show("Item", missing, null, need.GetInt(missing));
            return false;
        }
        foreach (var item in need.GetKeys())
            m_itemData.AddInt(item, -need.GetInt(item));
        m_curLv++;
        UIMgr.instance.ShowMessage("dragonSignSu");
        UpdateUI();
        return true;
    }

    void Send()
    {
        if (m_curLv != m_serverLv)
            UpImprint(m_curLv);
    }

    /// <summary>Asks for a level. When that isn't possible, the imprint shows as it is.</summary>
    void UpImprint(int lv)
    {
        var isClick = lv > m_curLv;
        Dragon.UpImprint($"{Item}#{m_serverLv}", viewData!.GetInt("pos"), lv, _ =>
        {
            m_curLv = m_serverLv = lv;
            if (isClick)
                UIMgr.instance.ShowMessage("dragonSignSu");
            Refresh();
        });
    }
}
