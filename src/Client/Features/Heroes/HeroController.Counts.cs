namespace Crownmere;

/// <remarks>How many heroes have come how far. Tasks ask for that.</remarks>
public sealed partial class HeroController
{
    public int GetHeroCountByQuality(int quality) => this.Count(hero => hero.GetInt("quality") == quality);

    public int GetHeroNumByLv(int lv) => this.Count(hero => hero.GetInt("lv") >= lv);

    /// <summary>Heroes who have had so many stars.</summary>
    public int GetHeroNumByStar(int star) => this.Count(hero => HeroGrowth.MostStars(Tables, hero) >= star);

    public int GetHeroNumByMilitary(int military) => this.Count(hero => hero.GetInt("military_lv") >= military);

    /// <summary>Heroes with a skill that has reached a level.</summary>
    public int GetHeroNumBySkill(int lv) => this.Count(hero =>
        hero.GetSubJsonTree("skills") is { } skills && skills.GetKeysArray().Any(id => skills.GetInt(id) >= lv));
}
