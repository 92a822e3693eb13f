/*
 * Lets the player search heaps of leaves with rakes, open boxes for the score and lay the heaps
 * out anew. These acts go through AutumnTreasureHuntTask, which updates the player's data before
 * it calls back, so Read can take m_data from there. A search then plays as the routine in
 * m_search, while m_not_open_id_list still holds the heaps as they were before it. The cells are
 * redrawn once the light has stopped; showing, closing or resetting the screen ends the routine.
 */
using System.Collections;
namespace Crownmere;

/// <summary>The treasure hunt of autumn: a light goes round the heaps of leaves and stops at the one where something is found.</summary>
public sealed class UIAutumnTreasureHunt : XUI
{
    const int FewestSteps = 10;
    const float Step = 0.1f, Rest = 1.5f;

    JsonTree m_data = JsonTree.Empty;

    /// <summary>The heaps that weren't searched yet, by their numbers.</summary>
    List<int> m_not_open_id_list = [];

    Routine? m_search;

    public UIAutumnTreasureHunt() => (m_modal, m_event) = (MODAL_TYPE.MODAL_WITH_DARK, new("AUTUMN_TREASURE"));

    /// <summary>
    /// True when there is no routine as well as when the last one has finished, because null
    /// doesn't match the pattern either.
    /// </summary>
    bool IsIdle => m_search is not { Done: false };

    static JsonTree Heaps => ConfigManager.GetTable("autumn_treasure");

    /// <summary>All heaps were searched, though the light may still be on its way to the last one.</summary>
    bool IsEmpty => m_data.GetSubJsonTree("reward")?.Count >= Heaps.Count;

    /// <summary>All heaps lie there as they would when they were raked together.</summary>
    bool IsUntouched => m_data.GetTree("reward").Count == 0;

    public static void Show() =>
        ActivityController.AutumnTreasureHuntView(static view =>
            UIMgr.instance.ShowUI("AutumnTreasureHuntUI", JsonTree.Create("data", view)));

    public override void OnStart()
    {
        xButton("DetailBtn").SetListener(static _ => UIRule.Show(0, Localization.Get("autumnEventRule"), "word_ruleDescription"));
        xButton("TreasureBtn").SetListener(_ => BeginTreasure());
        xButton("ResetBtn").SetListener(_ => Reset());
        var boxes = ConfigManager.GetTable("autumn_treasure_reward");
        xWidget<XBoxProgressBar>("Boxs").InitBox([.. boxes.GetKeys().Select(id =>
            new BoxItem { id = id, score = boxes.GetInt(id + ".score"), reward = boxes.GetSubJsonTree(id + ".reward")! })]);
        RefreshOn("bagView.item_list");
    }

    public override void OnShow(XEvent e)
    {
        m_data = e.ps.GetTree("data");
        EndSearch();
        UpdateUI();
    }

    public override void OnClose(XEvent e) => EndSearch();

    /// <summary>
    /// A change in the bag redraws the numbers but not the cells: filling them in mid-search would
    /// put out the light and take its target from the list.
    /// </summary>
    protected override void Refresh() => UpdateItemNumAndFindBox();

    public void UpdateUI()
    {
        Phase.Count(xWidget<XCountdown>("TimeLbl"), null, ("personal_activity_3", m_data.GetInt("e_t")));
        UpdateBoxList();
        UpdateItemNumAndFindBox();
        UpdateCellList();
    }

    void UpdateBoxList() => xWidget<XBoxProgressBar>("Boxs").SetProgress(m_data.GetInt("score"), m_data.GetSubJsonTree("box"), id =>
        ActivityController.AutumnTreasureHuntTask("box", id, WhileOpen(reply =>
        {
            // Read replaces m_data, so it must come before the boxes are drawn from it.
            Read();
            UpdateBoxList();
            Fly(reply);
        })));

    void UpdateItemNumAndFindBox()
    {
        var found = m_data.GetInt("find_score");
        // At least 1, so that a missing or zero rule can't make the slider divide by zero.
        var all = Math.Max(1, ConfigManager.rules.GetInt("autumn_special_num"));
        xLabel("Num1").SetInt(m_data.GetInt("score"));
        xLabel("Num2").SetInt(Bag.GetItemCount(ItemIds.LeafRake));
        xWidget<Slider>("slider2").Value = (float)found / all;
        xLabel("slider2/Label").SetText(XUtil.OutOf(found, all));
    }

