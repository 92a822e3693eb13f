/*
 * Plays campaign levels against a running test server and checks both its replies and the player's
 * state. A level takes two requests: attackPreInfo opens the fight, and attack1 closes it with a
 * sealed result, so Begin has to come before End, and Win does both. Refusals are told by the msg
 * of the reply. Rewards that grow with time are tested by moving the server's clock, and Change
 * puts the state straight to where a long game would have led.
 */
namespace Crownmere.Tests.Server;

/// <summary>Levels are won in their order and only after they were begun; what heroes find grows with the time.</summary>
public sealed class CampaignActionTests : ServerTest
{
    /// <summary>
    /// The hero "nobody" doesn't belong to the player. The server has to leave him out of the camp
    /// and still let the fight begin with H1 and H3.
    /// </summary>
    const string Team = """{"1":{"heroidu":"H1","hero_pos":1},"8":{"heroidu":"H3","hero_pos":8},"2":{"heroidu":"nobody","hero_pos":2}}""";

    /// <summary>
    /// Read anew at each use, so an assertion after a request sees what the server holds by then.
    /// </summary>
    JsonTree State => Player.State;

    public override async Task InitializeAsync()
    {
        await base.InitializeAsync();
        await LogIn();
    }

    [Fact]
    public async Task Only_the_level_that_was_begun_is_won_and_that_once()
    {
        // No fight is open yet, so there is nothing to win. BR1_2 is refused on the next line
        // because BR1_1, which stands before it, hasn't been won.
        Assert.Equal("msg_battle_unknown", await End("BR1_1", won: true));
        Assert.Equal("msg_code_1", await Begin("BR1_2"));

        var fight = await Do("AttackAction.attackPreInfo", "index", "BR1_1", "form_json", Team);
        Assert.Equal(["H1", "H3"], fight.GetSubJsonTreeList("campList.1").ConvertAll(hero => hero.GetString("heroid")));
        // A result for another level is refused and leaves the fight for BR1_1 open, as the lost
        // result on the next line is still taken. The defeat wins no level and leaves the stamina
        // at 120.
        Assert.Equal("msg_battle_unknown", await End("BR1_2", won: true));
        Assert.Equal("ok", await End("BR1_1", won: false));
        Assert.Equal((0, 120), (Won, State.GetInt("stamina")));

        Assert.Equal("ok", await Begin("BR1_1"));
        // A result that didn't come from Seal is refused, and the fight stays open for the proper
        // one that follows.
        Assert.Equal("msg_code_1", (await Ask("AttackAction.attack1", "index", "BR1_1", "param2", "d2lubmVy")).GetString("msg"));
        var reply = await Do("AttackAction.attack1", "index", "BR1_1", "param2", Seal(won: true, fallen: 1));
        // The win takes 5 stamina, 120 - 5 = 115, and one fallen hero leaves 2 stars.
        Assert.Equal((1, 115, 100, 2), (Won, reply.GetInt("stamina"), reply.GetInt("item_list.M"), reply.GetInt("star")));
        Assert.Equal(State.GetInt64("user_info.score.M"), Left(reply, "M"));
        Assert.True(reply.GetInt("hero_list.H1.exp") > 0);
        Assert.Equal("msg_battle_unknown", await End("BR1_1", won: true));
    }

    [Fact]
    public async Task A_level_is_won_again_some_times_a_day_for_a_ticket_each()
    {
        // This win counts for the day as well: with the five quick ones below, six are used up and
        // the next Begin is refused. It also brings the stamina to 115 before the tickets are
        // spent.
        await Win("BR1_1");
        Change(static state => state.SetInt("bagView.item_list.BS1", 9));
        Assert.Equal("msg_code_812", (await Ask("AttackAction.rushDungeon", "index", "BR1_1", "times", 6)).GetString("msg"));
        Assert.Equal("msg_code_1", (await Ask("AttackAction.rushDungeon", "index", "BR1_2", "times", 1)).GetString("msg"));
        Assert.Equal(5, (await Do("AttackAction.rushDungeon", "index", "BR1_1", "times", 5)).GetSubJsonTreeList("item_list").Count);
        // Five runs take five tickets, 9 - 5 = 4, and 5 stamina each, 115 - 25 = 90. The two
        // refused requests before have taken nothing.
        Assert.Equal((4, 90), (State.GetInt("bagView.item_list.BS1"), State.GetInt("stamina")));
        Assert.Equal("msg_code_812", await Begin("BR1_1"));

        Server.Clock.Skip(Span.Day);
        Assert.Equal("ok", await Begin("BR1_1"));
        Change(static state => state.SetInt("stamina", 4));
        Change(state => state.SetInt64("re_st", Now));
        // BR1_2 is open since BR1_1 was won, so the refusal comes from the stamina: 4 is one less
        // than a level takes.
        Assert.Equal("msg_no_vigour", await Begin("BR1_2"));
    }

