/*
 * Supplies named samples, each an action that opens an arena screen or starts a match, filled
 * mainly with made-up data. Screens ties the names to the actions, and the static builders below
 * it make trees in the shapes that those screens read. Teams and Fighters draw on the heroes the
 * player owns, while lords, rivals and records are worked out from fixed names and an index. The
 * builders return a new tree at each call, which matters because Side writes into the lord it is
 * given.
 */
namespace Crownmere;

/// <summary>The advanced arena in the midst of a season.</summary>
sealed class TitleSamples : ISamples
{
    /// <summary>
    /// Used for the ranking and for the result of a match, so both show the player with the same
    /// title.
    /// </summary>
    const int Score = 2460;

    /// <summary>
    /// Fights pairs the names from both ends of the list. As their number is even, nobody is paired
    /// with himself.
    /// </summary>
    static readonly string[] s_names =
        ["Sunniva", "Roderick", "Quenby", "Perrin", "Odila", "Norwin", "Isolde", "Tancred", "Ysolt", "Godwin"];

    /// <summary>
    /// The trees are built inside the actions, so Now and the player's heroes are read when a
    /// sample is opened, not when the dictionary is made. Roderick is passed with index 1, his
    /// place in s_names, so he has the same head and numbers as in the ranking. In SelectTeamUI the
    /// foe's ids, 3 * place + i + 8, run from H8 to H22 without a repeat.
    /// </summary>
    public Dictionary<string, Action> Screens => new()
    {
        ["AdvancedArenaUI"] = static () => UIMgr.instance.ShowUI("AdvancedArenaUI", JsonTree.Create(
            "my_score", Score, "my_rank", 14, "fn", 1, "end_time", Now + 200_000,
            "rank_list", s_names.Select(static (name, i) => Lord(name, i)).ToList())),
        ["AdvancedArenaMatchingUI"] = static () => UIMgr.instance.ShowUI("AdvancedArenaMatchingUI", JsonTree.Create(
            "attack_num", 3, "buy_num", 1, "can_buy", 1, "rival_data", s_names.Take(5).Select(static (name, i) => Lord(name, i)).ToList())),
        ["AdvancedArenaDefineTeamUI"] = static () => UIMgr.instance.ShowUI("AdvancedArenaDefineTeamUI", JsonTree.Create("teams", Teams())),
        ["AdvancedArenaPropAgainstUI"] = UIAdvancedArenaPropAgainst.Show,
        ["AdvancedArenaRankRewardUI"] = UIAdvancedArenaRankReward.Show,
        ["ArenaReportUI titles"] = static () => UIMgr.instance.ShowUI("ArenaReportUI", JsonTree.Create("anera_type", UIArenaReport.Advanced,
            "logs", JsonTree.Create("arenaLog", Fights(), "top3_log", Fights(), "new10_log", Fights()))),
        ["CombatUI titles"] = static () => HighArena.StartBattle(JsonTree.Create("seed", 7,
            "names", JsonTree.Create("1", Game.Lord.lordName, "2", "Roderick"),
            "lord", JsonTree.Create("1", Own(), "2", Lord("Roderick", 1)),
            "campList", JsonTree.Create("1", Fighters(), "2", Fighters()))),
        ["AdvancedArenaCombatResultUI"] = static () =>
        {
            // Has to come first: the result screen takes the score and the rounds from HighArena,
            // not from the tree it is opened with. This overwrites what the controller held.
            HighArena.ShowSample(Score, Rounds());
            UIAdvancedArenaCombatResult.ShowUI(JsonTree.Create("win", 1, "score", 92, "coin_get_increase", 60,
                "lord", JsonTree.Create("1", Own(), "2", Lord("Roderick", 1))));
        },
        ["AdvancedArenaReplayDetailUI"] = static () => UIAdvancedArenaReplayDetail.ShowUI(JsonTree.Create("pk_data", JsonTree.Create(
            "pk_type", (int)BattleMgr.enPkType.AdvancedArena, "replay", Rounds(),
            "lord", JsonTree.Create("1", Own(), "2", Lord("Roderick", 1))))),
        ["ArenaPlaybackCombatFailUI"] = static () => UIArenaPlaybackCombatFail.Show(JsonTree.Create("combatStat", JsonTree.Create(
            "1", JsonTree.Create("hero", JsonTree.Create("a", JsonTree.Create("id", "H2", "dmg", JsonTree.Create("val", 400))))))),
        ["SelectTeamUI"] = static () => UISelectTeam.ShowUI(new(UISelectTeam.FormatTeamDataFromServerFormat(Teams()),
            Enumerable.Range(0, 3).Select(static i => Enumerable.Range(0, 5).Select(place => new HeroInfo(XHeads.WithRow(
                JsonTree.Create("lv", 24, "level", 24, "quality", 3, "sword", 2100), $"H{3 * place + i + 8}"), place)).ToList()).ToList(),
            3, 5, static () => { }, Lord("Roderick", 1), showPropAgainst: true)),
        ["ChangeTeamOrderUI"] = static () => UIChangeTeamOrder.ShowUI(
            UISelectTeam.FormatServerSideTeamData(Teams())!, Rivals(), Lord("Roderick", 1), static _ => { }),
    };

