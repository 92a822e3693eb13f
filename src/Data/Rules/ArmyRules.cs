namespace Crownmere;

/// <summary>How many soldiers march together, and how many armies of a lord can be out at once.</summary>
public static class ArmyRules
{
    /// <param name="castle">The row of its level.</param>
    /// <param name="vip">The lord's VIP level.</param>
    /// <param name="more">The bonus that adds armies.</param>
    public static int Armies(ITables tables, JsonTree castle, int vip, float more) => castle.GetInt("effect.array_limit")
        + tables["payment_vip_effect"].GetInt($"{vip}.vip_effect.array_increase") + (int)more;

    /// <summary>Soldiers of an army before heroes lead more.</summary>
    /// <param name="larger">The bonus by which it grows.</param>
    /// <param name="more">The bonus that adds to what the castle gives.</param>
    public static int Soldiers(JsonTree castle, float larger, float more = 0) =>
        (int)MathF.Floor((1 + larger) * (castle.GetInt("effect.soldier_limit") + (int)more));

    /// <summary>Soldiers of a rally that a lord leads.</summary>
    /// <param name="hall">The row of his hall's level; nobody leads without one.</param>
    /// <param name="more">The bonus that adds to what the hall gives.</param>
    public static int Rally(JsonTree? hall, float more) => hall is null ? 0 : hall.GetInt("effect.concentrate_limit") + (int)more;

    /// <summary>Soldiers of allies who can stay in a city.</summary>
    /// <param name="embassy">The row of its level.</param>
    /// <param name="larger">The bonus by which they grow.</param>
    public static int Guests(JsonTree? embassy, float larger) =>
        (int)((embassy?.GetInt("effect.friendly_forces_limit") ?? 0) * (1 + larger));

    /// <summary>How many soldiers build at one place: of each lord's not all, and not more than there is room for.</summary>
    /// <param name="armies">How many each lord has there.</param>
    public static int Builders(ITables tables, IEnumerable<long> armies)
    {
        var (each, all) = (tables["tolvar_rule"].GetInt64("union_build_person"), tables["tolvar_rule"].GetInt64("union_build_all"));
        return (int)Math.Min(all, armies.Sum(army => Math.Min(each, army)));
    }

    /// <summary>How many soldiers a hero leads.</summary>
    /// <param name="grade">The grade in his row; his record has all else.</param>
    public static int LedBy(ITables tables, int grade, JsonTree hero) => ByQuality(tables, grade, hero.GetInt("quality"))
        + ByStar(tables, grade, hero.GetInt("quality"), hero.GetInt("star")) + ByLevel(tables, hero.GetInt("lv"))
        + ByRank(tables, hero.GetInt("military_lv"));

    /// <summary>Only heroes of the two highest grades gain from their quality.</summary>
    public static int ByQuality(ITables tables, int grade, int quality) =>
        grade is 3 or 4 ? tables["hero_advance"].GetInt($"{quality}_1.army_limit_{grade - 2}") : 0;

    public static int ByStar(ITables tables, int grade, int quality, int star) =>
        tables["hero_star"].GetInt($"{grade}.{quality}.{star}.army_limit");

    public static int ByLevel(ITables tables, int level) => tables["hero_exp"].GetInt($"herolv_{level}.army_limit");

    public static int ByRank(ITables tables, int rank) => tables["hero_military_quality"].GetInt($"{rank}.extra_soldier_num");
}
