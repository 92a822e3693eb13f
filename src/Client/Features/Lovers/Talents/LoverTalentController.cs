namespace Crownmere;

/// <summary>
/// What lovers are gifted in. Studies change the values of their talents, for better or worse: a single one waits for the player's word,
/// many at once keep only what is better. The server has it all, in each lover's record.
/// </summary>
public sealed partial class LoverTalentController : TalentController
{
    const string NotAllowed = "msg_code_109", TooFew = "msg_code_723";

    /// <summary>What a study may be paid with, as columns of "girls".</summary>
    static readonly string[] s_purses = ["girl_debris", "girl_use"];

    /// <summary>A lover's talents with their values; null until they are unlocked.</summary>
    public static JsonTree? GetHeroTalentData(string girl_id) => Lovers.GetGirlInfo(girl_id)?.GetSubJsonTree("talent_data");

    /// <summary>What the last study would change; null when there is nothing to decide.</summary>
    public static JsonTree? GetHeroTalentAddData(string girl_id) => Lovers.GetGirlInfo(girl_id)?.GetSubJsonTree("add_values");

    public static void SetHeroTalentAddData(string girl_id, JsonTree? add_value)
    {
        if (Lovers.GetGirlInfo(girl_id) is not { } lover)
            return;
        lover.Remove("last_add_values");
        if (add_value is null)
            lover.Remove("add_values");
        else
            lover["add_values"] = add_value;
    }

    /// <summary>True as long as she may study.</summary>
    public static bool GetLoverTalentForbidState(string girl_id) => Lovers.GetGirlInfo(girl_id)?.GetBool("forbid") ?? false; // sic

    public static void SetLoverTalentForbidState(string girl_id, bool v)
    {
        if (Lovers.GetGirlInfo(girl_id) is { } lover)
            lover["forbid"] = v;
    }

    /// <summary>Her talents from the first to the fifth, each with the most that it can reach.</summary>
    public static IEnumerable<(string Id, float Most)> TalentsOf(string girl_id) => Enumerable.Range(1, 5)
        .Select(number => LoverController.GetRow(girl_id).GetSubJsonTree($"gift_skill_{number}")).Where(static talent =>
            talent is { Count: > 0 })
        .Select(static talent => (talent!.GetKeys()[0], talent.GetFloat(talent.GetKeys()[0])));

    /// <summary>The items that pay for one study, and how many of each it takes.</summary>
    public static IEnumerable<(string Column, string Item, int Count)> StudyItems(string girl_id) => s_purses.SelectMany(column =>
        LoverController.GetRow(girl_id).GetTree(column).Keys
            .Select(item => (column, item, LoverController.GetRow(girl_id).GetInt($"{column}.{item}"))));

    /// <summary>There is enough of something for one study.</summary>
    public static bool CheckItemEnough(string m_lover_id) =>
        StudyItems(m_lover_id).Any(static cost => Bag.GetItemCount(cost.Item) >= cost.Count);

    /// <summary>Each of her talents has reached its end.</summary>
    public static bool HasLearnedAll(string girl_id) => GetHeroTalentData(girl_id) is { } values
        && TalentsOf(girl_id).All(talent => LoverStudies.IsAtEnd(values.GetFloat(talent.Id), talent.Most));

    public static bool RedTalent(string id) => IsRedOn(id) && !HasLearnedAll(id)
        && LoverController.GetRow(id).GetInt("intimacy_lock") is < LoverStudies.Closed and var needed
        && Lovers.GetGirlInfo(id)?.GetInt("D2") >= needed && CheckItemEnough(id);

    /// <summary>The player may silence the dot of her talents.</summary>
    public static void NeedTalentRed(string loverId, bool bol) => PlayerPrefs.SetInt(Switch(loverId), bol ? 1 : 0);

    public static bool IsRedOn(string loverId) => PlayerPrefs.GetInt(Switch(loverId), 1) != 0;

    static string Switch(string loverId) => $"{Player.GetString("lord.uid")}_LoverTalent_{loverId}";
}

public static partial class Game
{
    public static LoverTalentController LoverTalents => GlobalManager.main_actor.GetComponent<LoverTalentController>()!;
}
