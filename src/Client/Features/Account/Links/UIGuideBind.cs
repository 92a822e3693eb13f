namespace Crownmere;

/// <summary>Reminds a player that only this device knows his city, and leads him to where he can link his account.</summary>
public sealed class UIGuideBind : XUI
{
    const string Screen = "GuideBindUI", Since = "guide_bind", Guest = "GU";

    /// <summary>Whoever has come back for so long has something to lose.</summary>
    const int TimeAsGuest = 3 * Span.Day;

    public UIGuideBind() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    public static void ShowUI() => UIMgr.instance.ShowUI(Screen);

    /// <summary>
    /// Shows it once on a device, at a log-in some days after the first one, to guests whose account isn't linked by then.
    /// </summary>
    public static void Remind()
    {
        var since = PlayerPrefs.GetInt(Since);
        if (since == 0)
            PlayerPrefs.SetInt(Since, Now);
        else if (Now - since >= TimeAsGuest && ZemBridge.GetUIDType("") == Guest && !Account.CheckAccountState())
            UIShowQueueMgr.instance!.ShowUI(Screen);
    }

    public override void OnStart()
    {
        xButton("Facebook").SetListener(_ => // sic
        {
            CloseUI();
            UILink.ShowUI();
        });
    }

    public override void OnShow(XEvent e)
    {
        // Whoever left before its turn is reminded the next time.
        PlayerPrefs.SetInt(Since, int.MaxValue);
        XListEx.UpdateReward(xWidget<XList>("ContainerReward"), ConfigManager.GetConfig("mail_reward", "1"));
    }
}
