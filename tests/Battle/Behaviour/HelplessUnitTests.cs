/*
 * Checks stuns, freezes, throws and nightmares, each sent to a unit by Send, and how long they
 * keep it from fighting. A unit can be held by several controls at once, and it is free only when
 * the last has run out. Most checks therefore compare UntilFree with the time that should be left,
 * with some room because it looks only each 0.1 seconds.
 */
namespace Crownmere.Tests;

/// <summary>What keeps a unit from fighting, alone and together.</summary>
public sealed class HelplessUnitTests : BehaviourTest
{
    [Theory]
    [InlineData("Dizzy HitBack", "_Dizzy_HitBack")]
    [InlineData("Dizzy HitBack Frozen", "_Dizzy_HitBack_Frozen")]
    [InlineData("Frozen Dizzy Bounce Dizzy", "_Frozen_Dizzy_Bounce")]
    [InlineData("HitBack Bounce", "_Bounce")]
    [InlineData("Dizzy HitBack Bounce", "_Dizzy_Bounce")]
    [InlineData("Dizzy HitFly", "_Dizzy")]
    [InlineData("Dizzy SkillPrepare", "_Dizzy")]
    public void Controls_join_replace_or_refuse_each_other(string controls, string held)
    {
        Meet("H1", "H2");
        // The controls follow each other without a tick between them, so none can run out before
        // the next arrives.
        foreach (var control in controls.Split(' '))
            Send(Unit("H2"), control, Unit("H1"), "keep_time", 1, "distance", 1, "height", 1);

        // The text lists what holds the unit, in the order of arrival. A second Dizzy isn't listed
        // twice, Bounce takes the place of HitBack, and HitFly is refused by a stunned unit.
        Assert.Equal(held, Mind(Unit("H2")).currentState!.desc);
        Assert.False(Mind(Unit("H2")).IsCanUseActivateSkill());
        Assert.InRange(UntilFree(Unit("H2")), 0.5f, 3);
        Assert.Empty(Errors);
    }

    [Theory]
    [InlineData("Dizzy", "Frozen")]
    [InlineData("Nightmare", "Frozen")]
    [InlineData("HitFly", "Dizzy")]
    public void A_control_lasts_for_its_full_time_when_an_earlier_one_ends(string earlier, string later)
    {
        Meet("H1", "H2");
        Send(Unit("H2"), earlier, Unit("H1"), "keep_time", 0.6f, "distance", 1);
        Seconds(0.4f);
        Send(Unit("H2"), later, Unit("H1"), "keep_time", 2);
        // The earlier control ends about 0.2 seconds after the later begins, and must not take the
        // later one with it.
        Assert.InRange(UntilFree(Unit("H2")), 1.9f, 2.3f);
    }

    [Theory]
    [InlineData("Dizzy", "Frozen")]
    [InlineData("Frozen", "Dizzy")]
    public void What_is_over_can_come_again_while_another_control_holds(string control, string other)
    {
        Meet("H1", "H2");
        Send(Unit("H2"), control, Unit("H1"), "keep_time", 0.6f);
        Send(Unit("H2"), other, Unit("H1"), "keep_time", 2);
        // After 1.5 seconds the first control is over, while the other still has 0.5 to go. The
        // new one must then hold for its own 2 seconds.
        Seconds(1.5f);
        Assert.True(Send(Unit("H2"), control, Unit("H1"), "keep_time", 2));
        Assert.InRange(UntilFree(Unit("H2")), 1.9f, 2.3f);
    }

