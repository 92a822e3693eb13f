/*
 * Shows a score with its aims, prizes and tasks, for the player or for his alliance. Show asks the
 * server for the matching data and opens the screen with the answer; an alliance's score needs an
 * alliance, and without one only a message appears. OnShow joins the score from that answer with
 * the prizes of PrizesOf.
 */
namespace Crownmere;

/// <summary>The score of the player or of his alliance in the war, what it brings, and what earns it.</summary>
public sealed class UICrossWarRewardInfo : XUI
{
    const string Personal = "personal", Union = "union";

    string m_mode = Personal;

    public UICrossWarRewardInfo() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    /// <param name="type">"personal" or "union".</param>
    public static void Show(string type)
    {
        if (type == Personal)
            CrossWarController.RequestCrossWarPersonalInfo(Open);
        else if (type == Union && !Alliance.isJoinUnion)
            UIMgr.instance.ShowMessage("msg_clan_tips1");
        else if (type == Union)
            CrossWarController.RequestCrossWarUnionInfo(Open);

        void Open(JsonTree data) => UIMgr.instance.ShowUI("CrossWarRewardInfoUI", JsonTree.Create("type", type, "data", data));
    }

    public override void OnStart()
    {
        xButton("DetailBtn").SetListener(_ => UICrossWarRankReward.ShowRules(m_mode));
        xButton("btn_rankDoor").SetListener(static _ => UIRankMain.Show("CrossWar"));
        xButton("btn_rank").SetListener(_ => UICrossWarRankReward.Show(m_mode));
    }

    public override void OnShow(XEvent e)
    {
        // Comes first, because the prizes, the title and the buttons of OnStart all go by m_mode.
        m_mode = e.ps.GetString("type");
        var (data, prizes) = (e.ps.GetTree("data"), CrossWarController.PrizesOf(m_mode));
        xLabel("title").SetTextKey(m_mode == Union ? "word_CROSS_UNION" : "word_CROSS_PERSONAL");
        xWidget<ScoreSteps>("Score").Show(data.GetInt("score"), prizes.GetSubJsonTree("target"));
        Phase.Tell(xSubObject("ContainerRemain"), "activity_alreadyEnd", null, CrossWarController.Course("word_StartSoon", "holycity_42"));
        var aims = prizes.GetSubJsonTree("target")?.GetKeys() ?? [];
        // Aims without a prize get no row, though the score bar above still shows them. RewardOf
        // relies on this, as it takes the prize to be there.
        xWidget<XList>("reward_list").Fill(aims.Where(step => prizes.ContainsKey("reward_" + step)), (row, step) =>
        {
            ScoreSteps.NameAim(row, prizes.GetInt("target." + step));
            RewardRow.Wrap(row, "items", RewardOf(prizes, step, data));
        });
        xWidget<XList>("reward_list").Layout(false);
        ScoreTask.Fill(xWidget<XList>("tasks"),
            prizes.GetSubJsonTree("task")?.GetKeys().ConvertAll(key => prizes.GetString("task." + key)) ?? []);
    }

    /// <summary>The lover stands alone among the prizes of her aim, until the player has her.</summary>
    static JsonTree RewardOf(JsonTree prizes, string step, JsonTree data)
    {
        // Items are removed below, so this must be a copy, or the prizes themselves would lose
        // them.
        var reward = prizes.GetSubJsonTree("reward_" + step)!.Clone();
        if (step != WarPrizes.LoversAim)
            return reward;
        var comes = data.GetSubJsonTree("reward_list." + WarPrizes.LoversAim)?.GetKeys().Exists(ZemItemController.isMMItem) == true;
        // If the answer lists no isMMItem item for this aim and the prize holds a known lover, the
        // known lovers go and the other items stay. In the other cases only isMMItem items stay,
        // so one listed in the answer is shown even when she is known.
        Predicate<string> isHidden = !comes && reward.GetKeys().Exists(CrossWarController.IsKnownLover)
            ? CrossWarController.IsKnownLover : static item => !ZemItemController.isMMItem(item);
        reward.GetKeys().FindAll(isHidden).ForEach(item => reward.Remove(item));
        return reward;
    }
}
