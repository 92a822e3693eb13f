/*
 * Strikes the living targets in list order, one per run of StrikeNext, which plans itself again
 * until none is left; GoHome then blinks the unit to its stored place. Damage falls only when an
 * attack animation ends.
 */
namespace Crownmere;

/// <summary>The unit appears beside one target after the other, strikes each, and is back at its place.</summary>
public sealed class XShunShenZhuaJiState(string name, BehaviorController ctrl) : XBehaviorState(name, ctrl)
{
    readonly List<GameObject> m_targets = [];
    Vector3 m_oldPos;
    bool m_hasStruck;

    public override void Start(JsonTree cfg)
    {
        m_behaviorCtrl.AddBati();
        (m_oldPos, m_hasStruck) = (gameObject.Position, false);
        m_targets.Clear();
        // A copy, because StrikeNext removes what it has struck.
        m_targets.AddRange(cfg.GetObject("targets") as List<GameObject> ?? []);
        if (m_targets.Count == 0)
            Finish();
        else
            After(0, StrikeNext);
    }

    public override void End() => m_behaviorCtrl.ReduceBati();

    public override bool IsTrackable() => false;

    public override bool IsCanUseActivateSkill() => false;

    void StrikeNext()
    {
        if (m_targets.Find(static t => !t.IsNullOrDead()) is not { } target)
        {
            GoHome();
            return;
        }
        // With no free cell near the target, the unit strikes from where it stands.
        if (GridManager.instance.FindEmptyGridNearby(target, false, false) is not -1 and var cell)
            m_movCtrl.Teleport(GridManager.instance.GetGridCenter(cell), target);
        PlayWithSound("Attack2_2", "bojialuocha_s_attack2");
        AddFx("fx_id");
        AddFx("hit_fx_id");
        After(m_animCtrl.GetAnimationLength("Attack2_2"), () =>
        {
            // Checked before the damage, since a target killed by this very blow must count as
            // struck.
            m_hasStruck |= !target.IsNullOrDead();
            DoDamage(target, Param.GetFloat("depth"));
            AddAttachedEffects(target);
            // Takes out one entry only, so [A, A, B] means two blows for A, then one for B.
            m_targets.Remove(target);
            After(0, StrikeNext);
        });
    }

    void GoHome()
    {
        if (!m_hasStruck)
            TellInVain();
        Blink(m_oldPos);
        AddFx("fx_id");
        Finish();
    }
}
