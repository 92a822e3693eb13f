/*
 * Tries the kinds of effects one at a time on units that do nothing else, and reads the outcome
 * from combat values, hp, states, the combat statistics or the playback record. Put describes an
 * effect by a row of names and values and lets 0.1 seconds pass, which count towards keep_time, so
 * the times in each test are that much longer than its Pass calls say. One test builds its effect
 * object itself, and another moves a projectile without updating the effect that sent it.
 */
namespace Crownmere.Tests;

/// <summary>What the kinds of effects do.</summary>
public sealed class EffectKindTests : EffectTest
{
    [Fact]
    public void Every_kind_begins_and_ends_without_a_fault()
    {
        var kinds = ConfigManager.GetConfig("effect_buf_type")!.GetKeysArray();
        foreach (var kind in kinds.Except(["Death"]).Append("ObjectNumeric").Append("Composite"))
        {
            SetHp(Friend, 500);
            // One row has to serve each kind, so it carries values for many of them. Only the form
            // differs: ColliderDamage takes a single radius and MieShi a list of percents. Death
            // is left out above because Friend must live on for the next kind.
            Put(Friend, Enemy, "effect_type", kind, "keep_time", 0.3, "count", 1, "interval", 0.1, "numeric_type", "attack",
                "radius", kind == "ColliderDamage" ? 3 : new List<int> { 3, 3 }, "base_value_added", 0.1, "damage_type", 1, "depth", 0.01,
                "percent", kind == "MieShi" ? new List<float> { 0.1f } : 0.01, "skill_id", "H1_2", "distance", 1, "scale", 1,
                "attach_effect_id", new List<string> { "E_weaken", "E_weaken" }, "targets", new List<GameObject> { Enemy });
            Hit(Friend, Enemy, 1);
            Pass(0.5f);
            // Effects and state are cleared so that the next kind meets a unit free of this one.
            // The message then names the kind at which errors first showed.
            Friend.GetEffectController().RemoveAllEffect();
            Friend.GetBehaviorController().Idle();
            Assert.True(Errors.Count == 0, $"{kind}: {string.Join('\n', Errors)}");
        }
    }

    [Fact]
    public void Stolen_values_come_back_when_the_thief_lets_go()
    {
        var (own, others) = (Value(Friend, "attack"), Value(Enemy, "attack"));
        Put(Friend, Enemy, "effect_type", "StealNumeric", "numeric_type", "attack", "base_value_added", 10, "count", 3, "keep_time", 3);
        // The first 10 go at the start and the others after one and two seconds, so 2.6 seconds
        // after the theft began 30 are gone. One more second passes the keep_time of 3, and both
        // sides are even again.
        Pass(2.5f);
        Assert.Equal((own - 30, others + 30), (Value(Friend, "attack"), Value(Enemy, "attack")));
        Pass(1);
        Assert.Equal((own, others), (Value(Friend, "attack"), Value(Enemy, "attack")));
    }

    [Fact]
    public void Whoever_rises_again_is_rid_of_what_ended_meanwhile()
    {
        var (own, others) = (Value(Friend, "attack"), Value(Enemy, "attack"));
        Put(Friend, Friend, "effect_type", "Reborn", "reborn_count", 1);
        Put(Friend, Enemy, "effect_id", "E_weaken", "keep_time", 1);
        Put(Friend, Enemy, "effect_type", "StealNumeric", "numeric_type", "attack", "base_value_added", 10, "count", 1, "keep_time", 1);
        // The theft alone takes exactly 10, so a loss of more than 10 proves that the weakening
        // works too.
        Assert.True(Value(Friend, "attack") < own - 10);
        Friend.GetBehaviorController().OnDeath(Enemy);
        // Both effects last 1 second and so run out while Friend lies dead. Rising must not bring
        // their changes back, nor leave Enemy with the stolen attack.
        Pass(2);
        Friend.GetBehaviorController().GotoState("Reborn", JsonTree.Create("base_value_added", 0.5f));
        Assert.Equal((own, others), (Value(Friend, "attack"), Value(Enemy, "attack")));
    }

    [Fact]
    public void A_black_flame_spares_the_friends_of_whoever_lit_it()
    {
        // A radius of 99 covers the whole field, so the side decides and not the distance. The
        // flame burns on Enemy and spreads when his attack ends. E_weaken is listed twice, yet he
        // and Other get one each.
        Put(Enemy, Friend, "effect_type", "Diyuheiyan", "radius", new List<int> { 99, 99 },
            "attach_effect_id", new List<string> { "E_weaken", "E_weaken" });
        Enemy.FireEvent("attack_end", JsonTree.Create("skill_id", "H9_1"));
        Pass(0.1f);
        Assert.Equal([0, 0, 1, 1], ((GameObject[])[Friend, Ally, Enemy, Other])
            .Select(static unit => unit.GetEffectController().GetEffectCount("E_weaken")));
    }

