/*
 * Checks how effects lessen, share out, return and reward damage, and how blows bring on further
 * effects. A test lays effects on units with Put, strikes with Hit, whose first unit is struck by
 * the second and which returns the damage left for the struck one, and then reads life, effect
 * counts or combat statistics. Some consequences come later than the blow itself, so Pass has to
 * let battle time run before they are read.
 */
namespace Crownmere.Tests;

/// <summary>What effects make of blows.</summary>
public sealed class HitEffectTests : EffectTest
{
    [Fact]
    public void A_shield_wears_out_and_the_newest_effect_acts_first()
    {
        // The shield soaks up 300 in all: the first blow of 200 is swallowed whole, and the 100
        // still left take half of the second.
        var shield = Put(Friend, Friend, "effect_type", "DamageDecrease", "numeric_type", "decrease_damage", "base_value_added", 300);
        Assert.Equal((0, 100), (Hit(Friend, Enemy, 200), Hit(Friend, Enemy, 200)));
        Pass(0.1f);
        Assert.Equal(XEffect.STATE.STOPPED, shield!.state);

        // The percentage is put last and so acts first: 200 halves to 100, and 60 off leaves 40.
        // The other way round, (200 - 60) / 2 would give 70. The magical blow is halved alone, as
        // the 60 count against physical ones.
        Put(Friend, Friend, "effect_type", "DamageDecrease", "numeric_type", "physical_decrease_damage", "base_value_added", 60);
        Put(Friend, Friend, "effect_type", "DamagePercentDecrease", "numeric_type", "decrease_damage", "base_value_added", 0.5);
        Assert.Equal(40, Hit(Friend, Enemy, 200));
        Assert.Equal(100, Hit(Friend, Enemy, 200, DAMAGE_TYPE.MAGICAL_ATTACK));
    }

    /// <summary>
    /// The value is 2 in each case: it doubles 100 to 200, takes 2 off to leave 98, or, as a share
    /// of 200 percent, brings the damage down to 0 and not below. Where the type has no bearing on
    /// the kind of effect, 100 stays 100.
    /// </summary>
    [Theory]
    [InlineData("DamageMulti", "physical_damage", 200, 100)]
    [InlineData("DamageMulti", "damage", 100, 100)]
    [InlineData("DamageDecrease", "magical_decrease_damage", 100, 98)]
    [InlineData("DamageDecrease", "all_decrease_damage", 100, 100)]
    [InlineData("DamagePercentDecrease", "all_decrease_damage", 0, 0)]
    public void A_type_says_which_blows_are_meant(string kind, string type, int physical, int magical)
    {
        Put(Friend, Friend, "effect_type", kind, "numeric_type", type, "base_value_added", 2);
        Assert.Equal((physical, magical), (Hit(Friend, Enemy, 100), Hit(Friend, Enemy, 100, DAMAGE_TYPE.MAGICAL_ATTACK)));
    }

    [Fact]
    public void A_reflected_blow_is_thrown_back_only_once()
    {
        // Both carry a mirror, so a blow could fly to and fro. Enemy still loses half of 100,
        // which shows that his own mirror lets the returned blow through.
        foreach (var unit in (GameObject[])[Friend, Enemy])
            Put(unit, unit, "effect_type", "Reflect", "depth", 0.5);
        var hp = Hp(Enemy);
        Assert.Equal(0, Hit(Friend, Enemy, 100));
        Assert.Equal(hp - 50, Hp(Enemy));
    }

    [Fact]
    public void A_guard_takes_his_share_with_the_next_tick()
    {
        Put(Friend, Ally, "effect_type", "DamageTransfer", "base_value_added", 0.5);
        var hp = Hp(Friend);
        // An odd number shows the rounding: 150.5 each becomes 151 for Ally and 150 for the guard,
        // so the shares still add up to 301.
        Assert.Equal(151, Hit(Ally, Enemy, 301));
        Assert.Equal(hp, Hp(Friend));
        Pass(0.1f);
        Assert.Equal(hp - 150, Hp(Friend));
    }

    /// <summary>He is struck in the name of the one whom he guards.</summary>
    [Fact]
    public void Nobody_gains_by_the_wounds_of_his_guard()
    {
        Put(Friend, Ally, "effect_type", "DamageTransfer", "base_value_added", 0.5);
        // Ally would draw back all the damage dealt in his name. The guard's 50 must not count as
        // such: 300 less his own 50 stays 250, where stealing life would make it 300 again.
        Put(Ally, Ally, "effect_type", "SuckBlood", "percent", 1, "count", 9);
        SetHp(Ally, 300);
        Hit(Ally, Enemy, 100);
        Pass(0.1f);
        Assert.Equal(250, Hp(Ally));
        var deeds = CombatStatMgr.instance.GetCombatStat();
        Assert.Equal((0, 50), (Of(Ally, "dmg"), Of(Friend, "be_dmg")));

        int Of(GameObject unit, string deed) => deeds.GetInt($"1.hero.{unit.GetPropController().GetString("uid")}.{deed}.val");
    }

