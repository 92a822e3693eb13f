/*
 * Adds at most one row each for the piece being forged and for the alliance task, whenever
 * UpdateQueueList fills the list. What the task's tap does is decided when it comes.
 */
namespace Crownmere;

/// <remarks>Rows for the smith and for the player's task in his alliance's event.</remarks>
public sealed partial class UIMain
{
    const string MyTask = "groupActivity.myTask";

    void UpdateForgingQueue(XList list)
    {
        if (Gear.GetBuildForgingData(out var piece, out var left, out _, out _))
            AddRow(list, "forge", piece.ShortNameWithLv, left, null, static () => Gear.SpeedBtnOnClick(null, true));
    }

    void UpdateAllianceActivityTask(XList list)
    {
        if (Player.GetSubJsonTree(MyTask) is not { } task || Now >= Player.GetInt("groupActivity.act_end_time"))
            return;
        // The row's countdown follows the task's own end, and a finished task has none, so this
        // timer removes the row when the event ends.
        TimerMgr.instance.SetEndTimeTimer(this, "alliance event", Player.GetInt("groupActivity.act_end_time"), UpdateQueueList);
        var isDone = task.GetInt("status") == 1;
        AddRow(list, "alliance", Localization.Get("word_gActivity"), isDone ? 0 : task.GetInt("endTime") - Now,
            isDone ? Collect : Look, () =>
            {
                // Checked at the tap because reward_time may have passed since the row was made;
                // it bars handing in and looking alike.
                if (Now >= Player.GetInt("groupActivity.reward_time"))
                {
                    UIMgr.instance.ShowMessage("activity_alreadyEnd");
                    UpdateQueueList();
                }
                else if (isDone)
                    UIAllianceActivityMain.HandIn();
                else
                    UIAllianceActivityMain.ShowUI();
            });
    }
}
