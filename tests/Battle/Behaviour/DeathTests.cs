/*
 * Follows units through death, rising again and waking from sleep. Death has two stages: OnDeath
 * changes the unit's own condition at once, while the tests give its removal, grave or return six
 * seconds. Listeners for "die" and "reborn" show who is told, and the latter can also turn a death
 * into a return.
 */
namespace Crownmere.Tests;

/// <summary>How units die, and rise again.</summary>
public sealed class DeathTests : BehaviourTest
{
    [Fact]
    public void A_dead_unit_leaves_its_side_and_a_grave()
    {
        Meet("H1", "H2 H3");
        var unit = Unit("H2");
        var told = new List<GameObject?>();
        // The listener is on the formation of the other side, which has to learn who killed the
        // unit.
        GlobalManager.battleEventService.SetEventListener("die", Battle.aPlayerFormation, e => told.Add(e.ps.GetGameObject("killer")));
        Mind(unit).OnDeath(Unit("H1"));
        Assert.True(unit.IsDead() && !unit.IsTrackable() && !Mind(unit).GotoState("Alert"));
        Assert.Equal(0, unit.GetCombatController().GetHP());

        Seconds(6);

        Assert.Equal([Unit("H1")], told);
        Assert.DoesNotContain(unit, Battle.bPlayerFormation!.m_heros);
        Assert.Equal(1, Battle.bPlayerFormation.GetCurLivingHeroCount());
        Assert.Single(Battle.m_corpseList);
        Assert.Empty(Errors);
    }

    [Theory]
    [InlineData(false, 0)]
    [InlineData(true, 1)]
    public void An_effect_can_raise_the_dead_also_for_the_other_side(bool changeCamp, int deaths)
    {
        Meet("H1", "H2 H3");
        var (unit, told) = (Unit("H2"), 0);
        // H3 is marked as summoned so that it doesn't keep its side alive when H2 changes camp.
        Unit("H3").GetPropController().SetBool("is_summon", true, false);
        var most = unit.GetCombatController().GetMaxHP();
        var effect = JsonTree.Create("base_value_added", 0.5f, "max_level", 1, "reborn_change_camp", changeCamp ? 1 : 0);
        unit.GetEventController().SetEventListener("die", unit.GetPropController(), _ => told++);
        // The listener answers through the event: it marks the DeathInfo that the event carries
        // and hands over the effect that describes the return.
        unit.GetEventController().SetEventListener("reborn", unit.GetPropController(), e =>
            (((DeathInfo)e.ps.GetObject("death_info")!).isReborn, ((DeathInfo)e.ps.GetObject("death_info")!).ps) = (true, effect));
        Mind(unit).OnDeath(null);
        // A unit that will rise on its own side still keeps that side in the battle; one that
        // changes camp doesn't.
        Assert.Equal(changeCamp, Battle.bPlayerFormation!.IsAllDead());
        Seconds(6);

        Assert.Contains(Mind(unit).currentStateName, new[] { "Alert", "AlertWait" });
        // The value 0.5 brings back half of the full health, rounded. "die" is told only for the
        // unit that changes camp.
        Assert.Equal(((int)MathF.Round(most * 0.5f), deaths), (unit.GetCombatController().GetHP(), told));
        Assert.Equal(changeCamp, Battle.aPlayerFormation.m_heros.Contains(unit));
        // The former ally H3 is now the enemy of the unit that changed camp.
        Assert.Equal(changeCamp, Mind(unit).refTarget == Unit("H3"));

        // A second death is final, and a captive dies for the side that it came from.
        unit.GetEventController().ClearEvent("reborn");
        Mind(unit).OnDeath(null);
        Assert.Contains(unit, Battle.bPlayerFormation.m_heros);
    }

    [Fact]
    public void A_sleeping_unit_wakes_when_an_enemy_comes_near()
    {
        Meet("H1", "H2");
        var unit = Unit("H2");
        Mind(unit).SetBehaviorID("guard");
        Mind(unit).behaviorCfg = JsonTree.Create("alert_radius", 2);
        Mind(unit).GotoState("Sleep");
        Seconds(1);
        Assert.True(unit.IsDeadOrSleeping() && !unit.IsTrackable() && !unit.GetMoveController().Enabled);

        // The distance of 2.9 is in units of the world, not in cells as with Put.
        Unit("H1").Position = unit.Position + new Vector3(2.9f, 0, 0);
        Seconds(0.2f);

        Assert.True(unit.IsInCombatState() && unit.GetMoveController().Enabled);
    }
}
