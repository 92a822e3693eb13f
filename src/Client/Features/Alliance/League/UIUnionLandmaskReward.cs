/*
 * Shows the alliance's milestones with their rewards, a progress bar and a chest for points beyond
 * them. Milestone works out the marks and the chest from the tables and the "groupActivity" tree,
 * and Refresh draws them all. The row buttons and the chest share Take, which sends one request
 * without naming a mark and redraws after the reply.
 */
namespace Crownmere;

/// <summary>
/// The marks that the alliance passes with its points, and what each brings all members and those who have done their share.
/// </summary>
public sealed class UIUnionLandmaskReward : XUI
{
    /// <summary>The first mark stands a little inside the bar, the last at its end.</summary>
    const float FirstMark = 0.017f;

    public UIUnionLandmaskReward() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    static JsonTree League => Player.GetTree("groupActivity");

    public static void Show() => UIMgr.instance.ShowUI("UnionLandmarkRewardUI");

    public override void OnStart()
    {
        xButton("BtnInfo").SetListener(static _ =>
            UIRule.Show(0, Localization.Get("word_gActivity_milestone_desc"), "word_ruleDescription"));
        // Whether the chest is full is worked out again at the press, so it does not depend on
        // what was last drawn.
        xButton("Box").SetListener(_ =>
        {
            if (Milestone.ChestOf(Tables, League).IsFull)
                Take();
        });
    }

    public override void OnShow(XEvent e)
    {
        Refresh();
    }

    protected override void Refresh()
    {
        xLabel("UnionScore").SetText(XUtil.ToFormatString(League.GetInt64("groupScore"), 1));
        xLabel("PersonalScore").SetText(XUtil.ToFormatString(League.GetInt64("my_score"), 1));
        // One list feeds the rewards, the labels and the bar, which keeps them in the same order.
        var marks = Milestone.All(Tables, League);
        xWidget<XList>("RewardList").Fill(marks, ShowMark);
        xWidget<XList>("ScoreTarget").Fill(marks, static (label, mark) =>
            label.GetWidget<Label>("ScoreLbl").SetText(XUtil.ToFormatString(mark.Needed, 1)));
        // The first array holds the places on the bar, the second the points needed there, and
        // both must be equally long. Three marks stand at 0.017, 0.5085 and 1. Math.Max keeps a
        // single mark from dividing by zero and leaves it at 0.017.
        xWidget<Slider>("ScoreProgress").Value = XUtil.GetProcessByStep(
            [.. marks.Select((_, i) => FirstMark + (1 - FirstMark) * i / Math.Max(1, marks.Count - 1))],
            [.. marks.Select(static mark => (float)mark.Needed)],
            League.GetInt64("groupScore"));
        ShowChest();
    }

    void ShowMark(GameObject row, Milestone mark)
    {
        row.Name = $"{mark.Number}";
        ShowRewards(row.GetWidget<XList>("UnionRewards"), mark.Row.GetSubJsonTree("reward_union"), mark.IsTaken);
        ShowRewards(row.GetWidget<XList>("PersonalRewards"), mark.Row.GetSubJsonTree("reward_personal"), mark.IsShareTaken);
        // A mask goes away once its part is reached or taken. The alliance's part and the player's
        // share are judged apart.
        row.GetElement("UnionMask").SetActive(!mark.IsReached && !mark.IsTaken);
        row.GetElement("PersonalMask").SetActive(!mark.HasShare && !mark.IsShareTaken);
        row.GetWidget<Label>("CanNotGetTip").SetText(mark.HasShare ? ""
            : Localization.Get("word_gActivity_milestone_jf", XUtil.ToFormatString(mark.NeededOwn, 1)));
        var button = row.GetWidget<Button>("GetRewardBtn");
        button.IsEnabled = mark.CanTake;
        // Reads as received once both parts are taken; with one of them open it keeps the other
        // caption.
        button.SetTextKey(mark.IsTaken && mark.IsShareTaken ? "word_aReceive" : "word_receive");
        button.SetListener(_ => Take());
    }

    /// <summary>
    /// A mark without a reward of this kind gives an empty list.
    /// </summary>
    static void ShowRewards(XList list, JsonTree? reward, bool isTaken) =>
        list.Fill(JsonTree.ToID_CountArray(reward ?? JsonTree.Empty), (cell, item) =>
    {
        cell.GetWidget<XZemViewBox>("vb").SetItem(item.id, item.count);
        cell.GetElement("Gou").SetActive(isTaken);
    });

    /// <summary>Beyond the last mark a player's own points fill a chest again and again.</summary>
    void ShowChest()
    {
        var (points, size, isOpen, isFull) = Milestone.ChestOf(Tables, League);
        // The progress text is left empty while the chest is not open or the points are negative.
        xLabel("ExtraRewardProcess").SetText(isOpen && points >= 0 ? Localization.Get("word_gActivity_milestone_bg1", points, size) : "");
        xLabel("ExtraRewardDesc").SetText(Localization.Get("word_gActivity_milestone_bg", size));
        xWidget<Sprite>("Box").SetSpriteName(isFull ? "clip_baoxiang_guan" : "image_jianglibaoxiang");
        xSubObject("light").SetActive(isFull);
        // Stopping the tween would leave the box at whatever tilt it had, so its factor is also
        // set to the middle.
        var shake = xWidget<TweenRotation>("Box");
        shake.Enabled = isFull;
        if (!isFull)
            shake.Factor = 0.5f;
    }

    /// <summary>
    /// This window names no data to RefreshOn, so the reply has to call Refresh itself.
    /// </summary>
    void Take() => Calendar.GetUnionLandmarkReward(WhileOpen(reply =>
    {
        ZemItemController.FlowAddItem(reply.GetSubJsonTreeList("syncItem"));
        Refresh();
    }));
}
