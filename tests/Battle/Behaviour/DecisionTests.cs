/*
 * Covers the choices that units make without being told: whom they take as a target, when they
 * leave their place, and whether a skill is used, broken off or refunded. The tests arrange
 * distances with Put, let units look for enemies with RefreshEnemy, and then change one thing,
 * such as a death or a hidden enemy. Results are read from state names, cells, events and rage;
 * rage that is full again after a great skill means that the skill was kept for later.
 */
namespace Crownmere.Tests;

/// <summary>What units do by themselves: whom they fight, when they stay, and how their skills begin and break.</summary>
public sealed class DecisionTests : BehaviourTest
{
    [Fact]
    public void A_guard_comes_out_when_its_enemy_strikes_and_goes_home_afterwards()
    {
        Meet("H1", "H9");
        var (guard, enemy) = (Unit("H9"), Unit("H1"));
        var home = Cell(guard);
        Put(enemy, 0, -6);
        // The cell of the start is kept in init_x and init_z, and it is where the guard has to
        // return.
        Assert.Equal((home.x, home.z), (guard.GetPropController().GetInt("init_x"), guard.GetPropController().GetInt("init_z")));
        Mind(guard).SetBehaviorID("guard");
        Mind(guard).SetAutoUseSkill(false);
        Mind(guard).RefreshEnemy(false);
        Seconds(2);
        Assert.Equal(home, Cell(guard));

        // Nothing but the enemy's skill has changed here, so it is what brings the guard out
        // within 9 ticks.
        Mind(enemy).GotoState("SkillExecute", JsonTree.Create("skill_prop", enemy.GetCombatController().GetSkillProp("H1_1")));
        Seconds(0.3f);
        Assert.Equal("Move", Mind(guard).currentStateName);
        Seconds(2);
        Assert.NotEqual(home, Cell(guard));

        // The enemy stays hidden for 100 seconds, far beyond the 5 that follow, so the guard has
        // nobody left to fight.
        Mind(enemy).GotoState("Hidden", JsonTree.Create("keep_time", 100));
        Seconds(5);
        Assert.Equal(home, Cell(guard));
    }

    [Theory]
    [InlineData(2, "H1")]
    [InlineData(3, "none")]
    public void A_unit_that_sees_nobody_takes_the_target_of_an_ally_nearby(int rowsToAlly, string expected)
    {
        Meet("H1", "H9 H3");
        Put(Unit("H9"), 0, 4);
        Put(Unit("H3"), 0, 4 + rowsToAlly);
        // H9 has to find H1 first, because H3 can only take over a target that its ally already
        // has. With a call_radius of 3 an ally 2 rows away counts and one 3 rows away doesn't.
        Mind(Unit("H9")).RefreshEnemy(true);
        Mind(Unit("H3")).behaviorCfg = JsonTree.Create("alert_radius", 1, "call_radius", 3);

        Mind(Unit("H3")).RefreshEnemy(true);

        Assert.Equal(expected, Mind(Unit("H3")).refTarget?.GetPropController().GetString("id") ?? "none");
    }

    [Theory]
    [InlineData("Dizzy", 0.1f, "broken_skill_pre_state")]
    [InlineData("Dizzy", 0.7f, "skill_broken skill_exe_state_end")]
    [InlineData("JumpToTarget", 0.7f, "skill_exe_state_end")]
    public void A_skill_breaks_when_its_hero_is_stunned_but_not_when_it_moves_him(string next, float after, string told)
    {
        Meet("H1", "H9");
        var (hero, heard) = (Unit("H1"), new List<string>());
        Put(Unit("H9"), Cell(hero).x, Cell(hero).z + 2);
        foreach (var name in "broken_skill_pre_state skill_broken skill_exe_state_end".Split(' '))
            hero.GetEventController().SetEventListener(name, hero.GetPropController(), e => heard.Add(e.eventName));
        Mind(hero).RefreshEnemy(true);
        Assert.NotNull(hero.GetCombatController().UseSkill(Unit("H9"), "H1_1"));
        // The moment is a share of the length of the attack's animation, so it falls into the same
        // phase of the skill however long that is.
        Seconds(after * hero.GetAnimationController().GetAnimationLength("Attack1"));

        Send(hero, next, Unit("H9"), "keep_time", 1, "targets", new List<GameObject> { Unit("H9") });

        // A stun at 0.1 breaks the preparation and at 0.7 the execution, which then also tells its
        // end. A leap at 0.7 tells only the end, so it doesn't count as a break.
        Assert.Equal(told, string.Join(' ', heard));
    }

    [Theory]
    [InlineData("H5", "H5_2")]
    [InlineData("H18", "H18_3")]
    public void Whoever_is_left_alone_keeps_his_help_for_friends(string hero, string help)
    {
        Meet(hero + " H1", "H9");
        Put(Unit("H9"), Cell(Unit(hero)).x, Cell(Unit(hero)).z + 2);
        var combat = Unit(hero).GetCombatController();
        Mind(Unit(hero)).RefreshEnemy(true);
        // With no skill cooling down and rage full, only the loss of the friend can explain why
        // the skill is refused afterwards.
        combat.ResetAllActiveSkillCD();
        combat.FillRage(true);
        Assert.True(combat.IsCanUseSkill(help));
        Mind(Unit("H1")).OnDeath(null);
        Assert.False(combat.IsCanUseSkill(help));
    }

