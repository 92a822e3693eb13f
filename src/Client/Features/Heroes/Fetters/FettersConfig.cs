/*
 * Wraps the config row of one level of a bond and answers for its heroes, needs, pictures, texts
 * and effects. One constructor finds the row by id and level and passes it to the other, which
 * reads the effects. If the row is missing, that is logged and the object still stands, with no
 * heroes and a needed quality and star of 0.
 */
namespace Crownmere;

/// <summary>A level of a bond between heroes: who belongs to it, what they must have reached, and what it does.</summary>
public sealed class FettersConfig : IEquatable<FettersConfig>
{
    const string Pictures = "texture/hero_fetter/";

    public FettersConfig(string id, int lv, JsonTree? all_fetter_condition_config = null, JsonTree? all_fetter_config = null)
        : this((all_fetter_condition_config ?? Conditions).GetSubJsonTree($"{id}.{lv}"), id, lv, all_fetter_config) { }

    public FettersConfig(JsonTree? lv_config, string id, int lv, JsonTree? all_fetter_config = null)
    {
        (m_id, m_lv, m_confitionCfg) = (id, lv, lv_config);
        // Never null, so that callers can loop over it without a check.
        m_buffList = GetBuffList((all_fetter_config ?? ConfigManager.GetTable("fetters")).GetSubJsonTreeList($"{id}.{lv}")) ?? [];
        if (lv_config is null)
            GlobalManager.LogException(new InvalidDataException("fetters confition config not found"), JsonTree.Create("id", id, "lv", lv));
    }

    public string m_id { get; }

    public int m_lv { get; }

    public JsonTree? m_confitionCfg { get; } // sic

    public List<ZemBuffData> m_buffList { get; }

    public List<string> HeroIds => GetHeroIds(m_confitionCfg);

    public int HeroQuality => m_confitionCfg?.GetInt("hero_quality") ?? 0;

    public int HeroStar => m_confitionCfg?.GetInt("hero_star") ?? 0;

    /// <summary>
    /// A "bg" of "gate" gives texture/hero_fetter/bj_gate.
    /// </summary>
    public string BigBg => $"{Pictures}bj_{Text("bg")}";

    public string SmallBg => $"{Pictures}image_{Text("bg")}";

    public string LocalizationName => Localization.Get(Text("key"));

    public string LocalizationDesc => Localization.Get(Text("desc"));

    internal static JsonTree Conditions => ConfigManager.GetTable("fetters_condition");

    /// <summary>
    /// Values that aren't strings are dropped, and a missing tree gives an empty list.
    /// </summary>
    public static List<string> GetHeroIds(JsonTree? jsontree) =>
        [.. (jsontree?.GetSubJsonTree("hero") ?? JsonTree.Empty).Values.OfType<string>()];

    public static List<ZemBuffData>? GetBuffList(List<JsonTree>? list) => list?.ConvertAll(static row => new ZemBuffData(row));

    /// <summary>
    /// Only id and level count, not the row or the effects. GetHashCode must stay on the same two.
    /// </summary>
    public bool Equals(FettersConfig? other) => other is not null && (m_id, m_lv) == (other.m_id, other.m_lv);

    public override bool Equals(object? obj) => Equals(obj as FettersConfig);

    public override int GetHashCode() => HashCode.Combine(m_id, m_lv);

    string Text(string column) => m_confitionCfg?.GetString(column) ?? "";
}
