/*
 * Shows the season prizes in one list that the tabs fill in two ways: bands of places from one
 * table, or titles from another. A tab change or a reward event leads to Refresh, which chooses by
 * the name of the current tab. Only the player's own title can show a button for the prize, and
 * the state of that button comes from AdvancedArenaController, not from this screen.
 */
namespace Crownmere;

/// <summary>What places and titles bring at the end of a season. The player takes the prize of his title here.</summary>
public sealed class UIAdvancedArenaRankReward : XUI
{
    const string Titles = "TitleRewards";

    /// <summary>The places that each other tab tells of: after which one it begins, and how many.</summary>
    static readonly Dictionary<string, (int After, int Count)> s_places = new() { ["TopTen"] = (0, 10), ["TopFifty"] = (10, 40) };

    public UIAdvancedArenaRankReward() => m_modal = MODAL_TYPE.MODAL;

    UIToggleEx Tabs => xWidget<UIToggleEx>("Tabs");

    public static void Show() => UIMgr.instance.ShowUI("AdvancedArenaRankRewardUI");

    public override void OnStart()
    {
        Tabs.SetListener(Refresh);
        // The claim passes an empty callback, so the drawing after it depends on this event.
        RefreshOn("high_arena_reward_fn");
    }

    public override void OnShow(XEvent e) => Tabs.SetTab(Titles, true);

    /// <summary>The prize of his title waits since now, or he has it, or it is gone.</summary>
    protected override void Refresh()
    {
        xSubObject(Titles + "/point").SetActive(AdvancedArenaController.isCanGetTitleReward);
        if (s_places.TryGetValue(Tabs.currentTab!.gameObject.Name, out var places))
            UpdateTopRankReward(places.After, places.Count);
        else
            UpdateTitleReward();
    }

    /// <summary>The prizes of the places that follow one.</summary>
    static JsonTree? GetRewards(int rank) => ConfigManager.GetTable("h_arena_ranking_reward").Values
        .OfType<JsonTree>().FirstOrDefault(band => band.GetInt("start_rank") > rank);

    void UpdateTopRankReward(int startRank, int count)
    {
        var bands = new List<JsonTree>();
        // Each step jumps to the end of the band found. With bands 1, 2, 3 and 4-10 and a start of
        // 0, rank runs 0, 1, 2, 3, 10 and stops at 10. The table must be in rising order, since
        // GetRewards takes the first match, and each end_rank must pass the rank before it, or the
        // loop would not end.
        for (var rank = startRank; rank < startRank + count && GetRewards(rank) is { } band; rank = band.GetInt("end_rank"))
            bands.Add(band);
        xWidget<XList>("RankContent").Fill(bands, static (row, band) =>
        {
            var (start, end) = (band.GetInt("start_rank"), band.GetInt("end_rank"));
            PlaceMark.Show(row, "RankNoIcon", "RankNoLabel", start, start < 4, start == end ? $"{start}" : $"{start}-{end}");
            // The titles use the same list, so name and button are set here too, or a row used
            // before could keep them.
            row.GetWidget<Label>("TitleName").SetText("");
            row.GetElement("GetRewardBtn").SetActive(false);
            ShowPrize(row, band);
        });
    }

    void UpdateTitleReward()
    {
        var canGet = AdvancedArenaController.isCanGetTitleReward;
        // Of rows with the same Top only the first counts, and titles without any prize are left
        // out.
        var titles = ArenaTitle.All(ConfigManager.GetConfig("h_arena_level")).DistinctBy(static title => title.Top)
            .Where(static title => JsonTree.GetIDCountObjCount(title.Row.GetSubJsonTree("reward"))
                + JsonTree.GetIDCountObjCount(title.Row.GetSubJsonTree("res")) > 0);
        xWidget<XList>("RankContent").Fill(titles, (row, title) =>
        {
            PlaceMark.Show(row, "RankNoIcon", "RankNoLabel", 1, true, "");
            // Replaces the icon that PlaceMark.Show was given for place 1, so it must come after
            // it.
            row.GetWidget<Sprite>("RankNoIcon").SetSpriteName(AdvancedArenaController.IconOf(title.Top));
            row.GetWidget<Label>("TitleName").SetText(AdvancedArenaController.NameOf(title.Top));
            ShowPrize(row, title.Row);
            var button = row.GetElement("GetRewardBtn");
            button.SetActive(title.Top == AdvancedArenaController.titleTopLv && AdvancedArenaController.isStartGetReward);
            // When the prize cannot be taken, the button turns grey and a press only shows the
            // message.
            button.GetComponent<Widget>().SetGrey(!canGet);
            row.GetWidget<Label>("GetRewardBtn/Label").SetTextKey(canGet ? "word_receive" : "word_aReceive");
            button.SetListener(_ =>
            {
                if (canGet)
                    AdvancedArenaController.GetRankReward(static _ => { });
                else
                    UIMgr.instance.ShowMessage("word_aReceive");
            });
        });
    }

    static void ShowPrize(GameObject row, JsonTree prize) => XListEx.UpdateReward(row.GetWidget<XList>("Rewards"),
    [
        .. JsonTree.ToID_CountArray(prize.GetTree("reward")),
        .. JsonTree.ToID_CountArray(prize.GetTree("res")),
    ]);
}