    static JsonTree Own() => JsonTree.Create("head", Game.Lord.head, "uidk", Game.Lord.uidk, "names", Game.Lord.lordName);

    /// <summary>
    /// The index sets all but the name, and strength falls with it: 0 gives level 32 and score
    /// 4700, 9 gives level 23 and score 1910. Because i / 2 is a whole number, high_got drops only
    /// at every second lord: 120, 120, 90, 90 and so on to 0.
    /// </summary>
    static JsonTree Lord(string name, int i) => JsonTree.Create("name", name, "names", name, "head", $"H{i % 9 + 1}",
        "uidk", $"GU_1_{510 + i}", "lv", 32 - i, "score", 4700 - 310 * i, "sword", 84_000 - 5100 * i, "high_got", 120 - 30 * (i / 2));

    /// <summary>The player's heroes in three teams, the last of which has room for more.</summary>
    static JsonTree Teams()
    {
        var teams = JsonTree.Create("1", new JsonTree(), "2", new JsonTree(), "3", new JsonTree());
        // Each team maps a hero's id to his place. Thirteen heroes fill teams 1 and 2, and the
        // last three get places 0 to 2 of team 3. With fewer heroes the later teams stay empty but
        // are still there.
        foreach (var (i, hero) in Heroes.ownHero.GetKeys().Take(13).Index())
            teams.GetSubJsonTree($"{i / 5 + 1}")![hero] = i % 5;
        return teams;
    }

    /// <summary>The player's heroes in three teams, as they enter a match.</summary>
    static List<JsonTree> Fighters() => Heroes.ownHero.GetKeys().Take(15).Select(static (id, i) =>
    {
        // Cloned before the merge, so that the fields of the match don't end up in the player's
        // own record of the hero. Heroes are dealt out in turn: index 7 goes to team 2 at place 2.
        var fighter = Heroes.GetHeroServerDataByID(id)!.Clone();
        fighter.Merge(JsonTree.Create("heroid", id, "hero_pos", i / 3, "team_id", i % 3 + 1,
            "property", JsonTree.Create("lv", fighter.GetInt("lv"), "quality", fighter.GetInt("quality"))));
        return fighter;
    }).ToList();

    /// <summary>
    /// Fifteen foes in three teams, keyed by place and not by hero as in Teams. Index 7 becomes H8
    /// at place 2 of team 2, with level 33 and quality 4. Quality and team both follow i % 3, so a
    /// team has one quality throughout.
    /// </summary>
    static JsonTree Rivals()
    {
        var teams = JsonTree.Create("1", new JsonTree(), "2", new JsonTree(), "3", new JsonTree());
        for (var i = 0; i < 15; i++)
            teams.GetSubJsonTree($"{i % 3 + 1}")![$"{i / 3}"] = JsonTree.Create("heroidu", $"H{i + 1}", "lv", 40 - i, "quality", 3 + i % 3);
        return teams;
    }

    /// <summary>
    /// Side 1 wins rounds 1 and 3, which makes 2 : 1 and agrees with the win that the result sample
    /// passes.
    /// </summary>
    static JsonTree Rounds()
    {
        var rounds = new JsonTree();
        for (var i = 1; i <= 3; i++)
            rounds[$"{i}"] = JsonTree.Create("winner", i == 2 ? 2 : 1,
                "playerdata", JsonTree.Create("1", Side(Own(), i), "2", Side(Lord("Roderick", 1), i + 3)));
        return rounds;
    }

    /// <summary>
    /// Adds five heroes to the given lord and returns that same tree. Ids go up in steps of four:
    /// first 1 gives H1, H5, H9, H13 and H17, and first 4 gives H4 to H20, so the two sides of a
    /// round share no hero. Five neighbouring values of first + i bring each quality from 1 to 5
    /// once.
    /// </summary>
    static JsonTree Side(JsonTree lord, int first)
    {
        var heroes = new JsonTree();
        for (var i = 0; i < 5; i++)
            heroes[$"H{first + 4 * i}"] = JsonTree.Create("lv", 30, "quality", 1 + (first + i) % 5);
        lord["heros"] = heroes;
        return lord;
    }

    /// <summary>
    /// Results change in pairs and video_hide in threes, so victories and defeats both occur with
    /// either value of it. Index 0 is a victory with +84, index 2 a defeat with -38.
    /// </summary>
    static List<JsonTree> Fights() => [.. s_names.Take(7).Select(static (name, i) => JsonTree.Create("time", Now - (i + 1) * 5000,
        "win", 1 + i / 2 % 2, "score_change", i / 2 % 2 == 0 ? 84 + i : -36 - i, "rank_change", $"{i + 1}",
        "video_hide", i % 3 == 0 ? 0 : 1, "offensive", JsonTree.Create("name", name),
        "defensive", JsonTree.Create("name", s_names[^(i + 1)])))];
}
