/*
 * Works out the two bonuses that depend on who strikes. Land adds the elemental damage to the
 * hit's reckoned value, then multiplies that sum by a factor that includes the hero-type bonus.
 * Both take the attacker from AttackerHeroID and give 0 where nothing applies.
 */
namespace Crownmere;

/// <remarks>Heroes of an element strike with it, and some kinds of heroes are strong against others.</remarks>
public sealed partial class DamageObject
{
    /// <summary>By "e_type", from 1 on.</summary>
    static readonly (string Attack, string Defence)[] s_elements =
    [
        ("atk_w", "def_w"), ("atk_f", "def_f"), ("atk_t", "def_t"), ("atk_e", "def_e"), ("atk_h", "def_h"), ("atk_d", "def_d"),
        ("atk_p", "def_p"),
    ];

    string AttackerHeroID => GlobalManager.currentBattleState?.GetHeroProp(Striker.attackerUID)?.GetString("id") ?? "";

    static int __CalElementAttack(JsonTree s_cp, JsonTree t_cp, string atk_hero_id)
    {
        var element = ConfigManager.GetRow("hero", atk_hero_id).GetInt("e_type");
        // The type counts from 1 and the table from 0, so 2 picks "atk_f" and "def_f".
        if (element < 1 || element > s_elements.Length)
            return 0;
        var (attack, defence) = s_elements[element - 1];
        var force = s_cp.GetInt(attack);
        // Defence is taken off flat: 120 against 50 adds 70, against 150 nothing.
        return force < 1 ? 0 : Math.Max(force - t_cp.GetInt(defence), 0);
    }

    /// <summary>Only counts in the advanced arena.</summary>
    static float CalcPropAttackAddPercent(string attackHeroID, string beAttackHeroID)
    {
        if (GlobalManager.currentBattleState?.context?.pkType != (int)BattleMgr.enPkType.AdvancedArena
            || ConfigManager.GetConfig("hero", attackHeroID) is not { } attacker
            || ConfigManager.GetConfig("hero", beAttackHeroID) is not { } struck)
            return 0;
        var kind = struck.GetInt("hero_type");
        // The struck hero's type picks the attacker's column, so type 2 reads "bonus2".
        return HeroController.sHeroTypeStrongAgainst.GetValueOrDefault(attacker.GetInt("hero_type")) == kind
            ? attacker.GetFloat($"bonus{kind}") : 0;
    }
}
