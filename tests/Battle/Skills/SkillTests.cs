/*
 * Follows skills from being chosen to being ready again, through interruption, death, pauses and
 * the freezing of the field. Each test writes its own skill table, passes it to Duel, and then
 * drives Combat and the hero's controllers while time runs until a state or condition is reached.
 * Duel comes first and turns automatic use off, so the hero uses just what a test asks for. Skills
 * with a pause start out not ready, which is why ResetAllActiveSkillCD often comes before the
 * first use.
 */
namespace Crownmere.Tests;

public sealed class SkillTests : DuelTest
{
    /// <summary>
    /// Each record is chosen or passed over for its own reason: "1" is a general skill without a
    /// pause, "2" is magical with a pause of 5, "3" has a type that taking turns passes over, "4"
    /// comes up just through SelectBvrSkill, and "5" is not usable.
    /// </summary>
    const string Four = """
        {
          "1": {"skill_id": "1", "id": "1", "skill_type": 1, "attack_type": "general", "execute_action_id": "Attack1", "damage_type": 1,
            "execute_depth": [1], "target_type": 1, "target_count": 1},
          "2": {"skill_id": "2", "id": "2", "skill_type": 2, "skill_attr": 2, "cd": 5}, "3": {"skill_type": 3},
          "4": {"skill_type": 2, "is_bvr_skill": true, "bvr_skill_distance": [3, 5]}, "5": {"skill_type": 1, "usable": false}
        }
        """;

    /// <summary>
    /// Each read is a real choice that moves the turn on, so reading it twice can give two answers.
    /// Empty means that no skill was chosen.
    /// </summary>
    string Next => Combat.SelectSkill(null, out _) ?? "";

    [Fact]
    public void Ready_skills_take_turns()
    {
        Duel(Four);
        // Duel has switched automatic use off, so nothing is chosen although "1" is ready.
        Assert.Empty(Next);
        Hero.GetBehaviorController().SetAutoUseSkill(true);
        // A skill with a pause is not ready at once.
        Assert.Equal(["1", "1"], [Next, Next]);
        Combat.ResetAllActiveSkillCD();
        Assert.Equal(["2", "1", "2"], [Next, Next, Next]);
        // Both ends of the distance [3, 5] count; rows 0 to 8 are tried.
        Assert.Equal([3, 4, 5], Enumerable.Range(0, 9).Where(rows => Combat.SelectBvrSkill(rows) == "4"));

        Combat.ForbidSkill(SKILL_ATTRIBUTE.MAGICAL);
        Assert.Equal(["1", "1"], [Next, Next]);
        Combat.ForbidSkillByType(SKILL_TYPE.GENERAL_SKILL);
        Assert.Empty(Next);
        Combat.UnForbidSkill(SKILL_ATTRIBUTE.MAGICAL);
        // The two bans are lifted apart: "2" is back while general skills, and so "1", stay
        // forbidden.
        Assert.Equal("2", Next);
        Hero.GetBehaviorController().SetAutoUseAutoSkill(false);
        Assert.Empty(Next);
        // "4" has the same skill type as "2", so the same switch shuts it out even at a distance
        // that suits it.
        Assert.Null(Combat.SelectBvrSkill(4));
    }

    [Fact]
    public void A_blow_lasts_until_the_next_one_is_ready()
    {
        Duel(Four);
        var told = Listen(Hero, "use_skill", "attack_end", "skill_exe_state_end", "use_skill_end");
        Combat.ResetAllActiveSkillCD();
        var skill = Combat.UseSkill("1")!;
        Assert.Equal(SkillObject.STATE.STARTED, skill.State);
        RunUntil(() => skill.State == SkillObject.STATE.IDLE);
        Assert.Equal(["use_skill", "attack_end", "skill_exe_state_end", "use_skill_end"], told);
        Assert.True(Enemy.GetCombatController().GetHP() < Enemy.GetCombatController().GetMaxHP());
        Assert.True(skill.IsCanUse());
    }

