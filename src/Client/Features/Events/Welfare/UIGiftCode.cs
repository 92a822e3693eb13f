namespace Crownmere;

/// <summary>Redeems gift codes, and offers letters by e-mail to those who can have them.</summary>
public sealed class UIGiftCode : XUI
{
    /// <summary>The kind of code that players type.</summary>
    const int Typed = 0;

    /// <summary>What can be done about letters; the second, while the code of the first one wasn't redeemed.</summary>
    const int CanSubscribe = 2, HasLetter = 3;

    const int OfferHeight = 138;

    public UIGiftCode() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    TextInput Code => xWidget<TextInput>("code");

    public static void Show() => ZemActivityController.ReqSubscribeView(static _ => UIMgr.instance.ShowUI("GiftCodeUI"));

    public override void OnStart()
    {
        Code.SetInputCharacterLimitByCfg("gift_code");
        xButton("redeem").SetListener(_ => Redeem());
        xButton("subscribe").SetListener(_ => ZemActivityController.ReqSetSubscribe(WhileOpen(_ =>
        {
            UIMgr.instance.ShowMessage("subscribe_success");
            Refresh();
        })));
    }

    public override void OnShow(XEvent e)
    {
        Code.Value = "";
        Refresh();
    }

    protected override void Refresh()
    {
        var state = Player.GetInt("subscribeView.subscribe");
        var isOffered = state is CanSubscribe or HasLetter;
        xButton("subscribe").SetTextKey(state == HasLetter ? "subscribe_again" : "subscribe_do");
        xSubObject("letters").SetActive(isOffered);
        topFrame!.FitTo(xWidget<Widget>("offer"), isOffered ? OfferHeight : 0);
    }

    void Redeem()
    {
        if (Code.Value == "")
            return;
        ZemActivityController.ActivateSerialNumber(Typed, Code.Value, WhileOpen(info =>
        {
            CloseUI();
            if (ZemItemController.GainsOf(info.GetSubJsonTreeList("syncItem")) is { Count: > 0 } gifts)
                UITaskReward.Show(gifts, null);
        }));
    }
}
