namespace Crownmere;

/// <summary>Shows whom the holy light will bring back before it is paid for.</summary>
public sealed class UIChurchSoldierLightDiamonTip : XUI // sic
{
    const int OwnText = -1;

    public UIChurchSoldierLightDiamonTip() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    /// <summary>The part of each group that the next light brings back.</summary>
    static string Part => $"{MathF.Round((ZemChurchController.GetHolyLightReviveIcuSoldierNeedConsume(
        Player.GetInt("icuSoliderView.revive_num"))?.GetFloat("cure_rate") ?? 0) * 100)}%";

    /// <param name="revivalSoldierList">Whom it brings back, "id", and how many, "num".</param>
    /// <param name="cb">Learns whether the player wants to be asked again today: "check_box" says no.</param>
    public static void Show(List<JsonTree> revivalSoldierList, UIEventCallback cb) => UIMgr.instance.ShowUI("ChurchSoldierLightDiamonTipUI",
        JsonTree.Create("revivalSoldierList", revivalSoldierList, "cb", cb));

    public override void OnStart()
    {
        xButton("DetailBtn")
            .SetListener(static _ => UIRule.Show(OwnText, Localization.Get("light_soldier_3", Part), "word_ruleDescription"));
        xButton("CancelBtn").SetListener(_ => CloseUI());
        xButton("OKBtn").SetListener(_ =>
        {
            var then = viewData!.GetUIEventCallback("cb");
            var isMuted = xWidget<Toggle>("checkbox_bg").Value;
            CloseUI();
            then?.Invoke(JsonTree.Create("check_box", isMuted));
        });
    }

    public override void OnShow(XEvent e)
    {
        xLabel("Msg").SetText(Localization.Get("light_soldier_2", Part));
        xWidget<XList>("XList").Fill(e.ps.GetSubJsonTreeList("revivalSoldierList"), static (row, soldier) =>
        {
            row.GetWidget<Sprite>("Icon")
                .SetSpriteName("Rect" + ConfigManager.GetConfig("soldier", soldier.GetString("id"))?.GetString("head"));
            row.GetWidget<Label>("SoliderNum").SetText(XUtil.ToFormatString(soldier.GetInt64("num"), 1));
        });
        topFrame!.FitTo(xWidget<ScrollView>("Panel"), xWidget<Widget>("XList").Height);
        xWidget<Toggle>("checkbox_bg").Value = false;
    }
}
