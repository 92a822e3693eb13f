namespace Crownmere;

/// <remarks>What must be true for a hint, by the names of the column "checkMethod".</remarks>
public static partial class WeakGuideManager
{
    const string FirstChapter = "CP1";

    static readonly Dictionary<string, Func<WeakGuide, bool>> s_checks = new()
    {
        [""] = static _ => true,
        ["checkFstLordEquip"] = static _ =>
            Gear.m_lord_equip_on is { Count: 0 } && Player.GetSubJsonTree("lord.equip_bag") is { Count: > 0 },
        ["checkFstCallHero"] = static _ => Heroes.GetNoActivateHeros(static _ => true).Exists(Heroes.CanSummon),
        ["checkFstUpStarHero"] = static _ => Heroes.GetHeroNumByStar(2) == 0 && Heroes.SortUnLockHero().Exists(Heroes.CanStarUp),
        ["checkFstUnlockArena"] = static _ => Features.CheckFeatureIsUnlock("CROSS_ARENA"),
        ["checkFormation"] = static _ => Heroes.Count() > 2 && UIDupTeam.GetTeamIds().Count < 3,
        ["checkFormationParams"] = static hint =>
            Heroes.Count() >= Number(hint) && UIDupTeam.GetTeamIds().Count == Number(hint) - 1,
        ["checkLottery"] = static hint => Number(hint) == lastLotteryType,
        ["checkResetHero"] = static _ => lastResetHero == 1,
        ["checkHeroGuideDialog"] = static _ => IsLed,
        ["checkDupChangeChapter"] = static _ => MainlineController.GetLevelCfg(Campaign.GetCurrentLevel()) is { } last
            && MainlineController.GetLevelCfg(last.GetString("next_id")) is { } next
            && Player.GetString("dungeonView.chapter") == FirstChapter && next.GetString("chapter") != FirstChapter,
        ["checkFormationChangeHero"] = CheckFormationChangeHero,
        ["checkFstCreateUnion"] = static _ => Alliance is { isJoinUnion: true, IsLeader: true },
        ["checkFstJoinUnion"] = static _ => CheckFstJoinUnion(),
        ["checkFirstMove"] = static _ => Bag.GetItemCount(MoveRules.Novice) > 0,
        ["checkBuildHire"] = static _ => Bag.GetItemCount("BUILD_HIRE") > 0 && City.CanBuyBuildQueue,
    };

    /// <summary>The team of the campaign, the strongest first.</summary>
    static List<JsonTree> Team => [.. Heroes.SortUnLockHero().Where(IsInTeam).OrderByDescending(HeroController.GetHeroSortValue)];

    /// <summary>The heroes who stay at home, the best first.</summary>
    static List<JsonTree> Reserve => Heroes.SortUnLockHero().FindAll(static hero => !IsInTeam(hero));

    /// <summary>A member of an alliance who hasn't moved his castle to it yet.</summary>
    public static bool CheckFstJoinUnion() => Alliance is { isJoinUnion: true, IsLeader: false, isMoveCastle: false };

    static bool IsUseful(WeakGuide hint) => s_checks.GetValueOrDefault(hint.row.GetString("checkMethod"))?.Invoke(hint) == true;

    static bool IsInTeam(JsonTree hero) => Campaign.teamCacheForGuaji.ContainsKey(hero.GetString("id"));

    static int Number(WeakGuide hint) => int.Parse(hint.Param(0, "checkParam"));

    /// <summary>Somebody in the team has learned nothing yet: there is room for another hero, or a better one waits.</summary>
    static bool CheckFormationChangeHero(WeakGuide hint)
    {
        if (Team is not [.., var weakest] team || weakest.GetInt("lv") != 1)
            return false;
        var isFull = team.Count >= UIAdjustTeam.TEAM_HERO_COUNT_MAX;
        hint.nextStep = hint.Param(isFull ? 0 : 1);
        return !isFull || Reserve is [var best, ..] && best.GetInt("lv") > 1;
    }
}
