namespace Crownmere;

/// <summary>The checkout of the pretend store: the player says how his payment shall end.</summary>
public sealed class UICheckout : XUI
{
    Action<bool?>? m_answer;

    public UICheckout() => (m_modal, m_uiType) = (MODAL_TYPE.MODAL_WITH_DARK, UI_TYPE.TOP);

    /// <param name="answer">True when it was paid, false when the payment failed, nothing when he gave up.</param>
    public static void Show(string product, Action<bool?> answer) =>
        UIMgr.instance.ShowUI("CheckoutUI", JsonTree.Create("product", product, "answer", answer));

    public override void OnStart()
    {
        xButton("Pay").SetListener(_ => Answer(true));
        xButton("Fail").SetListener(_ =>
        {
            UIMgr.instance.ShowMessage("purchase_failed");
            Answer(false);
        });
    }

    public override void OnShow(XEvent e)
    {
        m_answer = e.ps["answer"] as Action<bool?>;
        var pack = ZemPayController.GetPayCfgByPlatform("Android_id", e.ps.GetString("product")) ?? JsonTree.Empty;
        var price = PayController.GetPrice(PaymentPriceType.price, pack);
        xLabel("PackName").SetTextKey(pack.GetString("name"));
        xLabel("Price").SetText(price);
        xWidget<Label>("Pay").SetText(Localization.Get("checkout_pay", price));
        PackOffer.ShowContents(xWidget<XList>("contents"), pack);
    }

    public override void OnClose(XEvent e) => Tell(null);

    void Answer(bool isPaid)
    {
        Tell(isPaid);
        CloseUI();
    }

    void Tell(bool? isPaid)
    {
        var answer = m_answer;
        m_answer = null;
        answer?.Invoke(isPaid);
    }
}
