namespace Crownmere;

/// <remarks>The unit's skills.</remarks>
public sealed partial class CombatController
{
    /// <summary>The kinds of skills that the table names.</summary>
    static readonly Dictionary<string, Func<CombatController, string, SkillObject>> s_createFuncs = new()
    {
        ["action"] = static (unit, id) => new ActionSkillObject(unit, id),
        ["hp_condition_action"] = static (unit, id) => new HpConditionActionSkillObject(unit, id),
        ["take_soul_condition_action"] = static (unit, id) => new TakeSoulSkillObject(unit, id),
        ["state"] = static (unit, id) => new StateSkillObject(unit, id),
        ["hp_condition_state"] = static (unit, id) => new HpConditionStateSkillObject(unit, id),
    };

    // The order of ids is part of a battle's course, so it must not depend on the language.
    readonly SortedList<string, SkillObject> m_skillObjects = new(StringComparer.Ordinal);
    readonly HashSet<SKILL_ATTRIBUTE> m_forbidSkillAttr = [];
    readonly HashSet<SKILL_TYPE> m_forbidSkillType = [];

    /// <summary>The skill records by id. Each falls back on the row of its skill.</summary>
    public JsonTree m_skills { get; private set; } = new();

    public JsonTree? GetSkillProp(string skillID)
    {
        if (m_skills[skillID] is JsonTree skill)
        {
            skill.prototype ??= ConfigManager.GetConfig("skill", skillID);
            return skill;
        }
        GlobalManager.LogError("fail to find skill, skillID:" + skillID);
        return null;
    }

    public SkillObject? GetSkillObject(string skillID) => m_skillObjects.GetValueOrDefault(skillID);

    public SKILL_TYPE GetSkillType(string skillID) => GetSkillProp(skillID)?.GetEnum<SKILL_TYPE>("skill_type") ?? default;

    public SKILL_ATTRIBUTE GetSkillAttributeType(string skillID) =>
        GetSkillProp(skillID)?.GetEnum<SKILL_ATTRIBUTE>("skill_attr") ?? default;

    /// <summary>How many skills the unit has, with or without those that it can't use yet.</summary>
    public int GetSkillCount(bool includingNotActivated) =>
        m_skills.GetKeys().Count(id => includingNotActivated || GetSkillProp(id)?.GetBool("usable", true) == true);

    /// <summary>The place of a skill among those that the unit can use; -1 for any other.</summary>
    public int GetSkillIndex(string skillID) => m_usableSkillIDList.IndexOf(skillID);

    public JsonTree? GetSkillPropByIndex(int index) => m_skills.GetKeys().ElementAtOrDefault(index) is { } id ? GetSkillProp(id) : null;

    public SkillObject? GetSkillObjectByIndex(int index) =>
        GetSkillPropByIndex(index) is { } skill ? GetSkillObject(skill.GetString("id")) : null;

    /// <summary>Whether a skill reaches beyond what stands before the unit.</summary>
    public static bool IsBvrSkill(JsonTree skillProp) => skillProp.GetBool("is_bvr_skill");

    /// <summary>Gives the unit one more skill during the battle, or answers the one that it has.</summary>
    public SkillObject? CheckAddSkill(string skillID, int level)
    {
        if (GetSkillObject(skillID) is { } known)
            return known;
        m_skills[skillID] = JsonTree.Create("id", skillID, "skill_id", skillID, "usable", true, "level", level);
        if (AddSkillObject(skillID) is not { } skill)
            return null;
        m_usableSkillIDList.Add(skillID);
        if (IsBvrSkill(skill.skillProp))
            m_bvrSkillIDList.Add(skillID);
        if (skill is StateSkillObject)
            skill.Start(Vector3.Zero);
        return skill;
    }

    /// <summary>Starts the skills that work all the time.</summary>
    public void StartStateSkill()
    {
        for (var i = 0; i < m_skillObjects.Count; i++)
            if (m_skillObjects.GetValueAtIndex(i) is StateSkillObject skill)
                skill.Start(Vector3.Zero);
    }

    public void ResetAllActiveSkillCD()
    {
        foreach (var skill in m_skillObjects.Values)
            (skill as ActionSkillObject)?.ResetCD();
    }

