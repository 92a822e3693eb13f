/*
 * Frozen pauses the animation and sets an end time, past which a logic frame resumes it.
 */
namespace Crownmere;

/// <summary>Holds a unit's animation still for some time, in replays.</summary>
public sealed class FrozenController : XBattleSmartBehaviour
{
    float? m_overTime;

    public override void OnLogicFrameUpdate()
    {
        // Comparing with null gives false, so an unfrozen unit returns here too.
        if (!(GetTime() > m_overTime))
            return;
        m_overTime = null;
        gameObject.GetAnimationController().ResumeCurrentAnimation();
    }

    public void Frozen(float keepTime)
    {
        m_overTime = GetTime() + keepTime;
        gameObject.GetAnimationController().PauseCurrentAnimation();
    }
}
