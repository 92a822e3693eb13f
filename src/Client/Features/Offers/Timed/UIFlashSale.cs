namespace Crownmere;

/// <summary>A pack for a short time: a bargain, or what a lord wants after a lost fight.</summary>
public sealed class UIFlashSale : PackWindow
{
    const string Revenge = "revenge_pay";

    /// <param name="payInfo">"last_time": how many seconds after the log-in it ends; "buy_num": how many the player can buy.</param>
    public static void Show(string id, JsonTree? payInfo) =>
        UIMgr.instance.ShowUI("FlashSaleUI", JsonTree.Create("id", id, "payInfo", payInfo));

    public override void OnShow(XEvent e) => Fill(e.ps.GetString("id"), e.ps.GetTree("payInfo"));

    /// <summary>The next pack has taken the place of the one that was bought.</summary>
    public void RefreshView() => Fill(Player.GetString(Revenge + ".pay_id"), Player.GetTree(Revenge));

    void Fill(string pack, JsonTree payInfo)
    {
        if (pack == "" || !ShowPack(pack, payInfo.GetInt("last_time") + TimeMgr.instance.LoginTime - Now))
        {
            CloseUI();
            return;
        }
        var family = Row.GetString("type");
        xLabel("label_title").SetTextKey(family == "flash" ? "word_FLASH_SALE" : $"{family}_{pack}");
        xSubObject("offer").GetComponent<PackOffer>()!.Show(pack);
        xLabel("limitBuy").SetText(Localization.Get(family == "restore" ? "word_PurchaseLimit" : "Buy_once", payInfo.GetInt("buy_num")));
        xLabel("DesLabel").SetText(Worth);
    }
}
