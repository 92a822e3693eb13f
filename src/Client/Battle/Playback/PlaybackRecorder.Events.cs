/*
 * Turns what happens in a battle into entries of the record. Each public method gives a kind, by
 * which PlaybackRunner picks what to show, and fields that are looked up by name there, so a name
 * changed here must change there too. Entries about one unit go through Record or RecordText,
 * which add the unit's short name as "uid". The others go straight to RecordAction, which adds
 * kind and tick, encodes the entry and appends it, or drops it when the battle needs no record.
 * Entries stay in the order of the calls.
 */
namespace Crownmere;

/// <remarks>One operation for each thing that can be seen in a battle.</remarks>
public sealed partial class PlaybackRecorder
{
    public void RecordAnimation(GameObject go, string name, bool restartSame, JsonTree? cfg) =>
        Record("animation", go, "animation", name, "restart", restartSame, "ps", PropObjectToString(cfg));

    public void RecordCreateFx(JsonTree ps) => RecordAction("fx", JsonTree.Create("ps", PropObjectToString(ps)));

    /// <summary>
    /// The uid is that of the effect and is kept as it is; it doesn't go through UIDToKey, which
    /// counts units.
    /// </summary>
    public void RecordDestroyFx(string fxUID) => RecordAction("del_fx", JsonTree.Create("uid", fxUID));

    /// <summary>
    /// Keeps the share of health that is left, not the size of the blow, so the call must come
    /// after the health was lowered: 30 of 120 is written as 0.25. RecordHeal follows the same
    /// rule.
    /// </summary>
    public void RecordDamage(GameObject go) => Record("dmg", go, "value", HpShare(go));

    public void RecordHeal(GameObject go) => Record("heal", go, "value", HpShare(go));

    public void RecordRage(GameObject go) =>
        Record("rage", go, "value", Share(go.GetCombatController().GetRage(), go.GetCombatController().GetMaxRage()));

    public void RecordFlowTextByID(GameObject go, string flowID, string text, float delay) =>
        RecordText("flow_tip_id", go, delay, "text", text, "flow_id", flowID);

    public void RecordFlowBuffText(GameObject go, string flow_id, bool positive, string prefix_text, float value, float delay) =>
        RecordText("flow_tip_buf", go, delay, "flow_id", flow_id, "positive", positive, "prefix_text", prefix_text, "value", value);

    public void RecordFlowObjectEffectText(GameObject go, string name, string color, float delay) =>
        RecordText("flow_tip_eff", go, delay, "name", name, "color", color);

    /// <summary>
    /// Places go through VectorToList, which rounds to three decimals, so 1.23456 is kept as 1.235.
    /// </summary>
    public void RecordHitBack(GameObject go, Vector3 pos, float time) => Record("hitback", go, "pos", VectorToList(pos), "keep_time", time);

    public void RecordHitFly(GameObject go, Vector3 pos, float time, float angle) =>
        Record("hitfly", go, "pos", VectorToList(pos), "keep_time", time, "angle", angle);

    public void RecordJumpAndAttack(GameObject go, Vector3 pos, float time, float angle) =>
        Record("jumpAndAttack", go, "pos", VectorToList(pos), "keep_time", time, "angle", angle);

    public void RecordBounce(GameObject go, float height, float floatingTime, float keepTime) =>
        Record("bounce", go, "height", height, "keep_time", keepTime, "floating_time", floatingTime);

    public void RecordFrozen(GameObject go, float keepTime) => Record("frozen", go, "keep_time", keepTime);

    public void RecordCircleMove(GameObject go, IEnumerable<Vector3> points, float keepTime) =>
        Record("circle_move", go, "points", VectorsToList(points), "keep_time", keepTime);

    public void RecordLineMove(GameObject go, IEnumerable<Vector3> points, float keepTime, string ease, float delayTime) =>
        Record("line_move", go, "points", VectorsToList(points), "keep_time", keepTime, "ease", ease, "delayTime", delayTime);

    public void RecordHidden(GameObject go) => Record("hidden", go);

    public void RecordCancelHidden(GameObject go) => Record("cancel_hidden", go);

    public void RecordSetPosition(GameObject go, Vector3 pos) => Record("set_pos", go, "pos", VectorToList(pos));

    /// <summary>
    /// The target may be missing or dead; GetHeroUID then writes an empty name.
    /// </summary>
    public void RecordCharge(GameObject go, GameObject? target, float speed, float farDist) =>
        Record("charge", go, "target", GetHeroUID(target), "speed", speed, "far_dist", farDist);

    public void RecordStopCharge(GameObject go) => Record("stop_charge", go);

    public void RecordUpdateChargeTarget(GameObject go, GameObject? target) => Record("update_charge", go, "target", GetHeroUID(target));

    /// <summary>
    /// The target is kept by its own uid, not by the short name that a charge uses, and is read
    /// without asking whether it is alive, so it must not be null.
    /// </summary>
    public void RecordMoveToFrontLine(GameObject go, GameObject targetGo, float dist, float speed) =>
        Record("move_to_front_line", go, "target_uid", Uid(targetGo), "dist", dist, "speed", speed);

    public void RecordMoveToPos(GameObject go, Vector3 pos, float speed) =>
        Record("move_to_pos", go, "pos", VectorToList(pos), "speed", speed);

    public void RecordStopMove(GameObject go) => Record("stop_move", go);

    public void RecordChangeMoveSpeed(GameObject go, float speed) => Record("change_speed", go, "speed", speed);

    public void RecordTeleport(GameObject go, Vector3 pos, GameObject? lockTarget) =>
        Record("teleport", go, "target", GetHeroUID(lockTarget), "pos", VectorToList(pos));