    [Theory]
    [InlineData("H5", "H5_3", true)]
    [InlineData("H13", "H13_3", true)]
    [InlineData("H7", "H7_3", false)]
    public void When_the_last_enemy_vanishes_help_arrives_and_a_blow_is_kept_for_later(string hero, string skill, bool isHelp)
    {
        Meet(hero + " H1", "H9");
        var done = new List<bool>();
        Unit(hero).GetEventController().SetEventListener("skill_exe_state_end", Unit(hero).GetPropController(),
            e => done.Add(e.ps.GetBool("is_attack")));
        Assert.NotNull(Unit(hero).GetCombatController().ForceUseSkill(skill));
        // The enemy hides for 5 seconds and the test watches for 4, so it can't come back in time
        // to be hit.
        Send(Unit("H9"), "Hidden", Unit("H9"), "keep_time", 5);
        Seconds(4);
        // The end is told once in both cases, and is_attack says whether the skill took effect.
        Assert.Equal([isHelp], done);
        // A blow that is kept gives its rage back, while help that has arrived has used it up.
        Assert.Equal(!isHelp, Unit(hero).GetCombatController().GetRage() == Unit(hero).GetCombatController().GetMaxRage());
    }

    [Theory]
    [InlineData("H6", "H6_3", "H5")]
    [InlineData("H18", "H18_3", "H1")]
    [InlineData("H29", "H29_3", "H9", 1.5f)]
    [InlineData("H14", "H14_3", "H9", 1.5f)]
    [InlineData("H16", "H16_3", "H9", 1)]
    [InlineData("H12", "H12_3", "H9 H5", 1.5f)]
    public void A_great_skill_is_kept_for_later_when_the_one_whom_it_is_for_falls_before_it_comes(
        string hero, string skill, string others, float after = 0.1f)
    {
        Meet(hero + " H1", "H9 H5");
        var combat = Unit(hero).GetCombatController();
        // Using the skill takes all rage at once, so full rage at the end can only have been given
        // back or gained in the last seconds.
        Assert.NotNull(combat.ForceUseSkill(skill));
        Seconds(0.1f);
        Assert.Equal(0, combat.GetRage());
        // With the default of 0.1 this runs no tick; with 1.5 it runs 42 more before the others
        // fall.
        Seconds(after - 0.1f);
        foreach (var other in others.Split(' '))
            Mind(Unit(other)).OnDeath(null);
        Seconds(4);
        Assert.Equal(combat.GetMaxRage(), combat.GetRage());
    }

    [Fact]
    public void A_great_skill_is_spent_when_the_enemy_falls_by_the_wound_that_comes_before_its_blow()
    {
        Meet("H29 H1", "H9 H5");
        var (combat, enemy) = (Unit("H29").GetCombatController(), Unit("H9"));
        Mind(enemy).SetNoMiss(true);
        // With a single point of health the first wound kills, before the blow itself comes.
        enemy.GetPropController().SetInt("hp", 1, true);
        Assert.NotNull(combat.ForceUseSkill("H29_3"));
        Seconds(4);
        // In contrast to the test above, the skill has done harm by then, so its rage isn't given
        // back.
        Assert.True(enemy.IsDead() && combat.GetRage() < combat.GetMaxRage());
    }

    [Theory]
    [InlineData(2, "SkillPrepare")]
    [InlineData(4, "AlertWait")]
    public void A_unit_that_is_held_fast_beside_its_column_strikes_whom_it_reaches(int rows, string expected)
    {
        Meet("H1", "H9");
        // Meet has forbidden moving, so the unit can't return to its own column from the one
        // beside it. It has to strike from here, which works over 2 rows but not over 4.
        Put(Unit("H1"), Unit("H1").GetPropController().GetInt("init_x") + 1, 0);
        Put(Unit("H9"), 0, rows);
        Mind(Unit("H1")).SetAutoUseSkill(true);
        Mind(Unit("H1")).Alert();
        Seconds(0.1f);
        Assert.Equal(expected, Mind(Unit("H1")).currentStateName);
    }

    [Fact]
    public void A_shade_strikes_from_behind()
    {
        Meet("H6", "H9 H3");
        var (shade, victim) = (Unit("H6"), Unit("H3"));
        var skill = shade.GetCombatController().GetSkillProp("H6_3")!;
        // Side b stands at the higher z and looks towards lower ones, so one row more is behind
        // the victim.
        var behind = Cell(victim) with { z = Cell(victim).z + 1 };
        Mind(shade).RefreshEnemy(true);

        Mind(shade).GotoState("SkillPrepare", JsonTree.Create("skill_prop", skill, "refPos", victim.Position));
        Seconds(shade.GetAnimationController().GetAnimationLength("Attack3") * 0.7f);

        Assert.Equal(("SkillExecute", behind), (Mind(shade).currentStateName, Cell(shade)));
        // The shade has turned round to face its victim, towards lower z.
        Assert.True(shade.Forward.Z < 0);
    }
}