    void UpdateCellList()
    {
        // A heap counts as searched when its entry under "reward" is 1. The list keeps the order
        // of the table, and that is the way the light goes.
        m_not_open_id_list = [.. Heaps.GetKeys().Where(id => m_data.GetInt("reward." + id) != 1).Select(static id => int.Parse(id))];
        xWidget<XList>("List").Fill(Heaps.GetKeys(), (cell, id) =>
        {
            cell.GetElement("Fx").SetActive(false);
            var prize = JsonTree.ToID_CountArray(Heaps.GetTree(id + ".reward")).FirstOrDefault();
            var box = cell.GetWidget<XZemViewBox>("vb");
            box.SetItem(prize.id, prize.count);
            box.gameObject.SetActive(m_data.GetInt("reward." + id) != 1);
        });
        xSubObject("ResetBtn").SetPossible(!IsUntouched);
    }

    void BeginTreasure()
    {
        // The order decides which message is seen: with all heaps searched the player is sent to
        // the reset, even if he has no rake either.
        if (IsEmpty)
            UIMgr.instance.ShowMessage("resetThePoolBitte");
        else if (Bag.GetItemCount(ItemIds.LeafRake) < 1)
            UIMgr.instance.ShowMessage("no_enough_item");
        else if (IsIdle)
            ActivityController.AutumnTreasureHuntTask("find", "1", WhileOpen(reply =>
            {
                Read();
                UpdateBoxList();
                UpdateItemNumAndFindBox();
                // m_search holds a single routine, so an older one is stopped before its handle is
                // overwritten; two lights would otherwise run over the same cells.
                EndSearch();
                m_search = StartRoutine(PlayTreasureAnimation(reply));
            }));
    }

    IEnumerator PlayTreasureAnimation(JsonTree data)
    {
        // With one heap left the target is that heap, whatever find_index says, and the loop below
        // is skipped.
        var target = m_not_open_id_list is [var last] ? last : data.GetInt("find_index");
        if (!m_not_open_id_list.Contains(target))
        {
            // The board has changed meanwhile, so the light would look for it for ever.
            Fly(data);
            UpdateCellList();
            yield break;
        }
        var (at, steps) = (0, 0);
        Light(m_not_open_id_list[at]).SetActive(true);
        // The light makes at least ten steps and then goes on to the target. With heaps 1, 3, 4,
        // 7, 9 left and target 4, step 10 is back at heap 1 and step 12 reaches heap 4, after 1.2
        // seconds.
        while (m_not_open_id_list.Count > 1 && (steps < FewestSteps || m_not_open_id_list[at] != target))
        {
            yield return new WaitSeconds(Step);
            Light(m_not_open_id_list[at]).SetActive(false);
            at = (at + 1) % m_not_open_id_list.Count;
            Light(m_not_open_id_list[at]).SetActive(true);
            steps++;
        }
        yield return new WaitSeconds(Rest);
        // The prize flies after the rest, so that the numbers of the bag are the only hint before
        // the light has stopped.
        Fly(data);
        UpdateCellList();
    }

    /// <summary>
    /// Heap numbers start at 1 and cells at 0, so this relies on the table listing its heaps as 1,
    /// 2, 3 and so on.
    /// </summary>
    GameObject Light(int heap) => xWidget<XList>("List")[heap - 1].gameObject.GetElement("Fx");

    void Reset()
    {
        var price = ConfigManager.rules.GetInt("autumn_res_need");
        // Nothing searched means nothing to reset, and a board that is searched to the end is
        // reset without a price. In between it costs diamonds, which are checked before the player
        // is asked to agree.
        if (IsUntouched)
            UIMgr.instance.ShowMessage("autumn_untouched");
        else if (IsEmpty)
            Send();
        else if (Lord.diamond < price)
            UIMgr.instance.ShowMessage("msg_code_2");
        else
            Agreement.To([("D", price)], () => UIMgr.instance.ShowOKCancelMessageBox(Localization.Get("resetNeedPay", price), Send));

        void Send() => ActivityController.AutumnTreasureHuntTask("reset", "1", WhileOpen(_ =>
        {
            Read();
            // The routine steps through m_not_open_id_list by index, so it has to end before
            // UpdateCellList builds that list anew.
            EndSearch();
            UpdateCellList();
            UpdateItemNumAndFindBox();
        }));
    }

    void Read() => m_data = Player.GetTree(ActivityController.Autumn);

    void EndSearch()
    {
        m_search?.Stop();
        m_search = null;
    }

    static void Fly(JsonTree reply) => UITaskReward.ShowGetRewardsFlowToTopLeft(reply.GetSubJsonTreeList("syncItem"));
}
