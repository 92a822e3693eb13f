namespace Crownmere;

/// <remarks>What a unit's values come to in battle. Screens show the same rates.</remarks>
public sealed partial class DamageObject
{
    /// <summary>Seconds until a unit notices that its next blow is ready.</summary>
    const float NoticeTime = 0.1f;

    public static float GetMissRate(float s_miss) => Share(s_miss, "miss_factor_1") * Number("miss_factor_3");

    public static float GetCriticalRate(float criticalVal) =>
        Share(criticalVal, "critical_attack_factor_1") * Number("critical_attack_factor_3");

    public static float GetBloodAbsorbRate(float bloodAbsorbValue) =>
        Share(bloodAbsorbValue, "blood_absorb_factor_1") * Number("blood_absorb_factor_3");

    public static float GetHealOutputRate(float s_healOutput) => Share(s_healOutput, "heal_factor_1") * Number("heal_factor_3");

    /// <summary>How much shorter the pauses between blows get.</summary>
    public static float GetAttackSpeedRate(float attackSpeedValue) =>
        Math.Clamp(Share(attackSpeedValue, "attack_speed_factor_1") * Number("attack_speed_factor_2"), 0, 0.9f);

    /// <summary>Seconds between two blows.</summary>
    public static float GetAttackSpeed(float attackSpeedValue) =>
        (1 - GetAttackSpeedRate(attackSpeedValue)) * Number("attack_speed_cd_max");

    /// <summary>
    /// Seconds that a plain blow itself takes instead of its usual ones: the faster the unit, the fewer. It isn't over before the next one
    /// is ready, since the unit would rest then, and a little more speed would make it strike half as often again.
    /// </summary>
    public static float GetBlowTime(float attackSpeedValue, float usual) => Math.Max(
        GetAttackSpeed(attackSpeedValue) + NoticeTime, (1 - GetAttackSpeedRate(attackSpeedValue)) * usual);

    public static float GetRageRecoverRate(float rageRecoverVal, int level) => Share(rageRecoverVal, "rage_auto_recover_factor_1");

    public static float GetHpRecoverRate(float hpRecoverValue, int s_level) => hpRecoverValue == 0 ? 0
        : Number("hp_auto_recover_factor_3") * hpRecoverValue / (Number("hp_auto_recover_factor_1") + hpRecoverValue
            + Number("hp_auto_recover_factor_2") * MathF.Pow(s_level, Number("hp_auto_recover_factor_4")));

    /// <summary>Grows from 0 towards 1, ever more slowly.</summary>
    static float Share(float value, string half) => value == 0 ? 0 : value / (Number(half) + value);

    static float Number(string name) => ConfigManager.formula?.GetFloat(name) ?? 0;
}
