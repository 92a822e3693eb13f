/*
 * Checks when effects on units report their hits and when they end, by reading News, where each
 * entry holds the time, the event and sometimes the unit. Three units stand in a line, and each
 * test starts one effect and lets ticks pass.
 */
namespace Crownmere.Tests;

public sealed class UnitFxTests : FxTest
{
    readonly GameObject m_sage, m_wolf, m_boar;

    public UnitFxTests() =>
        (m_sage, m_wolf, m_boar) = (Unit("sage", Vector3.Zero), Unit("wolf", new(0, 0, 5)), Unit("boar", new(0, 0, 8)));

    [Fact]
    public void An_attached_effect_hits_at_once_and_lasts_its_time_without_the_pauses()
    {
        var shield = Start("F_shield", "src_object", m_wolf, "keep_time", 1);
        RunTicks(0.5f);
        shield.Pause();
        RunTicks(1);
        shield.Resume();
        // The pause doesn't count: 0.5 and 0.4 make 0.9 of the 1 second, so the shield is still on
        // the wolf. The next 0.3 takes it past its end.
        RunTicks(0.4f);
        Assert.True(shield.gameObject.IsInside(m_wolf));
        RunTicks(0.3f);

        Assert.Equal(["0.0 on_hit"], News);
        Assert.Equal(FxEffect.STATE.DISPOSED, shield.State);

        Be(m_wolf, "Death");
        Assert.Equal(FxEffect.STATE.DISPOSED, Start("F_shield", "src_object", m_wolf).State);
        Assert.Single(News);
    }

    [Fact]
    public void Lightning_jumps_from_unit_to_unit_until_it_meets_a_dead_one()
    {
        var targets = new List<GameObject> { m_wolf, m_boar, Unit("ogre", new(0, 0, 12)) };
        Start("F_lightning", "src_object", m_sage, "targets", targets, "interval", 0.5f);
        RunTicks(0.7f);
        // Dies after the first hit and before the jump reaches it, so the ogre's entry is on_over
        // and not on_hit.
        Be(targets[2], "Death");
        RunTicks(1);

        Assert.Equal(["0.2 on_hit wolf", "0.8 on_hit boar", "1.2 on_over ogre"], News);
        Assert.Empty(FxBuilder.instance.GetAllFxEffects());
    }

    [Fact]
    public void A_beam_ends_with_one_of_its_units()
    {
        // A keep_time of 0 sets no end, so five seconds pass without news. Only the wolf's death
        // brings the hit and the end, both at 5.0.
        Start("F_drain", "src_object", m_sage, "target_object", m_wolf, "keep_time", 0);
        RunTicks(5);
        Assert.Empty(News);
        Be(m_wolf, "Death");
        RunTicks(0.1f);

        Assert.Equal(["5.0 on_hit wolf", "5.0 on_over"], News);
    }
}
