using System.Globalization;

namespace Crownmere;

/// <remarks>The order of heroes in lists.</remarks>
public sealed partial class HeroController
{
    /// <summary>The records of all heroes in that order, each with his row behind it.</summary>
    public List<JsonTree> SortUnLockHero()
    {
        List<JsonTree> heroes = [.. this];
        foreach (var hero in heroes)
            hero.prototype = HeroRow(hero.GetString("id"));
        heroes.Sort(SortHeroNormal);
        return heroes;
    }

    /// <summary>The strongest come first; those whom the player has marked as his main heroes before all others.</summary>
    public int SortHeroNormal(JsonTree h1, JsonTree h2)
    {
        var mains = Player.GetSubJsonTree("hero_slot_view.hero_strong_list");
        return Key(h2).CompareTo(Key(h1));

        (int, int, int) Key(JsonTree hero)
        {
            var id = hero.GetString("id");
            return ((mains?.GetInt(id) ?? 0) * 1000000 + hero.GetInt("lv") * 100 + hero.GetInt("quality") * 10 + hero.GetInt("star"),
                hero.GetInt("sword"), -int.Parse(id.AsSpan(1), CultureInfo.InvariantCulture));
        }
    }
}
