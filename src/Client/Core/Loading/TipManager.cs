namespace Crownmere;

/// <summary>Picks a piece of advice by chance. Some kinds of advice come more often than others.</summary>
public sealed class TipManager : Manager<TipManager>
{
    /// <summary>Kinds whose advice is a thing of the game: soul equipment, and items that are worth a look.</summary>
    const string SoulEquip = "3", Items = "4";

    static readonly string[] s_fineQualities = ["4", "6", "8"];

    readonly Dictionary<string, List<JsonTree>> m_tipMap = [];
    int m_totalProb;

    static IEnumerable<JsonTree> Categories => Rows("tip_category");

    /// <summary>Reads the tables; call it once they are there.</summary>
    public void Init()
    {
        m_totalProb = Categories.Sum(static row => row.GetInt("prob"));
        m_tipMap.Clear();
        foreach (var kind in Rows("tip").GroupBy(static row => row.GetString("t_type")))
            m_tipMap[kind.Key] = [.. kind];
        m_tipMap[SoulEquip] = [.. Rows("soul_equip").Select(static row => About(row, SoulEquip))];
        m_tipMap[Items] = [.. Rows("item").Where(static row => s_fineQualities.Contains(row.GetString("quality")))
            .Select(static row => About(row, Items))];
    }

    public JsonTree? SelectOneTip()
    {
        var chance = GlobalManager.GetRandomRangeInt(0, m_totalProb - 1);
        var category = Categories.FirstOrDefault(row => (chance -= row.GetInt("prob")) < 0);
        return category is not null && m_tipMap.GetValueOrDefault(category.GetString("t_type")) is { Count: > 0 } tips
            ? tips[GlobalManager.GetRandomRangeInt(0, tips.Count - 1)] : null;
    }

    static IEnumerable<JsonTree> Rows(string table) => ConfigManager.GetTable(table).Values.OfType<JsonTree>();

    static JsonTree About(JsonTree row, string kind) => new() { ["t_type"] = kind, prototype = row };
}
