namespace Crownmere;

/// <summary>A unit's rage skill: starts it, knows whether it plays, and lets the rest of the battle stand still for it.</summary>
public sealed class ActiveSkillController : XBattleSmartBehaviour
{
    public enum STATE
    {
        IDLE = 0,
        ACTIVE_SKILL_STATE = 1,
    }

    /// <summary>Empty when the unit has none.</summary>
    public string activeSkillID { get; private set; } = "";

    public void CheckAndUseActiveSkill() => throw new NotImplementedException();

    public bool IsCanUseActiveSkill() => throw new NotImplementedException();

    public SkillObject? UseActiveSkill() => throw new NotImplementedException();

    public SkillObject? ForceUseActiveSkill() => throw new NotImplementedException();

    public bool IsActiveSkillState() => throw new NotImplementedException();

    public void EnterActiveSkillState() => throw new NotImplementedException();

    public void LeaveActiveSkillState() => throw new NotImplementedException();

    public bool IsCanFreezeCombat() => throw new NotImplementedException();

    public void NotifyActiveSkillFreezeStart() => throw new NotImplementedException();

    public void NotifyActiveSkillFreezeEnd() => throw new NotImplementedException();

    /// <summary>Whether the battle stands still until the skill ends.</summary>
    public bool IsFreezeTimeEndAfterSkillEnd() => throw new NotImplementedException();

    /// <summary>Whether a component of this unit has to stand still while the battle does.</summary>
    public bool IsShouldBeFreeze(string? skillID) => throw new NotImplementedException();
}
