namespace Crownmere;

/// <summary>The lord's hallows. He wears one; it lets him use a certain item for nothing, again and again after a rest.</summary>
public sealed class HallowController : XActorBehaviour
{
    const string Hallows = "lord.hallows.list";

    /// <summary>The hallow that the lord wears, when its gift is ready.</summary>
    public string? CheckCanUseHallowFreeSpectialEffect() => // sic
        Owned.FirstOrDefault(static pair => pair.Value is JsonTree hallow && hallow.GetInt("on") == 1) is { Key: { } id, Value: JsonTree worn }
            && worn.GetInt("u_t") <= TimeMgr.instance.GetTimeStamp() ? id : null;

    /// <summary>The item that a hallow makes free.</summary>
    public static string? GetHallowSpecialEffectItemId(string? hallow_id) =>
        string.IsNullOrEmpty(hallow_id) ? null : ConfigManager.GetConfig("hallows", hallow_id)?.GetString("item");

    /// <summary>The effects of a hallow; each has "effect", "target_f" and "extra_effect".</summary>
    public static JsonTree getHallowEffectConfig(string hallow_id) =>
        ConfigManager.GetConfig("hallows_effect", hallow_id) ?? JsonTree.Empty;

    public void SetHallowNextUseTime(string hallow_id, int u_t)
    {
        if (Owned.GetSubJsonTree(hallow_id) is { } hallow)
            hallow["u_t"] = u_t;
        else
            GlobalManager.LogError("error use " + hallow_id);
    }

    JsonTree Owned => gameObject.GetPropController().GetSubJsonTree(Hallows) ?? JsonTree.Empty;
}
