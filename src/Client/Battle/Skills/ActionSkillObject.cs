namespace Crownmere;

/// <summary>A skill that is used, ends and has to cool down.</summary>
public class ActionSkillObject(CombatController ctrl, string skillID) : SkillObject(ctrl, skillID)
{
    public enum SKILL_CD_STATE
    {
        IDLE = 0,
        CD = 1,
    }

    public SKILL_CD_STATE CDState { get; private set; }

    public virtual bool IsInCD() => throw new NotImplementedException();

    public void ResetCD() => throw new NotImplementedException();

    public float GetSkillCD(JsonTree skillProp) => throw new NotImplementedException();

    public void SetCD() => throw new NotImplementedException();
}