    [Fact]
    public async Task A_hero_who_is_there_already_brings_his_soul_stones()
    {
        const string Friend = "H8", Gate = "BR1_12";
        // With BR1_11 as the last level won, BR1_12 is next in order. The hero has to be among
        // heroView.had before the fight, or his stones couldn't be told from a first summons.
        Change(state =>
        {
            state.SetString("dungeonView.dungeon", "BR1_11");
            state.SetInt("maincity.building_list.1.build_lv", 10);
            state.SetSubJsonTree("heroView.had." + Friend, JsonTree.Create("id", Friend, "lv", 1, "star", 1, "quality", 1));
        });
        Assert.Equal("ok", await Begin(Gate));
        // Sent directly and not through End, which would give back nothing but the msg.
        var reply = await Do("AttackAction.attack1", "index", Gate, "param2", Seal(won: true));
        Assert.Equal((false, 10), (reply.ContainsKey("summon"), reply.GetInt($"item_list.{Friend}S")));
        Assert.Equal(10, State.GetInt($"bagView.item_list.{Friend}S"));
    }

    [Fact]
    public async Task Heroes_find_more_with_the_time_until_their_packs_are_full()
    {
        Assert.True((await Do("AttackAction.viewGjBoxReward")).IsEmpty());
        await Win("BR1_1");
        // The rate is for a minute, while the clock is moved in seconds: 600 seconds make 10 *
        // rate.
        var rate = Server.Tables["barrier"].GetInt64("BR1_1.crystal");
        Server.Clock.Skip(600);
        Assert.Equal(10 * rate, (await Do("AttackAction.viewGjBoxReward")).GetInt64("gj_reward.M"));
        Server.Clock.Skip(Span.Week);
        // A week has 10080 minutes, but the packs are full after 720, which is twelve hours.
        // Collecting starts the time anew, so a second request at the same moment finds nothing.
        Assert.Equal(720 * rate, Found(await Do("AttackAction.getGjBoxReward")));
        Assert.Equal("msg_code_1", (await Ask("AttackAction.getGjBoxReward")).GetString("msg"));

        // On some days they find twice as much, also for who looks only afterwards.
        Server.Console.Run("events DOUBLE_SPOILS start");
        Server.Clock.Skip(600);
        Assert.Equal(20 * rate, (await Do("AttackAction.viewGjBoxReward")).GetInt64("gj_reward.M"));
        Assert.InRange(Now, State.GetInt64("double_act.gjBoxDouble.start_time"), State.GetInt64("double_act.gjBoxDouble.end_time"));
        Server.Clock.Skip(Span.Week);
        // The limit holds for the time and not for the amount: 720 minutes at twice the rate make
        // 1440 * rate.
        Assert.Equal(1440 * rate, Found(await Do("AttackAction.getGjBoxReward")));

        // Some items hold hours of it.
        Change(static state => state.SetInt("bagView.item_list.FINDS_M1", 3));
        Assert.Equal(2 * 120 * rate, (await Do("ItemAction.openbag", "item_id", "FINDS_M1", "item_num", 2)).GetInt64("reward_list.M"));

        // The first hours at once are free, the next ones aren't.
        var diamonds = State.GetInt64("user_info.score.D");
        // The diamonds were read before this request. If it weren't free, more than 50 would be
        // missing after the second one.
        Assert.Equal(120 * rate, Found(await Do("AttackAction.getGjReward")));
        await Do("AttackAction.getGjReward");
        Assert.Equal(diamonds - 50, State.GetInt64("user_info.score.D"));
        // Asks on until the server refuses. The count then stands at 3, with the free one included
        // and the refused one left out.
        while ((await Ask("AttackAction.getGjReward")).GetString("msg") == "ok") { }
        Assert.Equal(3, State.GetInt("dungeonView.get_reward_times"));
    }

    /// <summary>
    /// The state names the last level won, and the table gives its place in the order. An empty
    /// name means that none was won and counts as 0 without a look into the table.
    /// </summary>
    int Won =>
        State.GetString("dungeonView.dungeon") == ""
            ? 0
            : Server.Tables["barrier"].GetInt(State.GetString("dungeonView.dungeon") + ".sort");

    /// <summary>
    /// Takes diff, the amount that was added, and not the player's new total. It needs a reply that
    /// has an entry for M.
    /// </summary>
    static long Found(JsonTree reply) =>
        reply.GetSubJsonTreeList("syncItem").Find(item => item.GetString("itemId") == "M")!.GetInt64("diff");

    async Task Win(string level)
    {
        Assert.Equal("ok", await Begin(level));
        Assert.Equal("ok", await End(level, won: true));
    }

    async Task<string> Begin(string level) => (await Ask("AttackAction.attackPreInfo", "index", level, "form_json", Team)).GetString("msg");

    async Task<string> End(string level, bool won) =>
        (await Ask("AttackAction.attack1", "index", level, "param2", Seal(won))).GetString("msg");

    /// <summary>
    /// The result is enciphered with the key and iv from the server's own table, so that the server
    /// can read it. A winner of 1 means won and 2 means lost; the number of fallen heroes lowers
    /// the stars.
    /// </summary>
    string Seal(bool won, int fallen = 0) => XUtil.AesCipher(
        JsonTree.Create("winner", won ? 1 : 2, "replay", JsonTree.Create(CampaignRules.Fallen, fallen)).ToString(),
        Server.Tables["crypt"].GetString("crypt_key"), Server.Tables["crypt"].GetString("crypt_iv"));
}
