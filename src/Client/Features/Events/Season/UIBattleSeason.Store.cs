/*
 * Shows the goods of the season store and sells them for points above SeasonTop. UpdateStoreBox
 * reads the goods, the earlier purchases and the spare points from m_data and gives each shelf a
 * callback to Buy. After a purchase Buy runs UpdateStoreBox again, because those callbacks hold
 * the score and the stock from the last fill.
 */
namespace Crownmere;

/// <remarks>The store of the season: points beyond the top level buy there.</remarks>
public sealed partial class UIBattleSeason
{
    void UpdateStoreBox()
    {
        ZemActivityController.SeeSeasonStore();
        // Negative below the top: 2100 points with a top of 3000 would give -900. The number is
        // therefore shown only when the store is open.
        var score = m_data.GetInt("point") - ZemActivityController.SeasonTop;
        var isOpen = ZemActivityController.CheckBattleSeasonIsUnlockStore();
        xLabel("tips").SetText(isOpen
            ? $"{Localization.Get("gamePassExp")} {XUtil.ToFormatString(score, 1)}"
            : Localization.Get("passRule"));
        var goods = m_data.GetTree("shop");
        xWidget<XList>("goods").Fill(goods.GetKeys(), (cell, id) =>
        {
            var (good, shelf) = (goods.GetSubJsonTree(id)!, cell.GetComponent<StoreGood>()!);
            var item = good.GetString("item");
            var price = good.GetInt("point");
            var limit = good.GetInt("limit");
            var left = limit - m_data.GetInt("shop_reward." + id);
            shelf.Show(item, good.GetInt("num"), Localization.Get("store_left", left, limit));
            shelf.Sell(Points, price, isOpen && score >= price, () => Buy(id, good, score, left, isOpen), left);
        });
    }

    void Buy(string id, JsonTree good, int score, int left, bool isOpen)
    {
        // A closed store is reported before a lack of points. Only when neither applies is the
        // player asked for a count, and the request goes out with that answer.
        if (!isOpen)
            UIMgr.instance.ShowMessage("passRule");
        else if (score < good.GetInt("point"))
            UIMgr.instance.ShowMessage("gamePassNoExp");
        else
            UIBuyItemsOtherCurrency.ShowUI(good.GetString("item"), good.GetInt("point"), score, Points, 1, left, WhileOpen(answer =>
                Activities.ReqBattleSeasonShop(id, answer.GetInt("count"), WhileOpen(reply =>
                {
                    UpdateStoreBox();
                    UITaskReward.ShowGetRewardsFlowToTopLeft(reply.GetSubJsonTreeList("syncItem"));
                }))), good.GetInt("num"));
    }
}
