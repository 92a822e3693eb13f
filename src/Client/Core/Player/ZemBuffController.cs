namespace Crownmere;

/// <summary>
/// The player's bonuses: lasting ones, and timed ones that end by themselves. Values are shares (0.25 is a quarter more),
/// unless the buff counts things.
/// </summary>
public sealed partial class ZemBuffController : XActorBehaviour
{
    const string Lasting = "update_buff";
    const string Timed = "time_buff";

    /// <summary>Buff items that work on the city.</summary>
    public JsonTree mainCityBuffInfo => Player.GetSubJsonTree("mainCityBuff.buff_info") ?? new();

    public JsonTree login_buff => Player.GetSubJsonTree("login_buff") ?? new();

    public static float CalAddBuffValue(float val, float buff_val) => val * (1 + buff_val);

    public static float CalSubBuffValue(float val, float buff_val) => val / (1 + buff_val);

    /// <summary>A buff's text, with the sign of its value.</summary>
    public static string GetLocalizationPuxEffectFormat(string format, string key, float value, bool with_symbol) =>
        ZemBuffData.Write(format, Localization.Get(key),
            PropertyFormatMgr.FormatPropValue(key, value, false, false), with_symbol ? value : 0);

    /// <summary>What a buff is worth now.</summary>
    public float GetTotalBuffValue(string buffKey) => GetTotalBuffValueByTemporaryBuff(buffKey, Player.__GetJsonTree());

    public float GetTimeBuffValue(string buffKey) => GetTimeBuffValueByTemporaryBuff(buffKey, Player.__GetJsonTree());

    public float GetTimeBuffValue(int target, string Key) => GetTimeBuffValue($"{target}_{Key}");

    public float GetBuffValue(string buffKey) => GetBuffValueByTemporaryBuff(buffKey, Player.__GetJsonTree());

    public int GetBuffValue2(string buffKey) => Player.GetTree(Lasting).GetInt(buffKey);

    public void SetBuffValue(string buffKey, float v) => Player.SetFloat($"{Lasting}.{buffKey}", v, false);

    public void SetBuffValue(string buffKey, int v) => Player.SetInt($"{Lasting}.{buffKey}", v, false);

    /// <summary>What a buff is worth with other buffs than the player's, such as those of a planned formation.</summary>
    public static float GetTotalBuffValueByTemporaryBuff(string buffKey, JsonTree? temporaryBuff) =>
        GetTimeBuffValueByTemporaryBuff(buffKey, temporaryBuff) + GetBuffValueByTemporaryBuff(buffKey, temporaryBuff);

    public static float GetBuffValueByTemporaryBuff(string buffKey, JsonTree? temporaryBuff) =>
        temporaryBuff?.GetSubJsonTree(Lasting)?.GetFloat(buffKey) ?? 0;

    public static float GetTimeBuffValueByTemporaryBuff(string buffKey, JsonTree? temporaryBuff)
    {
        var sum = 0f;
        foreach (var entry in Entries(temporaryBuff?.GetSubJsonTree(Timed), buffKey))
            if (entry.GetInt64("endTime") > Now)
                sum += entry.GetFloat("add");
        return sum;
    }

    /// <summary>When the first of a buff's entries ends or ended; 0 for none.</summary>
    public int GetTimeBuffEndTime(string buffKey) =>
        Entries(Player.GetSubJsonTree(Timed), buffKey) is [var first, ..] ? first.GetInt("endTime") : 0;

    public int GetTimeBuffCount() => Player.GetTree(Timed).GetKeysArray().Count(key => GetTimeBuffValue(key) != 0);

    public float GetLoginBuff(string key) =>
        login_buff.GetSubJsonTree(key) is { } buff && buff.GetInt("end_time") > Now ? buff.GetFloat("add") : 0;

    public float GetGeniusBuffInfo(string key) => Player.GetFloat("buff_data.genius_add_rate." + key);

    public float GetShieldTime() => Math.Max(GetTimeBuffValue(BuffKeys.SHIELD), GetTimeBuffValue(BuffKeys.PEACE_CONDITION));

    /// <summary>How many soldiers may march together.</summary>
    public int GetSoliderLimitNum() => GetSoliderLimitNumByTemporaryBuff(Player.__GetJsonTree());

    public int GetSoliderLimitNumByTemporaryBuff(JsonTree? temporaryBuff) => ArmyRules.Soldiers(City.CastleRow,
        GetTotalBuffValueByTemporaryBuff(BuffKeys.MARCH_SIZE, temporaryBuff),
        GetTotalBuffValueByTemporaryBuff(BuffKeys.CORP_LIMIT, temporaryBuff));

    /// <summary>The march speed at a place; on the alliance's own land there is more.</summary>
    public float GetSPDMarchBuff(int k, int x, int y, string gid, string buff_name) =>
        GetTotalBuffValue(buff_name) + (buff_name == BuffKeys.SPD_MARCH && IsAtHome(k, x, y, gid) ? GetBuffValue("10_u_spd_march") : 0);

    public float GetAttackMonsterBuff(int k, int x, int y, string gid) =>
        GetTotalBuffValue(BuffKeys.DAMAGE_MONSTER) + (IsAtHome(k, x, y, gid) ? GetBuffValue(BuffKeys.U_MONSTER_DAMAGE) : 0);

    /// <summary>What a building gives, with all buffs on its yield.</summary>
    public float GetBuildEffectValueWithBuff(string key, float value, string res_tager, bool round_to_int)
    {
        if (key == "p_speed")
            value *= 1 + GetTotalBuffValue($"10_{res_tager}_yield") + GetTotalBuffValue("10_RES_yield");
        return round_to_int ? MathF.Round(value) : value;
    }

    bool IsAtHome(int k, int x, int y, string gid) =>
        GlobalManager.IS_NEW_MAP && gid != "" && Player.GetInt("groupBuildView.inArea") == 1
            && WorldMap.CheckGirdIsTerritoryExcludeInactivity(k, x, y, gid);

    /// <summary>A shield can come as its entry alone.</summary>
    static List<JsonTree> Entries(JsonTree? timed, string buffKey) => timed is null ? []
        : timed.GetObject(buffKey) is JsonTree one && one.ContainsKey("endTime") ? [one] : timed.GetSubJsonTreeList(buffKey);
}

public static partial class Game
{
    public static ZemBuffController Buffs => GlobalManager.main_actor.GetZemBuffController();
}

public static partial class GameObjectComponentEx
{
    public static ZemBuffController GetZemBuffController(this GameObject go) => go.GetComponent<ZemBuffController>()!;
}
