/*
 * Shows the player's points and the prizes for each stage of points, which he can take when the
 * war is over. Show asks the server and opens the page with the reply, which is kept in m_data.
 * UpdateTime and UpdateRewardList draw the two halves of the page; the list is drawn again from
 * fresh data when a countdown ends or a prize has been taken.
 */
namespace Crownmere;

/// <summary>What the player's points from the war for the empire bring him when it is over.</summary>
public sealed class UIEmpireScoreReward : XUI
{
    JsonTree m_data = new();

    public UIEmpireScoreReward() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    public static void Show() =>
        ZemActivityController.EmpireStageRewardView(static info => UIMgr.instance.ShowUI("EmpireScoreRewardUI", info));

    public override void OnShow(XEvent e)
    {
        m_data = e.ps;
        UpdateTime();
        UpdateRewardList();
    }

    void UpdateTime()
    {
        xSubObject("ContainerRemain").SetActive(WorldMap.IsOpenEmpire());
        EmpirePhase.Now.Show(xSubObject("ContainerRemain"), () =>
        {
            // Starts the countdown of the next stage. The chain ends by itself when no time is
            // left to count, as EmpirePhase then starts no clock.
            UpdateTime();
            // He has gone on earning points while he looked.
            ZemActivityController.EmpireStageRewardView(WhileOpen(info =>
            {
                m_data = info;
                UpdateRewardList();
            }));
        });
    }

    void UpdateRewardList()
    {
        var stages = ConfigManager.GetTable("empire_stage_reward");
        var score = m_data.GetInt64("score");
        xLabel("LabScore").SetText(Localization.Get("emperorGlory_points1", XUtil.ToFormatString(score, 1)));
        // The ids must be whole numbers, as int.Parse throws on others. Sorting them as numbers
        // puts 9 before 10, which sorting as text wouldn't.
        xWidget<XList>("ActivitiesList").Fill(stages.GetKeys().OrderBy(GetSortOrder).ThenBy(int.Parse), (row, id) =>
        {
            var (aim, isTaken) = (stages.GetInt64(id + ".score"), IsReceived(id));
            row.GetWidget<Label>("LabTitle").SetText(Localization.Get("emperorGlory_points2",
                score >= aim ? Tints.Better : "[-]", XUtil.ToFormatString(aim, 1), "[-]"));
            XListEx.UpdateReward(row.GetWidget<XList>("rewardList"), stages.GetSubJsonTree(id + ".reward"));
            row.GetElement("Hook").SetActive(isTaken);
            row.GetElement("TakeBtn").SetActive(!isTaken);
            // The button is usable only with enough points and no war. Take checks both again at
            // the click, as the war may have begun since the row was drawn.
            row.GetElement("TakeBtn").SetPossible(score >= aim && !WorldMap.IsOpenEmpire());
            row.GetWidget<Button>("TakeBtn").SetListener(_ => Take(score >= aim));
        });

        // Prizes to be taken come first, then those out of reach, then those already received.
        // With 17300 points and stages 1 and 2 taken, a stage 3 at 15000 gets 0, a stage 4 at
        // 20000 gets 1, and the order is 3, 4, 1, 2.
        int GetSortOrder(string id) => IsReceived(id) ? 2 : score < stages.GetInt64(id + ".score") ? 1 : 0;
    }

    bool IsReceived(string id) => m_data.GetInt("list." + id) == 1;

    /// <summary>
    /// During the war a click brings a message, whether or not the points suffice; in peace a click
    /// without enough points does nothing.
    /// </summary>
    void Take(bool isReached)
    {
        if (WorldMap.IsOpenEmpire())
            UIMgr.instance.ShowMessage("empire_war_on");
        else if (isReached)
        {
            UIMgr.instance.PlayClaim();
            // The request doesn't name a stage, so the whole list is taken over from the answer
            // and more than one row may change.
            Activities.EmpireGetStageReward(WhileOpen(info =>
            {
                (m_data["score"], m_data["list"]) = (info["score"], info["list"]);
                UpdateRewardList();
            }));
        }
    }
}
