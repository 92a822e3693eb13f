namespace Crownmere;

/// <summary>Tells the types of effects apart and creates the common ones.</summary>
public static class FxHelper
{
    public static bool IsFlyFx(string fxType) => fxType is "fly" or "fly_surround" or "spline_fly" or "fly_chain";

    public static bool IsChainFx(string fxType) => fxType is "chain_many" or "chain";

    public static bool IsFallFx(string fxType) => fxType == "fall";

    public static bool IsFlyColliderFx(string type) => type == "fly_collider";

    public static bool IsFlyColliderFx(JsonTree? fxCfg)
    {
        if (fxCfg is null)
            GlobalManager.LogError("unknown fx ");
        return fxCfg is not null && IsFlyColliderFx(fxCfg.GetString("type"));
    }

    /// <summary>Sends an effect from a unit or point to another; none when effects of this type don't fly.</summary>
    public static GameObject? CreateFlyFx(string fxID, GameObject? src_object, Vector3 src_pos, GameObject? target, Vector3 tgt_pos)
    {
        var type = ConfigManager.GetRow("fx", fxID).GetString("type");
        if (!IsFlyFx(type) && !IsFlyColliderFx(type) && !IsChainFx(type))
            return null;
        var record = JsonTree.Create("fx_id", fxID, "sender", src_object);
        if (src_object.IsAlive())
            record.SetObject("src_object", src_object);
        else
            record.SetObject("src_pos", src_pos);
        if (target.IsAlive())
            record.SetObject("target_object", target);
        else
            record.SetObject("tgt_pos", tgt_pos);
        return ObjectBuilder.CreateFxEffect(record);
    }

    /// <summary>Shows an effect at a point of the scene.</summary>
    public static GameObject? CreateSceneFx(string fxID, Vector3 pos, GameObject? m_sender) =>
        ObjectBuilder.CreateFxEffect(JsonTree.Create("fx_id", fxID, "sender", m_sender, "src_pos", pos));

    /// <summary>Shows an effect at a point after seconds of an attack's time; the attack waits for it.</summary>
    public static void CreatePosFx(AttackController atk_ctrl, Vector3 pos, GameObject? attacker, string fx_id, float fxBeginTime) =>
        atk_ctrl.DelayCall(fxBeginTime, _ => CreateSceneFx(fx_id, pos, attacker));

    /// <summary>Attaches an effect to one unit after the other; the dead are left out.</summary>
    public static void AttachFx(AttackController atk_ctrl, List<GameObject> targets, GameObject? attacker, string fx_id, float fxBeginTime,
        float interval)
    {
        // The caller's list may change before the last call.
        foreach (var (i, target) in targets.ToArray().Index())
            atk_ctrl.DelayCall(fxBeginTime + i * interval, _ =>
            {
                if (!target.IsNullOrDead())
                    target.GetAvatarController().AddFX(attacker, fx_id);
            });
    }
}
