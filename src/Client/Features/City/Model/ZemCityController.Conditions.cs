namespace Crownmere;

/// <remarks>
/// Whether a building may be built or raised. What stands in the way is told in words; it is null when nothing does, and may be
/// empty when there is nothing to say.
/// </remarks>
public sealed partial class ZemCityController
{
    const string SomethingIsMissing = "msg_code_1412";

    delegate bool Condition(JsonTree row, out string? condition);

    public bool CanBuildBuilding(string build_id, int lv) => CanBuildBuilding(build_id, lv, out _);

    /// <summary>Whether a kind of building may reach a level; level 1 is a new building.</summary>
    public bool CanBuildBuilding(string build_id, int lv, out string? condition)
    {
        condition = null;
        if (GetBuildingCfg(build_id, lv == 1 ? CityPlots.FirstLevel(build_id) : lv) is not { } row)
            return false;
        if (lv == 1 && !CheckNumCondition(build_id, out condition))
            return false;
        foreach (var check in (Condition[])[CheckLordLvCondition, CheckBuildCondition, CheckResConditon, CheckItemConditon])
            if (!check(row, out condition))
                return false;
        return true;
    }

    /// <summary>Whether the castle allows one more building of a kind.</summary>
    public bool CheckNumCondition(string build_id, out string? condition)
    {
        var isFree = IsOneMoreAllowed(build_id, castleLevel);
        condition = isFree ? null : "";
        return isFree;
    }

    bool IsOneMoreAllowed(string kind, int castle) => GetBuildCount(kind) < CityPlots.Limit(Tables, kind, castle);

    public bool CheckLordLvCondition(JsonTree row, out string? condition) =>
        Check(Lord.lordLv >= row.GetInt("lord_lv"),
            () => $"{Localization.Get("word_LORD")} {BuildingStars.Level(row.GetInt("lord_lv"))}", out condition);

    public bool CheckBuildCondition(JsonTree row, out string? condition)
    {
        var needed = row.GetTree("need_build");
        var missing = needed.GetKeysArray()
            .FirstOrDefault(kind => needed.GetInt(kind) > 0 && !OfLevel(kind, needed.GetInt(kind)).Any()) ?? "";
        return Check(missing == "",
            () => BuildingStars.Goal(Localization.Get(BuildingIdFindBuildingName(missing)),
                CheckBuilding(missing) ? needed.GetInt(missing) : 1), out condition);
    }

    public bool CheckResConditon(JsonTree row, out string? condition) => // sic
        Check(Has(row.GetSubJsonTree("need_res"), static _ => true, Lord.GetRes), Missing, out condition);

    public bool CheckItemConditon(JsonTree row, out string? condition) => // sic
        Check(Has(row.GetSubJsonTree("need_item"), static _ => true, Bag.GetItemCount64), Missing, out condition);

    static bool Check(bool isMet, Func<string> words, out string? condition)
    {
        condition = isMet ? null : words();
        return isMet;
    }

    static bool Has(JsonTree? needed, Func<string, bool> counts, Func<string, long> owned) =>
        needed is null || needed.GetKeysArray().All(id => !counts(id) || owned(id) >= needed.GetInt64(id));

    static string Missing() => Localization.Get(SomethingIsMissing);
}
