/*
 * Brings in tickets through finished tasks or for diamonds, and keeps its numbers in the view it
 * shares with UIWarReserve. After a good reply the tickets fly, the changed parts are copied into
 * m_data, this window redraws and ShowTickets updates the board if it is open. The copy has to
 * come before both redraws, as they read the view.
 */
namespace Crownmere;

/// <summary>Tickets for the war reserve, by tasks or for diamonds.</summary>
public sealed class UIWarReserveGet : XUI
{
    const string Screen = "WarReserveGetUI";

    const int Ten = 10;

    public UIWarReserveGet() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    static JsonTree m_data => ActivityController.WarReserve.View;

    public static void Show() => UIMgr.instance.ShowUI(Screen);

    public override void OnStart()
    {
        // The kind picks the price rule, such as arms_buy2, and is what the server gets. The count
        // is checked against the purchases left and shown as the gain.
        foreach (var (kind, button, count) in new[] { (1, "BuyOne", 1), (2, "BuyTen", Ten) })
        {
            var price = JsonTree.ToID_CountArray(ConfigManager.rules.GetTree($"arms_buy{kind}")).FirstOrDefault();
            xWidget<PriceTag>(button).Show(price.id, price.count);
            xButton(button).SetListener(_ => Buy(kind, count, price.count));
        }
        RefreshOn(ActivityController.WarReserve.Place);
    }

    /// <summary>
    /// Closes the board as well. ShowTask hands this method to Lead, so that both windows are out
    /// of the way when a task leads elsewhere.
    /// </summary>
    public override void OnEscape()
    {
        base.OnEscape();
        UIWarReserve.Close();
    }

    protected override void Refresh()
    {
        var tasks = ConfigManager.GetTable("arms_task");
        var list = xWidget<XList>("tasks");
        list.Fill(tasks.GetKeys(), (cell, id) => ShowTask(cell.GetComponent<EventTask>()!, id, tasks.GetSubJsonTree(id)!));
        list.Layout(false);
        UpdateNum();
    }

    void ShowTask(EventTask cell, string id, JsonTree row)
    {
        var (done, goal) = (m_data.GetInt64("task." + row.GetString("task_type")), row.GetInt64("condition"));
        cell.Show(Localization.Get(row.GetString("task_key"), XUtil.ToFormatString(goal, 1)), EventTask.Progress(done, goal),
            JsonTree.Create(ItemIds.QuartersTicket, row["arms"]));
        // Asked first, because a task whose tickets were taken still meets its goal and would be
        // offered again.
        if (m_data.GetInt("task_reward." + id) != 0)
            cell.Close(isTaken: true);
        else if (done < goal)
            cell.Lead((Deed)row.GetInt("deed"), OnEscape);
        else
            cell.Offer("word_receive", () => ActivityController.WarReserveGetReward(WhileOpen(reply =>
            {
                Fly(row.GetInt("arms"));
                (m_data["arms"], m_data["task_reward"]) = (reply["arms"], reply["task_reward"]);
                // Draws all tasks anew, which closes the one just taken.
                Refresh();
                UIWarReserve.ShowTickets();
            }), id));
    }

    void UpdateNum()
    {
        // Shows what is left of the limit, for example 7/20.
        xLabel("Left").SetText(Localization.Get("leftMal", $"{m_data.GetInt("d_buy_times")}/{ConfigManager.rules.GetInt("arms_limit")}"));
        xWidget<XZemViewBox>("Have").SetItem(ItemIds.QuartersTicket, m_data.GetInt("arms"));
    }

    void Buy(int kind, int count, long price)
    {
        // d_buy_times holds how many tickets may still be bought. With 4 left the ten are refused,
        // but single ones still go through. The test comes before the question about diamonds.
        if (m_data.GetInt("d_buy_times") < count)
            UIMgr.instance.ShowMessage("notToMany");
        else
            Shop.UseDiamond(price, () => ActivityController.WarReserveBuyBoxes(WhileOpen(reply =>
            {
                Fly(count);
                (m_data["arms"], m_data["d_buy_times"]) = (reply["arms"], reply["d_buy_times"]);
                UpdateNum();
                UIWarReserve.ShowTickets();
            }), kind), ZemShopController.EUseDiamondTipFlag.WAR_RESERVE_BUY_ARMS, "arms_buy_ask");
    }

    static void Fly(int tickets) => UITaskReward.ShowGetRewardsFlowToTopLeft(JsonTree.Create(ItemIds.QuartersTicket, tickets));
}
