/*
 * Fetches the log first and opens the window with the reply, which travels in the event's
 * parameters together with the callback. OnShow takes both out, and OnClose runs the callback.
 */
namespace Crownmere;

/// <summary>Who has won the best prizes of the slot machine, and how long ago.</summary>
public sealed class UILuckyDrawRecord : XUI
{
    StdCallbackFunc? m_closeCb;

    public UILuckyDrawRecord() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    /// <param name="closeCb">Runs when the list is closed.</param>
    public static void Show(StdCallbackFunc? closeCb) => FestivalActivityController.EasterLuckyDrawLog(reply =>
        UIMgr.instance.ShowUI("LuckyDrawRecordUI", JsonTree.Create("close_cb", closeCb, "data", reply)));

    public override void OnShow(XEvent e)
    {
        m_closeCb = e.ps["close_cb"] as StdCallbackFunc;
        // The super rewards stand before the big ones, whatever their times; the two lists are
        // joined and not sorted.
        List<JsonTree> wins = [.. e.ps.GetSubJsonTreeList("data.super_reward"), .. e.ps.GetSubJsonTreeList("data.big_reward")];
        xWidget<XList>("list").Fill(wins, static (cell, win) =>
        {
            cell.GetWidget<Label>("text").SetText(FestivalActivityController.GetRecordText(win) ?? "");
            cell.GetWidget<Label>("time").SetText(ZemUnionController.GetTimeStr(win.GetInt("time")));
        });
        xWidget<EmptyState>("NoRecord").Show(wins.Count == 0);
    }

    public override void OnClose(XEvent e) => m_closeCb?.Invoke();
}
