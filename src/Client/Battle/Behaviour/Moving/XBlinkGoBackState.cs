/*
 * Blinks the unit behind its first target, strikes after keep_time and blinks it home when the
 * clip is over. Without a target, or a cell behind it, the state finishes before anything has
 * moved.
 */
namespace Crownmere;

/// <summary>The unit appears behind an enemy, strikes and is back at its place.</summary>
public sealed class XBlinkGoBackState(string name, BehaviorController ctrl) : XBehaviorState(name, ctrl)
{
    GameObject? m_target;
    Vector3 m_oldPos;

    protected override bool IgnoresPauses => true;

    public override void Start(JsonTree cfg)
    {
        m_target = FirstTarget;
        if (m_target?.GetRearGridPosition(1) is not { } behind)
        {
            Finish();
            return;
        }
        m_oldPos = gameObject.Position;
        gameObject.LookAt(m_target);
        Blink(behind);
        After(Param.GetFloat("keep_time"), Strike);
    }

    public override bool IsCanUseActivateSkill() => false;

    void Strike()
    {
        m_animCtrl.Play("Attack5");
        AddAttachedEffects(m_target);
        // With a keep_time of 0.3 and a clip of 0.8 the unit is home about 1.1 seconds after the
        // start.
        At(StepTime + m_animCtrl.GetAnimationLength("Attack5"), () =>
        {
            Blink(m_oldPos);
            After(0, Finish);
        });
    }
}
