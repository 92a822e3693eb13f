/*
 * Checks how lasting buffs, timed buffs and alliance research add up to the values that the game
 * asks for. The constructor sets the clock to second 1000 and loads a player and small config
 * tables, so the numbers can be worked out by hand. Tests then feed server messages in through
 * Tell and read the sums again.
 */
namespace Crownmere.Tests;

public sealed class BuffTests : ResourceTest
{
    readonly PropController m_props;
    readonly EventController m_events;
    readonly ZemBuffController m_buffs;

    public BuffTests()
    {
        Clock.UtcNow = DateTime.UnixEpoch.AddSeconds(1000);
        GlobalManager.root.AddComponent<TimerMgr>();
        var player = GlobalManager.main_actor = new GameObject("player");
        m_events = player.AddComponent<EventController>();
        m_props = player.AddComponent<PropController>();
        player.AddComponent<ZemMsgDispatch>();
        player.AddComponent<ZemCityController>();
        m_buffs = player.AddComponent<ZemBuffController>();
        // At second 1000 the march entry that ends at 1000 is already over, while those ending at
        // 1030 and 1060 still run.
        m_props.SetJson(JsonTree.Parse("""
            {"k":1,"uidk":"me","lord":{"uidk":"me"},"maincity":{"building_list":{"1":{"build_id":"B1","build_lv":2}}},
             "update_buff":{"10_spd_march":0.5,"10_march_size":0.1,"10_spd_build":0.1},
             "time_buff":{"10_spd_march":[{"add":0.1,"endTime":1060},{"add":0.2,"endTime":1000}],"10_corps_limit":[{"add":250.7,"endTime":1060}],
                          "10_peace_condition":[{"add":1,"endTime":1030}]}}
            """)!);
        AddText("building", """{ "B1": { "2": { "effect": { "soldier_limit": 1000 } } } }""");
        AddText("tolvar_rule", """{ "peace_cd": 500 }""");
        AddText("tolvar_buff_type_old", """{ "10_share": { "percentage": 1 } }""");
        AddText("union_technology", """{ "g": { "t1": { "3": { "target_f": 10, "buff_effect": { "share": 0.25, "count": 7 } } } } }""");
        Run(1);
    }

    [Fact]
    public void Lasting_and_running_buffs_add_up()
    {
        // The lasting 0.5 and the running 0.1 make 0.6; the ended 0.2 is left out.
        Assert.Equal((0.6f, 0.1f), (m_buffs.GetTotalBuffValue("10_spd_march"), m_buffs.GetTimeBuffValue(10, "spd_march")));
        // Level 2 of B1 gives 1000, corps_limit adds 250.7 and march_size a tenth of the whole:
        // 1250.7 x 1.1 = 1375.77, given without its fraction.
        Assert.Equal(1375, m_buffs.GetSoliderLimitNum());
        Assert.Equal((3, 1060), (m_buffs.GetTimeBuffCount(), m_buffs.GetTimeBuffEndTime("10_spd_march")));
        Assert.Equal(0, m_buffs.GetTotalBuffValue("10_none"));
    }

    [Fact]
    public void The_server_replaces_and_adds_buffs()
    {
        Tell(1222, """{"update_buff":"{\"10_spd_build\":0.05}","time_buff":"{\"10_spd_march\":[{\"add\":1,\"endTime\":1060}]}"}""");
        // Message 1222 adds: 0.1 + 0.05 = 0.15 for building, and 0.5 + 0.1 + 1 = 1.6 for marching.
        Assert.Equal((0.15f, 1.6f), (m_buffs.GetBuffValue("10_spd_build"), m_buffs.GetTotalBuffValue("10_spd_march")));

        // Message 1160 replaces the timed buffs, here with none, and leaves the lasting 0.5 alone.
        Tell(1160, """{"time_buff":"[]","other":"{}"}""");
        Assert.Equal((0, 0.5f), (m_buffs.GetTimeBuffCount(), m_buffs.GetTotalBuffValue("10_spd_march")));
    }

    [Fact]
    public void The_peace_shield_ends_when_the_map_says_so()
    {
        Assert.Equal((true, 30), (m_buffs.IsPeaceState(), m_buffs.GetPeaceStateCountDown()));
        // The cell belongs to somebody else, so the player's own shield holds.
        Tell(1038, """{"mapCellData":{"k":1,"uid":"other","info":{"peace":0}}}""");
        Assert.True(m_buffs.IsPeaceState());
        Tell(1038, """{"mapCellData":{"k":1,"uid":"me","info":{"peace":0}}}""");
        Assert.Equal((false, 500), (m_buffs.IsPeaceState(), m_buffs.GetPeaceStateCdSeconds()));
    }

    [Fact]
    public void The_alliances_research_counts_when_it_is_done()
    {
        Tell(1146, """{"id":"t1","lv":3,"eTime":1005}""");
        // Four seconds lead to about 1004, just before the research ends at 1005; three more pass
        // it.
        RunSeconds(4);
        Assert.Equal(0, m_buffs.GetBuffValue("10_share"));
        RunSeconds(3);
        Assert.Equal((0.25f, 7), (m_buffs.GetBuffValue("10_share"), m_buffs.GetBuffValue2("10_count")));
    }

    void Tell(int message, string data) => m_events.FireEvent("socket" + message, JsonTree.Parse(data)!);
}
