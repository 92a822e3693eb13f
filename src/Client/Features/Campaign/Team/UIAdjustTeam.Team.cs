namespace Crownmere;

/// <remarks>The team itself. It stays when the screen has closed, for those who send it to the server.</remarks>
public sealed partial class UIAdjustTeam
{
    public const int TEAM_HERO_COUNT_MAX = CampaignRules.TeamSize;

    /// <summary>The team by hero id, as its opener gave it.</summary>
    static JsonTree s_team = [];

    /// <param name="heroList">The team: hero records by their ids. The screen edits it.</param>
    /// <param name="teamCountLimit">How many heroes may join.</param>
    /// <param name="okCB">Starts the battle.</param>
    /// <param name="goNextCB">Goes on without a battle.</param>
    /// <param name="battleType">What the team is for.</param>
    /// <param name="rank">The rank of an arena's opponent.</param>
    /// <param name="level">The level to be fought; the player's next one when it is empty.</param>
    public static void ShowAdjustTeamUIByHeroList(JsonTree? heroList, int teamCountLimit, StdCallbackFunc? okCB, StdCallbackFunc? goNextCB,
        enBattleType battleType, int rank, string level = "") => Show("team", heroList, "teamCountLimit", teamCountLimit, "okCB", okCB,
            "goNextCB", goNextCB, "battle_type", battleType, "rank", rank, "level", level);

    public static void ShowSaveAdjustTeam(JsonTree? heroList, int teamCountLimit, StdCallbackFunc? saveCB, StdCallbackFunc? goNextCB,
        enBattleType battleType, int rank) =>
            Show("team", heroList, "teamCountLimit", teamCountLimit, "saveCB", saveCB, "goNextCB", goNextCB,
                "battle_type", battleType, "rank", rank);

    /// <summary>Lets the player make up a team against a monster of the world map, whose row is given.</summary>
    public static void ShowWorldAdjustTeamByHeroList(JsonTree? heroList, int teamCountLimit, JsonTree? monsterCfg, StdCallbackFunc? okCB,
        StdCallbackFunc? goNextCB) =>
            Show("team", heroList, "world_battle", true, "teamCountLimit", teamCountLimit, "monsterCfg", monsterCfg,
                "okCB", okCB, "goNextCB", goNextCB);

    /// <summary>The heroes, numbered from 1. None has a place of his own: each stands where his kind fights.</summary>
    public static JsonTree GetTeam() => Number(static (id, _) => JsonTree.Create("heroidu", id, "hero_pos", 0));

    public static JsonTree GetWallTeam() =>
        Number(static (id, number) => JsonTree.Create("heroidu", id, "hero_pos", number, "soldier", "S1"));

    public static List<string> GetTeamIds() => s_team.ValuesList<JsonTree>().ConvertAll(static hero => hero!.GetString("id"));

    static JsonTree Number(Func<string, int, JsonTree> describe)
    {
        var (team, number) = (new JsonTree(), 0);
        foreach (var id in GetTeamIds())
            team[$"{++number}"] = describe(id, number);
        return team;
    }

    static void Show(params ReadOnlySpan<object?> ps) => UIMgr.instance.ShowUI("AdjustTeamUI", JsonTree.Create(ps));
}
