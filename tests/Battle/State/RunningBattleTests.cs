/*
 * Puts questions and changes to an arena battle that is under way. StartArena goes through the
 * city, starts two heroes against three with a fixed seed, waits for the first tick and pauses, so
 * that tests can place, change or command units while nothing moves. Tests that need time to pass
 * call Resume themselves. Unit finds a hero by id on either side and Put sets him on a grid cell,
 * so both need StartArena first.
 */
using Crownmere.Engine.Figures;

namespace Crownmere.Tests;

/// <summary>What units, skills and screens ask of a battle that runs.</summary>
public sealed class RunningBattleTests : RoadTest
{
    static BattleState Battle => GlobalManager.currentBattleState!;

    [Fact]
    public void It_knows_who_is_near_who_changed_sides_and_where_the_dead_lie()
    {
        StartArena();
        var (me, other) = (Unit("H1"), Unit("H2"));
        var (left, right, far) = (Unit("H3"), Unit("H4"), Unit("H7"));
        Put(me, 0, 0);
        Put(left, -2, 3);
        Put(right, 1, 3);
        Put(far, 0, 6);
        // Both enemies stand 3 rows ahead, so a reach of 2 finds nobody. Within 3, the one who is
        // 1 column aside comes before the one who is 2 aside.
        Assert.Same(right, Battle.FindClosestEnemy(me, 3));
        Assert.Null(Battle.FindClosestEnemy(me, 2));
        Assert.Same(me, Battle.FindClosestEnemy(far, 90));

        // Distances are rounded, halves to the even number.
        other.Position = me.Position + new Vector3(2.5f, 9, 0);
        // 2.5 rounds to 2 and is inside; the 9 of height does not count. Below, 3.5 rounds to 4
        // and is outside 3.
        Assert.Equal([me, other], Battle.OverlapSphere(me.Position, 2));
        other.Position = me.Position + new Vector3(3.5f, 0, 0);
        Assert.Equal([me], Battle.OverlapSphere(me.Position, 3));

        Battle.CaptureHero(right);
        Assert.Equal((3, 2, true), (Battle.aPlayerFormation.Count, Battle.bPlayerFormation!.Count, Battle.IsAPlayerHero(right)));
        Assert.Equal((Battle.bPlayerCamp, SceneFigure.Own),
            (right.GetPropController().GetString("old_camp"), right.GetComponentInChildren<FigureModel>()!.Ring));
        // The captured hero still stands nearer, but he is no enemy any more.
        Assert.Same(left, Battle.FindClosestEnemy(me, 3));

        var graves = Enumerable.Range(0, 11).Select(i => Battle.CreateCorpse(new(i, 0, 0))).ToList();
        // Ten corpses are kept: the eleventh pushes out the oldest.
        Assert.Equal(graves.Skip(1), Battle.m_corpseList);
        Assert.Empty(Errors);
    }

    [Fact]
    public void What_the_player_does_counts_from_the_next_tick_and_is_kept_for_a_replay()
    {
        StartArena();
        var (inputs, frame) = (BattleMgr.instance.battleUserInputMgr, GlobalManager.battleTimeMgr.m_frameCount);
        inputs.SetBattleTimeScale(frame, GameValue.Time_Scale_2);
        // Of two speeds set in the same frame the later one counts.
        inputs.SetBattleTimeScale(frame, GameValue.Time_Scale_3);
        inputs.SetAutoUseActiveSkill(frame, false);
        inputs.ManualUseSkill(frame, "H2");
        // H7 fights for the other side. The request goes into the record like the one for H2, but
        // it must not make him act, though his rage is full too.
        inputs.ManualUseSkill(frame, "H7");
        Unit("H2").GetCombatController().FillRage(true);
        Unit("H7").GetCombatController().FillRage(true);
        // Pages over a battle that waits don't run as fast as the battle.
        Assert.Equal(1, Time.Scale);

        Battle.Resume();
        RunUntil(() => Battle.tickCount > frame);
        Assert.Equal((GameValue.Time_Scale_3, false), (Time.Scale, Battle.IsTeamAutoUseActiveSkill()));
        Assert.True(Unit("H2").GetActiveSkillController().IsActiveSkillState());
        Assert.False(Unit("H7").GetActiveSkillController().IsActiveSkillState());
        // Input given in one frame is filed under the next: at frame 12 the key would be "13".
        Assert.Equal($$"""{"{{frame + 1}}":["H2","H7"]}""", inputs.userInput.GetJson("use_skill"));
        Assert.Empty(Errors);
    }

