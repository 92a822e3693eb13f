namespace Crownmere;

/// <summary>
/// Talents that lie in places. The places open one after the other; studies raise the value of the talent in one, and a book brings
/// another talent. The server keeps it all, and counts the day's tries.
/// </summary>
public abstract partial class TalentController : XActorBehaviour
{
    const int UsualSlots = 4;

    /// <summary>What starts the names of texts that are not the same for all.</summary>
    public abstract string Texts { get; }

    /// <summary>The feature that lets the player choose a talent.</summary>
    public abstract string ChoiceFeature { get; }

    /// <summary>The table of all talents that can be found.</summary>
    public string Odds => Table + "_odds";

    /// <summary>The items that find a talent, exchange talents, and stand in for what studies take.</summary>
    public abstract string Reel { get; }

    public abstract string Bond { get; }

    public abstract string Stone { get; }

    public abstract TalentScreens Screens { get; }

    public int MostChoices => Rules.GetInt(RulePrefix + "choose_time");

    public int ChoicePrice => Rules.GetInt(RulePrefix + "choose_consum"); // sic

    protected static JsonTree Rules => ConfigManager.rules;

    /// <summary>The table of the talents, which gives two others their names.</summary>
    protected abstract string Table { get; }

    /// <summary>Where those who have talents are kept, and the tries of all of them.</summary>
    protected abstract string Roster { get; }

    protected abstract string AllRefreshes { get; }

    /// <summary>What was found and waits for the player's word, by owners and places.</summary>
    string AllFound => Roster.Split('.')[0] + "_talent_found";

    protected virtual string RulePrefix => "";

    public override void OnStart()
    {
        // A new day brings new tries, also to a screen that is open.
        Player.SetPropertyChangeEventListenerNextFrameOnce(AllRefreshes, nameof(Tell), this, static _ => Tell());
    }

    /// <summary>What somebody's studies take.</summary>
    public abstract string StoneOf(string heroId);

    /// <summary>A talent as somebody has it.</summary>
    public JsonTree? GetTalentCfg(string talentId, string heroId)
    {
        if (ConfigManager.GetConfig(Table, talentId) is { } row)
            return RowFor(heroId, row);
        GlobalManager.LogException(new InvalidDataException("error null cfg " + talentId));
        return null;
    }

    public abstract string HeroTalentRule();

    public static int ResetTalentNeedItemsNum() => Rules.GetInt("reset_cost");

    public static int MaxAllHeroRefreshTimesDaily() => Rules.GetInt("day_limit");

    public int HeroSlotNums(string heroId) => Line(heroId)?.Count ?? UsualSlots;

    public int GetHeroStoneNums(string heroId) => Bag.GetItemCount(StoneOf(heroId));

    /// <summary>Shows what studies cost. Talent stones take the place of the hero's own.</summary>
    public void ShowPrice(PriceTag tag, string heroId, int stones) => tag.Show(ZemItemController.GetItemIcon(StoneOf(heroId)), stones,
        GetHeroStoneNums(heroId) + Bag.GetItemCount(Stone) >= stones);

    public int GetHeroTalentBookItemNums() => Bag.GetItemCount(Reel);

    public int GetAllHeroRefreshTimes() => Player.GetInt(AllRefreshes);

    public int MaxHeroSlotRefreshTimesDaily() => Rules.GetInt(RulePrefix + "reset_times");

    public int GetHeroTalentRefreshTime(string heroId, string slot) => Player.GetInt($"{Roster}.{heroId}.talent_refresh.{slot}");

    public int GetHeroChooseTimes(string heroId, string slot) => Slot(heroId, slot).GetInt("choose");

    /// <summary>What one study takes; more than anybody has for those without talents.</summary>
    public int ComprehendOneTimeNeedStoneNums(string heroId, string slot) =>
        Line(heroId)?.GetInt($"{(slot == "" ? "1" : slot)}.stone_cost") ?? int.MaxValue;

