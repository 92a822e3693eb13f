/*
 * Shows rewards on three pages, each with a row of tiers beneath it. Choosing a page runs OnTab,
 * which selects the alliance's own tier there, and choosing a tier runs Fill, which hands over to
 * BattleRewards or UpdateLmReward. Show makes sure the league's data is loaded before the screen
 * opens.
 */
namespace Crownmere;

/// <summary>What the alliance battle brings in each tier of the league: for places, for won days and weeks, and for the season.</summary>
public sealed class UIUnionBattleLmReward : XUI
{
    const string RankReward = nameof(RankReward), GroupReward = nameof(GroupReward), LmReward = nameof(LmReward);

    /// <summary>
    /// The keys are also the names of the tabs and, with "Panel" added, of the pages; OnTab goes
    /// through them to show one and hide the rest.
    /// </summary>
    static readonly Dictionary<string, string> s_titles = new()
    {
        [RankReward] = "personal_activity_4", [GroupReward] = "allianzBattleAboutRank5", [LmReward] = "allianzBattleAboutRank6",
    };

    public UIUnionBattleLmReward() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    /// <summary>
    /// Kept as text because it is compared with the names of the tier tabs and used as a key into
    /// the tables.
    /// </summary>
    static string OwnTier => Player.GetString("UnionBattle.union_dan");

    public static void Show()
    {
        // UpdateLmReward reads the week's score from the league view. If that is missing it is
        // requested, and the screen opens only in the callback.
        if (Alliance.leagueView is not null)
            Open();
        else
            Alliance.GetUnionLmBattleView(static _ => Open());

        static void Open() => UIMgr.instance.ShowUI("UnionBattleLmRewardUI");
    }

    public override void OnStart() => xWidget<UIToggleEx>("Toggle").SetListener(OnTab);

    public override void OnShow(XEvent e) => xWidget<UIToggleEx>("Toggle").SetTab(RankReward, true);

    /// <summary>Each page begins with the alliance's own tier.</summary>
    void OnTab()
    {
        var chosen = xWidget<UIToggleEx>("Toggle").currentTab?.gameObject.Name ?? RankReward;
        foreach (var tab in s_titles.Keys)
            xSubObject(tab + "Panel").SetActive(tab == chosen);
        xLabel("TitleBG/title").SetTextKey(s_titles[chosen]);
        var tiers = xWidget<UIToggleEx>(chosen + "Panel/SubToggle");
        foreach (var tier in tiers.gameObject.Children)
            tier.Find("Current")?.SetActive(tier.Name == OwnTier);
        // The listener comes before SetTab, so that it is in place when the own tier is chosen. It
        // is set anew for each page because it holds on to the page's name.
        tiers.SetListener(() => Fill(chosen, tiers.currentTab?.gameObject.Name ?? OwnTier)).SetTab(OwnTier, true);
    }

    void Fill(string page, string tier)
    {
        if (page == RankReward)
            BattleRewards.ShowPlaces(xWidget<XList>("RankRewardPanel/rankList"), tier);
        else if (page == GroupReward)
            BattleRewards.ShowThanks(xSubObject("GroupRewardPanel"), tier);
        else
            UpdateLmReward(tier);
    }

    void UpdateLmReward(string tier)
    {
        xLabel("LmRewardPanel/Tip").SetText(Localization.Get("allianzeBattleFraction",
            $"{Tints.Better}{Player.GetString("leagueView.week_score")}[-]", ConfigManager.rules.GetInt("league_match_reward_limit")));
        var list = xWidget<XList>("LmRewardPanel/view/rankList");
        // OfType passes over plain values in the row and keeps only the groups, which are trees.
        var groups = ConfigManager.GetRow("union_battle_lm_reward", tier).Values.OfType<JsonTree>();
        list.Fill(groups.Index(), (view, group) =>
        {
            // Index counts from 0 and the text keys from 1, so the first group gets
            // allianzeBattlerank1.
            view.GetWidget<Label>("RankTitle").SetTextKey($"allianzeBattlerank{group.Index + 1}");
            view.GetWidget<XList>("List").Fill(group.Item.Values.OfType<JsonTree>(), static (row, entry) =>
            {
                var (first, last) = (entry.GetInt("member_rank1"), entry.GetInt("member_rank2"));
                // A single place is shown as one number: 1 to 1 gives "1", while 2 to 3 gives
                // "2-3".
                row.GetWidget<Label>("RankNoLabel").SetText(first == last ? $"{first}" : $"{first}-{last}");
                BattleRewards.ShowReward(row.GetWidget<XList>("xlist"), entry);
            });
            // Folding a group changes its height, so the callback arranges it and the whole list
            // again.
            var fold = view.FindComponent<XHideOrShowToggle>()!;
            (fold.toggleObject, fold.callback) = (view.GetElement("List"), () => Arrange(view, list));
            Arrange(view, list);
        });
        NextFrame(_ => list.Layout(false));
    }

    /// <summary>
    /// The group has to take its new size first, because the list places its entries by their
    /// sizes.
    /// </summary>
    static void Arrange(GameObject group, XList list)
    {
        group.GetComponent<UIGridEx>()!.ResetPositionAndAdjustParentSize();
        list.Layout(false);
    }
}
