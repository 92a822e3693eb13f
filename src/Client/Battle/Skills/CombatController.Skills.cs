namespace Crownmere;

/// <remarks>The unit's skills, and which one it uses next.</remarks>
public sealed partial class CombatController
{
    /// <summary>The skill records by id. Each falls back on the row of its skill.</summary>
    public JsonTree m_skills { get; set; } = new();

    public JsonTree? GetSkillProp(string skillID) => throw new NotImplementedException();

    public SkillObject? GetSkillObject(string skillID) => throw new NotImplementedException();

    public SKILL_TYPE GetSkillType(string skillID) => throw new NotImplementedException();

    public SKILL_ATTRIBUTE GetSkillAttributeType(string skillID) => throw new NotImplementedException();

    public int GetSkillCount(bool includingNotActivated) => throw new NotImplementedException();

    public int GetSkillIndex(string skillID) => throw new NotImplementedException();

    public JsonTree? GetSkillPropByIndex(int index) => throw new NotImplementedException();

    public SkillObject? GetSkillObjectByIndex(int index) => throw new NotImplementedException();

    public void InitSkillObjects() => throw new NotImplementedException();

    public void ReInitSkillObjects() => throw new NotImplementedException();

    public SkillObject? CheckAddSkill(string skillID, int level) => throw new NotImplementedException();

    /// <summary>Starts the skills that work all the time.</summary>
    public void StartStateSkill() => throw new NotImplementedException();

    public void ResetAllActiveSkillCD() => throw new NotImplementedException();

    public void ForbidSkill(SKILL_ATTRIBUTE skillAttr) => throw new NotImplementedException();

    public void UnForbidSkill(SKILL_ATTRIBUTE skillAttr) => throw new NotImplementedException();

    public bool IsForbidSkill(SKILL_ATTRIBUTE skillAttr) => throw new NotImplementedException();

    public void ForbidSkillByType(SKILL_TYPE skillType) => throw new NotImplementedException();

    public void UnForbidSkillByType(SKILL_TYPE skillType) => throw new NotImplementedException();

    public bool IsForbidSkillType(SKILL_TYPE skillType) => throw new NotImplementedException();

    public bool IsCanUseSkill(string skillID) => throw new NotImplementedException();

    /// <summary>The next usable skill in turn, or null.</summary>
    public string? SelectSkill(GameObject? target, out JsonTree? skillProp) => throw new NotImplementedException();

    /// <summary>The first long-range skill that fits a distance in grid rows, or null.</summary>
    public string? SelectBvrSkill(int distance, out JsonTree? skillProp) => throw new NotImplementedException();

    public string? SelectBvrSkill(int distance) => SelectBvrSkill(distance, out _);

    /// <summary>Starts a skill without asking whether it is ready; null when it doesn't start.</summary>
    public SkillObject? UseSkill(GameObject? refTarget, string skillID) => throw new NotImplementedException();

    public SkillObject? UseSkill(string skillID) => throw new NotImplementedException();

    public SkillObject? ForceUseSkill(string skillID) => throw new NotImplementedException();

    public SkillObject? SkillShowForceUseSkill(string skillID) => throw new NotImplementedException();
}
