/*
 * Opens the court screens with made-up rulers, gifts, boons and votes, so that they can be seen
 * without a real court. Screens gives each sample a name and an action; most actions build a tree
 * with the helpers below and pass it to the screen as it opens. Others write into the player's
 * data, or wait through Samples.Then until the screen is there and fill it afterwards. Card makes
 * the lords for nearly all of them, and times are counted from Now so that they don't grow stale.
 */
namespace Crownmere;

/// <summary>The courts of rulers: their titles, gifts, boons and words, and the votes on when lords fight for them.</summary>
sealed class CourtSamples : ISamples
{
    const string Word =
        "People of the north! The harvest is in and the granaries are full. From tomorrow on the roads to the middle are open again."
        + "\n\nHelp your neighbours, keep your walls mended, and come to the great hall when the bells ring.";

    /// <summary>
    /// Card picks lords by their place here, and Knights goes up to place 6, so the list can't be
    /// shorter than seven. Leonora has no tag and stands for a lord without an alliance.
    /// </summary>
    static readonly (string Name, string Tag)[] s_lords =
        [("Vespera", "EMB"), ("Osbern", "TID"), ("Thyra", "EMB"), ("Leonora", ""), ("Kestrin", "OAK"), ("Isolde", "TID"),
            ("Godwin", "EMB")];

    /// <summary>
    /// The name before the space is the screen's; the word after it tells apart samples of the same
    /// screen.
    /// </summary>
    public Dictionary<string, Action> Screens => new()
    {
        ["KingdomTitleUI"] = static () => Titles("isKingdomTitle", "1", ["2", "4", "6", "11"], isEdit: false),
        ["KingdomTitleUI give"] = static () => Titles("isKingdomTitle", "1", ["2", "4", "6", "11"], isEdit: true),
        ["KingdomTitleUI realm"] = static () => Titles("isAncientTitle", "20", ["21", "24", "26"], isEdit: false),
        ["SetTitleForUnionMemberUI"] = static () => UISetTitleForUnionMember.ShowKingdomTitle("kingdomTitle", "106", 3, static _ => { }),
        ["TarotKnightsTitleUI"] = static () => UIMgr.instance.ShowUI("TarotKnightsTitleUI", Knights()),
        ["TarotKnightsTitleConferUI"] = static () => UIMgr.instance.ShowUI("TarotKnightsTitleConferUI",
            JsonTree.Create("data", Knights(), "fuidk", "GU_2_511", "playerName", "Kestrin")),
        ["KingdomNoticeUI"] = static () => UIMgr.instance.ShowUI("KingdomNoticeUI",
            JsonTree.Create("message", Word, "k", Lord.k, "release_num", 2)),
        ["KingdomNoticeUI silence"] = static () => UIMgr.instance.ShowUI("KingdomNoticeUI", JsonTree.Create("message", "", "k", Lord.k)),
        ["KingdomEnhanceUI"] = static () => UIMgr.instance.ShowUI("KingdomEnhanceUI", JsonTree.Create("enhance",
            new List<JsonTree> { Boon("1", 7200), Boon("4", 22000) })),
        ["KingdomEnhanceUseUI"] = static () => UIKingdomEnhanceUse.Show($"{Lord.k}", "3", true),
        ["KingdomEnhanceUseUI subject"] = static () => UIKingdomEnhanceUse.Show($"{Lord.k}", "3", false),
        ["KingdomRewardUI"] = static () => Gifts("isKingdomReward", isEdit: false),
        ["KingdomRewardUI give"] = static () => Gifts("isKingdomReward", isEdit: true),
        ["KingdomRewardUI realm"] = static () => Gifts("isAncientReward", isEdit: false),
        ["KingdomRewardDetailUI"] = static () =>
            UIKingdomRewardDetail.Show(ConfigManager.GetConfig("tolvar_kingdom_reward", "1")!.GetSubJsonTree("reward")!),
        ["KingdomRewardNameListUI"] = static () => UIMgr.instance.ShowUI("KingdomRewardNameListUI",
            JsonTree.Create("type", "2", "rewards", Receivers(), "isKingdomReward", true)),
        ["KingdomWarVotingUI"] = static () => Vote(static () => UIMgr.instance.ShowUI("KingdomWarVotingUI")),
        ["WonderWarVotingUI"] = static () =>
        {
            UIWonderWarVoting.Show();
            // The server knows no holy sites at home, and says so.
            Samples.Then("WonderWarVotingUI", static screen =>
            {
                UIMgr.instance.CloseUI("AutoHiddenMessageUI");
                // Vote writes its data before it calls UpdateUI, so the open screen is filled from
                // the sample. The player's vote is 0 here, which shows the screen before he has
                // chosen.
                Vote(screen.GetComponent<UIWonderWarVoting>()!.UpdateUI, hasVoted: false);
            });
        },
        ["MilitaryStoreUI"] = static () =>
        {
            // Set before the screen opens: the realm's time has begun and is not yet over.
            Player.UpdatePropertySet(new()
            {
                ["ancientView.start_time"] = Now - 90_000, ["ancientView.end_time"] = Now + 250_000,
            });
            UIMilitaryStore.Show();
            // A reply to MilitaryStoreView replaces both values, so they are set only once the
            // screen is there: five pieces of thing 5 bought, and 640 merit left.
            Samples.Then("MilitaryStoreUI", static _ => (WorldMap.GetMilitaryStoreData()["5"], WorldMap.MilitaryScore) = (5, 640));
        },
        ["HolyRankUI"] = static () =>
        {
            UIHolyRank.Show("100");
            Samples.Then("HolyRankUI", static screen => screen.GetComponent<UIHolyRank>()!.UpdateRankContent(Keepers()));
        },
    };

