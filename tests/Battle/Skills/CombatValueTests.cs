/*
 * Checks the numbers a hero fights with: how attack is put together from property trees, and how
 * rage and hp change within their limits. Each test starts a duel with one plain skill, writes raw
 * values into Props or the combat values, and then asks Combat for the outcome. The limits of 1000
 * hp and 1000 rage come from the hero that Duel builds.
 */
namespace Crownmere.Tests;

public sealed class CombatValueTests : DuelTest
{
    const string Blow = """{"S1": {"skill_type": 1}}""";

    [Fact]
    public void Values_are_made_of_four_trees_and_never_fall_below_zero()
    {
        Duel(Blow);
        // Own value, share, extra, second own value, result.
        foreach (var (own, share, extra, second, result) in new (float, float, float, float, float)[]
            { (100, 0.2f, 15, 0, 135), (100, -2, 15, 0, 15), (0, 0.5f, 0, 0, 0), (100, 0.5f, -400, 30, 30) })
        {
            Props.SetFloat("n_cp.attack", own, false);
            Props.SetFloat("e_cp_p.attack", share, false);
            Props.SetFloat("e_cp.attack", extra, false);
            Props.SetSubJsonTree("n_cp_2", JsonTree.Create("attack", second), false);
            Hero.FireEvent("e_cp.attack");
            // The rows fit own * (1 + share), not below 0, plus extra, again not below 0, plus the
            // second own value. So 100 * 1.2 + 15 = 135, and 100 * 1.5 - 400 falls to 0 before the
            // last 30 is added.
            Assert.Equal(result, Combat.GetCombatProps().GetFloat("attack"));
        }
    }

    [Fact]
    public void Rage_grows_with_blows_and_kills_within_its_bar()
    {
        Duel(Blow);
        // Halves go to the even number, so 12.5 gives 12 and 13.5 gives 14. The last two rows stop
        // at the ends of the bar, 1000 and 0.
        foreach (var (before, gain, after) in new (int, float, int)[] { (0, 12.5f, 12), (0, 13.5f, 14), (990, 50, 1000), (10, -50, 0) })
        {
            Props.SetInt("rage", before, false);
            Combat.AddRage(gain);
            Assert.Equal(after, Combat.GetRage());
        }

        Combat.GetCombatProps().SetFloat("behit_rage_recover_factor", 0.5f);
        Combat.BeHitRecoverRage(200);
        Assert.Equal(100, Combat.GetRage());
        Combat.BeHitRecoverRage(1);
        // Half of 1 would round to 0 by the rule above, yet a hit still brings 1.
        Assert.Equal(101, Combat.GetRage());
        Enemy.GetPropController().SetInt("kill_recover_rage_value", 150, false);
        Combat.KillRecoverRage(Enemy);
        Assert.Equal(251, Combat.GetRage());
    }

    [Fact]
    public void Hp_fall_to_zero_at_most_and_come_back_every_few_seconds()
    {
        Duel(Blow);
        var told = Listen(Hero, "property_change.hp");
        Props.SetInt("hp", 30, false);
        var hit = new DamageCalContext { value = 0, damageType = DAMAGE_TYPE.MAGICAL_ATTACK };
        Assert.Equal(30, Combat.__DamageHP(hit));
        hit.value = 100;
        Assert.Equal(0, Combat.__DamageHP(hit));
        Assert.Equal(30, hit.final_dmg_hp);
        // Counts from Listen on, with the write of 30 and the blow of 0 included, so just one of
        // these steps may tell of a change.
        Assert.Single(told);

        Props.SetInt("hp", 500, false);
        Combat.GetCombatProps().SetFloat("hp_recover_value", 1000);
        Hero.GetBehaviorController().SetNoAutoRestoreHp(true);
        RunSeconds(10);
        Assert.Equal(500, Combat.GetHP());
        Hero.GetBehaviorController().SetNoAutoRestoreHp(false);
        RunSeconds(10);
        Assert.InRange(Combat.GetHP(), 501, 1000);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Whoever_mends_no_wounds_in_a_battle_does_not_begin_when_a_spell_ends_that_forbids_it(bool isForbidden)
    {
        Duel(Blow);
        Props.SetInt("hp", 500, false);
        Combat.GetCombatProps().SetFloat("hp_recover_value", 1000);
        Hero.GetBehaviorController().SetNoAutoRestoreHp(isForbidden);
        Hero.GetEffectController().AddEffect(Enemy, new(), JsonTree.Create("effect_type", "NoAutoRestoreHp", "keep_time", 9));
        RunSeconds(8);
        Assert.Equal(500, Combat.GetHP());
        RunSeconds(10);
        // After 8 s the spell of 9 s still holds, after 18 s it is over. If its end simply cleared
        // the ban, a hero who was forbidden before would start to heal here.
        Assert.Equal(isForbidden, Combat.GetHP() == 500);
    }
}