    /// <summary>
    /// Turns the unit to a place instead of a unit. Both overloads write "target"; the runner tells
    /// them apart by looking for a unit first and then for a list of three numbers.
    /// </summary>
    public void RecordTeleport(GameObject go, Vector3 pos, Vector3 lockTarget) =>
        Record("teleport", go, "target", VectorToList(lockTarget), "pos", VectorToList(pos));

    /// <summary>
    /// The runner lets the unit die only when "is_reborn" is false; otherwise the entry changes
    /// nothing on the field.
    /// </summary>
    public void RecordHeroDeath(GameObject go, bool isNeedReborn) => Record("death", go, "is_reborn", isNeedReborn);

    public void RecordCreateCorpse(Vector3 pos) => RecordAction("create_corpse", JsonTree.Create("pos", VectorToList(pos)));

    public void RecordDestroyCorpse(int idx) => RecordAction("destroy_corpse", JsonTree.Create("idx", idx));

    /// <summary>A new unit. All of them look straight ahead at first, so the record has no use for <paramref name="orient"/>.</summary>
    public void RecordCreateXViewObject(GameObject master, JsonTree heroProp, Vector3 pos, Quaternion orient)
    {
        // The unit keeps its full uid, by which the runner finds out whether it is on the field
        // already.
        var unit = JsonTree.Create("id", heroProp.GetString("id"), "uid", heroProp.GetString("uid"), "level", heroProp.GetString("level"),
            "quality", heroProp.GetInt("quality"), "sub_quality", heroProp.GetInt("sub_quality"),
            "skill", heroProp.GetSubJsonTree("skill"));
        if (heroProp.GetString("ride_path") is { Length: > 0 } mount)
            unit.SetString("ride_path", mount);
        // A place of 0, 0, 0 at tick 0 marks a unit of the opening line-up: PlaybackMgr.Starters
        // picks out such entries to build the sides before the replay starts.
        RecordAction("xobject", JsonTree.Create("ps", unit, "master", GetMasterID(master), "pos", VectorToList(pos)));
    }

    public void RecordCamera(string state, JsonTree? ps) =>
        RecordAction("camera", JsonTree.Create("state", state, "ps", PropObjectToString(ps)));

    /// <summary>
    /// The uid of the scaling goes under "s_uid", because Record writes the unit's name to "uid"
    /// and would replace it. RecordCancelScale names the scaling to end by the same field.
    /// </summary>
    public void RecordScale(GameObject go, float scale, float speed, string uid) =>
        Record("scale", go, "scale", scale, "speed", speed, "s_uid", uid);

    public void RecordCancelScale(GameObject go, string uid) => Record("cancel_scale", go, "s_uid", uid);

    public void RecordForwardChange(GameObject go, Vector3 forward) => Record("forward", go, "forward", VectorToList(forward));

    public void RecordSetMaterial(GameObject go, string materialName, bool isAddMaterial) =>
        Record("set_material", go, "material_name", materialName, "is_add_material", isAddMaterial ? 1 : 0);

    public void RecordRestoreMaterial(GameObject go, bool isAddMaterial) =>
        Record("restore_material", go, "is_add_material", isAddMaterial ? 1 : 0);

    /// <summary>
    /// Only the winner is kept; the runner takes the other side as the loser. RecordAction dates
    /// this kind 15 ticks ahead, so a battle won at tick 300 shows its result at 315.
    /// </summary>
    public void RecordBattleResule(GameObject? win, GameObject? lose) => // sic
        RecordAction("result", JsonTree.Create("winner", GetMasterID(win)));

    /// <summary>
    /// The runner hands the whole entry to the listeners of "total_hp_change", so "a" and "b" are
    /// the names that they get.
    /// </summary>
    public void RecordBattleTotalHp(FormationController a, FormationController b) =>
        RecordAction("total_hp", JsonTree.Create("a", HpShare(a), "b", HpShare(b)));

    /// <summary>
    /// Writes an entry about one unit. The name is set after the fields, so a field called "uid"
    /// would be lost. A unit seen for the first time gets its number here.
    /// </summary>
    void Record(string kind, GameObject? go, params ReadOnlySpan<object?> fields)
    {
        var entry = JsonTree.Create(fields);
        entry.SetString("uid", GetHeroUID(go));
        RecordAction(kind, entry);
    }

    void RecordText(string kind, GameObject go, float delay, params ReadOnlySpan<object?> fields)
    {
        var entry = JsonTree.Create(fields);
        entry.SetString("uid", GetHeroUID(go));
        // A delay of zero or less is left out of the entry.
        if (delay > 0)
            entry.SetFloat("delay", delay);
        RecordAction(kind, entry);
    }

    static float HpShare(GameObject go) => Share(go.GetCombatController().GetHP(), go.GetCombatController().GetMaxHP());

    /// <summary>What all living units of a side have left.</summary>
    static float HpShare(FormationController side)
    {
        // The dead count in neither sum, and each value loses its fraction before it is added.
        // With 50 of 100 and 100.7 of 300 the sums are 150 and 400, which gives 0.375. With nobody
        // alive both stay 0 and Share returns 0.
        var (hp, most) = (0, 0);
        foreach (var unit in side)
        {
            if (unit.IsNullOrDead())
                continue;
            hp += (int)unit.GetCombatController().GetHP();
            most += (int)unit.GetCombatController().GetMaxHP();
        }
        return Share(hp, most);
    }

    /// <summary>
    /// A whole of zero gives 0 instead of a division by zero. The result isn't held to 1 when the
    /// part is larger.
    /// </summary>
    static float Share(float part, float whole) => whole > 0 ? part / whole : 0;
}
