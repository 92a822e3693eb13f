namespace Crownmere;

/// <remarks>Which skill the unit uses next.</remarks>
public sealed partial class CombatController
{
    readonly List<string> m_usableSkillIDList = [];
    readonly List<string> m_bvrSkillIDList = [];

    /// <summary>Where the next choice among the usable skills begins, so that each has its turn.</summary>
    int m_skillIDListIndex;

    public bool IsCanUseSkill(string skillID)
    {
        if (GetSkillObject(skillID) is { } skill)
            return skill.IsCanUse();
        GlobalManager.LogException(new InvalidOperationException("skill not active, but try to use it.skill id:" + skillID));
        return false;
    }

    /// <summary>The next usable skill in turn, or null. <paramref name="skillProp"/> is the record looked at last.</summary>
    public string? SelectSkill(GameObject? target, out JsonTree? skillProp)
    {
        skillProp = null;
        if (!m_behaviorCtrl.isAutoUseSkill)
            return null;
        for (var i = 0; i < m_usableSkillIDList.Count; i++)
        {
            if (m_skillIDListIndex >= m_usableSkillIDList.Count)
                m_skillIDListIndex = 0;
            var id = m_usableSkillIDList[m_skillIDListIndex++];
            skillProp = GetSkillProp(id);
            if (skillProp is null)
                return null;
            if (HasItsTurn(skillProp, id) && IsCanUseSkill(id))
                return id;
        }
        return null;
    }

    /// <summary>The first long-range skill that fits a distance in grid rows, or null.</summary>
    public string? SelectBvrSkill(int distance, out JsonTree? skillProp)
    {
        skillProp = null;
        if (!m_behaviorCtrl.isAutoUseSkill)
            return null;
        foreach (var id in m_bvrSkillIDList)
        {
            skillProp = GetSkillProp(id)!;
            if (!IsBvrSkill(skillProp) || !IsCanUseSkill(id) || IsAutoSkill(skillProp) && !m_behaviorCtrl.isAutoUseAutoSkill)
                continue;
            var range = skillProp.GetIntList("bvr_skill_distance");
            if (range.Count > 0 && distance >= range[0] && (range.Count != 2 || distance <= range[1]))
                return id;
        }
        return null;
    }

    public string? SelectBvrSkill(int distance) => SelectBvrSkill(distance, out _);

    /// <summary>Starts a skill without asking whether it is ready; null when it doesn't start.</summary>
    public SkillObject? UseSkill(GameObject? refTarget, string skillID)
    {
        if (refTarget.IsNullOrDead())
            return null;
        var skill = GetSkillObject(skillID) ?? AddSkillObject(skillID);
        if (skill is null || !skill.Start(refTarget.GetPosition()))
            return null;
        CombatStatMgr.instance.PushUseSkillNum(m_propCtrl.GetString("uid"), skillID);
        return skill;
    }

    /// <summary>Looks for the best target first.</summary>
    public SkillObject? UseSkill(string skillID)
    {
        m_behaviorCtrl.RefreshEnemy(true);
        return UseSkill(m_behaviorCtrl.refTarget, skillID);
    }

    /// <summary>Uses a skill whatever the rage.</summary>
    public SkillObject? ForceUseSkill(string skillID)
    {
        if (GetSkillType(skillID) == SKILL_TYPE.ACTIVE_SKILL)
            FillRage(true);
        return UseSkill(skillID);
    }

    /// <summary>Uses a skill for those who watch; any kind finds a full bar of rage.</summary>
    public SkillObject? SkillShowForceUseSkill(string skillID)
    {
        FillRage(true);
        return UseSkill(skillID);
    }

    /// <summary>Whether the unit uses a skill by itself when its target is in reach.</summary>
    bool HasItsTurn(JsonTree skill, string id)
    {
        if (IsBvrSkill(skill))
            return false;
        switch (skill.GetEnum<SKILL_TYPE>("skill_type"))
        {
            case SKILL_TYPE.GENERAL_SKILL:
                return true;
            case SKILL_TYPE.AUTO_SKILL:
                return m_behaviorCtrl.isAutoUseAutoSkill;
            case SKILL_TYPE.ACTIVE_SKILL or SKILL_TYPE.STATE_SKILL:
                return false;
            default:
                GlobalManager.LogException(new InvalidOperationException("skill not config the skill attr. skillID:" + id));
                return false;
        }
    }

    static bool IsAutoSkill(JsonTree skill) => skill.GetEnum<SKILL_TYPE>("skill_type") == SKILL_TYPE.AUTO_SKILL;
}
