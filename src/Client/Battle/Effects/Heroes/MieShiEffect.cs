/*
 * Does all its work in OnStart: the use count of the skill picks a share, each enemy found loses
 * that share of its own maximum hp, and the effect stops itself.
 */
namespace Crownmere;

/// <summary>Takes a share of their full hp from all enemies at once; more with each use of the skill.</summary>
public sealed class MieShiEffect(JsonTree prop) : XObjectEffect(prop)
{
    protected override void OnStart()
    {
        var useCount = master.GetCombatController().GetSkillObject(skillProp.GetString("id"))?.useCount ?? 0;
        Tell(master, "flow_mieshi_atk", $"{useCount}");
        var share = GetDirectDmgPercent(useCount);
        foreach (var enemy in FindEnemies())
        {
            DoDirectDamage(enemy, (int)(share * enemy.GetCombatController().GetMaxHP()), GetDamageType());
            Tell(enemy, "flow_mieshi_dmg");
        }
        Stop();
    }

    float GetDirectDmgPercent(int useCount)
    {
        var shares = prop.GetFloatList("percent");
        // Uses beyond the list keep its last share: with 0.1, 0.2, 0.3 and five uses, the index is
        // min(5, 2) = 2, so 0.3. An empty list gives 0.
        return shares.Count == 0 ? 0 : shares[Math.Min(useCount, shares.Count - 1)];
    }

    List<GameObject> FindEnemies()
    {
        var search = FindParam.Allocate();
        search.attackerPos = search.refPos = master.Position;
        (search.self, search.attackerCamp, search.targetCamp, search.far) = (master, camp, TARGET_CAMP.ENEMY, -1);
        var enemies = ObjectSearcher.FindXObjects(search);
        FindParam.Free(search);
        return enemies;
    }
}
