/*
 * Works out what the chosen number costs and marks what the player lacks. StartCosts stores the
 * costs of one unit, the stock and the seconds per unit, and resets the labels; UpdateRes then
 * fills them from curNum and has to run again whenever that changes.
 */
namespace Crownmere;

/// <remarks>What the chosen number costs, against what the player has.</remarks>
public sealed partial class XNumSelectProcessBar
{
    JsonTree? resConsume, selfRes;
    int trainTime;

    /// <summary>Shows costs; layouts with a part "ResInfo" switch it on.</summary>
    public bool resUpdate { get; set; }

    void StartCosts(JsonTree? costs, JsonTree? stock, int seconds)
    {
        (resConsume, selfRes, trainTime) = (costs, stock, seconds);
        foreach (var resource in PurseRules.Goods)
        {
            Amount(resource).SetText("0");
            // The shortfall is worked out at the click, so it follows the number chosen by then:
            // 30 units at 20 each with 450 in stock ask for 150.
            MoreButton(resource).SetListener(_ => UIUseResourceItems.Fetch(resource, Math.Max(0, CostOf(resource) - StockOf(resource))));
        }
        Elements.Find<Label>(gameObject, "NeedDiamond").SetText("0");
        Elements.Find<Label>(gameObject, "VipTime").SetText("00:00:00");
    }

    void UpdateRes()
    {
        foreach (var resource in PurseRules.Goods)
        {
            // A resource without a cost entry keeps the "0" from StartCosts.
            if (resConsume?.ContainsKey(resource) != true)
                continue;
            var cost = CostOf(resource);
            var isEnough = StockOf(resource) >= cost;
            var text = LocalizationMgr.FormatNumberByResource2(cost);
            Amount(resource).SetText(isEnough ? text : $"{Tints.Worse}{text}[-]");
            MoreButton(resource)?.SetActive(!isEnough);
        }
        Elements.Find<Label>(gameObject, "NeedDiamond").SetText(XUtil.ToFormatString(curNum, 1));
        var seconds = curNum * trainTime;
        Elements.Find<Label>(gameObject, "VipTime").SetText(XCountdown.GetTimeString(seconds));
    }

    long CostOf(string resource) => (resConsume?.GetInt64(resource) ?? 0) * curNum;

    /// <summary>
    /// Without a stock tree everything counts as zero, so any cost above zero shows as short.
    /// </summary>
    long StockOf(string resource) => selfRes?.GetInt64(resource) ?? 0;

    Label? Amount(string resource) => gameObject.Find("ResInfo/" + resource)?.GetComponent<Label>();

    GameObject? MoreButton(string resource) => gameObject.Find($"ResInfo/{resource}Icon/Add");
}
