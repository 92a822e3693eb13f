namespace Crownmere;

/// <summary>A skill that is started once and works on others for the whole battle.</summary>
public class StateSkillObject(CombatController ctrl, string skillID) : SkillObject(ctrl, skillID)
{
    /// <summary>The effects of this skill on each unit, in the order in which the units were found.</summary>
    readonly List<(GameObject Target, List<XEffect> Effects)> addTargetEffects = [];

    public override bool Start(Vector3 refPos)
    {
        base.Start(refPos);
        AddInitEffects();
        AddTargetEffects(FindTargets());
        return true;
    }

    public override void UpdateSkillLv(int lv)
    {
        base.UpdateSkillLv(lv);
        RemoveInitEffects();
        AddInitEffects();
        RemoveTargetEffects();
        AddTargetEffects();
    }

    public void AddTargetEffects(List<GameObject> targets)
    {
        var delay = ConfigManager.misc?.GetFloat("flow_effect_delay") ?? 0;
        foreach (var target in targets)
        {
            var effects = new List<XEffect>();
            foreach (var entry in TargetEffects)
            {
                var record = EffectBuilder.FillEffectCreateContext(entry.GetString("id"), gameObject, target, skillProp);
                record["not_flow_tip"] = true;
                record["forever"] = true;
                record["prefix_text"] = $"({Localization.Get("s_skill_type_4_desc")})";
                record["flow_effect_delay"] = delay;
                if (EffectBuilder.CreateEffect(record) is not { } effect)
                    continue;
                target.GetEffectController().AddEffect(effect);
                effects.Add(effect);
            }
            addTargetEffects.Add((target, effects));
        }
    }

    /// <summary>Puts the effects anew on the units that had them and still fight for their side.</summary>
    public void AddTargetEffects()
    {
        List<GameObject> targets = [.. addTargetEffects.Select(static on => on.Target)];
        targets.RemoveAll(static target => target.IsNullOrDead() || target.IsCaptive());
        addTargetEffects.Clear();
        AddTargetEffects(targets);
    }

    public void RemoveTargetEffects()
    {
        foreach (var (target, effects) in addTargetEffects)
        {
            if (target.IsNullOrDead())
                continue;
            foreach (var effect in effects)
            {
                effect.prop["forever"] = false;
                effect.Withdraw();
            }
            effects.Clear();
        }
    }

    /// <summary>Units whom the skill reaches from anywhere.</summary>
    protected List<GameObject> FindTargets()
    {
        XSkillExecuteState.FindTarget(gameObject, Vector3.Zero, skillProp, out var targets, out _);
        return targets;
    }
}
