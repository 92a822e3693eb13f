namespace Crownmere;

/// <remarks>The team itself. It stays when the screen has closed, for those who send it to the server.</remarks>
public sealed partial class UIDupTeam
{
    public const int TEAM_HERO_COUNT_MAX = CampaignRules.TeamSize;

    /// <summary>For whom <see cref="lastParams"/> are. They start a battle in his name.</summary>
    static GameObject? s_lord;

    /// <summary>What the screen was last opened with, to open it so again; nothing for whoever has logged in since.</summary>
    public static JsonTree? lastParams
    {
        get => s_lord == GlobalManager.main_actor ? field : null;
        private set => (s_lord, field) = (GlobalManager.main_actor, value);
    }

    /// <summary>The player's side, as its opener gave it.</summary>
    public static TeamInfo? s_teamInfo { get; private set; }

    static List<HeroInfo> Members => s_teamInfo?.team ?? [];

    /// <param name="aTeam">The player's side. The screen edits it.</param>
    /// <param name="bTeam">The opponents; an empty team shows none.</param>
    /// <param name="teamCountLimit">How many heroes may join.</param>
    /// <param name="okCB">Starts the battle; gets "skip" and "is_auto_battle".</param>
    /// <param name="saveCB">Saves the team; makes this a screen without a battle.</param>
    /// <param name="battleType">What the team is for.</param>
    /// <param name="is_auto_battle">The battle begins by itself after some seconds.</param>
    public static void ShowUI(TeamInfo aTeam, TeamInfo bTeam, int teamCountLimit, UIEventCallback? okCB, StdCallbackFunc? saveCB,
        enBattleType battleType, bool is_auto_battle, string level = "") => UIMgr.instance.ShowUI("DupTeamUI", JsonTree.Create(
            "aTeam", aTeam, "bTeam", bTeam, "teamCountLimit", teamCountLimit, "okCB", okCB, "saveCB", saveCB, "battle_type", battleType,
            "is_auto_battle", is_auto_battle, "level", level));

    public static void ShowUI(List<HeroInfo>? aHeroList, List<HeroInfo>? bHeroList, int teamCountLimit, UIEventCallback? okCB,
        enBattleType battleType, bool is_auto_battle, string level = "") =>
        ShowUI(new TeamInfo(aHeroList, 0), new TeamInfo(bHeroList, 0), teamCountLimit, okCB, null, battleType, is_auto_battle, level);

    public static void ShowUI(List<HeroInfo>? aHeroList, List<HeroInfo>? bHeroList, int teamCountLimit, StdCallbackFunc? saveCB,
        enBattleType battleType) =>
        ShowUI(new TeamInfo(aHeroList, 0), new TeamInfo(bHeroList, 0), teamCountLimit, null, saveCB, battleType, false);

    /// <summary>The heroes by their slots, as battles ask for them.</summary>
    public static JsonTree GetTeam() => GetTeam(0);

    /// <summary>The heroes by the slots of the wall, which count from 1.</summary>
    public static JsonTree GetWallDefTeam() => GetTeam(1);

    public static List<string> GetTeamIds() => Members.ConvertAll(static info => info.hero.GetString("id"));

    /// <summary>The heroes from the front to the rear.</summary>
    public static List<JsonTree> GetTeamHeros()
    {
        FormationController.SortHeros(Members);
        return Members.ConvertAll(static info => info.hero);
    }

    public static int GetTeamCombatPower() => HeroController.GetTeamCombatPower(GetTeamHeros());

    static JsonTree GetTeam(int first)
    {
        var team = new JsonTree();
        foreach (var info in Members)
            team[$"{info.heroPos + first}"] = JsonTree.Create("heroidu", info.hero.GetString("id"), "hero_pos", info.heroPos + first);
        return team;
    }
}
