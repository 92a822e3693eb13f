/*
 * Lowers a hit's value in place as the base class hands it over, then tells how much was kept off.
 * DunJiEffect inherits that part unchanged and adds a strike around its unit from OnStop.
 */
namespace Crownmere;

/// <summary>Keeps a share of all damage off its unit.</summary>
public class DamagePercentDecreaseEffect(JsonTree prop) : HitEffect(prop)
{
    protected override void OnHit(DamageCalContext hit, GameObject? attacker)
    {
        if (!Concerns(hit, "decrease_damage", "decrease_damage", "all_decrease_damage"))
            return;
        // The smaller of the two keeps the value from falling below zero when LevelValue is above
        // 1. At 0.3 a hit of 99 loses 29.7 and is cut to 69.
        var kept = Math.Min(hit.value, LevelValue * hit.value);
        hit.value = (int)(hit.value - kept);
        TellAbsorbed(kept);
    }
}

/// <summary>Keeps a share of all damage off its unit, which at the end strikes the enemies before it.</summary>
public sealed class DunJiEffect(JsonTree prop) : DamagePercentDecreaseEffect(prop)
{
    protected override void OnStop()
    {
        if (!master.IsNullOrDead() && !master.GetBehaviorController().refTarget.IsNullOrDead())
            Strike();
    }

    void Strike()
    {
        if (prop.GetStringList("fx_id_2") is [var fx, ..])
            ObjectBuilder.CreateFxEffect(new() { ["fx_id"] = fx, ["src_pos"] = master.Position, ["sender"] = master });
        Tell(master, "flow_dunji");
        // The row must give two numbers, near and far, or the indexing below throws.
        var radius = prop.GetIntList("radius");
        var search = FindParam.Allocate();
        search.attackerPos = search.refPos = master.Position;
        search.num = prop.GetInt("num");
        // The search starts at the unit's place, but counts as the sender's.
        search.self = sender;
        search.attackerCamp = camp;
        search.targetCamp = TARGET_CAMP.ENEMY;
        (search.near, search.far) = (radius[0], radius[1]);
        search.filter = TARGET_FILTER_TYPE.CLOSET;
        search.distanceType = FindParam.DISTANCES_TYPE.DIRECTION;
        var enemies = ObjectSearcher.FindXObjects(search);
        FindParam.Free(search);
        foreach (var enemy in enemies)
        {
            DoEffectDamage(enemy, prop.GetFloat("depth"), GetDamageType());
            AddEffects(enemy);
        }
    }
}
