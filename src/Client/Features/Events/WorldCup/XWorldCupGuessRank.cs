namespace Crownmere;

/// <summary>The stages of the cup that have a ranking of their own, and how both rankings are called.</summary>
static class CupStages
{
    static readonly Dictionary<string, string> s_names = new()
    {
        ["1"] = "World_Cup_predictions_lc1", ["2"] = "World_Cup_predictions_lc2", ["3"] = "World_Cup_predictions_lc3",
        ["4"] = "wold_final_round",
    };

    /// <param name="key">A text with a place for the stage.</param>
    public static string GetStageName(string type, string key) => s_names.TryGetValue(type, out var name)
        ? Localization.Get(key, Localization.Get(name)) : "";

    /// <summary>The stage of the latest match that has begun, or before the cup that of the first.</summary>
    public static string GetStageRankType()
    {
        var matches = Player.GetSubJsonTreeList(WorldCupActivityController.Guesses + ".matches")
            .OrderBy(static match => match.GetInt("start_time")).ToList();
        var id = (matches.FindLast(static match => match.GetInt("start_time") <= Now) ?? matches.FirstOrDefault())?.GetString("id");
        var stages = ConfigManager.GetTable("world_cup_rank_type");
        return stages.GetKeys().Find(type =>
            type != CupRules.Overall && stages.GetSubJsonTree(type)!.Values.Any(match => $"{match}" == id)) ?? "1";
    }
}

/// <summary>Who guesses best in the cup: in the present stage, and in all.</summary>
public sealed class XWorldCupGuessRank() : FestivalPanel("WorldCupGuessRank")
{
    const string Stage = "Stage";

    string m_tab = "", m_rankType = "1";

    UIToggleEx Toggle => xWidget<UIToggleEx>("Toggle");

    public override void OnStart()
    {
        Toggle.SetListener(OnToggle);
        xButton("BtnReward").SetListener(_ => UIWorldCupGuessReward.Show(m_tab, m_rankType));
    }

    public override void UpdateUI(JsonTree data)
    {
        base.UpdateUI(data);
        (m_rankType, m_tab) = (CupStages.GetStageRankType(), "");
        xLabel("Stage/Label").SetText(CupStages.GetStageName(m_rankType, "World_Cup_Rankings1"));
        Toggle.SetTab(Stage, true);
    }

    void OnToggle()
    {
        if (Toggle.currentTab?.gameObject.Name is not { } tab || tab == m_tab)
            return;
        m_tab = tab;
        UpdateRankInfo(null);
        WorldCup.WorldCupGuessRank(tab == Stage ? m_rankType : CupRules.Overall, reply =>
        {
            if (this.IsAlive() && gameObject.Active && tab == m_tab)
                UpdateRankInfo(reply);
        });
    }

    /// <param name="reply">Null as long as the server hasn't answered.</param>
    internal void UpdateRankInfo(JsonTree? reply)
    {
        var (lords, own) = (reply?.GetSubJsonTreeList("rank_list") ?? [], reply?.GetInt("my_rank"));
        var list = xWidget<XScrollList>("rankList");
        list.SetUpdateItemCallback((i, row, isPlaceholder) =>
        {
            if (!isPlaceholder)
                row.GetComponent<XRankItem>()!.SetItem(lords[i], XRankItemProgress.IconType.Head,
                    $"{lords[i].GetInt64("score")}", own ?? 0, true, "k");
        });
        list.Resize(lords.Count);
        xWidget<EmptyState>("nobody").Show(reply is null ? null : lords.Count == 0);
        xLabel("LblMyRank").SetText(Ranking.OwnPlace(own));
    }
}
