namespace Crownmere;

/// <remarks>Stars of ancient equipment, and the effects that refining adds to a piece.</remarks>
public sealed partial class EquipController
{
    /// <summary>Tells screens that a piece has got a star or other effects.</summary>
    public const string Refined = "lord_equip_refine";

    public static JsonTree? GetEquipStarCfg(string equipId) => GetEquipStarCfg(GetEquipTypeEnum(equipId));

    /// <summary>What stars add and cost; only ancient pieces have any.</summary>
    public static JsonTree? GetEquipStarCfg(EquipTypeEnum equipType) =>
        equipType == EquipTypeEnum.Ancient ? ConfigManager.GetConfig("ancient_eq_star") : null;

    public void EquipStarUp(string idu, EquipTypeEnum type, UIEventCallback? cb) =>
        Ask("LordAction.equipStarUp", JsonTree.Create("equip_idu", idu), info =>
        {
            UpdateLordEuiqpData(type, idu, "slv", info.GetInt("lv")); // sic
            cb?.Invoke(info);
        });

    /// <summary>Rolls the effects of a piece anew.</summary>
    /// <param name="lockId">The places that keep theirs, such as "1,3".</param>
    /// <param name="cb">Hears of refusals too.</param>
    public void EquipSuccinct(string idu, string lockId, EquipTypeEnum type, Action<string, JsonTree> cb)
    {
        var request = JsonTree.Create("equip_idu", idu);
        if (lockId != "")
            request["lock"] = lockId;
        Ask("LordAction.equipSuccinct", request, (error, info) =>
        {
            if (error == HttpController.Ok)
                UpdateLordEuiqpData(type, idu, "inct", info.GetSubJsonTree("inct")); // sic
            cb(error, info);
        });
    }

    /// <summary>Notes a new value of a piece, wherever it lies.</summary>
    public void UpdateLordEuiqpData(EquipTypeEnum type, string idu, string key, object? value) // sic
    {
        var outfit = type == EquipTypeEnum.Ancient ? s_ancient : s_general;
        var place = m_lord_equip_bags?.ContainsKey(idu) == true ? $"{Stored}.{idu}"
            : Position(outfit, idu) is > 0 and var site ? $"{outfit.Worn}.{site}" : "";
        if (place == "")
            return;
        Player.UpdatePropertySet(new() { [$"lord.{place}.{key}"] = value });
        GlobalManager.eventService.FireEvent(Refined, JsonTree.Empty);
    }

    public static JsonTree? GetRefineEffectRuleCfg(EquipTypeEnum equipType) =>
        ConfigManager.GetConfig(equipType == EquipTypeEnum.Ancient ? "ancient_refine_effect_rule" : "refine_effect_rule");

    /// <summary>How good a refined effect is, from 1 on.</summary>
    public static int GetBuffGrade(EquipTypeEnum equipType, string id, float val)
    {
        var bands = Bands(equipType, id);
        return bands.Count == 0 ? 1 : bands.FindIndex(most => val <= most) is >= 0 and var band ? band + 1 : bands.Count;
    }

    /// <summary>How near a refined effect is to the best of its kind, as a text in brackets.</summary>
    public static string GetBuffPercent(EquipTypeEnum equipType, string id, float val, out Color colour)
    {
        var bands = Bands(equipType, id);
        colour = XColorTable.QualityToColor(GetBuffGrade(equipType, id, val));
        return bands.Count == 0 ? "" : $"({XUtil.ToPercent(MathF.Round(Math.Clamp(val / bands.Max(), 0, 1), 2))})";
    }

    public static bool UnlockRefineBuff(JsonTree? equipJt) => equipJt?.GetSubJsonTree("inct.b") is { Count: > 0 };

    /// <summary>The upper ends of the grades of an effect.</summary>
    static List<float> Bands(EquipTypeEnum equipType, string id) =>
        [.. (GetRefineEffectRuleCfg(equipType)?.GetSubJsonTree(id + ".buff") ?? JsonTree.Empty).Values.OfType<JsonTree>()
            .Select(static band => band.GetFloat("max"))];
}
