namespace Crownmere;

/// <summary>
/// Sells what mends the city's wall, for diamonds, or a building of the alliance, for its points. There it is used at once.
/// </summary>
public sealed class UIWallBuyItems : QuantityDialog
{
    const string Points = "POINT_U";

    string Item => viewData!.GetString("item_id");

    bool IsForWall => !viewData!.ContainsKey("k");

    /// <summary>The durability to reach.</summary>
    long Needed => viewData!.GetInt64("need_num");

    long Had => IsForWall ? WallState.Now.Durability : viewData!.GetInt64("cur_have");

    long Each => ZemItemController.GetItemCfg(Item)?.GetSubJsonTree("effect") is { Count: > 0 } effect
        ? effect.GetInt64(effect.GetKeys()[0]) : 0;

    /// <param name="needNum">The durability that the wall shall have.</param>
    public static void ShowUI(string itemID, long needNum, UIEventCallback? cb) =>
        UIMgr.instance.ShowUI("WallBuyItemsUI", JsonTree.Create("item_id", itemID, "need_num", needNum, "cb", cb));

    /// <param name="cur_have">What the building has left.</param>
    /// <param name="needNum">What it could have.</param>
    /// <param name="k">The building.</param>
    /// <param name="x">The building.</param>
    /// <param name="y">The building.</param>
    public static void ShowUI(string itemID, int cur_have, int needNum, int k, int x, int y) => UIMgr.instance.ShowUI("WallBuyItemsUI",
        JsonTree.Create("item_id", itemID, "need_num", needNum, "cur_have", cur_have, "k", k, "x", x, "y", y));

    /// <summary>How many fit into a gap.</summary>
    public static int GetNeedCount(long cur_have, long need_num, long per_num) => per_num < 1 ? 0
        : (int)Math.Max(0, (need_num - cur_have) / per_num);

    public override void OnShow(XEvent e)
    {
        var (price, limit) = IsForWall ? ("D_purchase", "D_num_limit") : (Points, "POINT_U_limit");
        var row = ConfigManager.GetRow("item_sell", Item);
        Offer(Item, row.GetInt(price), IsForWall ? "D" : Points, GetNeedCount(Had, Needed, Each), row.GetInt(limit));
    }

    protected override void ShowOutcome(int count)
    {
        var total = Had + Each * count;
        if (Needed >= 1 && Each >= 1)
            xLabel("itemDesc").SetText(Localization.Get("word_durability") + ": "
                + (total > Needed ? $"{Tints.Worse}{XUtil.ToFormatString(total, 1)}[-]"
                : XUtil.ToFormatString(total, 1)) + "/" + XUtil.ToFormatString(Needed, 1));
    }

    protected override void Buy(int count)
    {
        if (IsForWall)
            BuyForDiamonds(Item, count, viewData!["cb"] as UIEventCallback);
        else if (Had + Each * count > Needed)
            UIMgr.instance.ShowOKCancelMessageBox("msg_durability_beyond", () => Mend(count));
        else
            Mend(count);
    }

    void Mend(int count) => WorldMap.REQ_GROUP_BUILD_ADD_HP(viewData!.GetInt("k"), viewData.GetInt("x"), viewData.GetInt("y"),
        Item, count, WhileOpen(Answer));
}
