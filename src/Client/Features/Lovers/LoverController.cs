namespace Crownmere;

/// <summary>
/// The lord's lovers: who they are, how they stand to him, and which of them are still to be won. The server keeps all of it in
/// "ladyInfo", and nothing is remembered here.
/// </summary>
public sealed partial class LoverController : XActorBehaviour
{
    public const string FIND_NUM_ITEM = "SEARCH_DAN", LUCK_NUM_ITEM = "LUCK_DAN", TRAIN_ITEM = ItemIds.TrainingTonic,
        LOVE_DAN = nameof(LOVE_DAN);
    public const string GAME_ITEM = ItemIds.WildRose, SEAL_ITEM = ItemIds.KnightsSeal, TALENT = nameof(TALENT), HEART = nameof(HEART);

    /// <summary>The first lover. The lord himself guards her.</summary>
    public const string FirstLover = "MM1";

    /// <summary>The value of a dress that shows only when the server has given it.</summary>
    const int Hidden = 999999999;

    const int NotWon = 1000000, TooShy = 10000, Unknown = 10000000;
    const int Lover = 1;

    static JsonTree Rows => ConfigManager.GetTable("girls");

    public JsonTree ladyInfo => Player.GetTree("ladyInfo");

    public static JsonTree GetRow(string id) => Rows.GetTree(id);

    /// <summary>A lover's record; null for somebody whom the lord hasn't met.</summary>
    public JsonTree? GetGirlInfo(string id) => id == "" ? null : ladyInfo.GetSubJsonTree("PYList." + id);

    public bool IsMarried(string id) => GetGirlInfo(id)?.GetInt("Love") == 1;

    public int girl_sword(string lover_id) => GetGirlInfo(lover_id)?.GetInt("girl_sword") ?? 0;

    public int talent_sword(string lover_id) => GetGirlInfo(lover_id)?.GetInt("talent_sword") ?? 0;

    public int skill_sword(string lover_id) => GetGirlInfo(lover_id)?.GetInt("skill_sword") ?? 0;

    /// <summary>Those whom the list shows: the won ones, and others as soon as something of theirs is known.</summary>
    public List<string> GetAllGirlsId() => [.. GetAllGirls()
        .Where(girl => Player.GetInt("svip_lv") >= girl.Row.GetInt("svip_unlock") || GetGirlInfo(girl.Id) is not null
            || girl.Row.GetSubJsonTree("favorability") is { Count: > 0 } tokens && Bag.GetItemCount(tokens.GetKeys()[0]) > 0)
        .Select(static girl => girl.Id).OrderBy(id => IsMarried(id) ? 0 : 1)];

    /// <param name="showType">1 for the won ones, 2 for the others, else all.</param>
    public List<string> GetAllGirlsIdSort(int showType) => [.. GetAllGirlsId().OrderBy(GetGirlSortValue)
        .Where(id => showType switch { 1 => IsMarried(id), 2 => !IsMarried(id), _ => true })];

    /// <summary>The won ones come first, and of these the ones who are close to him.</summary>
    public int GetGirlSortValue(string id) => GetRow(id) is { Count: > 0 } row
        ? (IsMarried(id) ? 0 : NotWon) + ((GetGirlInfo(id)?.GetInt("D2") ?? 0) < row.GetInt("intimacy_lock") ? TooShy : 0)
        : Unknown;

    /// <summary>All lovers there are.</summary>
    public static List<(string Id, JsonTree Row)> GetAllGirls() =>
        [.. Rows.Rows.Where(static girl => girl.Row.GetInt("type") == Lover).OrderBy(static girl => girl.Row.GetInt("sort"))];

    public int MarriedGirlsNum() => GetAllGirlsId().Count(IsMarried);

    /// <summary>Her dresses, each with the intimacy that opens it.</summary>
    public List<JsonTree> GetDressList(string id) => [.. GetRow(id).GetSubJsonTreeList("suit").Where(static suit => suit.Count > 0)
        .Select(static suit => (Id: suit.GetKeys()[0], Value: suit.GetInt(suit.GetKeys()[0])))
        .Where(dress => dress.Value != Hidden || GetGirlInfo(id)?.GetInt(dress.Id) is not (0 or null))
        .Select(static dress => JsonTree.Create(dress.Id, dress.Value))];

    /// <summary>The choices of an event in the street.</summary>
    public static List<JsonTree> GetEvent(string id, int limit) =>
        [.. ConfigManager.GetTable("event_task").Values.OfType<JsonTree>()
        .Select(static row => row.Values.FirstOrDefault() as JsonTree).OfType<JsonTree>()
        .Where(task => task.GetString("task") == id && task.GetInt("task_limit") == limit)];

    /// <summary>The key of a text, or of the one for a gentleman where there is one.</summary>
    public string KeyFor(string id, string key) =>
        GetGirlInfo(id)?.GetInt("sex") == 1 && LocalizationMgr.Exists(key + "_m") ? key + "_m" : key;

    public string NameOf(string id) => Localization.Get(KeyFor(id, GetRow(id).GetString("name")));

    /// <summary>The figure in the dress that is worn now, or in a certain one.</summary>
    public string FigureOf(string id, string? dress = null)
    {
        var record = GetGirlInfo(id);
        dress ??= record?.GetString("SuitOn") is { Length: > 0 } worn ? worn : "model_" + id;
        return record?.GetInt("sex") == 1 ? dress + "_m" : dress;
    }
}

public static partial class Game
{
    public static LoverController Lovers => GlobalManager.main_actor.GetComponent<LoverController>()!;
}
