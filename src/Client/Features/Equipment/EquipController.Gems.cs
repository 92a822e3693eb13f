namespace Crownmere;

/// <remarks>The sockets of the lord's equipment and what sits in them.</remarks>
public sealed partial class EquipController
{
    /// <summary>The least quality that opens a socket.</summary>
    public static int GetEquipGemUnLockCondition(int slot) => ConfigManager.GetTable("gem_unlock").GetInt($"{slot}");

    public static bool CheckEquipGemIsUnlock(int slot, int eq_quality) => eq_quality >= GetEquipGemUnLockCondition(slot);

    /// <summary>Whether a socket of a piece is open: by its quality or, for the last ones, by its strength.</summary>
    public static bool CheckEquipGemIsUnlock(LordEquipData equip, int slot) =>
        GemRules.IsOpen(Tables, slot, equip.Quality, equip.eq_lv);

    /// <summary>How many sockets are open. The last one never opens first.</summary>
    public static int GetGemUnlockCount(LordEquipData equip) =>
        Enumerable.Range(1, GemController.GEM_MAX_POS - 1).Count(slot => CheckEquipGemIsUnlock(equip, slot));

    /// <summary>The gems of a piece, worn or not; null when it has none.</summary>
    public JsonTree? GetGemByIdu(string? idu) => GetEquipByIdu(idu).EquipJt?.GetSubJsonTree("gem");

    /// <summary>How many gems are of at least a level.</summary>
    public static int GetGemCount(JsonTree tolvar_gem, JsonTree gem, int target) =>
        gem.Keys.Count(socket => tolvar_gem.GetInt(gem.GetString(socket) + ".1.lv") >= target);

    /// <summary>The best bonus that a piece has earned with many good gems; null when it has none.</summary>
    public JsonTree? GetEquipExtendEffect(string? idu) => GetGemByIdu(idu) is { Count: > 0 } gems
        ? GemRules.Light(Tables, [.. gems.Values.OfType<string>().Where(static gem => gem != "")]) : null;

    /// <summary>The light that such a bonus gives a piece.</summary>
    public string? GetEquipEffectName(string? idu) =>
        GetEquipExtendEffect(idu)?.GetString("special_effect") is { Length: > 0 } name ? name : null;
}
