namespace Crownmere;

/// <summary>Asks before diamonds are spent. With the check box the player is not asked about the same thing again until midnight.</summary>
public sealed class UIPromptCheckBox : XUI
{
    public UIPromptCheckBox() => m_modal = MODAL_TYPE.MODAL;

    /// <param name="tips">A ready text.</param>
    /// <param name="type">What the diamonds are for.</param>
    public static void Show(string tips, ZemShopController.EUseDiamondTipFlag type, UIEventCallback? cb_ok,
        UIEventCallback? cb_cancle = null) => UIMgr.instance.ShowUI("PromptCheckBox",
            JsonTree.Create("tips", tips, "type", type, "cb_ok", cb_ok, "cb_cancle", cb_cancle));

    public override void OnStart()
    {
        xButton("btnOk").SetListener(_ =>
        {
            if (xWidget<Toggle>("checkbox_bg").Value)
                ZemShopController.Mute(viewData!.GetEnum<ZemShopController.EUseDiamondTipFlag>("type"));
            Answer("cb_ok");
        });
        xButton("btnCancle").SetListener(_ => Answer("cb_cancle"));
    }

    public override void OnShow(XEvent e)
    {
        xLabel("Message").SetText(e.ps.GetString("tips"));
        xWidget<Toggle>("checkbox_bg").Value = false;
    }

    void Answer(string callback)
    {
        CloseUI();
        viewData!.GetUIEventCallback(callback)?.Invoke(JsonTree.Empty);
    }
}
