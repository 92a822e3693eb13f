/*
 * Shows a window with two tabs for one row of the table "store_goods": how it works, and a list of
 * its goods with their odds. Show hands over the row's id, OnShow keeps it in m_paymentId, and
 * OnToggle fills the list anew whenever tab "2" is chosen.
 */
namespace Crownmere;

/// <summary>How a box of the great clearance works, and how likely each of its surprises is.</summary>
public sealed class UIBlastSaleDesc : XUI
{
    /// <summary>
    /// The ends r1 and r2 both count, hence the + 1 in OddsOf: a range from 1 to 25000 holds 25000
    /// lots, and 25000 / 1000000 gives 0.025.
    /// </summary>
    const int Lots = 1000000;

    string m_paymentId = "";

    public UIBlastSaleDesc() => m_modal = MODAL_TYPE.MODAL_WITH_BLUR;

    public static void Show(int paymentId) => UIMgr.instance.ShowUI("BlastSaleDescUI", JsonTree.Create("paymentId", paymentId));

    /// <summary>The share of all lots that a thing has, such as "2.50%".</summary>
    public static string OddsOf(JsonTree good) =>
        XUtil.ToFullPercent((good.GetInt64("r2") - good.GetInt64("r1") + 1) / (double)Lots);

    public override void OnStart()
    {
        xWidget<UIToggleEx>("Toggle").SetListener(OnToggle);
        xButton("OKBtn").SetListener(_ => CloseUI());
    }

    public override void OnShow(XEvent e)
    {
        m_paymentId = e.ps.GetString("paymentId");
        xWidget<UIToggleEx>("Toggle").SetTab("1", true);
    }

    void OnToggle()
    {
        // Without a current tab this is false, and the description shows.
        var isOdds = xWidget<UIToggleEx>("Toggle").currentTab?.gameObject.Name == "2";
        xSubObject("DetailInfo").SetActive(!isOdds);
        xSubObject("RateInfo").SetActive(isOdds);
        if (isOdds)
            UpdateRateInfo();
    }

    void UpdateRateInfo() => xWidget<XList>("Panel/list").Fill(ConfigManager.GetRow("store_goods", m_paymentId).Values.OfType<JsonTree>(),
        static (row, good) =>
        {
            row.GetWidget<Label>("NameLbl").SetText($"{ZemItemController.GetItemName(good.GetString("item"))}   X{good.GetString("num")}");
            row.GetWidget<Label>("NumLbl").SetText(OddsOf(good));
        });
}
