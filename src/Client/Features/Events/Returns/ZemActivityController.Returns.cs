namespace Crownmere;

/// <remarks>Packs for players who come back after a long time.</remarks>
public sealed partial class ZemActivityController
{
    internal const string Return = "playerReturnTask";

    const string Card = "1010";

    public void GetPlayerReturnTaskView(UIEventCallback? cb) =>
        ActivityController.AskFor(Return, "ActivityAction.playerReturnTaskView", null, cb);

    /// <summary>How many times as much a pack holds for the player.</summary>
    public float GetPlayerReturnGiftRewardMul(JsonTree configValue) =>
        ReturnGifts.Factor(configValue, ConfigManager.rules, Player.GetInt(Return + ".loss_day"));

    /// <summary>Leaves in the shop's view only the packs for those who come back.</summary>
    public JsonTree GetPlayerReturnStoredValueData(JsonTree e)
    {
        var (end, packs) = (Player.GetInt(Return + ".e_t"), new List<JsonTree>());
        var last = Math.Max(Player.GetInt(Return + ".m_t"), end);
        var isRich = Player.GetInt("svip_lv") > ConfigManager.rules.GetInt("return_gift_lv");
        foreach (var pack in ConfigManager.rules.GetStringList(isRich ? "return_gift_sort2" : "return_gift_sort1"))
            if (Player.GetInt($"{Return}.payment.{pack}", -1) is >= 0 and var bought
                && (pack == Card || bought == 0 && Now < end && ZemShopController.CheckCanBuyStoredValurbyPaymentId(pack)))
                packs.Add(JsonTree.Create("id", pack, "last_time", (pack == Card ? last : end) - Now));
        (e["last_time"], e["activity"]) = (last - Now, packs);
        return e;
    }
}
