namespace Crownmere;

/// <remarks>What the alliance studies; its record is "groupTech" of the player's data.</remarks>
public sealed partial class ZemUnionController
{
    const string Studies = "groupTech";

    /// <summary>Asks how far everything is.</summary>
    /// <param name="fireEvent">Screens that listen shall hear of it.</param>
    public void ReqTechView(UIEventCallback? cb, bool fireEvent) => Ask("GroupAction.techView", then: info =>
    {
        if (fireEvent)
            Player.UpdatePropertySet(new() { [Studies] = info });
        else
            Player.SetSubJsonTree(Studies, info, false);
        cb?.Invoke(info);
    });

    /// <summary>Begins to study the next level.</summary>
    public void ReqTechUpgrade(string tech_id, string tech_type, UIEventCallback? cb) =>
        Ask("GroupAction.techUpgrade", JsonTree.Create("tech_id", tech_id, "tech_type", tech_type), info =>
    {
        Note(info, "group_score", "up_tech_time", "group_res");
        Player.SetString(Studies + ".up_tech_id", tech_id, false);
        Player.SetInt(Place(tech_id, "lv"), info.GetInt("up_tech_lv"), false);
        cb?.Invoke(info);
    });

    /// <param name="type">With goods (1) or with diamonds (2).</param>
    /// <param name="tag_type">The page of the technology: 5 for skills, which take energy.</param>
    public void ReqTechDoDonate(int type, string tech_id, string tag_type, int num, UIEventCallback? cb) =>
        Ask("GroupAction.doDonate", JsonTree.Create("type", type, "tech_id", tech_id,
            "d_type", tag_type == AllianceRules.Skills ? "2" : "1",
            "tech_type", UnionTechUtil.GetTypeById(tech_id), "num", num), info =>
    {
        Note(info, "d_donate_num", "donate_last_time", "group_gold", "group_score", "all_full");
        Player.SetInt64("group.group_gold", info.GetInt64("group_gold"), false);
        var points = tag_type == AllianceRules.Skills ? "energy" : "exp";
        Player.UpdatePropertySet(new()
        {
            [Studies + ".donate_num"] = info.GetInt("donate_num"), [Place(tech_id, points)] = info.GetInt(points),
        });
        // Allies may have brought a part of it meanwhile.
        Tasks.Count(Deed.Donate, info.GetInt("num"));
        cb?.Invoke(info);
    });

    /// <summary>Asks how many times over each of the next donations will count.</summary>
    public void ReqPreDonate(int num, UIEventCallback cb) => Ask("GroupAction.preDonate", JsonTree.Create("num", num), cb);

    /// <param name="re_tech_type">A technology (1) or a skill (2).</param>
    public void ReqSetRecommendTech(string tech_id, string tech_type, string re_tech_type, UIEventCallback? cb) => Ask(
        "GroupAction.setRecommendTech", JsonTree.Create("re_tech_type", re_tech_type, "tech_id", tech_id, "tech_type", tech_type),
            info =>
    {
        Player.UpdatePropertySet(new() { [Studies + ".re_tech_id"] = tech_id, [Studies + ".re_tech_type"] = re_tech_type });
        cb?.Invoke(info);
    });

    /// <summary>Calls a skill.</summary>
    public void ReqSetGroupSkill(string tech_id, string tech_type, UIEventCallback? cb) =>
        Ask("GroupAction.setGroupSkill", JsonTree.Create("tech_id", tech_id, "tech_type", tech_type), info =>
    {
        Note(info, "group_energy", "skill_end_time", "skill_cd_time", "skill_lv");
        Player.SetString(Studies + ".skill_id", tech_id, false);
        cb?.Invoke(info);
    });

    /// <param name="type">What was donated today (1), this week (2) or in all (3).</param>
    public void ReqDonateRank(string type, UIEventCallback cb) =>
        Ask("RankingAction.donateRank", JsonTree.Create("type", type), cb);

    /// <summary>The level that counts. The next one is noted from the moment when its study begins.</summary>
    public int GetTechLvById(string techid) => Player.GetInt(Place(techid, "lv")) - (IsStudied(techid) ? 1 : 0);

    /// <summary>Whether the next level of a technology is being studied.</summary>
    public bool IsStudied(string techid) =>
        Player.GetString(Studies + ".up_tech_id") == techid && Player.GetInt(Studies + ".up_tech_time") > Now;

    public int GetTechPointById(string techid) => Player.GetInt(Place(techid, "exp"));

    public int GetTechEnergyById(string techid) => Player.GetInt(Place(techid, "energy"));

    public int GetGroupResById(string id) => Player.GetInt($"{Studies}.group_res.{id}");

    static string Place(string techid, string what) => $"{Studies}.tech_list.{techid}.{what}";

    /// <summary>Takes parts of a reply over without telling anyone.</summary>
    void Note(JsonTree reply, params ReadOnlySpan<string> names)
    {
        foreach (var name in names)
            Player.SetObject($"{Studies}.{name}", reply[name], false);
    }
}
