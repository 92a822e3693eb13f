using System.Collections;

namespace Crownmere;

/// <summary>
/// A notice that the player has to acknowledge, such as a lost connection. For closed servers it counts down to their opening.
/// </summary>
public sealed class UICommonTip : XUI
{
    JsonTree m_ps = JsonTree.Empty;

    /// <summary>All who wait, since a notice may come while another one shows.</summary>
    UIEventCallback? m_waiting;

    /// <summary>When the servers open, by the clock that goes on while the window rests; 0 when they don't pause.</summary>
    double m_end;

    public UICommonTip()
    {
        m_modal = MODAL_TYPE.MODAL_WITH_DARK;
        m_waitInterval = 1;
    }

    /// <param name="title">Text key.</param>
    /// <param name="content">Text key of the message.</param>
    /// <param name="cb">Told when the notice closes, however that happens.</param>
    /// <param name="errorCode">Added to the message.</param>
    /// <param name="data">The server's reply, which may announce a pause, or say where the saves lie.</param>
    public static void ShowUI(string title, string content, UIEventCallback? cb, string? errorCode = null, JsonTree? data = null) =>
        UIMgr.instance.ShowUI("CommonTipUI",
            JsonTree.Create("title", title, "content", content, "callback", cb, "errorCode", errorCode, "data", data));

    /// <summary>Steps that end with "ok" when the player has closed the notice.</summary>
    public static IEnumerator ShowCommonTipAsync(string title, string content, string errorCode)
    {
        var isClosed = false;
        ShowUI(title, content, _ => isClosed = true, errorCode);
        while (!isClosed)
            yield return null;
        yield return "ok";
    }

    public override void OnStart() => xButton("BtnOk").SetListener(_ => CloseUI());

    public override void OnShow(XEvent e)
    {
        m_ps = e.ps;
        m_waiting += m_ps["callback"] as UIEventCallback;
        var pause = m_ps.GetInt("data.maintenace_info.t1");
        m_end = pause > 0 ? Time.RealNow + pause : 0;
        xSubObject("Bg").SetActive(UIMgr.instance.openingUICount == 1 || UIMgr.instance.IsUIActive("LogoUI"));
        xLabel("title").SetTextKey(pause > 0 ? "update_title2" : m_ps.GetString("title"));
        xLabel("content").SetTextKey(pause > 0 ? m_ps.GetString("data.maintenace_info.key") : m_ps.GetString("content"));
        if (m_ps.GetString("data.saves") is { Length: > 0 } folder)
            xLabel("content").Text += "\n" + Localization.Get("server_saves_folder", Markup.Escape(folder));
        if (m_ps.GetString("errorCode") is { Length: > 0 } code)
            xLabel("content").Text += $"\n(ERROR CODE: {code})";
        ShowTime();
        StartSmartUpdate();
    }

    public override void SmartUpdate() => ShowTime();

    public override void OnClose(XEvent e)
    {
        var waiting = m_waiting;
        m_waiting = null;
        waiting?.Invoke(JsonTree.Empty);
    }

    public override void OnEscape()
    {
        if (gameObject.ActiveSelf)
            CloseUI();
    }

    void ShowTime()
    {
        if (m_end == 0 || m_ps.GetString("data.maintenace_info.key") is not { Length: > 0 } key)
            return;
        var left = XCountdown.GetTimeString(XCountdown.MODE.H_M_S, Math.Max(1, (int)Math.Ceiling(m_end - Time.RealNow)));
        xLabel("content").SetText($"{Localization.Get(key)}\n{Localization.Get("update_time3")}{left}");
    }
}