    [Fact]
    public void Who_is_slowed_on_his_way_walks_slower_at_once()
    {
        var feet = Friend.GetMoveController();
        feet.SetSpeed(-1);
        var usual = feet.move_speed;
        Put(Friend, Enemy, "effect_id", "E_slow_feet", "keep_time", 1);
        // SetSpeed is not called again after the effect, so the slower pace must reach a unit that
        // is already walking.
        Assert.Equal(usual * 0.6f, feet.move_speed, 0.01f);
        Pass(1.5f);
        Assert.Equal(usual, feet.move_speed);
    }

    [Theory]
    [InlineData("NoMove", "NoMove")]
    [InlineData("NoMove", "Vortex")]
    [InlineData("Vortex", "NoMove")]
    [InlineData("Wudi", "Wudi")]
    [InlineData("CanNotBeHeal", "CanNotBeHeal")]
    [InlineData("ForbidSkill", "ForbidSkill")]
    public void What_two_do_to_a_unit_holds_as_long_as_the_longer_of_both(string kind, string shorter)
    {
        // The two effects come from different senders. After the next Pass the shorter one is over
        // and the longer one still runs, so a plain flag cleared by whichever ends first would
        // fail here.
        foreach (var (by, type, seconds) in new[] { (Enemy, kind, 2f), (Other, shorter, 0.5f) })
            Put(Friend, by, "effect_type", type, "skill_attr", new List<int> { 2 }, "keep_time", seconds);
        Pass(1);
        Assert.True(Holds());
        Pass(1.5f);
        Assert.False(Holds());

        // "is var unit" matches whatever it is given and merely names the controller for the
        // switch. Vortex shares isNoMove with NoMove, and the last arm serves ForbidSkill.
        bool Holds() => Friend.GetBehaviorController() is var unit && kind switch
        {
            "NoMove" or "Vortex" => unit.isNoMove,
            "Wudi" => unit.isWudi,
            "CanNotBeHeal" => Friend.GetPropController().GetBool("can_not_be_heal"),
            _ => Friend.GetCombatController().IsForbidSkill(SKILL_ATTRIBUTE.MAGICAL),
        };
    }

    /// <summary>
    /// Shares are taken of the 1000 max_hp: 0.025 is 25, which four steps of Curse make 100 and
    /// three seconds of Bleed 75. Kill_Percent strikes only below its limit: with 500 of 1000 hp,
    /// 0.51 kills and 0.5 does not.
    /// </summary>
    [Theory]
    [InlineData("Curse", 100, "count", 4, "keep_time", 2, "percent", 0.025)]
    [InlineData("Bleed", 75, "interval", 1, "percent", 0.025)]
    [InlineData("Heal", -300, "count", 3, "keep_time", 3, "base_value_added", 100)]
    [InlineData("Kill_Percent", 500, "percent", 0.51)]
    [InlineData("Kill_Percent", 0, "percent", 0.5)]
    public void Hp_go_and_come_in_portions(string kind, int lost, params object[] row)
    {
        Friend.GetCombatController().GetCombatProps()["max_hp"] = 1000;
        SetHp(Friend, 500);
        Put(Friend, Enemy, ["effect_type", kind, "damage_type", 1, .. row]);
        Pass(3.5f);
        Assert.Equal(500 - lost, Hp(Friend));
    }

    [Fact]
    public void Only_who_bleeds_is_said_to()
    {
        Put(Friend, Friend, "effect_type", "NoDirectDmg");
        Put(Friend, Enemy, "effect_id", "E_open_wound");
        Assert.Equal(0, Told());
        Put(Ally, Enemy, "effect_id", "E_open_wound");
        Assert.Equal(1, Told());

        // Counts over the whole record so far, so the 0 before shows that the later 1 comes from
        // Ally.
        static int Told() => GlobalManager.playbackRecorder.GetSeqList().GetSubJsonTreeList("seq")
            .Count(static deed => PlaybackRecorder.Decode(deed).GetString("name") == "effect_bleed");
    }

    /// <summary>
    /// buff_type 1 adds and 2 takes away: 900 + 500 stops at 1000, and 900 - 5000 stops at 0 and
    /// kills.
    /// </summary>
    [Theory]
    [InlineData(500, 1, 1000)]
    [InlineData(5000, 2, 0)]
    public void Hp_that_change_at_once_know_their_limits(int change, int buff, int expected)
    {
        Friend.GetCombatController().GetCombatProps()["max_hp"] = 1000;
        SetHp(Friend, 900);
        Put(Friend, Enemy, "effect_type", "ObjectNumeric", "numeric_type", "hp", "buff_type", buff, "base_value_added", change);
        Assert.Equal((expected, expected == 0), (Hp(Friend), Friend.IsDead()));
    }

