/*
 * Lists the chests of the wheel and compares the draws in UITimeLottery.Data with what each one
 * needs. Claiming a chest redraws its own cell and the mark on the wheel's screen, while the order
 * is worked out only on opening.
 */
namespace Crownmere;

/// <summary>The chests for those who turn the spenders' wheel often.</summary>
public sealed class UITimeLotteryTask : XUI
{
    public UITimeLotteryTask() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    static int Draws => UITimeLottery.Data.GetInt("box_times");

    public static void Show() => UIMgr.instance.ShowUI("TimeLotteryTaskUI");

    public override void OnShow(XEvent e)
    {
        var boxes = ConfigManager.GetTable(UITimeLottery.Boxes).Rows;
        var list = xWidget<XList>("tasks");
        // Ready chests rank 1, unfinished ones 0 and taken ones -1, so that what can be claimed
        // comes first. Equal ranks go by the id as a number, which puts 9 before 10. An id that is
        // no number would throw.
        list.Fill(boxes.OrderByDescending(static box => IsTaken(box.Id) ? -1 : Draws >= box.Row.GetInt("num") ? 1 : 0)
            .ThenBy(static box => int.Parse(box.Id)),
            (cell, box) => updateItem(cell.GetComponent<EventTask>()!, box.Id, box.Row));
        list.Layout(false);
    }

    static bool IsTaken(string id) => UITimeLottery.Data.GetStringList("box_reward").Contains(id);

    void updateItem(EventTask cell, string id, JsonTree box)
    {
        var need = box.GetInt("num");
        // Capped at the goal, so 14 draws for a chest of 10 read as 10.
        cell.Show(Localization.Get("limitedTimeDrawTime", need), EventTask.Progress(Math.Min(Draws, need), need),
            box.GetSubJsonTree("reward"));
        // Asked first, because a taken chest still has draws enough and would be offered again.
        if (IsTaken(id))
            cell.Close(isTaken: true);
        else if (Draws < need)
            cell.Offer("word_receive", null);
        else
            cell.Offer("word_receive", () => Activities.BigLottoBox(id, WhileOpen(_ =>
            {
                UITaskReward.ShowGetRewardsFlowToTopLeft(box.GetSubJsonTree("reward"));
                updateItem(cell, id, box);
                UIMgr.instance.GetUI(UITimeLottery.Screen)?.GetComponent<UITimeLottery>()?.SetBoxRedPoint();
            })));
    }
}
