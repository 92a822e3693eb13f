namespace Crownmere;

/// <remarks>What there is to see of an effect.</remarks>
public partial class XObjectEffect
{
    /// <summary>What shows on the unit, and what flies to it.</summary>
    string m_fxUID = "", m_flyFxUID = "";

    /// <summary>Shows the visual effect of the row, for as long as this effect lasts.</summary>
    protected virtual void AddFx()
    {
        var id = prop.GetString("fx_id");
        if (id == "" || master.IsNullOrDead())
            return;
        var type = ConfigManager.GetRow("fx", id).GetString("type");
        if (FxHelper.IsFlyFx(type) || FxHelper.IsFlyColliderFx(type) || FxHelper.IsChainFx(type))
        {
            if (!sender.IsNullOrDead())
                m_flyFxUID = GetFxUID(FxHelper.CreateFlyFx(id, sender, sender.Position, master, master.Position));
        }
        else if (type == "scene")
        {
            FxHelper.CreateSceneFx(id, master.Position, sender);
        }
        else
        {
            m_fxUID = master.GetAvatarController().AddFX(sender, "", id, belongSkillID, keep_time);
        }
    }

    /// <summary>Floats the text of the row over the unit.</summary>
    protected virtual void FlowTip()
    {
        var text = prop.GetString("flow_tip");
        if (text != "" && !prop.GetBool("not_flow_tip") && !master.IsNullOrDead())
            master.GetAvatarController().FlowObjectEffectText(text, prop.GetString("flow_color"));
    }

    protected static void Tell(GameObject? unit, string tip, string text = "") =>
        unit.Alive()?.GetAvatarController().FlowTextByID(tip, text);

    /// <summary>Shows a visual effect that a key of the row names, at a place of the field.</summary>
    protected void ShowAt(Vector3 pos, string key, GameObject? by, string ofSkill = "")
    {
        if (prop.GetString(key) is { Length: > 0 } id)
            ObjectBuilder.CreateFxEffect(new() { ["fx_id"] = id, ["src_pos"] = pos, ["sender"] = by, ["belong_skill_id"] = ofSkill });
    }

    /// <summary>Sends a visual effect from a place to a unit.</summary>
    /// <param name="key">Where the row names it.</param>
    /// <param name="by">Who sends it.</param>
    /// <param name="from">Where it starts.</param>
    /// <param name="target">Where it goes.</param>
    /// <param name="onHit">Called when it arrives, or at once when there is nothing to send.</param>
    /// <returns>Its uid, or "".</returns>
    protected string Send(string key, GameObject? by, Vector3 from, GameObject? target, CsCallbackFunc onHit)
    {
        var fx = prop.GetString(key) is not { Length: > 0 } id ? null : ObjectBuilder.CreateFxEffect(new()
        {
            ["fx_id"] = id,
            ["sender"] = by,
            ["src_object"] = by,
            ["src_pos"] = from,
            ["target_object"] = target,
            ["on_hit"] = onHit,
        });
        if (fx is null)
            onHit(XEvent.Empty);
        return GetFxUID(fx);
    }

    /// <remarks>Its object may serve another visual effect by the time that this one ends.</remarks>
    static string GetFxUID(GameObject? fx) => fx.Alive()?.GetComponent<FxEffect>()?.uid ?? "";

    void RemoveFx()
    {
        // Also from a dead unit: it may rise again.
        if (m_fxUID != "")
            master.Alive()?.GetAvatarController().RemoveFX(m_fxUID);
        if (m_flyFxUID != "")
            ObjectBuilder.DestroyFxEffect(m_flyFxUID);
    }
}
