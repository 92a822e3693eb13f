namespace Crownmere;

/// <summary>
/// The talents of heroes who have come as far as they can. Each has some places, which open one after the other; studies raise the value
/// of the talent in one, and a book brings another talent. The server keeps it all, and counts the day's tries.
/// </summary>
public sealed partial class HeroTalentController : XActorBehaviour
{
    public const string GIFT_REEL = nameof(GIFT_REEL), GIFT_EXCHANGE = nameof(GIFT_EXCHANGE), GIFT_STONE = nameof(GIFT_STONE);
    public const string FLAG_COMPREHEND_TALENT = nameof(FLAG_COMPREHEND_TALENT);

    const string Roster = "heroView.had", AllRefreshes = "heroView.total_refresh_num";
    const int UsualSlots = 4;

    static JsonTree Rules => ConfigManager.GetConfig("tolvar_rule") ?? JsonTree.Empty;

    /// <summary>Only who has reached his last quality and its last star finds talents.</summary>
    public static bool CheckHeroTalentFuncIsUnlock(string heroId) => Heroes.GetHeroServerDataByID(heroId) is { } hero
        && hero.GetInt("quality") == HeroController.GetHeroMaxQuality(heroId)
        && hero.GetInt("star") == HeroController.GetHeroMaxStarByQuality(heroId, hero.GetInt("quality"));

    public static int HeroSlotNums(string heroId) => Line(heroId)?.Count ?? UsualSlots;

    public static int GetHeroStoneNums(string heroId) => Bag.GetItemCount(StoneOf(heroId));

    public static int GetHeroTalentBookItemNums() => Bag.GetItemCount(GIFT_REEL);

    public static int ResetTalentNeedItemsNum() => Rules.GetInt("reset_cost");

    public static int MaxAllHeroRefreshTimesDaily() => Rules.GetInt("day_limit");

    public static int GetAllHeroRefreshTimes() => Game.Player.GetInt(AllRefreshes);

    public static int MaxHeroSlotRefreshTimesDaily() => Rules.GetInt("reset_times");

    public static int GetHeroTalentRefreshTime(string heroId, string slot) => Game.Player.GetInt($"{Roster}.{heroId}.talent_refresh.{slot}");

    public static int GetHeroChooseTimes(string heroId, string slot) => Slot(heroId, slot).GetInt("choose");

    /// <summary>The soul stones for one study; more than anybody has for a hero without talents.</summary>
    public static int ComprehendOneTimeNeedStoneNums(string heroId, string slot) =>
        Line(heroId)?.GetInt($"{(slot == "" ? "1" : slot)}.stone_cost") ?? int.MaxValue;

    public static int ComprehendTenTimesNeedStoneNums(string heroId, string slot) =>
        ComprehendOneTimeNeedStoneNums(heroId, slot) is < int.MaxValue and var one ? one * 10 : int.MaxValue;

    public static int UnlockTalentSlotNeedDiamond(string heroId, string slot) => Line(heroId)?.GetInt(slot + ".line_cost") ?? int.MaxValue;

    public static bool IsUnlockHeroTalentSlot(string heroId, string slot) => HeroTalentIdBySlot(heroId, slot) != "";

    public static bool HaveTalent(string heroId) => SlotsOf(heroId).Any(slot => IsUnlockHeroTalentSlot(heroId, slot));

    public static string HeroTalentIdBySlot(string heroId, string slot) => Slot(heroId, slot).GetString("id");

    public static float HeroTalentBuffValueBySlot(string heroId, string slot) => Slot(heroId, slot).GetFloat("values");

    public static int ComprehendTimes(string heroId, string slot) => Slot(heroId, slot).GetInt("times");

    public static int MaxComprehendTimes(string heroId, string slot) => Line(heroId)?.GetInt(slot + ".times") ?? 0;

    public static float MaxHeroTalentBuffValue(string heroId, string slot) => Line(heroId)?.GetFloat(slot + ".top") ?? 0;

    /// <summary>A talent as a hero has it.</summary>
    public static JsonTree? GetTalentCfg(string talentId, string heroId)
    {
        if (ConfigManager.GetConfig("hero_gift", talentId) is { } row)
            return LineOf(heroId) is { } line ? row.GetSubJsonTree(line) : row;
        GlobalManager.LogException(new InvalidDataException("error null cfg " + talentId));
        return null;
    }

    public static int HeroTalentMaxNeedTimes(string talentId, string heroId) => GetTalentCfg(talentId, heroId)?.GetInt("times") ?? int.MaxValue;

    /// <summary>Places open one after the other.</summary>
    public static bool IsCanUnlockSlot(string heroId, string slot) =>
        int.TryParse(slot, out var number) && (number == 1 || IsUnlockHeroTalentSlot(heroId, $"{number - 1}"));

    public static int GetHeroTalentExchangeNeedItemNums() => Rules.GetInt("exchange_cost." + GIFT_EXCHANGE);

    public static int LimitDaysUnlockTalentSlot(string slot) => Rules.GetInt("line_limit." + slot);

    /// <summary>Whether the kingdom is old enough for a place.</summary>
    public static bool IsServerTimeEnough(string slot) => Servers.GetServerStartTime(Lord.k) is > 0 and var start
        && Now - start > (long)LimitDaysUnlockTalentSlot(slot) * TimeMgr.SecondsInDay;

    public static string HeroTalentRule() => Localization.Get("heroTaRuleDesc1");

    /// <summary>The places of a hero, from "1".</summary>
    public static IEnumerable<string> SlotsOf(string heroId) => Enumerable.Range(1, HeroSlotNums(heroId)).Select(static slot => $"{slot}");

    /// <summary>Takes over a hero's talents, and tells all screens.</summary>
    public static void SetHeroTalentData(string hero_id, JsonTree talent_data)
    {
        if (!Heroes.IsOwnHero(hero_id))
            return;
        Game.Player.SetSubJsonTree($"{Roster}.{hero_id}.talent_data", talent_data, true);
        Tell();
    }

    /// <summary>Counts the day's tries as the talents say, which may have come from another hero.</summary>
    public static void ResetTalentRefershTimes(string heroId) // sic
    {
        if (Game.Player.GetSubJsonTree($"{Roster}.{heroId}.talent_data") is not { } slots)
            return;
        foreach (var slot in slots.GetKeys())
            Game.Player.SetInt($"{Roster}.{heroId}.talent_refresh.{slot}", slots.GetInt(slot + ".refresh"), false);
    }

    static string StoneOf(string heroId) => ConfigManager.GetConfig("hero", heroId)?.GetString("soulstone") ?? "";

    /// <summary>Legends and champions have talents of their own; others have none.</summary>
    static string? LineOf(string heroId) => ConfigManager.GetConfig("hero", heroId)?.GetInt("grade") switch { 4 => "2", 3 => "1", _ => null };

    static JsonTree? Line(string heroId) => LineOf(heroId) is { } line ? ConfigManager.GetConfig("hero_gift_line", line) : null;

    static JsonTree Slot(string heroId, string slot) => Game.Player.GetSubJsonTree($"{Roster}.{heroId}.talent_data.{slot}") ?? JsonTree.Empty;

    static void Tell() => UIMgr.instance.eventService.FireEvent(CommonEventName.Update_Hero_Talent_UI);
}

public static partial class Game
{
    public static HeroTalentController Talents => GlobalManager.main_actor.GetComponent<HeroTalentController>()!;
}
