namespace Crownmere;

/// <summary>How many red diamonds the player has, what they are worth, and the way to the shop that sells them.</summary>
public sealed class UIGetCashCoupon : XUI
{
    /// <summary>The server's word for a shop that isn't open.</summary>
    const string Closed = "1";

    public UIGetCashCoupon() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    public static void Show() => UIMgr.instance.ShowUI("GetCashCouponUI");

    public override void OnStart()
    {
        xLabel("label_ccp_desc").SetText(Localization.Get("ruPayInfo5", ConfigManager.rules.GetInt("D_R_exchange_us")));
        xButton("buyCCPBtn").SetListener(_ =>
        {
            if (Shop.OfficialUrl != "")
            {
                GlobalManager.Log("official_url " + Shop.OfficialUrl);
                WebPages.Open(Shop.OfficialUrl);
            }
            CloseUI();
        });
        RefreshOn("user_info.score.D_R");
    }

    protected override void Refresh()
    {
        xWidget<XZemViewBox>("vb").SetId("D_R");
        xLabel("labValue").SetText(XUtil.ToFormatString(Lord.D_R, 1));
        xSubObject("buyCCPBtn").SetActive(Shop.OfficialUrl is not ("" or Closed));
    }
}