    public Dictionary<string, string[]> Meant => new() { ["SetTitleForUnionMemberUI"] = ["empty list List"] };

    /// <summary>
    /// Takes a place in s_lords, from 0 to 6. Place 3 gives Leonora the id GU_2_514 and the head
    /// H5, and her alliance's name is empty because her tag is.
    /// </summary>
    static JsonTree Card(int i) => JsonTree.Create("uid", $"GU_2_{511 + i}", "uidk", $"GU_2_{511 + i}", "name", s_lords[i].Name,
        "gSN", s_lords[i].Tag, "gSName", s_lords[i].Tag, "gName", s_lords[i].Tag == "" ? "" : "Emberforge", "head", $"H{i + 2}");

    /// <summary>
    /// The top title goes to lord 0 and the held ones to the lords after him, so there can be at
    /// most six. The family is itself a key, set to true, that tells the screen whose titles it
    /// shows. When editing, the uid belongs to none of the sample lords.
    /// </summary>
    static void Titles(string family, string top, string[] held, bool isEdit)
    {
        var (titles, free) = (JsonTree.Create(top, Card(0)), new JsonTree());
        foreach (var (i, title) in held.Index())
            titles[title] = Card(i + 1);
        // This title is in none of the held lists, so it shows one that has no holder and is still
        // waiting for its time to run out.
        free[top == "1" ? "3" : "22"] = Now + 2400;
        UIMgr.instance.ShowUI("KingdomTitleUI", JsonTree.Create("titles", JsonTree.Create("titles", titles, "titleCDs", free),
            "k", Lord.k, "isEdit", isEdit, "uid", isEdit ? "GU_2_530" : "", family, true));
    }

    static JsonTree Knights()
    {
        // Title 2 has an empty uidk and a time, unlike those with a holder; 5, 7 and 8 are left
        // out altogether.
        var titles = JsonTree.Create("3", Card(0), "1", Card(2), "4", Card(4), "6", Card(6),
            "2", JsonTree.Create("uidk", "", "e_t", Now + 1500));
        return JsonTree.Create("title_list", titles);
    }

    /// <summary>
    /// The times fall as the rank number grows: 620000, 310000, then 206666, as the division drops
    /// the remainder. The player's own rank, 3, is Thyra's row.
    /// </summary>
    static JsonTree Keepers() => JsonTree.Create("my_rank", 3, "rank_list", s_lords.Select(static (_, i) =>
    {
        var row = Card(i);
        row.Merge(JsonTree.Create("rank", i + 1, "time", 620_000 / (i + 1), "kid", Lord.k));
        return row;
    }).ToList());

    /// <summary>
    /// A boon lasts eight hours, and its start is reckoned back from what is left: with two hours
    /// left it began six hours ago.
    /// </summary>
    static JsonTree Boon(string id, int left) => JsonTree.Create("id", id, "sTime", Now + left - 8 * Span.Hour, "eTime", Now + left);

    /// <summary>
    /// Keyed by the kind of gift: one lord has the first and four have the second, whose names
    /// KingdomRewardNameListUI lists.
    /// </summary>
    static JsonTree Receivers() =>
        JsonTree.Create("1", new List<JsonTree> { Card(1) }, "2", new List<JsonTree> { Card(2), Card(3), Card(4), Card(5) });

    /// <summary>
    /// When giving, the uid is that of lord 3, who is already among the receivers of gift 2.
    /// </summary>
    static void Gifts(string family, bool isEdit) => UIMgr.instance.ShowUI("KingdomRewardUI",
        JsonTree.Create("rewards", Receivers(), "k", Lord.k, "isEdit", isEdit, "uid", isEdit ? "GU_2_514" : "", family, true));

    static void Vote(Action show, bool hasVoted = true)
    {
        // Whole-number division drops the part of the hour that has passed, so the first choice
        // doesn't shift from minute to minute.
        var first = Now / Span.Hour * Span.Hour + 180_000;
        // The data must be in place before show runs. There are five choices, 21600 apart, and a
        // player who has voted chose the second; 0 means no vote.
        Player.UpdatePropertySet(new()
        {
            ["wonderVote"] = JsonTree.Create("start_time", first + 12 * Span.Hour, "end_time", Now + 93_000,
                "user_vote", hasVoted ? first + 21600 : 0, "list", Enumerable.Range(0, 5).Select(i => first + i * 21600).ToList()),
        });
        show();
    }
}
