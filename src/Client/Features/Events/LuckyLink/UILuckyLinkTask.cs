/*
 * Shows one cell of the lucky links with its reward and a single button that takes the reward,
 * leads to the task or tells why neither is possible. The row comes with the call to Show, but
 * progress is read from the shared view at each Refresh, so the window follows changes made while
 * it is open.
 */
namespace Crownmere;

/// <summary>One cell of the lucky links: what it asks for and what it brings.</summary>
public sealed class UILuckyLinkTask : XUI
{
    public UILuckyLinkTask() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    /// <param name="index">The cell.</param>
    public static void Show(string index, JsonTree cfg) =>
        UIMgr.instance.ShowUI("LuckyLinkTaskUI", JsonTree.Create("index", index, "cfg", cfg));

    public override void OnStart() => RefreshOn(ZemActivityController.LuckyLinks.Place);

    protected override void Refresh()
    {
        // Show has to open this window, since both values come from the tree it passes.
        var (row, index) = (viewData!.GetTree("cfg"), viewData.GetString("index"));
        var view = ZemActivityController.LuckyLinks.View;
        var deed = (Deed)row.GetInt("deed");
        var isTask = row.GetString("task_key") != "";
        var isTaken = UILuckyLink.IsTaken(view, index);
        var isDone = UILuckyLink.IsDone(view, index, row);
        xLabel("Name").SetText(Localization.Get(isTask ? row.GetString("task_key") : "link_gift",
            XUtil.ToFormatString(row.GetInt64("num"), 1)));
        XListEx.UpdateReward(xWidget<XList>("List"), row.GetSubJsonTree("reward"));

        var button = xButton("TakeBtn");
        var isOver = Now >= view.GetInt("end_time");
        // Draws the window again when the event ends. By then isOver is true, so no further timer
        // is set.
        if (!isOver)
            TimerMgr.instance.SetEndTimeTimer(this, "the links are closed", view.GetInt("end_time"), Refresh);
        var isOpen = isTask && !isTaken && !isDone && !isOver;
        button.SetTextKey(isTaken ? "word_aReceive" : isDone ? "word_receive" : isOpen ? "word_goTo" : "task_fn_2");
        button.SetButtonSpriteName(isOpen ? "button_sky" : "button_teal");
        // A done cell can still be taken after the end; only the way to an unfinished task closes
        // with the event.
        button.gameObject.SetPossible(!isTaken && (isDone || isOpen && TaskManager.HasPlace(deed)));
        button.SetListener(_ =>
        {
            if (isTaken)
                UIMgr.instance.ShowMessage("word_aReceive");
            else if (isDone)
                Activities.GetLianLianKanAward(index, WhileOpen(_ => CloseUI()));
            else if (isOpen && TaskManager.HasPlace(deed))
                TaskManager.Lead(deed, CloseView);
            else
                UIMgr.instance.ShowMessage(isOver ? "msg_event_end" : isTask ? "link_waits" : "link_not_enough");
        });
    }

    /// <summary>
    /// The board lies beneath this window, so both must close before the player sees the place he
    /// is led to.
    /// </summary>
    void CloseView()
    {
        CloseUI();
        UIMgr.instance.CloseUI("LuckyLinkUI");
    }
}
