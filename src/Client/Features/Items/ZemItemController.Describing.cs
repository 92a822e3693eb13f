namespace Crownmere;

/// <remarks>What the tip of an item tells beside its name.</remarks>
public sealed partial class ZemItemController
{
    /// <summary>The ways to get an item, each a key of the texts "get_way_…".</summary>
    public static JsonTree? GetItemGetWayTip(string itemId)
    {
        var item = GetItemCfg(itemId);
        return !GlobalManager.IS_NEW_MAP && item?.GetSubJsonTree("get_way_tips_old") is { Count: > 0 } old
            ? old : item?.GetSubJsonTree("get_way_tips");
    }

    /// <summary>What a piece of the lord's equipment adds before it is strengthened.</summary>
    public static JsonTree GetLordEquipBaseProp(string equipId) =>
        GetLordEquipProp(ConfigManager.GetConfig("tolvar_eq_effect", equipId), 0);

    /// <summary>What its stars add to that.</summary>
    public static JsonTree GetLordEquipStarProp(string equipId, int slv) =>
        Effects.Sum(ConfigManager.GetConfig("tolvar_eq_effect", equipId),
            EquipController.CheckIsAncientEq(equipId) ? ConfigManager.GetRow("ancient_eq_star", $"{slv}").GetFloat("add") : 0);

    /// <param name="eq_lv">How far it is strengthened; 0 stands for the strength of the piece that the player has.</param>
    public JsonTree GetLordEquipProp(string itemID, int eq_lv) =>
        GetLordEquipProp(ConfigManager.GetConfig("tolvar_eq_effect", itemID), eq_lv == 0 ? Gear.EquipStrengthenLv(itemID) : eq_lv);

    public static JsonTree GetLordEquipProp(JsonTree? effects, int eq_lv) =>
        Effects.Sum(effects, 1 + (eq_lv < 1 ? 0 : ConfigManager.GetRow("lord_eq_str", $"{eq_lv}").GetFloat("add")));

    /// <summary>A line for each effect of a piece.</summary>
    /// <param name="flag">The colour of the values.</param>
    public List<string> GetLordEquipPropStrList(string itemID, string flag)
    {
        var effects = GetLordEquipProp(itemID, 0);
        return [.. effects.Keys.Where(key => effects.GetFloat(key) > 0).Select(key =>
            $"{Localization.Get("buff_name_" + key)}  {flag}"
                + $"{PropertyFormatMgr.FormatPropValue(key, effects.GetFloat(key), false, false)}[-]")];
    }

    /// <summary>A line for each effect that one piece has more or less of than another, their gems included.</summary>
    /// <param name="eq1">The own values of the piece before; nothing when there was none.</param>
    /// <param name="eq2">Those of the piece now.</param>
    public List<string>? GetCompareLordEquipPropStrList(JsonTree? eq1, JsonTree? eq2)
    {
        if (eq1 is not { Count: > 0 } && eq2 is not { Count: > 0 })
            return null;
        var (before, now) = (Sum(eq1), Sum(eq2));
        return [.. before.Keys.Union(now.Keys).Select(key => (Key: key, More: now.GetFloat(key) - before.GetFloat(key)))
            .Where(static effect => effect.More != 0).Select(static effect =>
            {
                var text = PropertyFormatMgr.FormatPropValue(effect.Key, effect.More, false, false);
                var (color, sign) = effect.More > 0 ? (Tints.Better, "+") : (Tints.Worse, "");
                return $"{color}{Localization.Get("buff_name_" + effect.Key)}  {sign}{text}[-]";
            })];

        JsonTree Sum(JsonTree? piece)
        {
            if (piece is not { Count: > 0 })
                return new();
            var effects = new JsonTree();
            GearRules.AddPiece(Tables, piece, effects);
            GearRules.AddGems(Tables, piece, effects);
            return effects;
        }
    }
}
