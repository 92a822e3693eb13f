namespace Crownmere;

/// <remarks>The order of heroes in lists.</remarks>
public sealed partial class HeroController
{
    /// <summary>The records of all heroes in the usual order, each with his row behind it.</summary>
    public List<JsonTree> SortUnLockHero() => Sorted(SortHeroNormal);

    /// <summary>The strongest come first; those whom the magic door has made stronger before all others.</summary>
    public int SortHeroNormal(JsonTree h1, JsonTree h2)
    {
        var mains = Player.GetSubJsonTree("hero_slot_view.hero_strong_list");
        return Key(h2).CompareTo(Key(h1));

        (int, int, int) Key(JsonTree hero) =>
            ((mains?.GetInt(hero.GetString("id")) ?? 0) * 1000000 + hero.GetInt("lv") * 100 + hero.GetInt("quality") * 10
                + hero.GetInt("star"),
            hero.GetInt("sword"), -NumberOf(hero));
    }

    /// <summary>By level; of two equal ones the newer comes first.</summary>
    public List<JsonTree> SortUnLockHeroByLv() =>
        Sorted(static (h1, h2) => (h2.GetInt("lv"), NumberOf(h2)).CompareTo((h1.GetInt("lv"), NumberOf(h1))));

    /// <summary>Those whose ids are keys of a tree, by level, quality, stars and power.</summary>
    public List<JsonTree> SortUnLockHeroIDByLv(JsonTree jt)
    {
        var heroes = Sorted(static (h1, h2) => Key(h2).CompareTo(Key(h1)));
        heroes.RemoveAll(hero => !jt.ContainsKey(hero.GetString("id")));
        return heroes;

        static (int, int, int, int, int) Key(JsonTree hero) =>
            (hero.GetInt("lv"), hero.GetInt("quality"), hero.GetInt("star"), hero.GetInt("sword"), -NumberOf(hero));
    }

    /// <summary>The heroes of another lord, the best first.</summary>
    public static List<JsonTree> SortUnLockHeroByData(JsonTree? herodata) =>
        [.. WithRows((herodata ?? JsonTree.Empty).Values.OfType<JsonTree>()).OrderByDescending(GetHeroSortValue)];

    /// <summary>How far a hero has come, as one number.</summary>
    public static int GetHeroSortValue(JsonTree? hero) => hero is null ? 0
        : hero.GetInt("quality") * 10000 + hero.GetInt("star") * 1000 + hero.GetInt("military_lv") * 100 + hero.GetInt("lv");

    List<JsonTree> Sorted(Comparison<JsonTree> order)
    {
        var heroes = WithRows(this).ToList();
        heroes.Sort(order);
        return heroes;
    }

    static IEnumerable<JsonTree> WithRows(IEnumerable<JsonTree> heroes) => heroes.Select(static hero =>
    {
        hero.prototype = HeroRow(hero.GetString("id"));
        return hero;
    });

    /// <summary>The number in an id such as "H21".</summary>
    static int NumberOf(JsonTree hero) => hero.GetString("id").AsSpan().TrimStart('H').ToInt() ?? 0;
}
