namespace Crownmere;

/// <summary>Switches that say which notices the player wants to get. The server keeps them.</summary>
public sealed class UIMessageBoxToggle : XUI
{
    const string On = "ON", Off = "OFF";

    public UIMessageBoxToggle() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    /// <param name="show_notice_list">Rows of the table "message_notice".</param>
    /// <param name="detail_cb">Called by a button that shows only with it.</param>
    public static void Show(List<string> show_notice_list, UIEventCallback? detail_cb = null) => UIMgr.instance.ShowUI("MessageBoxToggleUI",
        JsonTree.Create("show_notice_list", show_notice_list, "detail_cb", detail_cb));

    public static bool GetState(string key) => Player.GetInt("notice_setting." + key) == 1;

    public static string GetTab(bool on) => on ? On : Off;

    public static int GetToggleVal(string name) => name == On ? 1 : 0;

    public override void OnStart() => xButton("btnList/0").SetListener(_ => CloseUI());

    public override void OnShow(XEvent e)
    {
        var details = e.ps.GetUIEventCallback("detail_cb");
        xSubObject("DetailBtn").SetActive(details is not null);
        xSubObject("DetailBtn").SetListener(_ => details?.Invoke(JsonTree.Empty));
        xWidget<XList>("list").Fill(e.ps.GetStringList("show_notice_list"), static (row, id) =>
        {
            row.GetWidget<Label>("setLbl").SetTextKey(ConfigManager.GetConfig("message_notice", id)?.GetString("key_1"));
            var toggle = row.GetWidget<Switch>("toggle");
            toggle.IsOn = GetState(id);
            // A refusal leaves it as it was.
            toggle.SetListener(on =>
            {
                toggle.IsOn = !on;
                Lord.reqNoticeSetting(int.Parse(id), GetToggleVal(GetTab(on)), _ => toggle.IsOn = on);
            });
        });
        this.FitToList();
    }
}
