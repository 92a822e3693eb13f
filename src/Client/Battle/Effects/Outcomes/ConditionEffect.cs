/*
 * Decides once, on the first update that finds both units alive and the effect started, whether to
 * add effects. A row with "condition_hero_id" chooses by a hero's presence, others by skill and
 * luck; distance counts for both. Then the effect stops, unless "is_remove_flag" keeps it running
 * so that OnStop can take the added effects away.
 */
namespace Crownmere;

/// <summary>Puts effects on its unit if all that the row asks for holds: luck, skills, heroes and distance.</summary>
public sealed class ConditionEffect(JsonTree prop) : XObjectEffect(prop)
{
    bool m_hadAddEffect;

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (master.IsNullOrDead() || sender.IsNullOrDead())
        {
            Stop();
            return;
        }
        if (m_hadAddEffect || state != STATE.STARTED)
            return;
        m_hadAddEffect = true;
        // The draws are made in any case, so that the battle's chance takes the same course.
        var isMet = HasSkill(sender) & IsLucky(sender);
        // Here the results of skill and luck are not used. The list needs at least three entries:
        // the hero, then the effect for present and for absent.
        if (prop.GetStringList("condition_hero_id") is [var hero, var ifPresent, var ifAbsent, ..])
        {
            var isPresent = GlobalManager.GetCurrentFormationController(master)?.GetHero(hero) is not null;
            if (IsNear())
                AddObjectEffectTo(master, isPresent ? ifPresent : ifAbsent);
        }
        else if (isMet && IsNear())
        {
            AddEffects(master);
        }
        if (!IsTakenBack)
            Stop();
    }

    protected override void OnStop()
    {
        // Effects from the hero branch go only if "attach_effect_id" lists them too.
        if (IsTakenBack && master.IsAlive())
            foreach (var id in prop.GetStringList("attach_effect_id"))
                master.GetEffectController().RemoveEffects(id);
    }

    /// <summary>Whether the added effects end with this one.</summary>
    bool IsTakenBack => prop.GetBool("is_remove_flag");

    bool HasSkill(GameObject unit) => prop.GetString("condition_skill_id") is not { Length: > 0 } skillID
        || unit.GetCombatController().GetSkillObject(skillID) is not null;

    bool IsLucky(GameObject unit)
    {
        var isLucky = true;
        if (prop.GetString("condition_normal_check_skill_id") is { Length: > 0 } skillID)
        {
            // The chance is the skill's level over the unit's: 30 against 40 passes at 0.75 or
            // less. Without the skill it fails and draws nothing.
            isLucky = unit.GetCombatController().GetSkillObject(skillID) is { } skill
                && GlobalManager.combatRandom.value <= skill.skillProp.GetFloat("level") / master.GetPropController().GetInt("level");
        }
        var rate = prop.GetFloat("condition_rate");
        // A rate of 0 fails without a draw. The flag stands last so that a failed level check
        // doesn't skip this draw.
        return rate != 0 && GlobalManager.combatRandom.value <= rate && isLucky;
    }

    bool IsNear()
    {
        // Anything but exactly two numbers means no limit; both bounds are included.
        if (prop.GetIntList("condition_grid_distance") is not [var least, var most])
            return true;
        var center = prop.GetObject("area_center") as Vector3? ?? master.Position;
        var distance = GridManager.instance.GetGridDistance(master.Position, center);
        return least <= distance && distance <= most;
    }
}
