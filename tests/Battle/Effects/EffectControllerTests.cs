/*
 * Follows effects on a unit from AddEffect to their removal: when they begin, who refuses them,
 * and what death, rebirth and a frozen battle do to them. Put adds an effect and lets 0.1 seconds
 * pass, because nothing added counts before the effect controllers are next updated. Pass then
 * drives those updates by hand.
 */
namespace Crownmere.Tests;

/// <summary>How effects come to a unit, last and go.</summary>
public sealed class EffectControllerTests : EffectTest
{
    [Fact]
    public void An_effect_begins_with_the_next_logic_frame_and_ends_when_its_time_is_over()
    {
        var before = Value(Friend, "attack");
        var effects = Friend.GetEffectController();
        // AddEffect is called directly, since Put would already let the effect begin. With "unit"
        // 2 the 0.5 counts as a share: attack rises to 1.5 times its value.
        var uid = effects.AddEffect(Ally, new(),
            JsonTree.Create("effect_type", "ObjectNumeric", "numeric_type", "attack", "unit", 2, "base_value_added", 0.5, "keep_time", 1));
        Assert.Equal((null, before), (effects.GetEffect(uid), Value(Friend, "attack")));
        Pass(0.5f);
        Assert.Equal(before * 1.5f, Value(Friend, "attack"), 0.01f);
        Pass(1);
        Assert.Equal((null, before), (effects.GetEffect(uid), Value(Friend, "attack")));
    }

    [Theory]
    [InlineData("Wudi", "E_stun", false)]
    [InlineData("Wudi", "E_regen", true)]
    [InlineData("Wudi", "E_slow", false)]
    [InlineData("Bati", "E_stun", false)]
    [InlineData("Bati", "E_slow", false)]
    [InlineData("Bati", "E_poison", true)]
    public void Invincible_and_armoured_units_refuse_what_can_not_touch_them(string state, string effect, bool isTaken)
    {
        Put(Friend, Friend, "effect_type", state);
        // A refusal shows in the returned uid, so no time needs to pass after the call.
        Assert.Equal(isTaken, Friend.GetEffectController().AddEffect(Enemy, new(), effect) != "");
    }

    [Fact]
    public void Effects_of_one_kind_may_exclude_each_other()
    {
        var effects = Friend.GetEffectController();
        // Under overlay_type 1 a second Flag is refused even with another id. Under 2 the id
        // decides: the first B is taken beside A, the next B is not.
        Assert.NotNull(Put(Friend, Ally, "effect_type", "Flag", "effect_id", "A", "overlay_type", 1));
        Assert.Null(Put(Friend, Ally, "effect_type", "Flag", "effect_id", "B", "overlay_type", 1));
        Assert.NotNull(Put(Friend, Ally, "effect_type", "Flag", "effect_id", "B", "overlay_type", 2));
        Assert.Null(Put(Friend, Ally, "effect_type", "Flag", "effect_id", "B", "overlay_type", 2));
        effects.RemoveEffects("B");
        Pass(0.1f);
        Assert.Equal((1, 0), (effects.GetEffectCountByType("Flag"), effects.GetEffectCount("B")));
    }

    [Fact]
    public void The_dead_keep_no_effects_but_may_pass_them_on()
    {
        // The curse has to be in place before Death comes, as it is the curse that hands the
        // poison to Other, the dead unit's comrade.
        Put(Enemy, Friend, "effect_type", "CurseSpread", "radius", new List<int> { 20, 90 },
            "attach_effect_id", new List<string> { "E_poison" });
        Put(Enemy, Friend, "effect_type", "Death", "keep_time", 0.5);
        Pass(1);
        Assert.True(Enemy.IsDead());
        Assert.Equal((0, 1), (Enemy.GetEffectController().GetEffectCount(), Other.GetEffectController().GetEffectCount("E_poison")));
    }

    [Fact]
    public void A_rebirth_keeps_a_unit_from_dying_for_good()
    {
        Put(Enemy, Friend, "effect_type", "Reborn", "reborn_count", 1);
        Hit(Enemy, Friend, 1_000_000);
        Assert.True(((XDeathState)Enemy.GetBehaviorController().currentState!).isWaitForReborn);
    }

    [Fact]
    public void Steps_of_an_effect_stand_still_while_the_battle_does()
    {
        var effect = Put(Friend, Enemy, "effect_type", "Curse", "count", 2, "keep_time", 1, "damage_type", 1)!;
        var hp = Hp(Friend);
        // Ally, who neither bears nor sent the curse, freezes the battle. The 2 seconds are twice
        // the effect's keep_time, so it would be over by then if its clock ran on.
        CombatFreezeManager.instance.NotifyEnterCombatFreezeState(Ally.GetPropController().GetString("uid"));
        Pass(2);
        Assert.Equal((XEffect.STATE.PAUSE, hp), (effect.state, Hp(Friend)));
        CombatFreezeManager.instance.NotifyLeaveCombatFreezeState(Ally.GetPropController().GetString("uid"));
        Pass(1);
        Assert.True(Hp(Friend) < hp);
    }
}
