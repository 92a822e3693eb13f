namespace Crownmere;

/// <summary>The castle's sale, or the packs for the realm's first lords, through which arrows lead. A lover presents them.</summary>
public sealed class UIKingdomSale : PackWindow
{
    public enum EKingdomSaleType { KINGDOM_SALE, ROYAL_PRIVILEGE }

    const string FirstLover = "MM1", SecondLover = "MM2";

    List<JsonTree> m_listData = [];
    int m_curIndex;

    protected override bool TellsWorth => true;

    public static void Show(EKingdomSaleType type)
    {
        var isSale = type == EKingdomSaleType.KINGDOM_SALE;
        var place = isSale ? "kingdomSale" : "kingdomSpecialSale";
        if (Player.GetSubJsonTree(place) is not { } data || !isSale && data.GetSubJsonTreeList("list").Count == 0)
        {
            GlobalManager.LogException(new InvalidOperationException(
                $"Error from UIKingdomSale : [{place}] is {Player.GetObject(place) ?? "null"}"));
            return;
        }
        UIShowQueueMgr.instance!.ShowUI("KingdomSaleUI", JsonTree.Create("data", data, "type", type, "id", FirstLover,
            "et", isSale ? TimeMgr.instance.LoginTime + data.GetInt("last_time") : data.GetInt("end_time")));
    }

    public override void OnStart()
    {
        xButton("LeftBtn").SetListener(_ => ShowNextGift(m_curIndex - 1));
        xButton("RightBtn").SetListener(_ => ShowNextGift(m_curIndex + 1));
    }

    public override void OnShow(XEvent e)
    {
        var data = e.ps.GetSubJsonTree("data")!;
        var isSale = e.ps.GetEnum<EKingdomSaleType>("type") == EKingdomSaleType.KINGDOM_SALE;
        m_listData = isSale ? [] : data.GetSubJsonTreeList("list")
            .FindAll(static sale => sale.GetInt("s_t") <= Now && Now <= sale.GetInt("e_t"));
        xSubObject("LeftBtn").SetActive(m_listData.Count > 1);
        xSubObject("RightBtn").SetActive(m_listData.Count > 1);
        xLabel("label_title").SetTextKey(isSale ? "word_KINGDOMSALE" : "word_ROYAL_PRIVILEGE");
        if (isSale)
            UpdateView(data, e.ps.GetInt("et"), e.ps.GetString("id", FirstLover));
        else if (m_listData.Count > 0)
            ShowNextGift(0);
        else
            CloseUI();
    }

    /// <summary>After the last comes the first.</summary>
    void ShowNextGift(int index)
    {
        m_curIndex = (index + m_listData.Count) % m_listData.Count;
        var sale = m_listData[m_curIndex];
        UpdateView(sale, sale.GetInt("e_t"), sale.GetString("css") is var lover and not "" ? lover : SecondLover);
    }

    void UpdateView(JsonTree data, int end, string lover)
    {
        if (!ShowPack(data.GetString("pay_id"), end - Now))
        {
            CloseUI();
            return;
        }
        Page.ShowLover(lover);
        xSubObject("offer").GetComponent<PackOffer>()!.Show(Pack, popUp: false);
    }
}