    /// <summary>What ten studies take, or as many as there are left.</summary>
    public int ComprehendTenTimesNeedStoneNums(string heroId, string slot) =>
        ComprehendOneTimeNeedStoneNums(heroId, slot) is < int.MaxValue and var one
            ? one * (MaxComprehendTimes(heroId, slot) - ComprehendTimes(heroId, slot) is > 0 and < HeroGrowth.Many and var left
                ? left : HeroGrowth.Many)
            : int.MaxValue;

    public int UnlockTalentSlotNeedDiamond(string heroId, string slot) => Line(heroId)?.GetInt(slot + ".line_cost") ?? int.MaxValue;

    public bool IsUnlockHeroTalentSlot(string heroId, string slot) => HeroTalentIdBySlot(heroId, slot) != "";

    public bool HaveTalent(string heroId) => SlotsOf(heroId).Any(slot => IsUnlockHeroTalentSlot(heroId, slot));

    public string HeroTalentIdBySlot(string heroId, string slot) => Slot(heroId, slot).GetString("id");

    public float HeroTalentBuffValueBySlot(string heroId, string slot) => Slot(heroId, slot).GetFloat("values");

    public int ComprehendTimes(string heroId, string slot) => Slot(heroId, slot).GetInt("times");

    public virtual int MaxComprehendTimes(string heroId, string slot) => Line(heroId)?.GetInt(slot + ".times") ?? 0;

    public float MaxHeroTalentBuffValue(string heroId, string slot) => Line(heroId)?.GetFloat(slot + ".top") ?? 0;

    public int HeroTalentMaxNeedTimes(string talentId, string heroId) => GetTalentCfg(talentId, heroId)?.GetInt("times") ?? int.MaxValue;

    /// <summary>Places open one after the other.</summary>
    public bool IsCanUnlockSlot(string heroId, string slot) =>
        int.TryParse(slot, out var number) && (number == 1 || IsUnlockHeroTalentSlot(heroId, $"{number - 1}"));

    public int GetHeroTalentExchangeNeedItemNums() => Rules.GetInt("exchange_cost." + Bond);

    public int LimitDaysUnlockTalentSlot(string slot) => Rules.GetInt($"{RulePrefix}line_limit.{slot}");

    /// <summary>Whether the kingdom is old enough for a place.</summary>
    public bool IsServerTimeEnough(string slot) => Servers.GetServerStartTime(Lord.k) is > 0 and var start
        && Now - start > (long)LimitDaysUnlockTalentSlot(slot) * Span.Day;

    /// <summary>Somebody's places, from "1".</summary>
    public IEnumerable<string> SlotsOf(string heroId) => Enumerable.Range(1, HeroSlotNums(heroId)).Select(static slot => $"{slot}");

    /// <summary>Takes over somebody's talents, and tells all screens.</summary>
    public virtual void SetHeroTalentData(string hero_id, JsonTree talent_data)
    {
        if (Player.GetSubJsonTree($"{Roster}.{hero_id}") is null)
            return;
        Player.SetSubJsonTree($"{Roster}.{hero_id}.talent_data", talent_data, true);
        Tell();
    }

    /// <summary>Counts the day's tries as the talents say, which may have come from somebody else.</summary>
    public void ResetTalentRefershTimes(string heroId) // sic
    {
        if (Player.GetSubJsonTree($"{Roster}.{heroId}.talent_data") is not { } slots)
            return;
        // Places that the other one hasn't opened have no tries either.
        var tries = new JsonTree();
        foreach (var slot in slots.GetKeys())
            tries[slot] = slots.GetInt(slot + ".refresh");
        Player.SetSubJsonTree($"{Roster}.{heroId}.talent_refresh", tries, false);
    }

    protected static void Tell() => UIMgr.instance.eventService.FireEvent(CommonEventName.Update_Hero_Talent_UI);

    /// <summary>What a talent's row says for somebody.</summary>
    protected virtual JsonTree? RowFor(string heroId, JsonTree row) => row;

    /// <summary>Somebody's places: what each costs, and how far it leads.</summary>
    protected abstract JsonTree? Line(string heroId);

    JsonTree Slot(string heroId, string slot) => Player.GetTree($"{Roster}.{heroId}.talent_data.{slot}");
}
