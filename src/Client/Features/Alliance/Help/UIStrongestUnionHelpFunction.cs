/*
 * Offers the ways to help allies and passes the player on to the window for each. Show fetches the
 * alliance's data, which OnShow keeps for the buttons.
 */
namespace Crownmere;

/// <summary>The ways in which allies stand by each other: with work, goods and soldiers.</summary>
public sealed class UIStrongestUnionHelpFunction : XUI
{
    /// <summary>
    /// Replaced at each OnShow. The listeners are set once in OnStart but read this when clicked,
    /// so they work with the latest reply.
    /// </summary>
    JsonTree data = new();

    public UIStrongestUnionHelpFunction() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    string gid => data.GetString("gid");

    public static void Show() => Alliance.GetMyUnionInfo(static reply =>
    {
        // The counts must be renewed before the window opens, because ShowCount reads them from
        // Mails.
        Mails.UpdateUnionRed(reply.GetSubJsonTree("tipNum"));
        UIMgr.instance.ShowUI("StrongestUnionHelpFunctionUI", reply.GetSubJsonTree("group") ?? new());
    });

    public override void OnStart()
    {
        PlayerEvents.SetEventListener("update_union_mail_num", this, OnNewCounts);
        xSubObject("SpeedHelp").SetListener(_ => UIStrongestUnionHelp.Show(data.GetInt("reset_time"), false));
        foreach (var (button, type) in ((string, string)[])
        [
            ("ResourcesTransport", "resourcesTrasnfer"), ("SupportAlly", "supportFriend"), ("Garrison", "garrsionFriend"), // sic
        ])
            xSubObject(button).SetListener(_ => UIStrongestUnionMember.Show(type, gid));
    }

    public override void OnShow(XEvent e)
    {
        data = e.ps;
        // Show passes an empty tree when the reply has no group; there is nothing to help with
        // then, so the window closes itself.
        if (data.IsEmpty())
            CloseUI();
        else
            ShowCount();
    }

    void ShowCount() => xSubObject("SpeedHelp").SetGuideCount(Mails.GetMailRedNumByType(MAIL_RED_TYPE.UNION_HELP));

    void OnNewCounts(XEvent e)
    {
        if (IsActive())
            ShowCount();
    }
}
