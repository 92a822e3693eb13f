/*
 * Shows one skin pack for sale, whose row in payment_pc_h5 gives its kind, its title and the
 * number of the skin. Show opens the window with the pack's id, OnStart prepares a page for each
 * kind on the shared skinRoot, and OnShow passes the id to RefreshUI. After that the page of the
 * current kind is moved on with each rendered frame.
 */
namespace Crownmere;

/// <summary>Sells a skin: how it looks, what it gives, and all that comes with it.</summary>
public sealed class UISkinPayment : XUI
{
    /// <summary>
    /// With the 280 pixels of BaseSkinPayment, a long text moves 0.1 * 280 = 28 pixels a second.
    /// </summary>
    const float ScrollSpeed = 0.1f;

    readonly Dictionary<string, BaseSkinPayment> skinDic = new()
    {
        ["march"] = new MarchSkinPayment(), ["skin"] = new CastleSkinPayment(), ["sign"] = new SignSkinPayment(),
    };

    string paymentId = "";

    JsonTree Row => ConfigManager.GetRow("payment_pc_h5", paymentId);

    string Kind => Row.GetString("type");

    public UISkinPayment() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    public static void Show(string paymentId)
    {
        if (paymentId != "")
            UIMgr.instance.ShowUI("SkinPaymentUI", JsonTree.Create("paymentId", paymentId));
    }

    public static enItemType GetItemType(string type) => type switch
    {
        "march" => enItemType.MarchSkin,
        "sign" => enItemType.SignSkin,
        _ => enItemType.CastleSkin,
    };

    public override void OnStart()
    {
        foreach (var page in skinDic.Values)
            page.Init(xSubObject("skinRoot"));
        xButton("BtnSeach").SetListener(_ => // sic
        {
            if (!UIMgr.instance.IsUIActive("MarchSkinUI"))
                UIMarchSkin.Show(GetItemType(Kind), Row.GetString("sort"));
            CloseUI();
        });
    }

    public override void OnShow(XEvent e) => RefreshUI(e.ps.GetString("paymentId"));

    public override void OnRenderFrameUpdate() => skinDic.GetValueOrDefault(Kind)?.OnUpdate();

    /// <summary>Shows another pack. A purchase calls it by its name when one follows.</summary>
    public void RefreshUI(string id)
    {
        // Has to come first: Row and Kind look up this id, so the lines below would otherwise read
        // the pack shown before.
        paymentId = id;
        xLabel("title").SetTextKey(Row.GetString("name"));
        var offer = xSubObject("offer").GetComponent<PackOffer>()!;
        offer.Lead = GetItemType(Kind);
        offer.Show(id);
        // A type outside the three still gets its offer, with the castle kind as lead, but no page
        // is drawn.
        if (!skinDic.TryGetValue(Kind, out var page))
            return;
        xSubObject("ArmyLine").SetActive(Kind == "march");
        xSubObject("CastleInfo").SetActive(Kind != "march");
        page.UpdateUI(Row.GetInt("sort"), ScrollSpeed);
    }
}
