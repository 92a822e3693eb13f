/*
 * Turns the effect entries of a skill into timed visual effects and lets the travelling ones
 * report back to the attack. PlayFx hands each entry to PlaceFx, which picks targets or ground
 * points and schedules a delayed call for each; CreateAttackFx then makes the effect. Standing
 * effects are shown and forgotten. Travelling ones go through CreateAwaitedFx, which raises
 * m_waitForFxFinishCallbackCount until their end is reported. Since the calls come late, the
 * living are checked when a call runs, not when it is planned.
 */
namespace Crownmere;

/// <remarks>The visual effects of an attack. Travelling ones carry its blows: they report what they hit and when they end.</remarks>
public abstract partial class AttackController
{
    /// <summary>Places the effects that the skill names for its execution.</summary>
    protected virtual void PlayFx(CsCallbackFunc? on_fx_hit_target, CsCallbackFunc? on_over)
    {
        // Counted ahead of the loop, because the first travelling effect must already know among
        // how many the targets are shared. With arrow, glow, arrow the count is 2 and the arrows
        // get indices 0 and 1.
        var travelling = Skill.GetEntries("execute_fx").Count(static entry => IsTravelling(FxType(entry.GetString("id"))));
        var index = 0;
        foreach (var entry in Skill.GetEntries("execute_fx"))
        {
            PlaceFx(entry, on_fx_hit_target, on_over, travelling, index);
            if (IsTravelling(FxType(entry.GetString("id"))))
                index++;
        }
    }

    /// <summary>Places one effect, on all of its targets or spots in turn.</summary>
    protected void PlaceFx(JsonTree entry, CsCallbackFunc? on_hit, CsCallbackFunc? on_over, int flyFxCount, int flyFxIdx)
    {
        var id = entry.GetString("id");
        var interval = entry.GetFloat("interval", 0.2f);
        switch (entry.GetEnum<FX_TARGET_TYPE>("target_type"))
        {
            case FX_TARGET_TYPE.SELF:
                DelayCall(entry.GetFloat("begin_time"), _ => AttachToAttacker(id));
                break;
            case FX_TARGET_TYPE.TARGET:
                // Travelling effects divide the targets, so that a target isn't struck by each of
                // them; a standing effect appears on all.
                var (from, to) = IsTravelling(FxType(id)) ? Share(flyFxCount, flyFxIdx) : (0, attackCxt.targets.Count);
                // The zero vector means that no point is given; CreateAttackFx puts in the
                // target's position at launch.
                AtTargets(entry, interval, from, to, (target, i) => CreateAttackFx(id, target, Vector3.Zero, target, on_hit, on_over, i));
                break;
            default:
                AtPoints(entry, interval, (point, _, i) => CreateAttackFx(id, null, point, point, on_hit, on_over, i));
                break;
        }
    }

    /// <summary>Calls for some of the living targets, one after the other.</summary>
    protected void AtTargets(JsonTree entry, float interval, int from, int to, Action<GameObject, int> show)
    {
        for (var i = from; i < to; i++)
        {
            // Copied for the delayed call: a lambda shares the loop's i, which would have run on
            // to its final value by then.
            var (index, target) = (i, attackCxt.targets[i]);
            // The delay counts from the start of the share: with begin 0.5 and interval 0.2,
            // targets 2 and 3 of a share from 2 to 4 come at 0.5 and 0.7. A dead target leaves a
            // gap; the others don't move up.
            DelayCall(entry.GetFloat("begin_time") + (i - from) * interval, _ =>
            {
                if (!target.IsNullOrDead())
                    show(target, index);
            });
        }
    }

    /// <summary>Calls for each point of the ground that an entry means, with the target that is there then.</summary>
    protected void AtPoints(JsonTree entry, float interval, Action<Vector3, GameObject?, int> show)
    {
        var begin = entry.GetFloat("begin_time");
        // SELF and TARGET mean no point of the ground and lead to no call; PlaceFx handles them
        // itself.
        switch (entry.GetEnum<FX_TARGET_TYPE>("target_type"))
        {
            case FX_TARGET_TYPE.AREA_FRONT:
                DelayCall(begin, _ => show(attackCxt.areaFront, null, 0));
                break;
            case FX_TARGET_TYPE.AREA_CENTER:
                DelayCall(begin, _ => show(attackCxt.areaCenter, null, 0));
                break;
            case FX_TARGET_TYPE.AREA_FAR:
                DelayCall(begin, _ => show(attackCxt.areaFar, null, 0));
                break;
            case FX_TARGET_TYPE.AREA_SELECTED_POINT:
                foreach (var (i, spot) in attackCxt.spots.Index())
                    DelayCall(begin + i * interval, _ => show(spot, null, 0));
                break;
            case FX_TARGET_TYPE.TARGET_POINT:
                foreach (var (i, target) in attackCxt.targets.Index())
                    DelayCall(begin + i * interval, _ =>
                    {
                        // Asks whether the target is active, not whether he lives: the effect is
                        // meant for the ground where he is.
                        if (!target.IsNullOrNotActivate())
                            show(target.GetPosition(), target, i);
                    });
                break;
        }
    }

