/*
 * Lists the spending tiers with their gifts and lets the player collect those that are reached.
 * Show fetches the view before it opens the screen, and a change of the player's score fetches it
 * again. Refresh joins that view, which holds the amount spent and the tiers taken, with the
 * config table, which holds the goals and rewards.
 */
namespace Crownmere;

/// <summary>Gifts for the diamonds that the player spends in a few days.</summary>
public sealed class UIDiamondGift : XUI
{
    public UIDiamondGift() => (m_modal, m_event) = (MODAL_TYPE.MODAL_WITH_DARK, ZemActivityController.DiamondGifts);

    static JsonTree Tiers => ConfigManager.GetTable("diamond_cost_reward");

    public static void Show() => Activities.DiamondGiftView(static _ => UIMgr.instance.ShowUI("DiamondGiftUI"));

    public override void OnStart()
    {
        xButton("DetailBtn").SetListener(static _ => UIRule.Show(-1, Localization.Get("diamondTips"), "word_ruleDescription"));
        // The player has spent some.
        RenewOn(static () => Activities.DiamondGiftView(null), "user_info.score.D");
    }

    public override void OnShow(XEvent e)
    {
        // The countdown runs to the end of the first time window of this event.
        var end = ActivityController.FirstTime("D_C").GetInt("endTime");
        Phase.Count(xWidget<XCountdown>("CountDown"), null, ("personal_activity_3", end));
        Refresh();
    }

    /// <summary>What waits stands first, then what is still to be reached, and last what was collected.</summary>
    internal static List<string> GetTaskList(JsonTree tiers, JsonTree view) => [.. tiers.GetKeys()
        .OrderBy(id => IsTaken(view, id) ? 2 : view.GetInt64("cost") >= tiers.GetInt64(id + ".num") ? 0 : 1)
        .ThenBy(static id => id, StringComparer.Ordinal)];

    /// <summary>
    /// The view keeps 1 under the id of a collected tier; any other value counts as not taken.
    /// </summary>
    static bool IsTaken(JsonTree view, string id) => view.GetInt("list." + id) == 1;

    protected override void Refresh()
    {
        var view = ZemActivityController.DiamondGifts.View;
        var tiers = Tiers;
        var list = xWidget<XList>("List");
        var cost = view.GetInt64("cost");
        xLabel("cost").SetText(XUtil.ToFormatString(cost, 1));
        list.Fill(GetTaskList(tiers, view), (cell, id) =>
        {
            var (row, num) = (cell.GetComponent<EventTask>()!, tiers.GetInt64(id + ".num"));
            // The shown progress stops at the goal: 950 spent on a tier of 500 reads as 500 of
            // 500.
            row.Show(Localization.Get("diamondConsumption", XUtil.ToFormatString(num, 1)),
                EventTask.Progress(Math.Min(cost, num), num), tiers.GetSubJsonTree(id + ".reward"));
            // Taken is asked first, because a collected tier is also a reached one and would
            // otherwise be offered again.
            if (IsTaken(view, id))
                row.Close(isTaken: true);
            else if (cost < num)
                row.Offer("task_fn_2", null);
            else
                row.Offer("word_receive", () => Activities.GetDiamondGift(id, null));
        });
        list.Layout(false);
    }
}
