/*
 * Tests states in which a hero leaps, charges, blinks or circles, and above all where he stands
 * when they end. Each test places the units, enters a state with Send and lets it run, often with
 * UntilFree. Then it compares cells and heights: a hero must come down to the ground, must not
 * share a cell with another for long, and must be able to fight on. The first test runs twelve
 * states through one common arrangement.
 */
namespace Crownmere.Tests;

/// <summary>The states in which a hero does something of his own, entered as their effects do it.</summary>
public sealed class SpecialStateTests : BehaviourTest
{
    /// <summary>What each does to the target and where it leaves the hero.</summary>
    [Theory]
    [InlineData("JumpAndAttack", "home", true)]
    [InlineData("JumpToTarget", "before target", true)]
    [InlineData("BlinkGoBack", "home", true)]
    [InlineData("ShunShenZhuaJi", "home", true)]
    [InlineData("JingShiYiBang", "before target", true)]
    [InlineData("Charge", "before target", true)]
    [InlineData("GoAndBackMove", "target", false)]
    [InlineData("CircleMove", "home", false)]
    [InlineData("TongXinYiTi", "home", true)]
    [InlineData("YueLi", "home", false)]
    [InlineData("Hidden", "home", false)]
    [InlineData("LeanBackAndDizzy", "home", false)]
    public void Every_special_state_does_its_work_and_lets_the_hero_fight_on(string state, string end, bool isHit)
    {
        Meet("H1 H5", "H9 H3");
        var (hero, target) = (Unit("H1"), Unit("H9"));
        Mind(hero).RefreshEnemy(true);
        // The target stands 6 rows ahead in the hero's column, so a hero who reaches it can be
        // told from one who stayed or came home.
        Put(target, Cell(hero).x, Cell(hero).z + 6);
        Put(Unit("H3"), Cell(hero).x + 2, Cell(hero).z + 12);
        var (home, struck) = (Cell(hero), new List<string>());
        target.GetEventController().SetEventListener("damage_modify", target.GetPropController(), _ => struck.Add("blow"));

        // One set of values serves all the states, whatever each of them reads from it.
        Send(hero, state, hero, "keep_time", 1, "go_time", 0.3f, "delay_time", 0.3f, "back_time", 0.3f, "depth", 1, "speed", 12,
            "radius", new List<int> { 5, 7 }, "targets", new List<GameObject> { target }, "area_center", target.Position,
            "path", new List<float> { 2, 0, 2, -2, 0, 2 }, "is_need_jump_offset", 1, "attach_effect_id", new List<string> { "E_wound" });

        Assert.Equal(state, Mind(hero).currentStateName);
        Assert.InRange(UntilFree(hero), 0.3f, 8);
        var rows = Cell(target).z - Cell(hero).z;
        // Home is checked first. A difference of 0 rows is the target's own row and 1 or 2 count
        // as before it; anything else is written out, so that a failure shows the number.
        Assert.Equal(end,
            Cell(hero) == home ? "home" : rows == 0 ? "target" : rows is 1 or 2 ? "before target" : $"{rows} rows before target");
        // A state may hurt the target directly or attach the wound effect to it; either counts as
        // a hit.
        Assert.Equal(isHit, struck.Count > 0 || target.GetEffectController().GetEffectCount("E_wound") > 0);
        // Both flags would outlast the state if it didn't clear them when it ends.
        Assert.False(Mind(hero).isBati || Mind(hero).noMiss);
        Assert.Empty(Errors);
    }

    [Fact]
    public void Whoever_strikes_from_behind_is_home_again_before_his_great_skill_begins()
    {
        Meet("H1 H5", "H9");
        var hero = Unit("H1");
        Mind(hero).RefreshEnemy(true);
        Put(Unit("H9"), Cell(hero).x, Cell(hero).z + 1);
        hero.GetCombatController().FillRage(true);
        Send(hero, "BlinkGoBack", hero, "keep_time", 0.5f, "targets", new List<GameObject> { Unit("H9") });
        // Rage is full, so the refusal comes from the state that is still running; the same call
        // succeeds once he is free.
        Assert.Null(hero.GetActiveSkillController().UseActiveSkill());
        UntilFree(hero);
        Assert.NotNull(hero.GetActiveSkillController().UseActiveSkill());
    }

