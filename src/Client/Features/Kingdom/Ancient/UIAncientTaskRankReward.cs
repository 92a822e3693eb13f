/*
 * Shows the prizes of one ranking, or the rule by which it is scored, depending on the tab. The
 * two static methods open the same window with different keys: a task id for a great event, or a
 * side and a kind of ranking. The properties read these keys from viewData each time, so no state
 * is kept, and Refresh picks table, title and text from them.
 */
namespace Crownmere;

/// <summary>What the places of a ranking in the ancient realm bring, and how it is made.</summary>
public sealed class UIAncientTaskRankReward : XUI
{
    const int Medals = 3;

    /// <summary>
    /// Kills have no entry, so their title comes out empty. A new ranking needs entries here as
    /// well as cases in Prizes and Rule.
    /// </summary>
    static readonly Dictionary<(int Rank, int Side), string> s_titles = new()
    {
        [(UIRankAncientHonor.Honor, 1)] = "honor_point_ancient", [(UIRankAncientHonor.Honor, 2)] = "alliance_ph",
        [(UIRankAncientHonor.Honor, 3)] = "kingdom_ph",
        [(UIRankAncientHonor.Gifts, 1)] = "spendePersonValue", [(UIRankAncientHonor.Gifts, 2)] = "spendePersonAll",
        [(UIRankAncientHonor.Gifts, 3)] = "spendeAllianz",
    };

    /// <summary>
    /// Column names in "ancient_honor_score", indexed by side less one: side 2 reads "unioc_score".
    /// They must match the table's spelling.
    /// </summary>
    static readonly string[] s_scores = ["personal_score", "unioc_score", "kingdom_score"]; // sic

    public UIAncientTaskRankReward() => m_modal = MODAL_TYPE.MODAL;

    bool IsOfEvent => viewData!.GetBool("isBigEventRank");

    string Task => viewData!.GetString("task_id");

    int Side => viewData!.GetInt("honor_type");

    int Rank => viewData!.GetInt("rank_type");

    /// <param name="honor_type">1 for lords, 2 for alliances, 3 for kingdoms.</param>
    /// <param name="rank_type">As <see cref="UIRankAncientHonor"/> has them.</param>
    public static void ShowHonorRankReward(int honor_type, int rank_type) => UIMgr.instance.ShowUI("AncientTaskRankReward",
        JsonTree.Create("isHonorRank", true, "honor_type", honor_type, "rank_type", rank_type));

    public static void ShowBigEventRankReward(string task_id) =>
        UIMgr.instance.ShowUI("AncientTaskRankReward", JsonTree.Create("isBigEventRank", true, "task_id", task_id));

    public override void OnStart() => xWidget<UIToggleEx>("Tabs").SetListener(Refresh);

    public override void OnShow(XEvent e)
    {
        // Nothing else here draws the window: it relies on the tab's listener to call Refresh.
        xWidget<UIToggleEx>("Tabs").SetTab("RewarfType", true); // sic
    }

    protected override void Refresh()
    {
        var title = Localization.Get(IsOfEvent ? ConfigManager.GetRow("ancient_task", Task).GetString("key")
            : s_titles.GetValueOrDefault((Rank, Side), ""));
        xLabel("title").SetText(!IsOfEvent && Rank == UIRankAncientHonor.Honor ? $"{Localization.Get("point_honor")}: {title}" : title);
        var isRule = xWidget<UIToggleEx>("Tabs").currentTab?.gameObject.Name == "DesType";
        xSubObject("RankTypesSc").SetActive(!isRule);
        xSubObject("RuleSc").SetActive(isRule);
        if (isRule)
            xLabel("label_reward_des").SetText(Rule());
        else
            ShowPrizes();
    }

    /// <summary>
    /// The event case comes first because a window opened for an event has no "rank_type" or
    /// "honor_type" to go by.
    /// </summary>
    JsonTree? Prizes() => (IsOfEvent, Rank) switch
    {
        (true, _) => ConfigManager.GetConfig("ancient_task_rank", Task),
        (_, UIRankAncientHonor.Honor) => ConfigManager.GetConfig("ancient_honor_rank", $"{Side}"),
        (_, UIRankAncientHonor.Gifts) => ConfigManager.GetConfig("ancient_donate_rank", $"{Side}"),
        _ => null,
    };

    void ShowPrizes()
    {
        var (prizes, list) = (Prizes() ?? JsonTree.Empty, xWidget<XList>("RankTypesSc"));
        // A missing table and a ranking without prizes both end here; the list is then filled with
        // no rows.
        if (prizes.Count == 0)
            GlobalManager.LogError("error rank_data is null");
        list.Fill(prizes.GetKeys(), (row, key) =>
        {
            // The key numbers the band, while "min" and "max" give the places. Key 4 with 4 and 10
            // reads "4-10"; key 1 with 1 and 1 reads "1". Keys must be whole numbers, and those up
            // to 3 count as medals.
            var place = int.Parse(key);
            var band = prizes.GetSubJsonTree(key)!;
            var (first, last) = (band.GetInt("min"), band.GetInt("max"));
            PlaceMark.Show(row, "st", "st_lbl", place, place <= Medals, first == last ? $"{first}" : $"{first}-{last}");
            RewardRow.Wrap(row, "RewardsList", band.GetSubJsonTree("reward"));
        });
        list.Layout(false);
    }

    /// <summary>
    /// An event's rule is stored in its first prize band, at "1.desc". The texts for gifts count
    /// from 0, so side 3 reads "spendeDesc2".
    /// </summary>
    string Rule() => (IsOfEvent, Rank) switch
    {
        (true, _) => Localization.Get(Prizes()?.GetString("1.desc") ?? ""),
        (_, UIRankAncientHonor.Honor) => HonorRule(),
        (_, UIRankAncientHonor.Gifts) when Side is >= 1 and <= 3 => Localization.Get($"spendeDesc{Side - 1}"),
        _ => "",
    };

    /// <summary>What brings how much honour to a side.</summary>
    string HonorRule()
    {
        // The text is built in order: an opening line, one more for alliances and kingdoms, a line
        // per scoring row, then two closing lines.
        List<string> lines = [Localization.Get("desc_rule_ph1")];
        if (Side > 1)
            lines.Add(Localization.Get("desc_rule_ph7"));
        foreach (var (section, rows) in ConfigManager.GetTable("ancient_honor_score"))
            foreach (var row in (rows as JsonTree ?? JsonTree.Empty).Values.OfType<JsonTree>())
            {
                var score = row.GetInt(s_scores.ElementAtOrDefault(Side - 1) ?? "");
                // Sections 1 and 2 state a level with the score, section 3 the score alone. Rows
                // of another section add a blank line.
                lines.Add(section switch
                {
                    "1" => Localization.Get("desc_rule_ph2", row.GetInt("lv"), score),
                    "2" => Localization.Get("desc_rule_ph3", row.GetInt("lv"), score),
                    "3" => Localization.Get("desc_rule_ph4", score),
                    _ => "",
                });
            }
        return string.Join('\n', [.. lines, Localization.Get("desc_rule_ph5"), Localization.Get("desc_rule_ph6")]);
    }
}
