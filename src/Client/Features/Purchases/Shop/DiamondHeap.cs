namespace Crownmere;

/// <summary>Diamonds for money, and what comes with them. Its layout is the part "diamond_heap".</summary>
public sealed class DiamondHeap : XUIBehaviour
{
    /// <summary>Fills a list of them.</summary>
    /// <param name="packs">Has the packs as its keys.</param>
    public static void Fill(XList list, JsonTree? packs) =>
        list.Fill(packs?.GetKeys() ?? [], static (cell, pack) => cell.GetComponent<DiamondHeap>()!.Show(pack));

    void Show(string pack)
    {
        var row = ConfigManager.GetRow("payment_pc_h5", pack);
        gameObject.GetComponent<PackOffer>()!.Show(pack);
        PackOffer.ShowContents(xWidget<XList>("extras"), row, withDiamonds: false);
        xWidget<Sprite>("picture").SetSpriteName(row.GetString("picture"));
        xLabel("BuyDesc").SetText(Localization.Get("recharge_tips4", XUtil.ToFormatString(row.GetInt("diamond"), 1)));
        xLabel("bonus").SetText(row.GetInt("usual_giving_diamond") is > 0 and var bonus
            ? Localization.Get("pack_bonus", XUtil.ToFormatString(bonus, 1)) : "");
    }
}
