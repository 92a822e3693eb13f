/*
 * Chains the clips "Damage" and "Idle2Stun" into the stun, whose visual effect begins only with
 * the pose.
 */
namespace Crownmere;

/// <summary>The unit flinches at a hit that leaves it stunned.</summary>
public sealed class XLeanBackAndDizzyState(string control, BehaviorController ctrl) : XHoldState(control, ctrl)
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
    }

    /// <summary>
    /// Both clips are added, so keep_time counts from the stun: clips of 0.5 and 0.7 with a
    /// keep_time of 3 hold for 4.2 seconds. Outlasts compares with the same sum.
    /// </summary>
    protected override float LengthOf(JsonTree cfg) =>
        m_animCtrl.GetAnimationLength("Damage") + m_animCtrl.GetAnimationLength("Idle2Stun") + base.LengthOf(cfg);

    void Stun()
    {
        m_animCtrl.Play("Stun");
        m_fx_uid = AddFx("fx_id");
        At(EndTime, Leave);
    }
}
