namespace Crownmere;

/// <remarks>Who can lead an army now, and what he does for it.</remarks>
public sealed partial class HeroController
{
    const int FirstLegionSkill = 6;

    /// <summary>Whether a hero is at home and may lead an army. The one whose face the lord wears is where the lord is.</summary>
    public bool IsFree(string id) => GetHeroServerDataByID(id) is { } hero && hero.GetInt("march") == 0 && !IsInjured(id)
        && (id != Lord.head || Lord.state is LordState.LORD_STATE_NULL or LordState.LORD_STATE_NORMAL);

    /// <summary>Whether a hero lies wounded in the mines and can't go anywhere there.</summary>
    public bool IsInjured(string id) => GlobalManager.is_mine_war_map && Player.GetInt("MineWarAction.hero_injury_cd." + id) > Now;

    /// <summary>The lord if he is at home, and the strongest heroes; as many as may march together.</summary>
    /// <param name="isKept">Who is at home, but shall not go.</param>
    public List<string> GetBestLeaders(Predicate<string>? isKept = null) =>
    [
        .. ownHero.GetKeys().Where(id => IsFree(id) && isKept?.Invoke(id) != true && Lord.CheckHeroCanUse(id, out _))
            .OrderByDescending(static id => id == Lord.head)
            .ThenByDescending(id => GetHeroArmyLimit(GetHeroByID(id)!)).Take(City.GetHeroMarchLimit()),
    ];

    /// <summary>What a hero does for an army, by a kind of soldiers and a value. The last five skills that he has reached count.</summary>
    public static Dictionary<string, float> GetLegionEffects(JsonTree hero)
    {
        var effects = new Dictionary<string, float>();
        var last = hero.GetInt("quality") * HeroGrowth.LegionSkills + hero.GetInt("star");
        for (var place = Math.Max(last - HeroGrowth.LegionSkills + 1, FirstLegionSkill); place <= last; place++)
            if (ConfigManager.GetConfig("skill_legion", hero.GetString($"sk{place}")) is { } skill)
                foreach (var effect in skill.GetSubJsonTree("effect")!.GetKeys())
                {
                    var key = $"{skill.GetString("target_f")}_{effect}";
                    effects[key] = effects.GetValueOrDefault(key) + skill.GetFloat("effect." + effect);
                }
        return effects;
    }
}
