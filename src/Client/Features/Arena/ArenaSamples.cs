/*
 * Opens the arena's screens by name with sample records. Team draws on the player's own heroes,
 * while Fights works out six fights from their index. With i from 0 to 5, "win" runs 1, 1, 2, 2,
 * 1, 1 and "rank_change" runs 1, 2, 1, 2, 1, 2, so that each pair of the two turns up.
 */
namespace Crownmere;

/// <summary>The arena on a day when much happens.</summary>
sealed class ArenaSamples : ISamples
{
    public string[] OnlyHere => ["ArenaCombatFailUI", "ArenaUI"];

    /// <summary>
    /// A read builds a new dictionary, but the data for a screen is made when its action runs, from
    /// the heroes and the time of that moment.
    /// </summary>
    public Dictionary<string, Action> Screens => new()
    {
        ["ArenaNewUI"] = static () => UIMgr.instance.ShowUI("ArenaNewUI", JsonTree.Create("anera_type", ArenaRules.Arena)),
        ["ArenaReportUI"] = static () => UIMgr.instance.ShowUI("ArenaReportUI", JsonTree.Create("anera_type", 1,
            "logs", JsonTree.Create("arenaLog", Fights(Lord.uidk), "top3_log", Fights(""), "new10_log", Fights("")))),
        ["ArenaUI"] = static () => UIMgr.instance.ShowUI("ArenaUI"),
        ["ArenaCombatSuccessUI"] = static () => UIArenaCombatSuccess.ShowUI(JsonTree.Create("team", Team())),
        ["ArenaCombatFailUI"] = static () => UIArenaCombatFail.ShowUI(JsonTree.Create("team", Team())),
        ["ConfirmUseDiamondUI"] = static () => UIConfirmUseDiamond.Show("word_prompt", "arena_tips10", 2, 8, static _ => { }),
    };

    /// <summary>
    /// Records are keyed by hero id. A player with fewer than five heroes gets a smaller team.
    /// </summary>
    static JsonTree Team()
    {
        var team = new JsonTree();
        foreach (var id in Heroes.ownHero.GetKeys().Take(5))
            team[id] = Heroes.GetHeroByID(id);
        return team;
    }

    /// <summary>Victories and defeats in turn, some of which have changed places.</summary>
    static List<JsonTree> Fights(string own) =>
        ((string[])["Sunniva", "Roderick", "Quenby", "Perrin", "Odila", "Norwin"]).Select((name, i) => JsonTree.Create(
        "time", Now - (i + 1) * 5000, "win", 1 + i / 2 % 2, "rank_change", 1 + i % 2, "video_hide", i % 3 == 0 ? 0 : 1, "pk_key", "1",
        "offensive", JsonTree.Create("uid", i % 2 == 0 ? own : "", "name", i % 2 == 0 ? Lord.lordName : name, "rank", 12 + i),
        "defensive", JsonTree.Create("name", i % 2 == 0 ? name : Lord.lordName, "rank", 14 + i))).ToList();
}
