/*
 * Adds a second set of effects to the skill's targets while the hp share is on the wanted side of
 * the mark, and withdraws them when it leaves. Start hooks the hp listener, and OnHpChange then
 * switches between AddStateEffects and RemoveStateEffect.
 */
namespace Crownmere;

/// <summary>A lasting skill with further effects while the unit's hp are beyond a mark.</summary>
public sealed class HpConditionStateSkillObject(CombatController ctrl, string skillID) : StateSkillObject(ctrl, skillID)
{
    /// <summary>
    /// Keeps the uid of each added effect with its target, as RemoveStateEffect needs both.
    /// </summary>
    readonly List<(GameObject Target, string Uid)> heroEffects = [];
    bool m_isEffectStart;

    public override bool Start(Vector3 refPos)
    {
        base.Start(refPos);
        m_propCtrl.SetPropertyChangeEventListener("hp", m_propCtrl, OnHpChange);
        return true;
    }

    public void AddStateEffects()
    {
        if (m_isEffectStart)
            return;
        // Set before effects are added, so that an hp change caused by one of them can't add the
        // set twice.
        m_isEffectStart = true;
        foreach (var target in FindTargets())
        {
            if (target.IsNullOrDead())
                continue;
            foreach (var entry in TargetEffects)
            {
                var record = EffectBuilder.FillEffectCreateContext(entry.GetString("id"), gameObject, target, skillProp);
                record["must_be_hit"] = true;
                heroEffects.Add((target, target.GetEffectController().AddEffect(EffectBuilder.CreateEffect(record))));
            }
        }
    }

    public void RemoveStateEffect()
    {
        if (!m_isEffectStart)
            return;
        m_isEffectStart = false;
        foreach (var (target, uid) in heroEffects)
            if (!target.IsNullOrDead())
                target.GetEffectController().RemoveEffect(uid);
        heroEffects.Clear();
    }

    void OnHpChange(XEvent e)
    {
        // With a mark of 0.3 and type -1, a share of 0.25 adds the effects, while exactly 0.3
        // compares as 0 and removes them.
        if (CompareHp() == skillProp.GetInt("hp_condition_type"))
            AddStateEffects();
        else
            RemoveStateEffect();
    }
}