    [Fact]
    public void A_nightmare_ends_with_the_first_blow()
    {
        var ps = EffectBuilder.FillEffectCreateContext("E_poison", Enemy, Friend,
            new() { ["id"] = "S", ["level"] = 1, ["damage_type"] = 1 });
        ps.prototype = JsonTree.Create("count", 9, "keep_time", 9, "percent", 0);
        Friend.GetBehaviorController().SetNoDamage(true);
        // The effect is built by hand to keep hold of it, as its state is read after it has
        // stopped. A percent of 0 keeps its steps from costing hp, and no Pass follows the blow,
        // so DoDamage itself must end it.
        var effect = new NightmareEffect(ps);
        Friend.GetEffectController().AddEffect(effect);
        Pass(1.5f);
        Assert.Equal(XEffect.STATE.STARTED, effect.state);
        Friend.GetBehaviorController().SetNoDamage(false);
        Hit(Friend, Enemy, 1);
        Assert.Equal(XEffect.STATE.STOPPED, effect.state);
    }

    [Fact]
    public void An_effect_ends_without_the_projectile_that_another_has_sent_meanwhile()
    {
        var effect = Put(Friend, Enemy, "effect_type", "Basic", "fx_id", "F_arrow", "keep_time", 3)!;
        var arrow = Assert.Single(FxBuilder.instance.GetAllFxEffects(), static fx => fx.fx_type == "fly");
        // Time and arrow are moved without Pass, so the effect is not updated and does not learn
        // that its arrow has arrived.
        while (arrow.State == FxEffect.STATE.INITED)
        {
            GlobalManager.battleTimeMgr.ManualUpdate();
            arrow.ManualUpdate();
        }
        var next = ObjectBuilder.CreateFxEffect(JsonTree.Create("fx_id", "F_arrow", "src_object", Friend, "target_object", Enemy));
        // The finished arrow is handed out again for the next shot. Without this check the test
        // would prove nothing, since Stop could not touch the new arrow if it were another object.
        Assert.Same(arrow, next!.GetComponent<FxEffect>());
        effect.Stop();
        Assert.Equal(FxEffect.STATE.INITED, arrow.State);
    }

    [Fact]
    public void Damage_around_a_unit_may_feed_the_heal_that_follows()
    {
        Put(Friend, Friend, "effect_type", "DamageGenerator", "count", 2, "keep_time", 1, "radius", new List<int> { 50, 90 },
            "depth", 1, "damage_type", 1, "percent", 0.5, "end_effect", new List<string> { "E_regen" });
        Pass(2);
        var deeds = CombatStatMgr.instance.GetCombatStat().GetSubJsonTree("1.hero." + Friend.GetPropController().GetString("uid"))!;
        // The lower bound of 1 matters: with no damage, a heal of nothing would pass the next
        // line. There the average heal must be half of the whole damage, as "percent" says.
        Assert.InRange(deeds.GetInt("dmg.val"), 1, 10_000);
        Assert.Equal(deeds.GetInt("dmg.val") / 2, deeds.GetInt("heal.val") / deeds.GetInt("heal.n"));
    }

    [Fact]
    public void Controls_send_a_unit_into_their_state_and_bans_keep_it_from_skills()
    {
        Put(Friend, Enemy, "effect_type", "Dizzy", "keep_time", 1);
        Assert.Equal("Dizzy", Friend.GetBehaviorController().currentStateName);
        Put(Ally, Enemy, "effect_type", "ForbidSkillType", "skill_type", new List<int> { 2 }, "keep_time", 1);
        Assert.True(Ally.GetCombatController().IsForbidSkillType(SKILL_TYPE.AUTO_SKILL));
        Pass(1.5f);
        Assert.False(Ally.GetCombatController().IsForbidSkillType(SKILL_TYPE.AUTO_SKILL));
    }

    /// <summary>
    /// The rows cover conditions met and not met. DoIfHasFlag uses up E_burn when told to, while
    /// XiangZhan leaves it even with is_remove_flag set. H9_2 satisfies Condition and H1_2 does
    /// not, where the sender is H9 and the bearer H1.
    /// </summary>
    [Theory]
    [InlineData("DoIfHasFlag", true, "condition_effect_id", "E_burn", "is_remove_flag", true)]
    [InlineData("XiangZhan", true, "condition_effect_id", "E_burn", "is_remove_flag", true)]
    [InlineData("XiangZhan", false, "condition_effect_id", "E_freeze")]
    [InlineData("Condition", true, "condition_rate", 1, "condition_skill_id", "H9_2")]
    [InlineData("Condition", false, "condition_rate", 1, "condition_skill_id", "H1_2")]
    [InlineData("Condition", false, "condition_rate", 0)]
    [InlineData("WeiHe", true)]
    public void Effects_ask_before_they_lead_to_others(string kind, bool isMet, params object[] row)
    {
        SetHp(Friend, 10);
        Friend.GetEffectController().AddEffect(Enemy, new(), "E_burn");
        Put(Friend, Enemy, ["effect_type", kind, "attach_effect_id", new List<string> { "E_weaken" }, .. row]);
        Pass(0.2f);
        Assert.Equal(isMet ? 1 : 0, Friend.GetEffectController().GetEffectCount("E_weaken"));
        Assert.Equal(kind == "DoIfHasFlag" ? 0 : 1, Friend.GetEffectController().GetEffectCount("E_burn"));
    }
}
