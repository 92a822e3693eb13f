/*
 * Checks when FeatureController opens a feature: by its config row, by what the server says, by
 * time, and by rules set in code. The constructor builds a player who just meets Row, so a test
 * changes a single thing and sees whether the feature closes. The last test turns to the lists of
 * entry buttons, which are sorted by weight and leave out hidden ones.
 */
namespace Crownmere.Tests;

public sealed class FeatureTests : CoreTest
{
    /// <summary>
    /// The player below has lord level 3 and a B1 at level 5, so this row is met exactly, with
    /// nothing to spare.
    /// </summary>
    const string Row = """{"need_build":"B1","build_lv":5,"lord_lv":3,"empire_show":1}""";

    readonly PropController m_player;
    readonly FeatureController m_features;

    public FeatureTests()
    {
        GlobalManager.main_actor = Root;
        Root.AddComponent<EventController>();
        m_player = Root.AddComponent<PropController>();
        m_features = Root.AddComponent<FeatureController>();
        Root.AddComponent<ServerListController>();
        Root.AddComponent<CrossWarController>();
        // The second B1 has only level 1; it must not spoil the condition that the first one
        // meets. The server's kid is the lord's k, which lets the age test find its start time.
        m_player.SetJson(JsonTree.Parse("""
            {"lord":{"lv":3,"k":7},"maincity":{"building_list":{"1":{"build_id":"B1","build_lv":5},"2":{"build_id":"B1","build_lv":1}}},
             "serverInfo":{"server":[{"kid":7,"map_id":1}]}}
            """)!);
    }

    /// <summary>
    /// Each change is laid over Row, and the empty one proves that Row itself opens. Level 6 asks
    /// one more than the building has, lord level 4 one more than the lord has. An empty need_build
    /// doesn't waive the building. The task "MQ_1" is not done and blocks, while "odd" is passed
    /// over.
    /// </summary>
    [Theory]
    [InlineData("""{}""", true)]
    [InlineData("""{"build_lv":6}""", false)]
    [InlineData("""{"need_build":""}""", false)]
    [InlineData("""{"lord_lv":4}""", false)]
    [InlineData("""{"open":2}""", false)]
    [InlineData("""{"gm_see":1}""", false)]
    [InlineData("""{"task_id":"MQ_1"}""", false)]
    [InlineData("""{"task_id":"odd"}""", true)]
    public void A_feature_opens_when_all_its_conditions_hold(string change, bool open)
    {
        var row = JsonTree.Parse(Row)!;
        row.Merge(JsonTree.Parse(change)!);
        Assert.Equal(open, m_features.CheckFeatureIsUnlock("X", row));
    }

    [Fact]
    public void The_server_has_the_last_word()
    {
        var row = JsonTree.Parse(Row)!;
        m_player.SetInt("function_unlock.X.open", 2, false);
        Assert.False(m_features.CheckFeatureIsUnlock("X", row));
        // An admin gets in through gm_see even though open is still 2.
        m_player.SetInt("function_unlock.X.gm_see", 1, false);
        m_player.SetBool("admin", true, false);
        Assert.True(m_features.CheckFeatureIsUnlock("X", row));
    }

    /// <summary>
    /// The age is compared in seconds: 86399 is too young, and exactly Span.Day is enough.
    /// </summary>
    [Theory]
    [InlineData(86399, false)]
    [InlineData(Span.Day, true)]
    public void Some_features_wait_until_the_server_is_old_enough(int age, bool open)
    {
        m_player.GetSubJsonTreeList("serverInfo.server")[0].SetInt("start_time", TimeMgr.instance.GetTimeStamp() - age);
        var row = JsonTree.Parse(Row)!;
        row.SetInt("server_day", Span.Day);
        Assert.Equal(open, m_features.CheckFeatureIsUnlock("X", row));
    }