    protected void AttachToAttacker(string fxID)
    {
        if (!attackCxt.attacker.IsNullOrDead())
            attackCxt.attacker.GetAvatarController().AddFX(attackCxt.attacker, fxID);
    }

    /// <summary>Creates an effect that reports back, and keeps the attack running until <paramref name="endKey"/> is reported.</summary>
    protected void CreateAwaitedFx(JsonTree ps, string endKey, CsCallbackFunc? on_hit, CsCallbackFunc? on_over)
    {
        // Raised before the effect is created, so that even a report during creation finds itself
        // counted. The end key must be one that an effect reports just once, or the count would
        // fall too far.
        m_waitForFxFinishCallbackCount++;
        ps.SetEventCallback("on_hit", Report("on_hit", on_hit));
        ps.SetEventCallback("on_over", Report("on_over", on_over));
        ObjectBuilder.CreateFxEffect(ps);

        CsCallbackFunc Report(string key, CsCallbackFunc? then)
        {
            var attack = attackCxt;
            // Compares by reference, as a record's == would compare values. A late report of an
            // earlier attack is dropped whole, since the count belongs to the new one.
            return e =>
            {
                // This object may serve another attack by now.
                if (!ReferenceEquals(attack, attackCxt))
                    return;
                // Lowered before the callback runs, so the callback sees a count without this
                // effect.
                if (key == endKey)
                    m_waitForFxFinishCallbackCount--;
                then?.Invoke(e);
            };
        }
    }

    /// <summary>
    /// Null for an unknown id, which IsTravelling takes as standing; CreateAttackFx logs it later.
    /// </summary>
    protected static string? FxType(string fxID) => ConfigManager.GetConfig("fx", fxID)?.GetString("type");

    protected static bool IsTravelling(string? fxType) =>
        fxType is not null && (FxHelper.IsFlyFx(fxType) || FxHelper.IsChainFx(fxType) || FxHelper.IsFlyColliderFx(fxType));

    /// <summary>Several travelling effects share the targets out among them; the last one takes the rest.</summary>
    (int From, int To) Share(int flyFxCount, int flyFxIdx)
    {
        var all = attackCxt.targets.Count;
        // Rounded down: 7 targets for 3 effects give 0 to 2, 2 to 4 and 4 to 7. With 2 targets the
        // share is 0, and the last effect takes both.
        var share = all / Math.Max(1, flyFxCount);
        return flyFxCount < 2 ? (0, all) : (share * flyFxIdx, flyFxIdx == flyFxCount - 1 ? all : share * (flyFxIdx + 1));
    }

    void CreateAttackFx(string fxID, GameObject? target, Vector3 tgt_pos, object? userdata, CsCallbackFunc? on_hit, CsCallbackFunc? on_over,
        int fxIndex)
    {
        // Leaves before anything is counted, so the attack doesn't wait for an effect that was not
        // made.
        if (IsAttackerDead())
            return;
        if (ConfigManager.GetConfig("fx", fxID) is not { } row)
        {
            GlobalManager.LogException(new InvalidOperationException("unknown fx ,id:" + fxID));
            return;
        }
        var attacker = attackCxt.attacker;
        // Neither callback is passed on here, so a standing effect reports no hit and no end.
        // Without a living target it is placed at the point.
        if (!IsTravelling(row.GetString("type")))
        {
            if (!target.IsNullOrDead())
                target.GetAvatarController().AddFX(attacker, fxID);
            else
                ObjectBuilder.CreateFxEffect(JsonTree.Create(
                    "fx_id", fxID, "sender", attacker, "src_object", attacker, "src_pos", tgt_pos, "tgt_pos", tgt_pos,
                    "userdata", userdata));
            return;
        }
        if (target.IsAlive() && Maths.Near(tgt_pos, Vector3.Zero))
            tgt_pos = target.GetPosition();
        var ps = JsonTree.Create("fx_id", fxID, "sender", attacker, "src_object", attacker, "target_object", target,
            "tgt_pos", tgt_pos, "userdata", userdata);
        // Several projectiles leave from numbered bones.
        var bone = row.GetString("src_bone");
        // The index is the target's place in the whole list, not in the share: for target 2,
        // "hand_{0}" becomes "hand_2".
        if (bone.Contains("{0}"))
            ps["src_bone"] = bone.Replace("{0}", fxIndex.ToString());
        CreateAwaitedFx(ps, "on_over", on_hit, on_over);
    }
}
