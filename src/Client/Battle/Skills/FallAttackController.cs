/*
 * Schedules the effects listed under "execute_fx" and strikes where the falling ones land.
 * StartAttack hands each entry to PlaceFall, which chooses attacker, targets or points. CreateFx
 * builds what is placed on a point, and for the type "fall" it hooks on_fx_hit_target, which deals
 * the blow. The landing place travels along as "userdata", either a point or a corpse.
 */
namespace Crownmere;

/// <summary>Strikes where falling things land.</summary>
public sealed class FallAttackController() : AttackController("fall")
{
    /// <summary>
    /// Shared by the landings of one attack, so that only the first calls CreateLandMine;
    /// StartAttack resets it.
    /// </summary>
    bool m_isLandMineLeft;

    protected override void StartAttack()
    {
        base.StartAttack();
        m_isLandMineLeft = false;
        foreach (var entry in Skill.GetEntries("execute_fx"))
            PlaceFall(entry);
    }

    void PlaceFall(JsonTree entry)
    {
        var id = entry.GetString("id");
        var interval = entry.GetFloat("interval");
        switch (entry.GetEnum<FX_TARGET_TYPE>("target_type"))
        {
            // Must stand before the plain SELF case. An id without a known type also ends here,
            // since null differs from "fall".
            case FX_TARGET_TYPE.SELF when FxType(id) != "fall":
                DelayCall(entry.GetFloat("begin_time"), _ => AttachToAttacker(id));
                break;
            case FX_TARGET_TYPE.SELF:
                DelayCall(entry.GetFloat("begin_time"), _ =>
                {
                    // Asked when the delay is over, because the attacker may have died meanwhile;
                    // the position is read then too.
                    if (!attackCxt.attacker.IsNullOrDead())
                        CreateFx(id, attackCxt.attacker.GetPosition());
                });
                break;
            case FX_TARGET_TYPE.TARGET:
                AtTargets(entry, interval, 0, attackCxt.targets.Count,
                    (target, _) => target.GetAvatarController().AddFX(attackCxt.attacker, id));
                break;
            default:
                // A corpse goes along as an object so that its landing can use it up; for any
                // other target the point alone is passed.
                AtPoints(entry, interval, (point, target, _) => CreateFx(id, point, target?.IsCorpse() == true ? target : null));
                break;
        }
    }

    /// <summary>Lets something fall on a point, or on the fallen unit that lies there.</summary>
    void CreateFx(string fxID, Vector3 pos, GameObject? corpse = null)
    {
        var type = FxType(fxID);
        if (type is null)
        {
            GlobalManager.LogException(new InvalidOperationException("unknown fx ,id:" + fxID));
            return;
        }
        var ps = JsonTree.Create("fx_id", fxID, "sender", attackCxt.attacker, "src_pos", pos, "userdata", corpse ?? (object)pos);
        // What has landed may go on burning; the attack doesn't wait for that.
        if (type == "fall")
            CreateAwaitedFx(ps, "on_hit", on_fx_hit_target, null);
        else
            ObjectBuilder.CreateFxEffect(ps);
    }

    void on_fx_hit_target(XEvent e)
    {
        var place = e.ps.GetObject("userdata");
        if (Skill.GetEnum<TARGET_CAMP>("camp") == TARGET_CAMP.CORPSE)
        {
            // A bare point becomes null here, so a skill meant for corpses strikes nothing without
            // one. The corpse may also have gone while the thing was falling.
            var corpse = place as GameObject;
            if (corpse.IsNullOrNotActivate())
                return;
            // Read before DestroyCorpse, because the blow below still needs the place.
            place = corpse.GetPosition();
            GlobalManager.currentBattleState?.DestroyCorpse(corpse);
        }
        if (place is not Vector3 pos)
            return;
        DoExecuteAround(pos);
        if (!m_isLandMineLeft)
            CreateLandMine();
        m_isLandMineLeft = true;
    }
}
