/*
 * Counts down to the end of the move and offers one button, whose label and effect depend on
 * whether an e-mail address is bound. A bound player is sent to the migration page, another to the
 * binding screen. When the binding changes, an event calls Refresh, which picks the texts anew and
 * restarts the countdown.
 */
namespace Crownmere;

/// <summary>Announces that the game moves, and helps the player to take his city along by his e-mail address.</summary>
public sealed class UIMigrationNotice : XUI
{
    const string Announcement = "wold_Migration_Announcement_";

    public UIMigrationNotice() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    static string Page => Player.GetString("migrate_url");

    public static void ShowUI() => UIMgr.instance.ShowUI("MigrationNoticeUI");

    public override void OnStart()
    {
        UIMgr.instance.eventService.SetEventListener(CommonEventName.Update_Email_Bind, this, _ => Refresh());
        xButton("btnWeb").SetListener(static _ =>
        {
            if (Activities.IsBindEmail())
            {
                WebPages.Open(Page);
                return;
            }
            UIShowQueueMgr.instance!.Clear();
            UIWelfareActivity.Show(UIWelfareActivity.WelfareActivityConst.BindMail, force: true, onlyBindMail: true);
        });
    }

    protected override void Refresh()
    {
        var (hasPage, isBound) = (Page != "", Activities.IsBindEmail());
        xSubObject("btnWeb").SetActive(hasPage);
        xLabel("btnWeb/Label").SetTextKey(isBound ? Announcement + "jr" : "word_MAIL_BINDING");
        var countdown = xWidget<XCountdown>("labDesc");
        // A missing page outweighs the binding: "desc2" without one, else "desc" for a bound
        // player and "desc1" for others.
        countdown.stringFormatStr = Localization.Get(Announcement + (!hasPage ? "desc2" : isBound ? "desc" : "desc1"));
        // An end 10 ahead starts the count at 9; one that has passed starts it at 0 instead of
        // below.
        countdown.StartCountdown(Math.Max(0, Player.GetInt("migrate_ed_time") - Now - 1), null);
    }
}
