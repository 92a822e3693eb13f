namespace Crownmere;

/// <remarks>The effects that a unit carries.</remarks>
public sealed partial class AvatarController
{
    /// <summary>Attached effects by uid. They belong to the builder of effects.</summary>
    readonly Dictionary<string, FxEffect> m_fxEffects = [];

    public string AddFX(GameObject? sender, string fx_id) => AddFX(sender, fx_id, "");

    public string AddFX(GameObject? sender, string fx_id, string belong_skill_id) => AddFX(sender, "", fx_id, belong_skill_id, 0);

    /// <summary>Attaches an effect. Answers its uid, or an empty text when there is none.</summary>
    public string AddFX(GameObject? sender, string boneName, string fxID, string belong_skill_id, float keep_time)
    {
        if (fxID == "")
            return "";
        var uid = BattleLocalUIDGenerator.NextUID();
        var ps = JsonTree.Create("uid", uid, "fx_id", fxID, "src_object", gameObject, "sender", sender, "belong_skill_id", belong_skill_id);
        if (boneName != "")
            ps.SetString("bone_name", boneName);
        if (keep_time != 0)
            ps.SetFloat("keep_time", keep_time);
        ps.prototype = ConfigManager.GetConfig("fx", fxID);
        // What would fly elsewhere sticks to the unit here.
        if (ps.GetString("type") is not ("frost" or "material" or "surround" or "color_hue"))
            ps.SetString("type", "attach");
        if (ObjectBuilder.CreateFxEffect(ps)?.GetComponent<FxEffect>() is not { State: FxEffect.STATE.INITED } fx)
            return "";
        m_fxEffects[uid] = fx;
        return uid;
    }

    public FxEffect? GetFx(string fx_uid) => m_fxEffects.GetValueOrDefault(fx_uid);

    public void RemoveFX(string? fx_uid)
    {
        if (fx_uid is not null && m_fxEffects.Remove(fx_uid, out var fx) && fx.IsAlive())
            ObjectBuilder.DestroyFxEffect(fx);
    }

    /// <summary>Ends all effects but those that play out by themselves.</summary>
    public void RemoveAllFX()
    {
        foreach (var fx in m_fxEffects.Values.ToArray())
            if (fx is { Destroyed: false, isHitFx: false, isScreenShakeFx: false })
                ObjectBuilder.DestroyFxEffect(fx);
        m_fxEffects.Clear();
    }

    /// <summary>Forgets an effect that has ended by itself.</summary>
    public void OnAttachFxDestroyed(FxEffect fx)
    {
        foreach (var (uid, attached) in m_fxEffects)
        {
            if (attached != fx)
                continue;
            m_fxEffects.Remove(uid);
            return;
        }
    }
}