    [Fact]
    public void An_interrupted_skill_ends_and_a_fallen_hero_rises_with_all_his_skills()
    {
        Duel(Four);
        var skill = Combat.UseSkill("1")!;
        Run(3);
        Hero.GetBehaviorController().LeanBack();
        // No tick runs between the two lines: leaning back has to end the skill within the call.
        Assert.Equal(SkillObject.STATE.IDLE, skill.State);

        Hero.GetBehaviorController().Alert();
        Combat.UseSkill("1");
        // Death has to meet a skill that is under way, or the check for IDLE at the end would
        // prove nothing.
        RunUntil(() => Hero.GetBehaviorController().currentStateName == "SkillExecute");
        // The listener answers by setting a flag on the death info that comes with the event.
        Hero.GetEventController().SetEventListener("reborn", Props, e => ((DeathInfo)e.ps.GetObject("death_info")!).isReborn = true);
        Hero.GetBehaviorController().OnDeath(Enemy);
        Run(3);
        Assert.Equal(SkillObject.STATE.IDLE, skill.State);
    }

    [Fact]
    public void A_skill_that_gives_way_to_the_great_one_is_ready_again()
    {
        Duel("""
            {
              "Great": {"id": "Great", "skill_id": "Great", "skill_type": 3, "attack_type": "general", "execute_action_id": "Attack3",
                "target_type": 3, "damage_type": 4},
              "Small": {"id": "Small", "skill_id": "Small", "skill_type": 2, "attack_type": "general", "execute_action_id": "Attack2",
                "target_type": 3, "cd": 50, "skill_condition_type": "hp_condition_action"}
            }
            """);
        Props.SetInt("hp", 500, true);
        Combat.ResetAllActiveSkillCD();
        Combat.UseSkill("Small");
        Combat.FillRage(true);
        Hero.GetActiveSkillController().UseActiveSkill();
        RunUntil(() => Combat.GetSkillObject("Great")!.State == SkillObject.STATE.IDLE);
        // Small has a pause of 50, so it can be ready this soon only because giving way to Great
        // cost it nothing.
        Assert.True(Combat.IsCanUseSkill("Small"));

        Combat.UseSkill("Small");
        Hero.GetBehaviorController().LeanBack();
        // Being knocked out of the skill is another matter: the pause of 50 stays.
        Assert.False(Combat.IsCanUseSkill("Small"));
    }

    [Fact]
    public void The_great_skill_lets_the_small_one_strike_its_last_blow()
    {
        Duel("""
            {
              "Great": {"id": "Great", "skill_id": "Great", "skill_type": 3, "attack_type": "general", "execute_action_id": "Attack3",
                "target_type": 3, "damage_type": 4},
              "Small": {"id": "Small", "skill_id": "Small", "skill_type": 2, "attack_type": "general", "execute_action_id": "Attack2",
                "target_type": 1, "target_count": 1, "damage_type": 1, "execute_depth": [1, 1], "execute_begin_time": [0.01, 0.4]}
            }
            """);
        var blows = 0;
        Enemy.GetBehaviorController().SetNoMiss(true);
        Enemy.GetEventController().SetEventListener("damage_modify", Props, _ => blows++);
        Combat.ResetAllActiveSkillCD();
        Combat.UseSkill("Small");
        // Great has to come between the blows at 0.01 and 0.4, so the first must have landed and
        // the second not.
        RunUntil(() => blows == 1);
        Combat.FillRage(true);
        Assert.NotNull(Hero.GetActiveSkillController().UseActiveSkill());
        RunSeconds(2);
        // The second blow is the one that Small still owed; Great itself may add none to the
        // count.
        Assert.Equal(2, blows);
    }

