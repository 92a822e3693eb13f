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

    /// <summary>What a piece of hero equipment adds at its level.</summary>
    public static JsonTree? GetEquipCp(JsonTree equip) =>
        ConfigManager.GetConfig("hero_eq", equip.GetString("id"))?.GetSubJsonTree($"{HeroController.GetHeroEquipLv(equip)}.cp");

    /// <summary>What a piece of the lord's equipment adds before it is strengthened.</summary>
    public static JsonTree GetLordEquipBaseProp(string equipId) => Effects.Sum(ConfigManager.GetConfig("tolvar_eq_effect", equipId));
}