    [Theory]
    [InlineData("JumpAndAttack", "Dizzy")]
    [InlineData("JumpToTarget", "Death")]
    [InlineData("JumpToTarget", "Happy")]
    public void Nobody_hangs_in_the_air_when_something_ends_his_leap(string leap, string end)
    {
        Meet("H4", "H9");
        var rider = Unit("H4");
        Send(rider, leap, rider, "keep_time", 1, "targets", new List<GameObject> { Unit("H9") }, "is_need_jump_offset", 1);
        // He has to be in the air when the other state arrives, which the next check makes sure
        // of.
        Seconds(0.4f);
        Assert.True(rider.Position.Y > 1);
        Send(rider, end, Unit("H9"), "keep_time", 2);
        Seconds(1);
        Assert.Equal(GlobalManager.GetHeight(rider.Position.X, rider.Position.Z), rider.Position.Y, 0.02f);
    }

    [Fact]
    public void A_charge_never_ends_in_an_ally()
    {
        Meet("H4 H1", "H9");
        var (rider, captain, target) = (Unit("H4"), Unit("H1"), Unit("H9"));
        Put(target, Cell(rider).x, Cell(rider).z + 6);
        // The captain takes the cell right before the target, where the charge would otherwise
        // end.
        Put(captain, Cell(rider).x, Cell(rider).z + 5);
        Send(rider, "JumpToTarget", rider, "keep_time", 0.5f, "targets", new List<GameObject> { target });
        UntilFree(rider);
        Assert.NotEqual(Cell(captain), Cell(rider));
        Assert.InRange(Cell(target).z - Cell(rider).z, 1, 2);
    }

    [Fact]
    public void Two_who_charge_at_each_other_do_not_stay_in_each_other()
    {
        Meet("H4", "H9");
        var (rider, raider) = (Unit("H4"), Unit("H9"));
        Put(raider, Cell(rider).x, Cell(rider).z + 2);
        foreach (var (unit, target) in new[] { (rider, raider), (raider, rider) })
        {
            // Meet has forbidden moving, but these two must be able to step apart after they have
            // met.
            Mind(unit).SetNoMove(false);
            Send(unit, "JumpToTarget", unit, "keep_time", 0.5f, "targets", new List<GameObject> { target });
        }
        Seconds(0.7f);
        // They do share a cell at first. Without this check the test would also pass if they had
        // never met.
        Assert.Equal(Cell(rider), Cell(raider));
        Seconds(2);
        Assert.NotEqual(Cell(rider), Cell(raider));
    }

    [Fact]
    public void Nobody_cheers_in_a_friend()
    {
        Meet("H1 H3", "H9");
        // The position is set without Put, so the two stand in one place while the grid isn't told
        // of it.
        Unit("H3").Position = Unit("H1").Position;
        Battle.aPlayerFormation.MakeRoom(isSeen: true);
        Run(15);
        Assert.NotEqual(Cell(Unit("H1")), Cell(Unit("H3")));
    }

    [Theory]
    [InlineData("H3", "H1")]
    [InlineData("H18", "H22")]
    public void Whoever_leaves_a_friend_finds_a_place_of_his_own_on_the_field(string guest, string friend)
    {
        Meet($"{guest} {friend}", "H9");
        // The friend is put into the guest's home column, and the guest onto the friend, so that
        // neither that cell nor his present one is free for him.
        Put(Unit(friend), Unit(guest).GetPropController().GetInt("init_x"), GridManager.instance.GetRefPosGZ());
        Unit(guest).Position = Unit(friend).Position;
        var place = Battle.aPlayerFormation.FindPositionInFormation(Unit(guest));
        Assert.True(GridManager.instance.IsGridCanComeIn(Unit(guest), place));
    }

    [Fact]
    public void A_curve_without_points_leaves_the_hero_where_he_stands()
    {
        Meet("H1", "H9");
        var home = Unit("H1").Position;
        // No "path" is given, and the place is compared right after the state is entered, before
        // any tick.
        Send(Unit("H1"), "CircleMove", Unit("H1"), "keep_time", 1);
        Assert.Equal(home, Unit("H1").Position);
    }
}