    [Fact]
    public void Heroes_can_be_improved_while_it_stands_still()
    {
        StartArena();
        // The first levels ask for less rage, and go on doing so.
        Unit("H1").GetCombatController().GetNakedCp()!["max_rage"] = 250;
        // H3 fights on the other side here, so the loop also covers a refresh for an opponent. Two
        // rounds show that the rage limit of 250 outlasts more than one refresh.
        foreach (var level in (int[])[12, 20])
            foreach (var id in (string[])["H1", "H2", "H3"])
            {
                Game.Heroes.SetHeroLv(id, level);
                Unit(id).GetCombatController().RefreshCombatProps();
            }
        Battle.Resume();
        Run(1);
        Assert.Equal((20, 250), (Unit("H1").GetPropController().GetInt("lv"), Unit("H1").GetCombatController().GetMaxRage()));
        // The new level has to reach the player's own tree as well as the unit on the field.
        Assert.Equal(20, Battle.GetAPlayer().GetPropController().GetInt("heros.H1.lv"));
        Assert.Empty(Errors);
    }

    [Fact]
    public void A_change_that_teaches_heroes_nothing_leaves_alone_what_their_skills_have_done()
    {
        StartArena();
        Game.Heroes.SetHeroLv("H1", 20);
        // Takes up level 20 now, so that the second refresh below has nothing new to bring.
        Unit("H1").GetCombatController().RefreshCombatProps();
        Battle.Resume();
        Run(10);
        var habits = Habits();
        Unit("H1").GetCombatController().RefreshCombatProps();
        Run(9);
        // Without this, two empty lists would count as equal and the test would prove nothing.
        Assert.NotEmpty(habits);
        Assert.Equal(habits, Habits());
        Assert.Empty(Errors);

        // Lists the started effects whose keep_time is 0. An effect that was removed and added
        // anew would show by another uid, even if it did the same.
        static List<string> Habits() => [.. Unit("H1").GetEffectController().GetAllEffect().Values
            .Where(static effect => effect.keep_time == 0 && effect.state == XEffect.STATE.STARTED).Select(static effect => effect.uid)];
    }

    [Fact]
    public void The_attacker_has_to_win_in_time()
    {
        StartArena();
        // Uses up the whole time at once, so the battle is decided by the clock with both sides
        // still on the field.
        Battle.AddSeconds(Battle.maxBattleTime);
        Battle.Resume();
        RunUntil(() => GlobalManager.isBattleEnd);
        Assert.Same(Battle.GetBPlayer(), Battle.winner);
    }

    /// <summary>Two heroes against three. The battle has begun and stands still.</summary>
    void StartArena()
    {
        GoToCity();
        var teams = JsonTree.Create("1", Team("H1", "H2"), "2", Team("H3", "H4", "H7"));
        ArenaBattleMgr.instance.StartArenaBattle(JsonTree.Create("seed", 5, "campList", teams),
            static _ => { }, 0, 0, (int)BattleMgr.enPkType.Arena, BattleDisplayType.Normal);
        // Waiting for a tick as well means that the battle has really run before it is paused.
        RunUntil(() => GlobalManager.isBattleStart && Battle.tickCount > 0);
        Battle.Pause();

        static List<JsonTree> Team(params string[] ids) =>
            [.. ids.Select(static id => JsonTree.Create("heroid", id, "property", JsonTree.Create("lv", 1, "quality", 1), "star", 1,
                "skills", JsonTree.Create($"{id}_1", 1, $"{id}_3", 1)))];
    }

    /// <summary>
    /// Side 1 is asked first and would win if both had the id; StartArena gives each id to one
    /// side.
    /// </summary>
    static GameObject Unit(string id) => BattleState.GetHero(id, "1") ?? BattleState.GetHero(id, "2")!;

    static void Put(GameObject unit, int x, int z) => unit.SetPositionByGrid(x, z);
}
