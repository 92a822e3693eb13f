/*
 * Checks what single blows and heals are worth and how long even battles last. The damage and heal
 * cases hand CombatController a context built on the spot, so the striker or healer has just the
 * figures written here. The last case fights whole battles from several seeds.
 */
namespace Crownmere.Tests;

public sealed class DamageTests : EffectTest
{
    /// <summary>
    /// With the default defence of 10 the rows fit 100 * 10 / (10 + defence): a "through" of 0.9
    /// leaves a defence of 1 and gives 91. By that rule a defence of 990 would leave 1, yet 5 is
    /// expected, so a blow keeps a least share.
    /// </summary>
    [Theory]
    [InlineData(50, "attack", 100)]
    [InlineData(100, "attack", 100, "depth", 2)]
    [InlineData(91, "attack", 100, "through", 0.9)]
    [InlineData(5, "attack", 100, "defence", 990)]
    [InlineData(60, "attack", 100, "skill_damage_add", 20)]
    [InlineData(75, "attack", 100, "dmg_incr", 0.5)]
    [InlineData(0, "attack", 100, "dmg_decr", 1)]
    [InlineData(100, "attack", 100, "critical_attack", 1e9)]
    public void A_blow_weighs_attack_against_defence(int expected, params object[] values)
    {
        var row = JsonTree.Create(values);
        var own = new JsonTree { ["attack"] = row.GetFloat("attack"), ["physical_through"] = row.GetFloat("through") };
        // Merging the row brings in bonuses such as "dmg_incr" under their own names.
        own.Merge(row);
        // A defence of ten halves a blow of a hundred.
        var target = Enemy.GetCombatController().GetCombatProps();
        target.Clear();
        target["physical_defense"] = row.GetFloat("defence", 10);
        target["dmg_decr"] = row.GetFloat("dmg_decr");
        target["max_hp"] = 1000;

        var blow = new DamageContext { Striker = new() { attackerNcp = own }, damageType = DAMAGE_TYPE.PHYSICAL_ATTACK };
        var hit = CombatController.DoDamage(Enemy, blow, row.GetFloat("depth", 1));

        Assert.InRange(hit.value, expected * 0.98f, expected * 1.02f + 0.5f);
        Assert.Equal(row.ContainsKey("critical_attack") ? DMG_RESULT.CRITICAL : DMG_RESULT.NORMAL, hit.type);
    }

    [Fact]
    public void A_heal_grows_with_the_healer_and_stops_at_full_hp()
    {
        SetHp(Enemy, 100);
        var healer = new HealContext { Striker = new() { attackerNcp = new() { ["attack"] = 100 } } };

        var heal = CombatController.DoHeal(Enemy, healer, 2)!;

        Assert.InRange(heal.cureValue, 197, 202);
        Assert.Equal(100 + heal.cureValue, Hp(Enemy));
        CombatController.DoHeal(Enemy, healer with { directHealValue = 1_000_000 }, 1);
        Assert.Equal(Enemy.GetCombatController().GetMaxHP(), Hp(Enemy));
    }

    [Theory]
    [InlineData("H1 H2 H3 H5 H6")]
    [InlineData("H1 H4 H9 H2 H7")]
    public void Equal_teams_mostly_fight_for_20_to_60_seconds(string team)
    {
        var times = new List<float>();
        for (uint seed = 1; seed <= 5; seed++)
        {
            Fight(team, team, seed);
            RunUntil(() => Battle.battleState == BATTLE_STATE.END);
            times.Add(Battle.useBattleTimeF);
        }
        times.Sort();
        // The middle of five sorted times is the median, so two battles may fall outside the
        // range.
        Assert.InRange(times[2], 20, 60);
    }
}