    [Theory]
    [InlineData("Dizzy", "Dizzy")]
    [InlineData("Frozen", "Frozen")]
    [InlineData("Dizzy", "Nightmare")]
    [InlineData("Frozen", "LeanBackAndDizzy")]
    [InlineData("LeanBackAndDizzy", "Dizzy")]
    public void Of_two_holds_the_longer_lasts(string first, string second)
    {
        // Both orders are tried: a longer hold extends a shorter one, and a shorter one doesn't
        // cut a longer one down. In the second case 4 - 0.3 = 3.7 seconds are left, hence the
        // lower bound of 3.6.
        foreach (var (time, other) in new[] { (0.5f, 4f), (4f, 0.5f) })
        {
            Meet("H1", "H2");
            Send(Unit("H2"), first, Unit("H1"), "keep_time", time);
            Seconds(0.3f);
            Assert.True(Send(Unit("H2"), second, Unit("H1"), "keep_time", other));
            Assert.InRange(UntilFree(Unit("H2")), 3.6f, 5.5f);
        }
    }

    [Fact]
    public void A_unit_stays_stunned_for_the_full_time_when_the_battle_is_frozen_meanwhile()
    {
        Meet("H1", "H2");
        Send(Unit("H2"), "Dizzy", Unit("H1"), "keep_time", 3);
        Seconds(1);
        // One of 3 seconds has passed before the freeze. The 5 frozen seconds must not count, so 2
        // remain; otherwise the unit would be free at once.
        CombatFreezeManager.instance.NotifyEnterCombatFreezeState("someone");
        Seconds(5);
        CombatFreezeManager.instance.NotifyLeaveCombatFreezeState("someone");

        Assert.InRange(UntilFree(Unit("H2")), 1.9f, 2.3f);
    }

    [Theory]
    [InlineData("HitBack", 1, 2)]
    [InlineData("HitBack", -1, -2)]
    [InlineData("HitFly", 1, 2)]
    [InlineData("Bounce", 1, 0)]
    public void Thrown_units_end_on_the_ground_of_a_cell(string control, int senderFaces, int rows)
    {
        Meet("H1", "H2");
        var (unit, sender) = (Unit("H2"), Unit("H1"));
        Put(unit, 0, 0);
        unit.SetForward(-Vector3.UnitZ);
        // The throw follows the direction in which the sender looks, not where he stands: turned
        // round, he sends the unit 2 rows the other way.
        sender.SetForward(Vector3.UnitZ * senderFaces);
        var highest = 0f;
        Send(unit, control, sender, "keep_time", 0.6f, "floating_time", 0.2f, "distance", 2, "height", 2);
        // The height is sampled each 0.1 seconds for as long as the control lasts, since the unit
        // is back on the ground afterwards.
        for (; Mind(unit).currentStateName == control; Seconds(0.1f))
            highest = MathF.Max(highest, unit.Position.Y);

        Assert.Equal(new XGridPos(0, rows), Cell(unit));
        Assert.Equal(GlobalManager.GetHeight(unit.Position.X, unit.Position.Z), unit.Position.Y, 0.02f);
        Assert.Equal(control != "HitBack", highest > 0.4f);
    }

    [Fact]
    public void A_nightmare_hurts_as_often_as_it_says_and_ends_with_the_blow_of_another()
    {
        Meet("H1 H3", "H2");
        var (unit, caster) = (Unit("H2"), Unit("H1"));
        var hurts = 0;
        unit.GetEventController().SetEventListener("damage_modify", unit.GetPropController(), _ => hurts++);
        Send(unit, "Nightmare", caster, "keep_time", 3, "count", 3, "depth", 0.1f);
        // All three hurts fall within 2.8 seconds, while the nightmare of 3 seconds still holds.
        Seconds(2.8f);
        Assert.Equal((3, "Nightmare"), (hurts, Mind(unit).currentStateName));

        // The event is fired by hand, without real damage. A blow by the caster leaves the
        // nightmare alone; one by his ally H3 ends it.
        unit.FireEvent("be_damage", JsonTree.Create("attacker", caster));
        Assert.Equal("Nightmare", Mind(unit).currentStateName);
        unit.FireEvent("be_damage", JsonTree.Create("attacker", Unit("H3")));
        Assert.Equal("Alert", Mind(unit).currentStateName);
    }
}
