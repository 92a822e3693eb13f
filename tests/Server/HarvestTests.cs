using Crownmere.Server;

namespace Crownmere.Tests.Server;

/// <summary>What the fields of a city yield is their lord's, whether his store has room for it or not.</summary>
public sealed class HarvestTests : LateLordTest
{
    const string Field = "61";

    readonly string m_good;
    readonly long m_limit;

    public HarvestTests()
    {
        Change(static lord => lord.State.SetInt($"maincity.building_list.{Field}.build_lv", 20));
        m_good = Server.Tables.Row("building", Player.State.GetString($"maincity.building_list.{Field}.build_id")).GetString("20.effect.p_target");
        var warehouse = Player.State.GetInt("maincity.building_list.23.build_lv");
        m_limit = Server.Tables["building"].GetInt64($"B20.{warehouse}.resource_storage_limit.{m_good}");
    }

    [Fact]
    public void What_finds_no_room_stays_in_the_field()
    {
        var whole = HarvestOfAWeek();
        Pass(Span.Week);
        Assert.Equal((50, 0), (Harvest(m_limit - 50), Harvest(m_limit)));
        Assert.Equal(whole - 50, Harvest(0));
    }

    [Fact]
    public void What_finds_no_room_waits_in_a_field_that_grows_until_it_has_grown()
    {
        var whole = HarvestOfAWeek();
        Pass(Span.Week);
        Store(m_limit);
        Lord.Do("BuildingAction.buildingUpgrade", "build_idu", Field, "queue", 1);
        Assert.Equal(0, Harvest(0));
        Pass(Player.State.GetInt64("maincity.queue.1.time") - Server.Clock.Now);
        // The price of the build has made a little room for it.
        Assert.InRange(Harvest(0), 0.9 * whole, whole);
    }

    [Fact]
    public void When_a_field_goes_all_that_was_in_it_comes_along()
    {
        var whole = HarvestOfAWeek();
        Pass(Span.Week);
        Store(m_limit);
        Lord.Do("BuildingAction.agreeDelet", "build_idu", Field); // sic
        Assert.Equal(whole, Player.Count(m_good) - m_limit);
    }

    [Fact]
    public void What_a_full_store_takes_piece_by_piece_is_missing_in_the_field()
    {
        Harvest(0);
        Pass(Span.Hour);
        var whole = 0L;
        for (var i = 0; i < 40; i++)
            whole += Harvest(m_limit - 1);
        Assert.Equal(40, whole);
        whole += Harvest(0);
        Pass(Span.Hour);
        Assert.Equal(whole, Harvest(0));
    }

    /// <summary>As much as a field can hold, once all that the lord had for some days has ended.</summary>
    long HarvestOfAWeek()
    {
        Pass(Span.Week);
        Harvest(0);
        Pass(Span.Week);
        return Harvest(0);
    }

    void Store(long count) => Change(lord => lord.Change(m_good, count - lord.Count(m_good)));

    /// <summary>What the field gives to a store that holds so much.</summary>
    long Harvest(long stored)
    {
        Store(stored);
        return Lord.Do("BuildingAction.win", "build_list", $"[{Field}]").GetInt64($"build_list_win.{Field}.{m_good}");
    }
}
