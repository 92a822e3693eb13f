namespace Crownmere;

/// <summary>The lord's hallows. He wears one; it lets him use a certain item for nothing, again and again after a rest.</summary>
public sealed class HallowController : XActorBehaviour
{
    /// <summary>The hallow that the lord wears.</summary>
    public string? Worn => Owned.FirstOrDefault(static pair => pair.Value is JsonTree hallow && hallow.GetInt("on") == 1).Key;

    /// <summary>The owned ones, by their ids.</summary>
    public JsonTree getHallowDataList() => Owned;

    /// <summary>Until then he can't wear another one.</summary>
    public int hallow_replace_cd_time => Record?.GetInt("c_t") ?? 0;

    JsonTree? Record => Player.GetSubJsonTree("lord.hallows");

    JsonTree Owned => Record?.GetSubJsonTree("list") ?? JsonTree.Empty;

    /// <summary>The hallow that the lord wears, when its gift is ready.</summary>
    public string? CheckCanUseHallowFreeSpectialEffect() => // sic
        Worn is { } id && Owned.GetSubJsonTree(id)!.GetInt("u_t") <= Now ? id : null;

    /// <summary>The item that a hallow makes free.</summary>
    public static string? GetHallowSpecialEffectItemId(string? hallow_id) =>
        string.IsNullOrEmpty(hallow_id) ? null : ConfigManager.GetConfig("hallows", hallow_id)?.GetString("item");

    /// <summary>The effects of a hallow; each has "effect", "target_f" and "extra_effect".</summary>
    public static JsonTree getHallowEffectConfig(string hallow_id) => ConfigManager.GetRow("hallows_effect", hallow_id);

    /// <summary>All hallows of the world, in the order of their numbers.</summary>
    public static List<string> getHallowIdsList() => [.. ConfigManager.GetTable("hallows_effect").Keys
        .OrderBy(static id => int.Parse(id[(id.IndexOf('_') + 1)..]))];

    /// <summary>Wears another one.</summary>
    public void replaceHallow(string hallow_id) => Ask("HallowsAction.equipHallows", JsonTree.Create("id", hallow_id), static record =>
        Player.UpdatePropertySet(new() { ["lord.hallows"] = record }));

    /// <summary>Asks who holds which.</summary>
    public static void requestHallowRank(UIEventCallback? cb) => Ask("HallowsAction.hallowsList", null, cb);

    public void SetHallowNextUseTime(string hallow_id, int u_t)
    {
        if (Owned.GetSubJsonTree(hallow_id) is { } hallow)
            hallow["u_t"] = u_t;
        else
            GlobalManager.LogError("error use " + hallow_id);
    }

    /// <summary>The first hallow is worn at once, so its buffs begin before the lord's record tells of it.</summary>
    public void addHallowData(string hallowId)
    {
        if (Record is null || Owned.ContainsKey(hallowId) || Worn is not null)
            return;
        RaiseBuffs(hallowId, 1);
        Lord.ViewLordInfo();
    }

    public void removeHallowData(string hallowId)
    {
        if (!Owned.ContainsKey(hallowId))
            return;
        if (Worn == hallowId)
            RaiseBuffs(hallowId, -1);
        Lord.ViewLordInfo(_ => UIMgr.instance.OnEvent("HallowsUI", nameof(UIHallow.Refersh)));
    }

    /// <summary>A server that says what has changed tells all bonuses anew, and only when they have.</summary>
    void RaiseBuffs(string hallowId, int times)
    {
        if (PropController.IsTold)
            return;
        foreach (var entry in getHallowEffectConfig(hallowId).ValuesList<JsonTree>())
        {
            var effects = entry!.GetTree("effect");
            foreach (var (name, _) in effects)
            {
                var key = $"{entry.GetString("target_f")}_{name}";
                if (ConfigManager.GetConfig("tolvar_buff_type", key) is { } kind)
                    Buffs.SetBuffValue(key,
                        Buffs.GetBuffValue(key) + times * (kind.GetInt("percentage") == 1 ? effects.GetFloat(name) : effects.GetInt(name)));
            }
        }
    }
}

public static partial class GameObjectComponentEx
{
    public static HallowController GetHallowrController(this GameObject go) => go.GetComponent<HallowController>()!; // sic
}
