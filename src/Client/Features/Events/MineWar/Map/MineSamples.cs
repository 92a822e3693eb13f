/*
 * Opens screens of the mine war with made-up data, each under a name in Screens. The entries that
 * go through Open first have a round written into the player's "MineWarAction" tree, where the
 * pages look for the war; those that call a page's own Show leave that tree as it is. Cell builds
 * the record of a place near the lord. Round builds the state of the war with its times counted
 * from now, so that a sample is in mid-round whenever it is opened.
 */
namespace Crownmere;

/// <summary>What a lord sees on the map of the mine war, in the middle of a round.</summary>
sealed class MineSamples : ISamples
{
    public Dictionary<string, Action> Screens => new()
    {
        ["MiningAreaGuideUI"] = UIMiningAreaGuide.Show,
        ["MiningAreaRuleUI"] = UIMiningAreaRule.Show,
        ["MiningAreaSkillUI"] = static () => Open("MiningAreaSkillUI", "guideId", ""),
        ["MiningAreaSkillMessageUI"] = static () => Open("MiningAreaSkillMessageUI"),
        ["MiningAreaSkillMessageUI learnt"] = static () => Open("MiningAreaSkillMessageUI", [], skill: 5),
        ["MiningAreaSkillMessageUI resting"] = static () => Open("MiningAreaSkillMessageUI", [], skill: 5, rest: 3 * Span.Minute),
        ["MiningAreaHeroListUI"] = static () => Open("MiningAreaHeroListUI", "data", Round(0, 0)),
        ["MiningAreaResMonsterUI"] = static () => UIMiningAreaResMonster.Show(Cell("lv", 4, "info", JsonTree.Create(
            "id", "13", "taskData", """{"tp":"1","data":{"1":0,"2":150,"3":150}}""")), "1", "2", 150),
        ["MiningAreaSmelteryUI"] = static () => Open("MiningAreaSmelteryUI", "data", Cell("uid", "GU_2_511", "uN", "Isolde", "gN", "LIO")),
        ["MiningAreaSmelteryUI own"] = static () =>
            Open("MiningAreaSmelteryUI", "data", Cell("uid", Lord.uidk, "uN", Lord.name, "gN", "WOG")),
        ["MiningAreaMineMessageUI"] = static () => Open("MiningAreaMineMessageUI", "data", Cell()),
    };

    /// <summary>
    /// The 0 picks the overload with a skill. Without it the call would bind to this same method
    /// and never end.
    /// </summary>
    static void Open(string screen, params object?[] arguments) => Open(screen, arguments, 0);

    /// <param name="skill">What he has learnt to use by hand.</param>
    /// <param name="rest">Seconds until he can use it again.</param>
    static void Open(string screen, object?[] arguments, int skill, int rest = 0)
    {
        Player.SetSubJsonTree("MineWarAction", Round(skill, rest), true);
        UIMgr.instance.ShowUI(screen, JsonTree.Create(arguments));
    }

    static JsonTree Cell(params object?[] more)
    {
        var cell = JsonTree.Create("k", Lord.k, "x", Lord.x + 4, "y", Lord.y + 4, "tp", (int)MAP_TP.MAP_TP_EVENT_BUILDING);
        cell.Merge(JsonTree.Create(more));
        return cell;
    }

    static JsonTree Round(int skill, int rest)
    {
        var learnt = JsonTree.Create("1", JsonTree.Create("add_time", Now - 9 * Span.Minute));
        // Skill 0 leaves only skill 1 learnt. With a rest of 0 the added skill's cooldown ends
        // now, so there is nothing left to wait for.
        if (skill > 0)
            learnt[$"{skill}"] = JsonTree.Create("add_time", Now - 4 * Span.Minute, "used_cd_expire_time", Now + rest);
        var hurt = new JsonTree();
        // Hurts the heroes at 1, 5, 9 and so on, for 4, 8 and 12 more minutes.
        foreach (var (i, hero) in Heroes.ownHero.GetKeys().Index())
            if (i % 4 == 1)
                hurt[hero] = Now + (i + 3) * Span.Minute;
        // One burst is past and three are to come. They must rise, because readers count the past
        // ones with TakeWhile.
        var bursts = new[] { -4, 4, 12, 20 }.Select(static minutes => Now + minutes * Span.Minute).ToList();
        // Both round numbers are 5 to match the one key in times_list, under which the pages look
        // up the round.
        return JsonTree.Create("war_no", 12, "sign_times_no", 5, "join_times_no", 5,
            "mineral_crystal", 640, "mineral_crystal_by_collecting", 3810, "mineral_crystal_by_skill", 300, "mineral_exp", 380,
            "skill_list", learnt, "hero_injury_cd", hurt,
            "times_list", JsonTree.Create("5", JsonTree.Create(
                "times_start_time", Now - 12 * Span.Minute, "times_end_time", Now + 28 * Span.Minute, "burst_mineral_time", bursts)));
    }
}
