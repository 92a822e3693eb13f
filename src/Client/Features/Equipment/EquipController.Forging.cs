namespace Crownmere;

/// <remarks>What the smith works on. A piece lies in the bag already while he makes it.</remarks>
public sealed partial class EquipController
{
    const string Forge = "B22";

    /// <summary>The forge's record; empty when there is none.</summary>
    public static JsonTree GetB22BuildData() => City.GetBuildById(Forge) ?? new();

    /// <summary>Whole seconds of the smith's work in the player's forge.</summary>
    public static int GetRealForgeTime(int config_time) =>
        (int)(config_time / (1 + (ZemCityController.GetBuildingCfg(Forge, City.GetBuildLv(Forge))?.GetFloat("effect.forging_time") ?? 0)));

    /// <summary>Whether the smith is at work.</summary>
    /// <param name="equip">The piece that he makes.</param>
    public bool GetBuildForgingData(out LordEquipData equip) => GetBuildForgingData(out equip, out _, out _, out _);

    /// <param name="equip">The piece that he makes.</param>
    /// <param name="sec">How long it still takes.</param>
    /// <param name="end_time">When it is done.</param>
    /// <param name="count_time">How long it takes in all.</param>
    public bool GetBuildForgingData(out LordEquipData equip, out int sec, out int end_time, out int count_time)
    {
        var forge = GetB22BuildData();
        (equip, sec, end_time, count_time) = (default, 0, forge.GetInt("eq_f_t"), 0);
        if (end_time <= Now)
            return false;
        var idu = forge.GetString("eq_f_idu");
        var piece = GetEquipByIduInBag(idu);
        (equip, sec) = (new(idu, piece.Id, piece.EquipJt, piece.ItemCfg), end_time - Now);
        count_time = GetRealForgeTime(equip.AdvanceConfig.GetInt("forging_time"));
        return true;
    }
}
