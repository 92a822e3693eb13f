/*
 * Draws the sky store and sells its goods for sun coins. UpdateStarStore puts goods "1" and "2" in
 * fixed places and the rest on the shelf, and each of them goes through Sell. Purse and purchase
 * counts lie in the hoard's section, so a purchase copies both from the answer and draws the tab
 * again.
 */
namespace Crownmere;

/// <remarks>The store for the sun coins that are in the hoard's chests. Two of its goods stand above the others.</remarks>
public sealed partial class UIWatchStar
{
    public void UpdateStarStore(JsonTree data)
    {
        var (view, rows) = (Content("StarStore"), Table("store_sky"));
        ShowTime(view);
        ShowRule("starGaSeReRule", ConfigManager.rules.GetInt("secret_shop_free"));
        view.GetWidget<Label>("Num").SetText(XUtil.ToFormatString(data.GetInt("sun_num"), 1));
        // The first good with effect 1 is the one that can be previewed; without one the button
        // gets no action.
        var look = rows.GetKeys().Find(id => rows.GetInt(id + ".effect") == 1);
        view.GetElement("PreBtn").LeadTo(look is null ? null : () =>
            UIMarchSkin.Show(enItemType.CastleSkin, ZemItemController.GetItemCfg(rows.GetString(look + ".item"))?.GetString("cate_id")));
        foreach (var (id, title) in (ReadOnlySpan<(string, string)>)[("1", "duiHuanZhuang"), ("2", "duiHuanSui")])
        {
            var (cell, item) = (view.GetElement("Item" + id), rows.GetString(id + ".item"));
            cell.GetWidget<Sprite>("Icon").SetSpriteName(ZemItemController.GetItemIcon(item));
            cell.GetWidget<Label>("Name").SetText(Localization.Get(title, ZemItemController.GetItemName(item), rows.GetInt(id + ".num")));
            Sell(cell.GetComponent<StoreGood>()!, id, data);
        }
        // Relies on "1" and "2" being the table's first two keys. In another order a good would
        // appear twice or not at all.
        view.GetWidget<XList>("shelf").Fill(rows.GetKeys().Skip(2), (cell, id) => Sell(cell.GetComponent<StoreGood>()!, id, data));
    }

    void Sell(StoreGood shelf, string id, JsonTree data)
    {
        var row = Table("store_sky").GetSubJsonTree(id)!;
        var item = row.GetString("item");
        var price = row.GetInt("need_num");
        var limit = row.GetInt("limit");
        var coins = data.GetInt("sun_num");
        // What the player owns for good he can't have twice.
        var isNew = Bag.CheckLimitItemUnlock(item);
        // A limit of 5 with 2 bought leaves 3. It doesn't fall below 0, even if more were bought
        // than the limit allows, and is 0 for what is already owned.
        var left = isNew ? Math.Max(0, limit - data.GetInt("get_store_sky." + id)) : 0;
        shelf.Show(item, row.GetInt("num"), $"{Localization.Get("time_rest")} {left}/{limit}");
        if (!isNew)
            shelf.Close(Localization.Get("word_alreadyBuy"));
        else
            shelf.Sell(ZemItemController.GetItemIcon(row.GetString("need_item")), price, coins >= price, () =>
            {
                if (coins < price)
                    UIMgr.instance.ShowMessage("stars_few_suns");
                else
                    Activities.GetStoreSkyReward(id, Take(HoardData, null, "get_store_sky", "sun_num"));
            }, left);
    }
}
