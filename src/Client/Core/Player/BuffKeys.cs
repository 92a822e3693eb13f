/*
 * Holds the text keys of buffs as compile-time constants. Keys come in two forms, bare such as
 * "hp" and with a leading "10_", and the prefix is part of the key. A constant's name doesn't
 * always follow its text, so search for both when tracing a buff. Callers compile the values in,
 * so assemblies that use them must be rebuilt after a change.
 */
namespace Crownmere;

/// <summary>Names of buffs: whom they concern, and what they change.</summary>
public static class BuffKeys
{
    public const string DEF_P = "def_p";
    public const string DEF_M = "def_m";
    public const string HP = "hp";
    public const string HP_MAX = "hp_max";
    public const string DMG = "dmg";
    public const string DMG_DOWN = "dmg_down";
    public const string HP_WALL = "hp_wall";
    public const string SPD_MARCH = "10_spd_march";
    public const string SPD_TRANSPORT = "10_spd_transport";
    public const string SPD_COLLECTMARCH = "10_spd_collectmarch";
    public const string SPD_LAIRMARCH = "10_spd_lairmarch";
    public const string SPD_BUILD = "10_spd_build";
    /// <summary>
    /// Differs from SPD_BUILD only by the missing "10_"; the two are separate keys and can't stand
    /// in for each other.
    /// </summary>
    public const string LOGIN_SPD_BUILD = "spd_build";
    public const string LOGIN_SPD_BUILD_RES = "spd_build_res";
    public const string SPD_TRAIN = "10_spd_train";
    public const string TRAIN_SCALING = "10_train_scaling";
    public const string CONTAIN_WS_S = "10_contain_ws_s";
    /// <summary>
    /// The prefixed partner of LOGIN_SPD_BUILD_RES, whose text is "spd_build_res".
    /// </summary>
    public const string SPD_BUILD_RES = "10_spd_build_res";
    public const string SPD_COLLECT = "10_spd_collect";
    public const string SPD_TRAP = "10_spd_trap";
    public const string WT = "10_wt";
    /// <summary>
    /// The capital letter counts: an ordinal comparison doesn't match "10_r_yield". The same holds
    /// for the other yields.
    /// </summary>
    public const string R_YIELD = "10_R_yield";
    public const string S_YIELD = "10_S_yield";
    public const string W_YIELD = "10_W_yield";
    public const string I_YIELD = "10_I_yield";
    public const string CY_CELLAR = "10_cy_cellar";
    public const string UNLOCK_MONSTERLV = "10_unlock_monsterlv";
    public const string LIMIT_ENERGY = "10_limit_energy";
    public const string RECOVER_ENERGY = "10_recover_energy";
    public const string CONSUME_ENERGY = "10_consume_energy";
    public const string DAMAGE_MONSTER = "10_damage_monster";
    /// <summary>
    /// The text is that of DAMAGE_MONSTER plus "_1", so a prefix match on the shorter key catches
    /// this one too.
    /// </summary>
    public const string DAMAGE_MONSTER_FOR_GOOD = "10_damage_monster_1";
    public const string G_YIELD = "10_G_yield";
    public const string SPD_TECHNOLOGY = "10_spd_technology";
    public const string SHIELD = "10_shield";
    public const string CR = "10_cr";
    public const string MARCH_MULTIPLE = "10_march_multiple";
    public const string MARCH_SIZE = "10_march_size";
    public const string ALTAR_BLESS_TIME = "10_bless_time";
    public const string MARCH_MONSTER_SPD = "10_spd_monster";
    public const string CORP_LIMIT = "10_corps_limit";
    public const string U_BUILD_RES = "10_u_build_res";
    /// <summary>
    /// The text has no "u_", unlike those of U_BUILD_RES and U_MONSTER_DAMAGE.
    /// </summary>
    public const string U_FLAG_NUM = "10_flag_num";
    public const string SPD_MASS = "10_spd_mass";
    public const string U_MONSTER_DAMAGE = "10_u_monster_damage";
    public const string PEACE_CONDITION = "10_peace_condition";
    public const string WATER_RECOVERY_SPD = "10_water_recovery";
    public const string WATER_LIMIT = "10_water_limit";
    public const string WATER_COST = "10_water_cost";
    public const string CUER_CR = "10_cure_cr"; // sic
    public const string TEMPLE_CAPACITY = "10_temple_capacity";
    public const string B38_CAPACITY = "10_b38_capacity";
}
