namespace Crownmere.Tests;

/// <summary>Two heroes against two, who stand still while the test puts effects on them and lets time pass.</summary>
public abstract class EffectTest : FightTest
{
    protected EffectTest()
    {
        Fight("H1 H2", "H9 H3");
        (Friend, Ally) = (Battle.aPlayerFormation.GetHero("H1")!, Battle.aPlayerFormation.GetHero("H2")!);
        (Enemy, Other) = (Battle.bPlayerFormation!.GetHero("H9")!, Battle.bPlayerFormation.GetHero("H3")!);
        // What heroes bring of their own would change the figures.
        foreach (var unit in (GameObject[])[Friend, Ally, Enemy, Other])
            unit.GetEffectController().RemoveAllEffect();
        Errors.Clear();
        CombatStatMgr.instance.EndCombat(0);
    }

    protected GameObject Friend { get; }

    protected GameObject Ally { get; }

    protected GameObject Enemy { get; }

    protected GameObject Other { get; }

    /// <summary>Puts an effect on a unit, described as in the table "effect", and lets it begin.</summary>
    protected XEffect? Put(GameObject unit, GameObject by, params ReadOnlySpan<object?> row)
    {
        var skill = new JsonTree { ["id"] = "S", ["level"] = 1, ["damage_type"] = 1 };
        var uid = unit.GetEffectController().AddEffect(by, skill, JsonTree.Create(row));
        Pass(0.1f);
        return unit.GetEffectController().GetEffect(uid);
    }

    /// <summary>Lets battle time pass, in which nobody but the effects does anything.</summary>
    protected void Pass(float seconds)
    {
        for (var ticks = (int)MathF.Round(seconds / BattleTimeMgr.perFrameTime); ticks > 0; ticks--)
        {
            foreach (var unit in (GameObject[])[Friend, Ally, Enemy, Other])
                unit.GetEffectController().ManualUpdate();
            foreach (var unit in (GameObject[])[Friend, Ally, Enemy, Other])
                unit.GetEffectController().ManualStartCoroutine();
            GlobalManager.battleTimeMgr.ManualUpdate();
        }
    }

    /// <summary>A blow of a fixed size, which is no matter of luck.</summary>
    protected static int Hit(GameObject unit, GameObject by, int damage, DAMAGE_TYPE kind = DAMAGE_TYPE.PHYSICAL_ATTACK, string skill = "S")
    {
        var before = Hp(unit);
        CombatController.DoDamage(unit, new()
        {
            Striker = new()
            {
                attacker = by, attackerUID = by.GetPropController().GetString("uid"),
                skillProp = new() { ["id"] = skill, ["skill_type"] = 1 },
            },
            damageType = kind, directDmgValue = damage,
        }, 1);
        return before - Hp(unit);
    }

    protected static int Hp(GameObject unit) => unit.GetCombatController().GetHP();

    protected static void SetHp(GameObject unit, int hp) => unit.GetPropController().SetInt("hp", hp, true);

    protected static float Value(GameObject unit, string type) => unit.GetCombatController().GetCombatProps().GetFloat(type);
}
