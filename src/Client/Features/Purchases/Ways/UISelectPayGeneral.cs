namespace Crownmere;

/// <summary>Shows how a pack looks beside the names of two stores, for whoever sets these up.</summary>
public sealed class UISelectPayGeneral : XUI
{
    public UISelectPayGeneral() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    /// <param name="sku">An order, or the row of a pack with its id as "recharge_id".</param>
    public static void Show(JsonTree sku) => UIMgr.instance.ShowUI("SelectPayGeneralUI", JsonTree.Create("sku", sku));

    public override void OnShow(XEvent e)
    {
        xWidget<PackOffer>("Detail").Show(e.ps.GetString("sku.recharge_id"));
        var names = ResourceManager.serverConfig.GetTree("more_pay_options");
        xLabel("Google").SetTextKey(names.GetString("google_pay_name", "word_store_google"));
        xLabel("GToken").SetTextKey(names.GetString("gtoken_pay_name", "word_xsolla"));
    }
}