    /// <summary>
    /// The clock stands at 1000, right on the edges. VARIETY is open from its start and already
    /// closed at its end, while ROYAL_PRIVILEGE is still open in its last second. GIFT closes early
    /// once quick_fn is 1, and AVENGER needs a pay_id beside its time.
    /// </summary>
    [Theory]
    [InlineData("VARIETY", """{"varietyStore":{"st":900,"et":1000}}""", false)]
    [InlineData("VARIETY", """{"varietyStore":{"st":1000,"et":1001}}""", true)]
    [InlineData("ROYAL_PRIVILEGE", """{"kingdomSpecialSale":{"list":[{"s_t":900,"e_t":1000}]}}""", true)]
    [InlineData("ROYAL_PRIVILEGE", "{}", false)]
    [InlineData("GIFT", """{"payment_first":{"quick_last_time":1005}}""", true)]
    [InlineData("GIFT", """{"payment_first":{"quick_last_time":1005,"quick_fn":1}}""", false)]
    [InlineData("AVENGER", """{"revenge_pay":{"last_time":5}}""", false)]
    [InlineData("AVENGER", """{"revenge_pay":{"last_time":5,"pay_id":"p"}}""", true)]
    public void Offers_and_events_open_for_their_time(string id, string data, bool open)
    {
        Clock.UtcNow = DateTime.UnixEpoch.AddSeconds(1000);
        TimeMgr.instance.LoginTime = 1000;
        m_player.UpdatePropertySet(JsonTree.Parse(data));
        Assert.Equal(open, m_features.CheckFeatureIsUnlock(id, JsonTree.Parse(Row)));
    }

    /// <summary>
    /// Three things must hold together: the novice gifts are taken, no day in login_days_fn stands
    /// at 1, and phonebind is not 1. Each false case breaks one of them.
    /// </summary>
    [Theory]
    [InlineData(true, """{"login_days_fn":{"1":2}}""", true)]
    [InlineData(true, """{"login_days_fn":{"1":2,"2":1}}""", false)]
    [InlineData(false, """{"login_days_fn":{"1":2}}""", false)]
    [InlineData(true, """{"login_days_fn":{"1":2},"binding_data":{"phonebind":1}}""", false)]
    public void The_welcome_is_over_when_all_its_gifts_are_taken(bool tookGifts, string data, bool over)
    {
        Root.AddComponent<ZemActivityController>();
        Root.AddComponent<GuideController>();
        m_player.UpdatePropertySet(JsonTree.Parse(data));
        // The filter ignores the gift and lets through either all rows or none.
        foreach (var gift in ConfigManager.GetConfig("payment_login_novice")!.Where(_ => tookGifts))
            m_player.SetInt($"noobView.state.{gift.Key}", 1, false);
        Assert.Equal(over, m_features.IsCelebrationFinish());
    }

    [Fact]
    public void A_failing_rule_keeps_its_feature_closed_and_says_so()
    {
        m_features.SetRule("X", () => throw new InvalidOperationException("no such controller"));
        Assert.False(m_features.CheckFeatureIsUnlock("X", JsonTree.Parse(Row)));
        // The exception is caught and logged once, with the feature's key, and counts as a no.
        Assert.Contains("Key:X", Assert.Single(Errors));
        // This row names no building or level, so the rule's own answer decides.
        m_features.SetRule("X", () => true, decidesAlone: true);
        Assert.True(m_features.CheckFeatureIsUnlock("X", JsonTree.Parse("""{"empire_show":1}""")));
    }

    [Fact]
    public void Buttons_stand_in_the_order_of_their_weight()
    {
        var bottom = m_features.getCfgByType(1, (int)UIdir.BOTTOM, false);
        var weights = bottom.Select(id => m_features.GetFeatureCfg(id)!.GetInt("weight")).ToArray();
        Assert.NotEmpty(bottom);
        Assert.Equal(weights.Order(), weights);

        // Hiding the first entry takes it out of the list, and the others keep their order.
        m_features.HideEntryWhen(bottom[0], state => state == 1);
        Assert.Equal(bottom[1..], m_features.getCfgByType(1, (int)UIdir.BOTTOM, false));
        // With true as the last argument, the list holds only features that are unlocked.
        Assert.All(m_features.getCfgByType(1, (int)UIdir.BOTTOM, true), id => Assert.True(m_features.CheckFeatureIsUnlock(id)));
    }
}
