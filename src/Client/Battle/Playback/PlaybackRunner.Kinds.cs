/*
 * Carries out the entries of a record on the units and the field of the replay. ShowOnField deals
 * with kinds that concern the whole battle and tells by its result whether it knew the kind;
 * ShowOnUnit deals with those that need a unit. Nothing is worked out anew: health and rage come
 * as finished shares, and movements are handed to the unit's controllers with the recorded places
 * and times. The kinds and field names must match those that PlaybackRecorder writes. AddUnit and
 * Die bring units in and take them away during the replay.
 */
namespace Crownmere;

/// <remarks>What each kind of entry does.</remarks>
public sealed partial class PlaybackRunner
{
    /// <summary>Seconds until a dead unit has faded away, and until it is gone.</summary>
    const float FadeSeconds = 2, RemoveSeconds = 3;

    /// <summary>Entries that don't belong to one unit. False for all others.</summary>
    bool ShowOnField(string kind, JsonTree entry)
    {
        // The result tells the caller whether the entry has been dealt with, so a new kind without
        // a unit needs a case here that returns true.
        switch (kind)
        {
            case "total_hp":
                GlobalManager.eventService.FireEvent("total_hp_change", entry);
                return true;
            case "fx":
                // An effect without settings gets an empty tree, not null.
                ObjectBuilder.ShowFxEffect(PropStringToObject(entry.GetSubJsonTree("ps")) ?? []);
                return true;
            case "del_fx":
                ObjectBuilder.DestroyFxEffect(entry.GetString("uid"));
                return true;
            case "xobject":
                // The entry must hold "ps", the unit's own data; its uid, not one on the entry,
                // says who it is.
                AddUnit(GetMaster(entry.GetString("master")), entry.GetSubJsonTree("ps")!, Point(entry, "pos"));
                return true;
            case "create_corpse":
                Battle.CreateCorpse(Point(entry, "pos"));
                return true;
            case "destroy_corpse":
                Battle.DestroyCorpse(entry.GetInt("idx"));
                return true;
            case "camera":
                GlobalManager.mainCamera.gameObject.GetCameraController()
                    .GotoState(entry.GetString("state"), PropStringToObject(entry.GetSubJsonTree("ps")));
                return true;
            case "result":
                // The record names only the winner, as "1" or "2"; the loser is whichever side of
                // the battle is left.
                var winner = GetMaster(entry.GetString("winner"));
                Battle.OnBattleOver(winner, winner == Battle.m_aPlayer ? Battle.m_bPlayer : Battle.m_aPlayer);
                return true;
            default:
                return false;
        }
    }

    /// <summary>
    /// Shows an entry on its unit. A kind without a case here is passed over silently, so a
    /// misspelt one leaves no trace but a missing movement.
    /// </summary>
    void ShowOnUnit(string kind, GameObject unit, JsonTree entry)
    {
        // These fields are read for all kinds, though each kind uses only a few. What a number
        // means depends on the kind: "value" is a share for "dmg" but the number in the text for
        // "flow_tip_buf".
        var seconds = entry.GetFloat("keep_time");
        var delay = entry.GetFloat("delay");
        var value = entry.GetFloat("value");
        var speed = entry.GetFloat("speed");
        var avatar = unit.GetAvatarController();
        var mover = unit.GetMoveController();
        // Fetched for all kinds but used only by the three charge kinds, which need the unit to
        // have this component.
        var charge = unit.GetComponent<ChargeController>()!;
        switch (kind)
        {
            case "animation":
                Animate(unit, entry.GetString("animation"), PropStringToObject(entry.GetSubJsonTree("ps")));
                break;
            case "dmg" or "heal" or "rage":
                // The bar is brought up only while the battle runs, but the share below is kept in
                // either case.
                if (GlobalManager.isBattleStart)
                    avatar.ShowCombatBloodBar();
                // Damage and healing both carry the health that is left, so they are shown alike:
                // 0.25 sets "hp_percent" to 0.25 whichever it was. Rage goes to its own property.
                SetShare(unit, kind == "rage" ? kind : "hp", value);
                break;
            case "flow_tip_id":
                avatar.FlowTextByID(entry.GetString("flow_id"), entry.GetString("text"), delay);
                break;
            case "flow_tip_buf":
                avatar.FlowBuffText(entry.GetString("flow_id"), entry.GetBool("positive"), entry.GetString("prefix_text"), value, delay);
                break;
            case "flow_text":
                avatar.FlowText(entry.GetString("text"), entry.GetString("template"), entry.GetString("color"),
                    entry.GetInt("font_size"), delay);
                break;
            case "flow_tip_eff":
                avatar.FlowObjectEffectText(entry.GetString("name"), entry.GetString("color"), delay);
                break;
            case "move_to_front_line":
                // Without the target on the field there is no line to go to, and the unit stays as
                // it is.
                if (GetHero(entry.GetString("target_uid")) is { } goal)
                    mover.MoveToFrontLine(goal, entry.GetInt("dist"), speed);
                break;
            case "move_to_pos":
                mover.MoveToFixedPos(Point(entry, "pos"), speed);
                break;
            case "change_speed":
                mover.SetSpeed(speed);
                break;
            case "stop_move":
                mover.StopMove();
                break;
            case "teleport":
                // A target is either the name of a unit or a place of three numbers. The unit is
                // tried first; when neither fits, the unit still moves to "pos", with null as its
                // target.
                if (GetHero(entry.GetString("target")) is null && entry.GetFloatList("target") is { Count: 3 } place)
                    mover.Teleport(Point(entry, "pos"), ListToVector(place));
                else
                    mover.Teleport(Point(entry, "pos"), GetHero(entry.GetString("target")));
                break;
            case "hitback":
                unit.GetHitBackController().HitBack(Point(entry, "pos"), seconds);
                break;
            case "hitfly":
                // The angle falls back to 30 when the entry has none; a jump below falls back to
                // 50.
                unit.GetHitFlyController().HitFly(Point(entry, "pos"), seconds, entry.GetFloat("angle", 30));
                break;
            case "jumpAndAttack":
                unit.GetJumpAndAttackController().JumpAndAttack(Point(entry, "pos"), seconds, entry.GetFloat("angle", 50));
                break;
            case "bounce":
                unit.GetBounceController().Bounce(entry.GetFloat("height"), entry.GetFloat("floating_time"), seconds);
                break;
            case "frozen":
                unit.GetFrozenController().Frozen(seconds);
                break;
            case "charge":
                charge.Charge(GetHero(entry.GetString("target")), speed, entry.GetInt("far_dist"), null);
                break;
            case "update_charge":
                charge.UpdateTarget(GetHero(entry.GetString("target")));
                break;
            case "stop_charge":
                charge.StopCharge();
                break;
            case "circle_move":
                unit.GetCircleMoveController().CircleMove(ListToVectors(entry, "points"), seconds);
                break;
            case "line_move":
                unit.GetLineMoveController().Move(ListToVectors(entry, "points"), seconds, entry.GetString("ease"),
                    entry.GetFloat("delayTime"));
                break;
            case "forward":
                unit.SetForward(Point(entry, "forward"));
                break;
            case "set_pos":
                // The motion must end before the place is set, or a path that is still running
                // could carry the unit away from it.
                PathMotion.Stop(unit);
                unit.Position = Point(entry, "pos");
                break;
            case "hidden":
                unit.GetHiddenController().Hidden();
                break;
            case "cancel_hidden":
                unit.GetHiddenController().CancelHidden();
                break;
            case "scale":
                // The same "s_uid" comes back in "cancel_scale" to say which scaling ends.
                avatar.Scale(entry.GetFloat("scale"), speed, entry.GetString("s_uid"));
                break;
            case "cancel_scale":
                avatar.CancelScale(entry.GetString("s_uid"));
                break;
            case "set_material":
                unit.GetComponent<MaterialController>()!.SetMaterial(entry.GetString("material_name"), entry.GetInt("is_add_material"));
                break;
            case "restore_material":
                unit.GetComponent<MaterialController>()!.RestoreMaterial(entry.GetInt("is_add_material"));
                break;
            // A unit that will be reborn matches no case, so it is neither faded out nor
            // destroyed.
            case "death" when !entry.GetBool("is_reborn"):
                Die(unit);
                break;
        }
    }

