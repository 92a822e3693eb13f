/*
 * Gives ranking windows rows and places made up by hand, so that their texts can be checked
 * without depending on real standings. Show opens RankUI with such data, and s_ranking is a ready
 * list whose only name is easy to look for. Other facts raise Lag to hold back the server's
 * answer, look at the window while it waits, then set Lag to 0 and settle to see the final state.
 */
namespace Crownmere.Tests;

/// <summary>What single rows and lines of rankings say.</summary>
public sealed class RankingRowTests : GameTest
{
    /// <summary>
    /// Wherever the name Xyrrh can be read, this ranking is on the screen. The facts share the
    /// tree, so none may change it.
    /// </summary>
    static readonly JsonTree s_ranking =
        JsonTree.Parse("""{"my_rank":1,"rank_list":[{"rank":1,"uid":"A","name":"Xyrrh","score":9,"num":9}]}""")!;

    /// <summary>
    /// The test framework makes a new instance for each case, so this runs before every one of
    /// them.
    /// </summary>
    public RankingRowTests() => GoHome();

    [Fact]
    public void The_own_place_is_told_as_far_as_a_ranking_counts()
    {
        const string none = "You have no place yet";
        // The places lie on both sides of a limit. Local tells 200 as it is and 201 as 200+, while
        // HolyRank_1 stops at 5 and gives no place at all to 6. The limit belongs to the type and
        // not to the tab: HolyRank_2 still tells 10.
        foreach (var (tab, type, place, told) in new[] { ("Local", "1", 0, none), ("Local", "1", 200, "200"), ("Local", "1", 201, "200+"),
            ("HolyRank", "HolyRank_1", 5, "5"), ("HolyRank", "HolyRank_1", 6, none), ("HolyRank", "HolyRank_2", 10, "10"),
            ("CrossWar", "CrossWar_3", 450, "450"), ("CrossWar", "CrossWar_3", 501, "500+") })
        {
            Show(tab, type, place, []);
            Assert.Equal(told == none ? none : Localization.Get("clan_function_57", told), Text("MyRankingNo"));
        }
        // What a tab doesn't have gives way to its first.
        Show("World", "26", 1, []);
        Assert.Equal(WindowTitle.Of(Localization.Get("lord_information_39")), Text("title"));
        Assert.Equal(Localization.Get("word_fightingF"), Text("SubTitle3"));
    }

    [Fact]
    public void A_row_tells_what_its_ranking_compares()
    {
        // One lord carries the fields of several rankings, so the text shows which field a ranking
        // picks.
        var lord = JsonTree.Create("rank", 4, "name", "Ann", "gSName", "ABC", "gName", "Lions", "kid", 12, "gKid", "12", "lv", 52,
            "hold_type", 2, "time", 3725);
        Show("Local", "15", 0, [lord]);
        Assert.Equal(("#12[ABC]Ann", "2★ 2/10", "4"), (Read("XPlayerName"), Read("Info3"), Read("RankNoLabel")));
        Show("HolyRank", "HolyRank_2", 0, [lord]);
        // 3725 seconds are 1 hour, 2 minutes and 5 seconds.
        Assert.Equal("01:02:05", Read("Info3"));
        // Only the rank changes before the list is shown again, so it is the first place that
        // turns the time into the fixed text.
        lord["rank"] = 1;
        Show("HolyRank", "HolyRank_2", 0, [lord]);
        Assert.Equal(Localization.Get("alwaysOwn"), Read("Info3"));
        Show("HolyRank", "HolyRank_1", 0, [JsonTree.Create("rank", 1, "time", 60)]);
        // Without a name or an alliance in the row, the name stays blank and a text about the
        // alliance fills its column.
        Assert.Equal(("", Localization.Get("allianceDis")), (Read("XPlayerName"), Read("Info2")));

        lord["npc_id"] = "N1";
        lord["uid"] = PlayerKey.Mask("GU_2_501");
        Show("Local", "3", 0, [lord]);
        // With an npc_id the name comes from the game's texts and no longer from the field name,
        // which still says Ann.
        Assert.Equal("[ABC]" + Localization.Get("Arena_NPC_6"), Read("XPlayerName"));
        Tap("rows/0/btn_click");
        Assert.Equal("msg_arena_computer", Messages[^1]);

        // Looks at the first row only, and drops markup and the invisible word joiners, which
        // would make equal looking texts differ.
        static string Read(string name) => Markup.Strip(Screens.GetUI("RankUI")!.GetWidget<XScrollList>("RankContent2")[0].gameObject
            .GetWidget<Label>(name).Text).Replace("\u2060", "");
    }

    [Fact]
    public void As_long_as_the_server_has_not_answered_no_list_says_that_it_is_empty()
    {
        // The flag says whether the window may call itself empty once the answer is there. Before
        // that, none of them may.
        foreach (var (name, isEmpty, open) in new (string, bool, Action)[]
        {
            ("HolyRankUI", true, static () => UIHolyRank.Show("100")),
            ("RankUI", false, static () => Screens.ShowUI("RankUI", JsonTree.Create("tab", "Local", "subTab", "1"))),
            ("EmpireAdmireUI", false, static () => UIEmpireAdmire.Show("1")),
            ("LoverChildMarriageListUI", true, static () => Screens.ShowUI("LoverChildMarriageListUI")),
        })
        {
            // Must be raised before the window opens, or the request would be answered within the
            // half second that follows.
            Lag = 60;
            open();
            Step(0.5f);
            Assert.False(SaysNothingIsThere(name), name);
            Assert.False(Reads(Localization.Get("no_place_yet")), name);
            Lag = 0;
            Settle();
            Step();
            Assert.True(isEmpty == SaysNothingIsThere(name), name);
            Screens.CloseUI(name);
            Step(1);
        }

        // The element for an empty list may exist while it is hidden, so only its active content
        // counts.
        static bool SaysNothingIsThere(string name) => Screens.GetUI(name)!.GetComponentsInChildren<EmptyState>()
            .Any(static state => state.gameObject.Find("content") is { Active: true });
    }

