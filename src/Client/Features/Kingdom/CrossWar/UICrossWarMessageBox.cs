namespace Crownmere;

/// <summary>Lets a city into an enemy's land as soon as it has rested from the last time.</summary>
public sealed class UICrossWarMessageBox : XUI
{
    public UICrossWarMessageBox() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    /// <param name="end_time">Until when the city rests.</param>
    /// <param name="cb">Gets "checkbox_value" when the player goes on.</param>
    /// <param name="show_check_box">Whether the box is ticked at first.</param>
    public static void Show(int end_time, UIEventCallback? cb, bool show_check_box = false) =>
        UIMgr.instance.ShowUI("CrossWarMessageBox", JsonTree.Create("end_time", end_time, "cb", cb, "show_check_box", show_check_box));

    public override void OnShow(XEvent e)
    {
        xWidget<Toggle>("checkbox_bg").Value = e.ps.GetBool("show_check_box");
        Refresh();
    }

    public override void OnClickScreen() => CloseUI();

    protected override void Refresh()
    {
        var (left, clock) = (viewData!.GetInt("end_time") - Now, xWidget<XCountdown>("countDown"));
        var isReady = left < 1;
        clock.StopCountDown();
        xLabel("Message").SetTextKey(isReady ? "crossWarShield" : "crossWarCDAch");
        xSubObject("icon").SetActive(!isReady);
        xSubObject("btn").SetPossible(isReady);
        if (isReady)
            xLabel("countDown").SetTextKey("war_enter");
        else
            clock.StartCountdown(left, XCountdown.GetModeBySeconds(left), Refresh, isResetLabelColor: false);
        xButton("btn").SetListener(_ =>
        {
            if (!isReady)
                return;
            CloseUI();
            viewData!.GetUIEventCallback("cb")?.Invoke(JsonTree.Create("checkbox_value", xWidget<Toggle>("checkbox_bg").Value));
        });
    }
}
