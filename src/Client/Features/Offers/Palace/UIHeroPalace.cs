namespace Crownmere;

/// <summary>The heroes' palace: goods for its coins, those of this time and those that are always there.</summary>
public sealed class UIHeroPalace : XUI
{
    const int Apart = 10;

    /// <summary>The two lists: what the server calls each, and where it shows.</summary>
    static readonly (string Type, string Coin, string Goods)[] s_lists =
        [("1", "ContainerTip1", "listTarget1"), ("2", "ContainerTip2", "listTarget2")];

    public UIHeroPalace() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    public static void Show()
    {
        if (Activities.HeroPalaceData is not null)
            UIMgr.instance.ShowUI("HeroPalaceUI");
        else
            Activities.HeroPalaceView(static _ => UIMgr.instance.ShowUI("HeroPalaceUI"));
    }

    public override void OnStart()
    {
        xButton("DetailBtn").SetListener(static _ => UIRule.Show(0, Localization.Get("valhallaDesc"), "word_ruleDescription"));
        foreach (var (_, coin, _) in s_lists)
            xButton(coin + "/btnAdd").SetListener(static _ => UIHeroPalaceBuy.ShowUI());
        RefreshOn("hero_palace", "bagView.item_list");
    }

    public override void OnShow(XEvent e)
    {
        Refresh();
    }

    public override void OnEscape()
    {
        base.OnEscape();
        UIMgr.instance.CloseUI("ThemeActivitiesUI");
    }

    protected override void Refresh()
    {
        UpdateTop();
        UpdateHeroPalace();
    }

    static string CoinOf(string type) => type == "1" ? Activities.HeroPalaceCurExchangeId : Activities.HeroPalaceLastExchangeId;

    void UpdateTop()
    {
        var (start, end) = (Player.GetInt("hero_palace.st"), Player.GetInt("hero_palace.et"));
        var isOpen = start <= Now && Now < end;
        var state = Now < start ? "word_StartSoon" : isOpen ? "personal_activity_3" : "word_HasEnded";
        Phase.Show(xLabel("state"), xWidget<XCountdown>("lab_80"), Localization.Get(state), isOpen ? end - Now : 0, UpdateTop);
    }

    /// <summary>The second list stands below the first, as far down as that reaches.</summary>
    void UpdateHeroPalace()
    {
        var top = xSubObject("ContainerTip1").LocalPosition.Y;
        foreach (var (type, tip, goods) in s_lists)
        {
            var coin = CoinOf(type);
            var head = xSubObject(tip);
            var list = xWidget<XList>(goods);
            head.SetActive(coin != "");
            list.gameObject.SetActive(coin != "");
            if (coin == "")
                continue;
            head.GetWidget<Sprite>("icon").SetSpriteName(ZemItemController.GetItemIcon(coin));
            head.GetWidget<Label>("lab_num").SetText(XUtil.ToFormatString(Bag.GetItemCount(coin), 1));
            var rows = (type == "1" ? Activities.HeroPalaceCurCfg() : ZemActivityController.HeroPalaceLastCfg()) ?? JsonTree.Empty;
            list.Fill(rows.GetKeys(), (cell, id) => UpdateHeroPalaceItem(cell.GetComponent<StoreGood>()!, type, id));
            var (headBox, listBox) = (head.GetComponent<Widget>()!, list.GetComponent<Widget>()!);
            head.LocalPosition = head.LocalPosition with { Y = top };
            top -= headBox.Height / 2 + Apart;
            list.gameObject.LocalPosition = list.gameObject.LocalPosition with { Y = top };
            top -= listBox.Height + Apart + headBox.Height / 2;
        }
        xSubObject("ContainerTip1/btnAdd").SetGuidePoint(Guide.IsNeedHandle("hero_palace.have_free_coin"));
    }

    void UpdateHeroPalaceItem(StoreGood good, string type, string id)
    {
        if (Activities.GetHeroPalaceItemCfg(type, id) is not { } row)
            return;
        var coin = CoinOf(type);
        var left = row.GetInt("limit") - Activities.HeroPalaceExchangeNums(type, id);
        var price = row.GetInt("need." + coin);
        good.Show(row.GetString("item"), row.GetInt("num"), $"{Localization.Get("eventLeft")} {Math.Max(0, left)}");
        good.Sell(ZemItemController.GetItemIcon(coin), price, Bag.GetItemCount(coin) >= price,
            () => Exchange(type, id, row, coin, price), left);
    }

    static void Exchange(string type, string id, JsonTree row, string coin, int price)
    {
        var owned = Bag.GetItemCount(coin);
        var left = row.GetInt("limit") - Activities.HeroPalaceExchangeNums(type, id);
        var most = price < 1 ? left : Math.Min(left, (int)(owned / price));
        if (most < 1)
            UIMgr.instance.ShowMessage("no_enough_item");
        else if (most == 1)
            Activities.HeroPalaceExchangeItem(type, id, 1, null);
        else
            UIBuyItems.ShowUINoItemSell(row.GetString("item"), coin, price, most, 1,
                choice => Activities.HeroPalaceExchangeItem(type, id, choice.GetInt("num"), null), row.GetInt("num"));
    }
}
