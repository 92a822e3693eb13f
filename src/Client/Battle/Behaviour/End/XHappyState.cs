/*
 * Closes the fight for a unit: it strikes a pose once and then rests in "CombatOver". Start takes
 * the first pose that the unit has, and Rest makes the change of state, at once if there is no
 * pose. The resting state sets no timer, so it does not end by itself.
 */
namespace Crownmere;

/// <summary>The unit celebrates the victory.</summary>
public sealed class XHappyState(string name, BehaviorController ctrl) : XBehaviorState(name, ctrl)
{
    static readonly string[] s_poses = ["Win", "Jump", "Attack2"];

    public override void Start(JsonTree cfg)
    {
        ShedEffects();
        m_avatarCtrl.HiddenCombatBloodBar();
        // The order of s_poses is the order of preference: a unit without "Win" but with "Jump"
        // and "Attack2" jumps.
        if (Array.Find(s_poses, m_animCtrl.HaveState) is not { } pose)
        {
            Rest();
            return;
        }
        PlayWithSound(pose);
        After(m_animCtrl.GetAnimationLength(pose), Rest);
        var forward = GlobalManager.GetCampAttackDirection(gameObject);
        gameObject.SetForward(forward);
        GlobalManager.playbackRecorder.RecordForwardChange(gameObject, forward);
    }

    public override bool IsTrackable() => false;

    public override bool IsCanUseActivateSkill() => false;

    void Rest() => m_behaviorCtrl.GotoState("CombatOver");
}

/// <summary>The unit is out of the fight until the battle closes.</summary>
public sealed class XCombatOverState(string name, BehaviorController ctrl) : XBehaviorState(name, ctrl)
{
    public override void Start(JsonTree cfg)
    {
        m_animCtrl.Play("Idle");
        // Repeated here because a unit can come to this state without celebrating first, for
        // instance straight from a control.
        ShedEffects();
        m_avatarCtrl.HiddenCombatBloodBar();
    }

    public override bool IsTrackable() => false;

    public override bool IsCanUseActivateSkill() => false;
}