    public void ForbidSkill(SKILL_ATTRIBUTE skillAttr) => m_forbidSkillAttr.Add(skillAttr);

    /// <summary>Allows it again, however often it was forbidden.</summary>
    public void UnForbidSkill(SKILL_ATTRIBUTE skillAttr) => m_forbidSkillAttr.Remove(skillAttr);

    public bool IsForbidSkill(SKILL_ATTRIBUTE skillAttr) => m_forbidSkillAttr.Contains(skillAttr);

    public void ForbidSkillByType(SKILL_TYPE skillType) => m_forbidSkillType.Add(skillType);

    public void UnForbidSkillByType(SKILL_TYPE skillType) => m_forbidSkillType.Remove(skillType);

    public bool IsForbidSkillType(SKILL_TYPE skillType) => m_forbidSkillType.Contains(skillType);

    /// <summary>Takes up the unit's skills anew after its data have changed.</summary>
    public void ReInitSkillObjects() => InitSkillObjects();

    void InitSkillObjects()
    {
        m_skillObjects.Clear();
        m_usableSkillIDList.Clear();
        m_bvrSkillIDList.Clear();
        m_skillIDListIndex = 0;
        m_skills = CollectSkills();
        foreach (var id in m_skills.GetKeys())
        {
            if (GetSkillProp(id) is not { } skill || !skill.GetBool("usable", true))
                continue;
            m_usableSkillIDList.Add(id);
            if (IsBvrSkill(skill))
                m_bvrSkillIDList.Add(id);
        }
        m_usableSkillIDList.Sort(StringComparer.Ordinal);
        m_bvrSkillIDList.Sort(StringComparer.Ordinal);
        foreach (var id in m_usableSkillIDList)
            AddSkillObject(id);
    }

    /// <summary>The skills that the unit's data name, with those of its mount.</summary>
    JsonTree CollectSkills()
    {
        var skills = new JsonTree();
        if (m_propCtrl.GetSubJsonTree("ride_skill") is { } ride)
        {
            AddCopies(skills, m_propCtrl.GetSubJsonTree("skill"));
            AddCopies(skills, ride);
            return skills;
        }
        if (m_propCtrl.GetSubJsonTree("skill") is { } own)
            AddCopies(skills, own);
        else
            foreach (var (id, _) in m_propCtrl.GetTree("skills"))
                if (SkillController.GetSkillProp(m_propCtrl.__GetJsonTree(), id) is { prototype: not null } skill)
                    skills[id] = skill;
        m_propCtrl.SetSubJsonTree("skill", skills, false);
        return skills;
    }

    /// <summary>Units of one kind may share these records, and effects change a unit's own during the battle.</summary>
    static void AddCopies(JsonTree skills, JsonTree? records)
    {
        foreach (var (id, value) in records ?? JsonTree.Empty)
        {
            if (value is not JsonTree record)
                continue;
            var copy = new JsonTree { prototype = record.prototype };
            foreach (var key in record.GetKeysArray())
                copy[key] = record[key];
            skills[id] = copy;
        }
    }

    SkillObject? AddSkillObject(string skillID)
    {
        if (GetSkillProp(skillID) is not { } skill)
            return null;
        if (s_createFuncs.TryGetValue(skill.GetString("skill_condition_type", "action")!, out var create))
            return m_skillObjects[skillID] = create(this, skillID);
        GlobalManager.LogError("unknown condition type, skill id :" + skillID);
        return null;
    }

    /// <summary>Raises the hero's skills to what his level gives, and adds those that he has just learned.</summary>
    void RefreshSkills(string heroID, int heroLevel)
    {
        for (var place = 1; place <= 5; place++)
        {
            var skillID = ConfigManager.GetRow("hero", heroID).GetString($"sk{place}");
            var level = SkillController.getSkillUnlockLvById(heroID, heroLevel, skillID);
            if (level < 1)
                continue;
            if (GetSkillObject(skillID) is not { } skill)
                CheckAddSkill(skillID, level);
            // One that hasn't grown goes on as it is: what it has used up doesn't come back.
            else if (skill.skillProp.GetInt("level") != level)
                skill.UpdateSkillLv(level);
        }
    }
}