    [Fact]
    public void The_faster_a_hero_is_the_sooner_he_strikes_again()
    {
        Duel(Four);
        var pauses = new List<float>();
        foreach (var speed in (float[])[20, 60, 200])
        {
            Props.SetFloat("e_cp.attack_speed", speed, false);
            Hero.FireEvent("e_cp");
            Combat.ResetAllActiveSkillCD();
            Combat.UseSkill("1");
            var begin = GlobalManager.battleTimeMgr.GetTime();
            // Both are needed: the skill may be ready while the hero is still in the state of the
            // last blow.
            RunUntil(() => Combat.IsCanUseSkill("1") && Hero.GetBehaviorController().currentStateName != "SkillExecute");
            pauses.Add(GlobalManager.battleTimeMgr.GetTime() - begin);
        }
        // Distinct makes the order strict. Pauses of 3, 2, 2 would become 3, 2 and no longer
        // match.
        Assert.Equal(pauses.OrderDescending().Distinct(), pauses);
    }

    [Fact]
    public void Some_skills_wait_for_the_hp_to_pass_a_mark()
    {
        Duel(
            """{"S": {"skill_type": 1, "skill_condition_type": "hp_condition_action", "hp_condition_type": -1, "hp_condition_percent": 0.3}}""");
        Combat.ResetAllActiveSkillCD();
        var skill = Combat.GetSkillObject("S")!;
        Assert.False(skill.IsCanUse());
        // Hp and whether a use is due; a use is made whenever it is.
        foreach (var (hp, isDue) in new (int, bool)[] { (400, false), (300, false), (250, true), (100, false), (350, false), (200, true) })
        {
            // The mark is 0.3 * 1000 = 300 and has to be passed downwards. At 300 it is not
            // passed, at 250 it is; 100 is no new passing, 350 goes back above, and 200 passes it
            // again.
            Props.SetInt("hp", hp, true);
            Assert.Equal((hp, isDue), (hp, skill.IsCanUse()));
            if (!isDue)
                continue;
            skill.Start(Enemy.Position);
            skill.End();
            // Takes the pause away, so that a "not due" in the next row comes from the hp alone.
            Combat.ResetAllActiveSkillCD();
        }
    }

    [Fact]
    public void Asking_for_a_skill_leaves_the_dice_alone()
    {
        Duel("""{"S": {"skill_type": 1, "target_type": 1, "target_camp": 1, "target_range": [0, -1], "target_count": 1}}""");
        var before = GlobalManager.combatRandom.State;
        Combat.IsCanUseSkill("S");
        // The battle's dice follow from its seed. A roll made by a mere question would shift the
        // later ones, and the same seed would give another battle.
        Assert.Equal(before, GlobalManager.combatRandom.State);
    }

    [Fact]
    public void The_world_stands_still_for_a_hero_in_a_level()
    {
        Duel(
            """{"S": {"id": "S", "skill_id": "S", "skill_type": 3, "freeze_time": 0.5, "execute_action_id": "Attack3", "attack_type": "general", "target_type": 3}}""",
            BattleMgr.enPkType.Mainline);
        var active = Hero.GetActiveSkillController();
        // The rage bar is not full yet, and that alone holds the skill back: filling it below is
        // enough.
        Assert.False(active.IsCanUseActiveSkill());
        Assert.Null(active.UseActiveSkill());
        Combat.FillRage(true);
        Assert.True(active.IsCanUseActiveSkill());
        active.UseActiveSkill();
        Assert.Equal(0, Combat.GetRage());
        Assert.True(Enemy.GetBehaviorController().IsPaused());
        Assert.False(Hero.GetBehaviorController().IsPaused());
        // 0.7 s is past the freeze of 0.5 s but not past the skill, so the enemy moves again while
        // the hero is still at it.
        RunSeconds(0.7f);
        Assert.False(Enemy.GetBehaviorController().IsPaused());
        Assert.True(active.IsActiveSkillState());

        RunUntil(() => !active.IsActiveSkillState());
        Combat.FillRage(true);
        active.UseActiveSkill();
        Hero.GetBehaviorController().OnDeath(Enemy);
        // He falls with the second freeze just begun, so it has to end with him and not wait for
        // its 0.5 s.
        Assert.False(CombatFreezeManager.instance.IsCombatFreezeState());
    }
}
