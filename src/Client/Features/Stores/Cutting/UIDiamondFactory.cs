/*
 * Treats the stone cutters' page as three states read from m_data: no order (end_time 0), an order
 * still running, and one that is finished but not collected. Show fetches that view before the
 * page opens, and OnShow picks the tab of the present order, or tab 1. The tab sets m_type, and
 * Refresh draws that type's row against the order. Work starts or collects an order but leaves
 * m_data as it was, so AskAgain fetches a fresh view afterwards.
 */
namespace Crownmere;

/// <summary>The stone cutters: they make diamonds of rough stones, one order at a time.</summary>
public sealed class UIDiamondFactory : XUI
{
    JsonTree m_data = JsonTree.Empty;
    string m_type = "1";

    public UIDiamondFactory() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    UIToggleEx Types => xWidget<UIToggleEx>("DiamondType");

    JsonTree Row => ConfigManager.GetRow("diamond_factory", m_type);

    int End => m_data.GetInt("end_time");

    /// <summary>Whether the cutters work on the order that shows, or have done so.</summary>
    bool IsOrdered => End > 0 && m_data.GetString("type") == m_type;

    public static void Show() => Bag.DiamondGiftList(static view => UIMgr.instance.ShowUI("DiamondFactoryUI", view));

    public override void OnStart()
    {
        foreach (var (type, order) in ConfigManager.GetTable("diamond_factory").Rows)
            xWidget<Label>($"DiamondType/{type}/Label").SetText(Localization.Get("recharge_tips4", order.GetInt("d")));
        Types.SetListener(() =>
        {
            m_type = Types.currentTab?.gameObject.Name ?? m_type;
            Refresh();
        });
        xButton("GiveBtn").SetListener(static _ => UIGiveGift.Show());
        xButton("SynthesisBtn").SetListener(_ => Work());
        RefreshOn("bagView.item_list");
    }

    public override void OnShow(XEvent e)
    {
        m_data = e.ps;
        Types.SetTab(End > 0 ? m_data.GetString("type") : "1", true);
    }

    protected override void Refresh()
    {
        var (needs, time) = (Row.GetTree("item"), Row.GetInt("time"));
        xLabel("count").SetText($"×{Row.GetInt("d")}");
        xWidget<XList>("needs").Fill(needs.GetKeys(), (cell, stone) =>
            cell.GetComponent<Cost>()!.Show(stone, needs.GetInt(stone), () => UIBuyItem.Show(stone, needs.GetInt(stone))));

        var (clock, isBusy) = (xWidget<XCountdown>("time"), End > Now);
        // Stopped in each case, or the countdown of a tab seen before would go on writing over the
        // text set here.
        clock.StopCountDown();
        if (isBusy && IsOrdered)
            clock.StartCountdown(End - Now, Refresh, false);
        else
            clock.Label.SetText(XCountdown.GetTimeString(time));
        // With no order the clock tells how long the row takes. With type 2 running and tab 1
        // chosen, IsOrdered is false, so clock and button are both hidden and the line below reads
        // "factory_other".
        xSubObject("Clock").SetActive(End == 0 || isBusy && IsOrdered);
        xSubObject("Clock").LayRow();
        xLabel("SynthesisLbl").SetTextKey(End == 0 ? "factory_hint" : !IsOrdered ? "factory_other" : isBusy ? "word_InSynthesis"
            : "factory_done");

        xLabel("today").SetText(Localization.Get("factory_today", m_data.GetInt("today_get")));

        var button = xSubObject("SynthesisBtn");
        button.SetActive(End == 0 || IsOrdered && !isBusy);
        // Stones count only while there is no order, because collecting a finished one uses none.
        button.SetPossible(End > 0 || Bag.HasAll(needs));
        button.GetWidget<Label>("Label").SetTextKey(End == 0 ? "factory_start" : "word_receive");
    }

    void Work()
    {
        // The button is hidden while an order runs, so an end_time above 0 means here that there
        // is something to collect.
        if (End > 0)
            Bag.GetCombineDiamond(_ => AskAgain("word_successfulS"));
        else if (Bag.HasAll(Row.GetTree("item")))
            Bag.CombineDiamond(m_type, _ => AskAgain("queue_info_11"));
        else
            UIMgr.instance.ShowMessage("no_enough_item");
    }

    void AskAgain(string message)
    {
        UIMgr.instance.ShowMessage(message);
        Bag.DiamondGiftList(WhileOpen(view =>
        {
            m_data = view;
            Refresh();
        }).Invoke);
    }
}
