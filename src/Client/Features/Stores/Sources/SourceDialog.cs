namespace Crownmere;

/// <summary>Shows an item that the player lacks and lets him get it at once: in a pack, by an exchange, or on a way to it.</summary>
public abstract class SourceDialog : XUI
{
    const int Packs = 0, Exchanges = 1, Ways = 2;

    protected SourceDialog() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    protected string Item => viewData!.GetString("itemId");

    /// <summary>Goods of this kind are listed first in packs.</summary>
    protected virtual enItemType Lead => enItemType.none;

    int Needed => viewData!.GetInt("needNum");

    XMoreList Sources => xWidget<XMoreList>("list");

    public override void OnStart()
    {
        RefreshOn("bagView.item_list");
        GlobalManager.eventService.SetEventListener(CommonEventName.Update_Purchase_Event, this, OnPrices);
    }

    public override void OnShow(XEvent e)
    {
        var row = ZemItemController.GetItemCfg(Item) ?? JsonTree.Empty;
        xLabel("label_title").SetTextKey(e.ps.GetString("title") is { Length: > 0 } title ? title : "word_get");
        xWidget<XZemViewBox>("itemVb").SetItem(Item, 1);
        xLabel("itemName").SetText(ZemItemController.GetItemName(row));
        xLabel("itemDesc").SetText(ZemItemController.GetItemNote(row));
        Refresh();
    }

    protected override void Refresh()
    {
        var owned = Bag.GetItemCount(Item);
        xLabel("itemNum").SetText(Needed < 1 ? Localization.Get("teleport_function_12", owned)
            : XUtil.OutOf(owned, Needed, Tints.Worse));
        Sources.Clear();
        AddSources();
        Sources.Layout(false);
        topFrame!.FitTo(xWidget<ScrollView>("CellPanel"), Sources.GetComponent<Widget>()!.Height);
    }

    protected abstract void AddSources();

    protected virtual void OnExchanged() { }

    /// <summary>Whether a way is listed as one; some have a row of their own.</summary>
    protected virtual bool HasWay(string way) => true;

    /// <summary>Adds a pack, once it is on sale.</summary>
    protected void AddPack(string pack)
    {
        if (!ZemShopController.CheckCanBuyStoredValurbyPaymentId(pack) || Sources.AddElement(Packs) is not { } row)
            return;
        var offer = row.GetComponent<PackOffer>()!;
        offer.Lead = Lead;
        offer.Show(pack);
    }

    /// <summary>Adds an item that turns into this one.</summary>
    protected void AddExchange(string item)
    {
        if (ZemItemController.GetItemCfg(item) is not { } row || Sources.AddElement(Exchanges) is not { gameObject: var cell })
            return;
        var owned = Bag.GetItemCount(item);
        cell.GetWidget<XZemViewBox>("vb").SetItem(item, owned);
        cell.GetWidget<Label>("desc").SetText(ZemItemController.GetItemName(row));
        var button = cell.GetElement("btnGoto");
        button.SetPossible(owned > 0);
        button.SetListener(_ =>
        {
            if (owned < 1)
                UIMgr.instance.ShowMessage("no_enough_item");
            else
                Bag.bagUseItem(item, Needed, WhileOpen(_ =>
                {
                    Refresh();
                    OnExchanged();
                }).Invoke, Item);
        });
    }

    /// <summary>Adds all ways that the table of items knows.</summary>
    protected void AddWays(string item)
    {
        var ways = ZemItemController.GetItemGetWayTip(item) ?? JsonTree.Empty;
        foreach (var way in ways.GetKeys().Select(ways.GetString).Where(way => way != "" && HasWay(way) && !(item == "BALL" && way == "717")
            && ZemItemController.Leads(way)))
        {
            if (Sources.AddElement(Ways) is not { gameObject: var cell })
                return;
            cell.GetWidget<Label>("desc").SetTextKey("get_way_" + way);
            cell.GetElement("btnGoto").SetListener(_ => Bag.GotoByWayId(way, Item, CloseUI, null, 1));
        }
    }

    void OnPrices(XEvent e) => Refresh();
}
