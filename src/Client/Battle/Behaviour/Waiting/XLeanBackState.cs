namespace Crownmere;

/// <summary>The unit flinches at a hit.</summary>
public sealed class XLeanBackState(string name, BehaviorController ctrl) : XBehaviorState(name, ctrl)
{
    public override void Start(JsonTree cfg)
    {
        base.Start(cfg);
        PlayThen("Damage", Finish);
    }
}

/// <summary>The unit flinches at a hit that leaves it stunned.</summary>
public sealed class XLeanBackAndDizzyState(string name, BehaviorController ctrl) : XBehaviorState(name, ctrl)
{
    string m_fx_uid = "";

    public override void Start(JsonTree cfg)
    {
        base.Start(cfg);
        PlayThen("Damage", () => PlayThen("Idle2Stun", Stun));
    }

    public override void End()
    {
        m_avatarCtrl.RemoveFX(m_fx_uid);
        m_fx_uid = "";
        base.End();
    }

    public override bool CanTransferTo(string new_state, JsonTree ps) => new_state is "Happy" or "CombatOver" or "Death";

    public override bool IsCanUseActivateSkill() => false;

    void Stun()
    {
        m_animCtrl.Play("Stun");
        m_fx_uid = AddFx("fx_id");
        After(Param.GetFloat("keep_time", 3), Finish);
    }
}
