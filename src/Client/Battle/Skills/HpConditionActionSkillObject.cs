/*
 * Becomes usable when the hp share crosses to the wanted side of the mark, and Start uses that
 * chance up. OnHpChange remembers the last side, so staying beyond the mark doesn't count again.
 */
namespace Crownmere;

/// <summary>A skill that is due once each time when the unit's hp pass a mark.</summary>
public sealed class HpConditionActionSkillObject : ActionSkillObject
{
    bool conditionOK;
    bool boundaryConditonOk; // sic

    public HpConditionActionSkillObject(CombatController ctrl, string skillID) : base(ctrl, skillID) =>
        m_propCtrl.SetPropertyChangeEventListener("hp", m_propCtrl, OnHpChange);

    public override bool Start(Vector3 refPos)
    {
        conditionOK = false;
        return base.Start(refPos);
    }

    public override bool IsCanUse() => conditionOK && base.IsCanUse();

    protected override void TakeBack()
    {
        base.TakeBack();
        // A use taken back can be made again without a new crossing.
        conditionOK = true;
    }

    void OnHpChange(XEvent e)
    {
        var side = skillProp.GetInt("hp_condition_type");
        if (side is not (1 or -1))
        {
            conditionOK = true;
            return;
        }
        var beyond = CompareHp() == side;
        // With a mark of 0.5 and side -1, falling from 0.6 to 0.4 arms the skill; falling on to
        // 0.3 doesn't, until hp have been back at 0.5 or higher.
        conditionOK |= beyond && !boundaryConditonOk;
        boundaryConditonOk = beyond;
    }
}