    [Fact]
    public void Thorns_answer_blows_of_their_kind()
    {
        // The list holds the kind that is answered: the magical blow goes unanswered, the physical
        // one, which Hit deals by default, does not.
        Put(Friend, Friend, "effect_type", "Thorn", "thorn_damage_type", new List<int> { 1 }, "damage_type", 2, "depth", 1);
        var hp = Hp(Enemy);
        Hit(Friend, Enemy, 10, DAMAGE_TYPE.MAGICAL_ATTACK);
        Pass(0.1f);
        Assert.Equal(hp, Hp(Enemy));
        Hit(Friend, Enemy, 10);
        Pass(0.1f);
        Assert.True(Hp(Enemy) < hp);
    }

    /// <summary>A guard is struck in his friend's name, and whoever strikes a mirror in his own.</summary>
    [Theory]
    [InlineData("Thorn")]
    [InlineData("Reflect")]
    [InlineData("DoWhenBeDamage")]
    public void Nobody_pays_himself_or_a_friend_back(string kind)
    {
        Put(Friend, Friend, "effect_type", kind, "thorn_damage_type", new List<int> { 1 }, "damage_type", 1, "depth", 1,
            "attach_effect_id", new List<string> { "E_weaken" });
        // Two blows of 10 are to come, and Friend must bear both in full. The properties serve all
        // three kinds, so an answer could show as lost life or as E_weaken on the striker.
        var before = (Hp(Friend) - 20, Hp(Ally));
        foreach (var by in (GameObject[])[Ally, Friend])
        {
            Hit(Friend, by, 10);
            Pass(0.1f);
            Assert.Equal(0, by.GetEffectController().GetEffectCount("E_weaken"));
        }
        Assert.Equal(before, (Hp(Friend), Hp(Ally)));
    }

    /// <summary>Neither poison nor what flies back at whoever has struck.</summary>
    [Theory]
    [InlineData("Thorn")]
    [InlineData("MoNengYongDong")]
    [InlineData("DoWhenBeDamage")]
    public void Only_blows_are_answered(string kind)
    {
        foreach (var unit in (GameObject[])[Friend, Enemy])
            Put(unit, unit, "effect_type", kind, "thorn_damage_type", new List<int> { 1 }, "damage_type", 1, "depth", 0.1f,
                "attach_effect_id", new List<string> { "E_weaken" });
        var before = (Hp(Enemy), Weakened(Enemy));
        Put(Friend, Enemy, "effect_type", "Curse", "percent", 0.01f, "count", 3, "keep_time", 1);
        Pass(1);
        Assert.Equal(before, (Hp(Enemy), Weakened(Enemy)));
        // Read again here, since the curse may have cost Friend life. From now on he may lose just
        // the 10 of the blow: more, or an E_weaken on him, would mean that Enemy's effect had
        // answered the answer.
        var hp = Hp(Friend);
        Hit(Friend, Enemy, 10);
        Pass(1);
        Assert.NotEqual(before, (Hp(Enemy), Weakened(Enemy)));
        Assert.Equal((hp - 10, 0), (Hp(Friend), Weakened(Friend)));

        static int Weakened(GameObject unit) => unit.GetEffectController().GetEffectCount("E_weaken");
    }

    [Fact]
    public void Stolen_life_lasts_for_so_many_blows()
    {
        Put(Friend, Friend, "effect_type", "SuckBlood", "percent", 0.5, "count", 2);
        SetHp(Friend, 100);
        for (var blow = 0; blow < 3; blow++)
            Hit(Enemy, Friend, 60);
        // Two blows give back half of 60 each, 100 + 30 + 30; the count of 2 is then used up, and
        // the third adds nothing.
        Assert.Equal(160, Hp(Friend));
    }

    [Fact]
    public void Blows_bring_effects_on_the_attacker_no_more_often_than_allowed()
    {
        Put(Friend, Friend, "effect_type", "DoWhenBeDamage", "cd", 2, "attach_effect_id", new List<string> { "E_weaken" });
        Hit(Friend, Enemy, 10);
        Hit(Friend, Enemy, 10);
        Pass(0.1f);
        Assert.Equal(1, Enemy.GetEffectController().GetEffectCount("E_weaken"));
        // With the 0.1 seconds before, this outlasts the cd of 2, so the next blow may bring a
        // second E_weaken beside the first.
        Pass(2);
        Hit(Friend, Enemy, 10);
        Pass(0.1f);
        Assert.Equal(2, Enemy.GetEffectController().GetEffectCount("E_weaken"));
    }

    [Fact]
    public void Every_third_blow_of_a_skill_is_critical()
    {
        Put(Enemy, Friend, "effect_type", "SkillCritical", "skill_id", "S", "base_value_added", 3);
        var attack = new DamageContext
        {
            Striker = new() { attackerNcp = new() { ["attack"] = 10 }, skillProp = new() { ["id"] = "S" } },
            damageType = DAMAGE_TYPE.PHYSICAL_ATTACK,
        };
        // The sequence is lazy: the blows fall while Assert.Equal walks through it, so going
        // through it twice would strike more often and shift the count.
        var blows = Enumerable.Range(0, 6).Select(_ => CombatController.DoDamage(Enemy, attack, 1).type);
        Assert.Equal([3, 3, 2, 3, 3, 2], blows.Select(static type => (int)type));
    }
}