    /// <summary>Those who began the battle are on the field already.</summary>
    void AddUnit(GameObject side, JsonTree record, Vector3 place)
    {
        // The uid is checked first so that a unit of the opening line-up, whose entry is in the
        // record too, isn't made twice. A unit that can't be created is left out. It looks
        // straight ahead, as the record keeps no direction for it.
        if (GetHero(record.GetString("uid")) is null
            && ObjectBuilder.CreateXViewObject(side, record, place, Quaternion.Identity) is { } unit)
            side.GetComponent<FormationController>()!.AddHero(unit);
    }

    static void Animate(GameObject unit, string name, JsonTree? settings)
    {
        // A unit that hasn't started yet gets neither the animation nor the turn that comes with
        // it.
        if (!unit.IsStarted())
            return;
        unit.GetAnimationController().Play(name, settings);
        // The turn follows only when the settings hold a direction as a Vector3; otherwise the
        // unit keeps looking where it did.
        if (settings?.GetObject("forward") is Vector3 forward)
            unit.SetForward(forward);
    }

    /// <summary>Keeps what share of its health or rage a unit has, and tells it to all who show it.</summary>
    static void SetShare(GameObject unit, string value, float share)
    {
        // The property is stored before the event is fired, so a listener that reads it back finds
        // the new share. For "hp" and 0.25 the property is "hp_percent" and the event "hp" with
        // "percent" 0.25.
        unit.GetPropController().SetFloat(value + "_percent", share, false);
        unit.GetPropController().FirePropertyChangeEvent(value, JsonTree.Create("percent", share, "go", unit));
    }

    /// <summary>
    /// Takes a unit off the field in steps: marks and listeners first, then the fading, and the
    /// object itself last.
    /// </summary>
    static void Die(GameObject unit)
    {
        var (props, avatar) = (unit.GetPropController(), unit.GetAvatarController());
        props.SetBool("show_blood_bar", false, true);
        props.SetBool("view_obj_death", true, true);
        // Both shares go to zero before "die" is fired, so whoever hears of the death finds them
        // empty.
        SetShare(unit, "hp", 0);
        SetShare(unit, "rage", 0);
        unit.FireEvent("die", JsonTree.Create("gameObject", unit));
        avatar.RemoveAllFX();
        avatar.FadeOut(FadeSeconds);
        // The place on the grid is free at once, while the body is still fading.
        GridManager.instance.ClearStandPos(unit);
        // The unit is destroyed 3 seconds after its death, one second after the fading of 2
        // seconds ends, so the object outlives its own fading.
        avatar.DelayCall(RemoveSeconds, _ => unit.Destroy());
    }

    /// <summary>
    /// Reads back a place or direction that the recorder wrote as a list of x, y and z.
    /// </summary>
    static Vector3 Point(JsonTree entry, string key) => ListToVector(entry.GetFloatList(key));
}
