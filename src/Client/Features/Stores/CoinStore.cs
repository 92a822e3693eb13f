namespace Crownmere;

/// <summary>Something that a store sells so many times.</summary>
/// <param name="Id">Its row.</param>
/// <param name="Count">How many come for one price.</param>
/// <param name="IsLocked">Whether it comes later.</param>
/// <param name="IsRare">Whether no other store has it.</param>
public readonly record struct CoinGood(string Id, string Item, long Count, int Price, int Limit, int Bought, bool IsLocked = false,
    bool IsRare = false)
{
    public int Left => Limit - Bought;

    /// <summary>From a row as most stores have them.</summary>
    public static CoinGood Of(string id, JsonTree row, int bought) =>
        new(id, row.GetString("item"), row.GetInt64("num"), row.GetInt("cost_num"), row.GetInt("limit"), bought);
}

/// <summary>
/// A store that takes one kind of coin and sells each thing so many times. Each store says what it has, until when, and in which order the
/// player hears why he can't buy something. The layout is the part "coin_store".
/// </summary>
public abstract class CoinStore : XUI
{
    protected CoinStore(string coin) => (Currency, m_modal) = (coin, MODAL_TYPE.MODAL_WITH_DARK);

    /// <summary>What it takes now.</summary>
    protected string Currency { get; set; }

    /// <summary>How many coins the player has.</summary>
    protected virtual long Owned => Bag.GetItemCount(Currency);

    protected abstract IEnumerable<CoinGood> Goods { get; }

    /// <summary>How the store explains itself: a text key.</summary>
    protected abstract string Rules { get; }

    public override void OnStart()
    {
        xButton("DetailBtn").SetListener(_ => UIRule.Show(0, Localization.Get(Rules), "word_ruleDescription"));
        Wire(xSubObject("ContainerHave"));
        RefreshOn("bagView.item_list");
    }

    public override void OnShow(XEvent e)
    {
        Refresh();
    }

    protected override void Refresh()
    {
        xWidget<Sprite>("coin").SetSpriteName(ZemItemController.GetItemIcon(Currency));
        xLabel("label_cur_num").SetText(XUtil.ToFormatString(Owned, 1));
        ShowTime(xSubObject("ContainerRemain"));
        xWidget<XList>("list").Fill(Goods.Where(static good => ZemItemController.GetItemCfg(good.Item) is not null), ShowGood);
    }

    /// <summary>What a click on the coins does: it tells where they come from.</summary>
    protected virtual void Wire(GameObject coins) => coins.SetTip(() => UITip.ShowZemItemTip(Currency));

    /// <summary>Tells in the line over the goods until when they are sold.</summary>
    protected abstract void ShowTime(GameObject line);

    /// <summary>What may stand against a purchase, as a text or its key, or null. The player is told the first that does.</summary>
    protected abstract IEnumerable<string?> Obstacles(CoinGood good);

    /// <summary>Sends the purchase.</summary>
    protected abstract void Buy(CoinGood good, int count, UIEventCallback then);

    protected string? Missing(CoinGood good) => Owned >= good.Price ? null
        : Localization.Get("ship_function_6",
            ZemItemController.GetItemName(ZemItemController.GetItemCfg(Currency) ?? JsonTree.Empty, true));

    /// <param name="most">How many the player can buy.</param>
    void AskNumber(CoinGood good, int most, Action<int> then) =>
        UIBuyItemsExtend.ShowUI(good.Item, Currency, good.Price, 1, most, chosen => then(chosen.GetInt("s_count")),
            itemCount: (int)good.Count);

    protected virtual void ShowGood(GameObject cell, CoinGood good)
    {
        var shelf = cell.GetComponent<StoreGood>()!;
        shelf.Show(good.Item, good.Count, $"{Localization.Get("word_Purchase")}: {XUtil.OutOf(good.Bought, good.Limit)}");
        shelf.Sell(ZemItemController.GetItemIcon(Currency), good.Price, !good.IsLocked && Owned >= good.Price, () => Order(good), good.Left);
        // What is still locked needn't be too dear.
        cell.GetWidget<Label>("diamon").Color = PriceTag.ColorOf(Owned >= good.Price);
        cell.GetElement("lock").SetActive(good.IsLocked);
        cell.GetElement("titleIcon").SetActive(good.IsRare);
    }

    void Order(CoinGood good)
    {
        if (Obstacles(good).FirstOrDefault(static why => why is not null) is { } why)
            UIMgr.instance.ShowMessage(why);
        else
            AskNumber(good, good.Price < 1 ? 0 : (int)Math.Min(Owned / good.Price, good.Left), count =>
            {
                if (count < 1)
                    UIMgr.instance.ShowMessage("Maincity_136");
                else
                    Buy(good, count, WhileOpen(_ => Refresh()));
            });
    }
}