    [Fact]
    public void Another_tab_shows_nothing_of_the_one_before()
    {
        // The windows take their first ranking in different shapes: one as it is, the other under
        // the key known.
        foreach (var (name, with, tabs, tab) in new[]
        {
            ("UnionBattleRankUI", s_ranking, "Toggle", "WeeklyReward"),
            ("StrongestUnionTechRankUI", JsonTree.Create("known", s_ranking), "Tabs", "2"),
        })
        {
            Screens.ShowUI(name, with);
            Settle();
            Assert.True(Reads("Xyrrh"), name);
            Lag = 60;
            Screens.GetUI(name)!.GetWidget<UIToggleEx>(tabs).SetTab(tab, true);
            Step(0.5f);
            // The answer for the new tab is still held back here, so the old rows must have been
            // cleared by the change of tab itself.
            Assert.False(Reads("Xyrrh"), name);
            Lag = 0;
            Settle();
            Screens.CloseUI(name);
            Step(1);
        }
    }

    [Fact]
    public void What_an_event_has_sent_takes_the_place_of_a_ranking_that_is_still_on_its_way()
    {
        Lag = 60;
        UIRank.Show("Local", "1");
        Step(0.5f);
        // The request of the window is still under way when this ranking is put in. Its late
        // answer arrives during Settle and must not overwrite what is shown.
        UIRank.ShowAncientBigEventRank("1", "type_personal", s_ranking);
        Lag = 0;
        Settle();
        Assert.True(Reads("Xyrrh"));
    }

    [Fact]
    public void Prizes_are_multiplied_but_for_the_fixed_ones()
    {
        var prizes = JsonTree.Parse("""
            {"1":{"min":2,"max":2,"reward":{"RW1":3},"reward_fixed":{"RW2":3}},"2":{"min":5,"max":5,"reward":{"RW1":1}}}
            """);
        UIRankReward.Show("Prizes", prizes, UIRankingReward.Type.min_max, 1.5f);
        Step(1);
        var rows = Screens.GetUI("RankRewardUI")!.GetWidget<XList>("list");
        // Place 2 is told by a picture, while place 5 is written as a range even though both ends
        // are the same.
        Assert.Equal(("2nd", "5-5"),
            (rows[0].gameObject.GetWidget<Sprite>("st").SpriteName, rows[1].gameObject.GetWidget<Label>("st_lbl").Text));
        // The fixed prize comes first and stays at 3; the other one is 3 × 1.5 = 4.5, which is
        // rounded up to 5.
        Assert.Equal([3, 5],
            rows[0].gameObject.GetWidget<XList>("RewardsList").Select(static box => box.gameObject.GetComponent<XZemViewBox>()!.Count));
    }

    [Fact]
    public void A_row_that_is_used_again_forgets_who_stood_there()
    {
        Do(_ => Screens.ShowUI("GalleryRankingsUI"));
        var row = Screens.GetUI("GalleryRankingsUI")!.GetWidget<XList>("plain")[0].gameObject;
        foreach (var (place, own) in new[] { (7, true), (2, false), (2, true) })
        {
            // The last argument is the own place: equal to the rank when the row is the player's,
            // otherwise 1, which differs from the 2 used there. The same object goes from own to
            // foreign and back, so a background left over from the turn before is noticed.
            row.GetComponent<XRankItemBase>()!.SetItem(JsonTree.Create("rank", place), XRankItemProgress.IconType.Head, own ? place : 1);
            Assert.Equal(own, row.GetElement("rankbg").ActiveSelf);
        }
    }

    /// <summary>Lords of all kingdoms fight in the ancient realm.</summary>
    [Fact]
    public void A_row_without_a_card_says_where_a_stranger_comes_from()
    {
        UIHolyRank.Show("200");
        Settle();
        // Hands the list straight to the component, so the row holds just these fields. Here a
        // space follows the kingdom, unlike in RankUI.
        Screens.GetUI("HolyRankUI")!.GetComponent<UIHolyRank>()!.UpdateRankContent(
            JsonTree.Create("rank_list", new List<JsonTree> { JsonTree.Create("rank", 1, "name", "Ann", "gSName", "ABC", "kid", 12) }));
        Assert.True(Reads("#12 [ABC]Ann"));
    }

    /// <summary>
    /// Passes the ranking along as info, with place as the player's own rank, then gives the window
    /// half a second to build its rows. Facts that look only at rows pass 0 for the place.
    /// </summary>
    void Show(string tab, string type, int place, List<JsonTree> rows)
    {
        Screens.ShowUI("RankUI", JsonTree.Create("tab", tab, "subTab", type, "info", JsonTree.Create("my_rank", place, "rank_list", rows)));
        Step(0.5f);
    }
}
