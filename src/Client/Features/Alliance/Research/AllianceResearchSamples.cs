/*
 * Offers actions by name, each of which opens a screen of alliance research on invented data. With
 * writes that data over the player's "group" and "groupTech" and only then runs the action, so a
 * screen finds it when it opens. The state that a sample shows isn't passed along; it follows from
 * the levels, points and times in With, so changing a number there can move a sample to another
 * state.
 */
namespace Crownmere;

/// <summary>The research of an alliance that has come some way, with a technology or skill in each state.</summary>
sealed class AllianceResearchSamples : ISamples
{
    const string War = "1", Growth = "2";

    public Dictionary<string, Action> Screens => new()
    {
        ["StrongestUnionTechUI"] = static () => With(static () =>
            UIMgr.instance.ShowUI(UIStrongestUnionTech.Name, JsonTree.Create("known", Player.GetSubJsonTree("groupTech")))),
        ["StrongestUnionTechOperationUI"] = static () => Open(War, "AT_SHIELDS"),
        ["StrongestUnionTechOperationUI studied"] = static () => Open(War, "AT_SMITHY"),
        ["StrongestUnionTechOperationUI ready"] = static () => Open(Growth, "AT_MILL"),
        ["StrongestUnionTechOperationUI all full"] = static () => Open(Growth, "AT_MILL", isAllFull: true),
        ["StrongestUnionTechOperationUI locked"] = static () => Open(War, "AT_HORNS"),
        ["StrongestUnionTechOperationUI highest"] = static () => Open(War, "AT_DRILL"),
        ["StrongestUnionTechOperationUI skill"] = static () => Open(AllianceRules.Skills, "AT_ARMS"),
        ["StrongestUnionTechOperationUI full skill"] = static () => Open(AllianceRules.Skills, "AT_MASONS"),
        ["StrongestUnionTechOperationUI called skill"] = static () => Open(AllianceRules.Skills, "AT_FEAST"),
        ["StrongestUnionTechItemDetailUI"] = static () =>
            With(static () => UIStrongestUnionTechItemDetail.Show(War, "AT_SMITHY")),
        ["StrongestUnionTechRankUI"] = static () =>
            UIMgr.instance.ShowUI("StrongestUnionTechRankUI", JsonTree.Create("known", Donors)),
    };

    /// <summary>
    /// The donors stand in falling order of "num", and my_rank 4 matches Maeve's row; keep both in
    /// step when a row changes.
    /// </summary>
    static JsonTree Donors => JsonTree.Create("my_rank", 4, "rank_list", new List<JsonTree>
    {
        Donor(1, "Sylwen", "H4", 8, 4300, 1), Donor(2, "Aldric", "H1", 9, 3950), Donor(3, "Runa", "H6", 8, 2210, 3),
        Donor(4, "Maeve", "H3", 6, 1800), Donor(5, "Borrim", "H5", 8, 640), Donor(6, "Osric", "H1", 1, 90),
    });

    /// <summary>
    /// The uid is made from the rank, so that rank 1 gives GU_2_501 and no two rows share one.
    /// </summary>
    static JsonTree Donor(int rank, string name, string head, int post, int num, int title = 0) => JsonTree.Create(
        "rank", rank, "uid", $"GU_2_{500 + rank}", "name", name, "head", head,
        "gstatus", post, "title_id", title, "num", num, "k", 2);

    static void Open(string type, string id, bool isAllFull = false) => With(() =>
    {
        // Has to run inside With, which replaces the whole "groupTech" first; a value set earlier
        // would be lost.
        Player.SetInt("groupTech.all_full", isAllFull ? 1 : 0, false);
        // The window only looks whether "known" is there, not at its value, and then doesn't ask
        // the server.
        UIMgr.instance.ShowUI("StrongestUnionTechOperationUI", JsonTree.Create("type", type, "techid", id, "known", 1));
    });

    static void With(Action open)
    {
        Player.SetSubJsonTree("group", JsonTree.Create("gid", "101", "status", 9), false);
        // Times that must still be running are counted from Now, so AT_FEAST has 5000 left at each
        // opening and shows as the skill in effect.
        Player.SetSubJsonTree("groupTech", JsonTree.Create(
            "group_gold", 18_400, "group_score", 184_300, "donate_num", 14, "d_donate_num", 18, "donate_last_time", 900,
            "re_tech_id", "AT_SHIELDS", "re_tech_type", "1", "up_tech_id", "AT_SMITHY", "up_tech_time", Now + 4000,
            "skill_id", "AT_FEAST", "skill_lv", 3, "skill_end_time", Now + 5000, "skill_cd_time", 0,
            "group_res", JsonTree.Create("UR", 48_200, "UW", 51_730, "US", 23_900, "UI", 9410, "UG", 60),
            "tech_list", JsonTree.Create(
                "AT_DRILL", Level(10), "AT_SMITHY", Level(4), "AT_SHIELDS", Level(2, 140), "AT_ROADS", Level(1, 60),
                "AT_MILL", Level(3, 100_000), "AT_FOREST", Level(2, 50), "AT_QUARRY", Level(1), "AT_WALLS", Level(2, 20),
                "AT_HALLS", Level(1, 10), "AT_FEAST", Level(3), "AT_ARMS", JsonTree.Create("lv", 3, "energy", 130),
                "AT_MASONS", JsonTree.Create("lv", 2, "energy", 5000))), false);
        open();
    }

    /// <summary>
    /// For technologies, which collect "exp"; the skills that need "energy" are written out above.
    /// </summary>
    static JsonTree Level(int level, int points = 0) => JsonTree.Create("lv", level, "exp", points);
}
