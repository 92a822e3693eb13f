/*
 * Plays one logged-in player against the server and checks what its answers and his saved state
 * say. Most tests join alliance 101 first and then take a post through Promote, because what an
 * action permits depends on the post held at that moment. Situations that would take long to arise
 * are forced: by console commands, by rewriting state or tables, or by skipping the clock and then
 * ticking the server. Refusal and Members shorten the two questions that are asked most, and the
 * local functions Land and Rank ask again after a change, so that before and after are read in the
 * same way.
 */
using Crownmere.Server;

namespace Crownmere.Tests.Server;

/// <summary>Who may do what in an alliance, and what its members do for each other.</summary>
public sealed class AllianceTests : ServerTest
{
    const string Watchers = "101";

    // The watchers by their posts.
    const string Leader = "GU_2_523", Deputy = "GU_2_521", Member = "GU_2_509", Newcomer = "GU_2_511";

    /// <summary>
    /// xunit makes a new instance for each test and awaits this before it, so no test sees what
    /// another did to the alliance. The base comes first, because the log-in needs what it sets up.
    /// </summary>
    public override async Task InitializeAsync()
    {
        await base.InitializeAsync();
        await LogIn();
    }

    [Fact]
    public async Task Only_those_with_a_post_decide_and_only_over_those_below_them()
    {
        // Fresh from joining he has no post that decides anything, so all three requests must end
        // in the same refusal.
        await Do("GroupAction.join", "gid", Watchers);
        Assert.Equal("msg_code_208", await Refusal("GroupAction.doKick", "fid", Member));
        Assert.Equal("msg_code_208", await Refusal("GroupAction.setMessage", "type", "inner", "msg", "Mine!"));
        Assert.Equal("msg_code_208", await Refusal("GroupAction.doDismiss"));

        // At post 8 he may hand out 7 but not 8, his own: a grade has to be lower than that of
        // whoever gives it.
        await Promote(8);
        Assert.Equal("msg_code_208", await Refusal("GroupAction.doKick", "fid", Deputy));
        Assert.Equal("msg_code_208", await Refusal("GroupAction.setGrade", "fid", Member, "grade", 8));
        await Do("GroupAction.setGrade", "fid", Member, "grade", 7);
        // It's his already, and so nothing that the log could tell.
        await Do("GroupAction.setGrade", "fid", Member, "grade", 7);
        // The reply mixes entries with plain values, and OfType keeps the entries. Single fails
        // both if the first change of grade left no entry and if the repeated one left a second.
        Assert.Single((await Do("GroupAction.groupActionLogView")).Values.OfType<JsonTree>(), static entry => entry.GetInt("id") is 4 or 5);
        Assert.Equal(7, (await Members()).Find(static member => member.GetString("uid") == Member)!.GetInt("status"));
        await Do("GroupAction.doKick", "fid", Member);
        // Who has left meanwhile keeps nobody else.
        await Do("GroupAction.doKick", "fid", $"{Member},{Newcomer}");
        Assert.DoesNotContain(await Members(), static member => member.GetString("uid") is Member or Newcomer);

        // The order matters here: a leader can't quit, so he hands his post over first and drops
        // to 8. Quitting with remain_position 1 then leaves his row among the members with status
        // 8, although myGroup no longer counts him as one, and joining again gives him the 8 back.
        await Promote(9);
        Assert.Equal("alliance_needs_leader", await Refusal("GroupAction.doQuit"));
        await Do("GroupAction.doTransfer", "type", "yes", "fid", Leader);
        await Do("GroupAction.doQuit", "remain_position", 1);
        Assert.Equal((8, 1), (await Members()).Where(member => member.GetString("uid") == Player.Key)
            .Select(static member => (member.GetInt("status"), member.GetInt("remain_position"))).Single());
        Assert.Equal(0, (await Do("GroupAction.myGroup")).GetInt("isMember"));
        Assert.Equal(8, (await Do("GroupAction.join", "gid", Watchers)).GetInt("status"));
    }

    /// <summary>
    /// An answer of ok doesn't mean that he is in: 103 says ok with a pass of 0. That is why the
    /// pass and myGroup are both compared with isIn.
    /// </summary>
    [Theory]
    [InlineData("102", "ok", 1)]
    [InlineData("103", "ok", 0)]
    [InlineData("104", "alliance_wants_power", 0)]
    [InlineData("105", "alliance_is_full", 0)]
    [InlineData("110", "alliance_is_abroad", 0)]
    [InlineData("999", "alliance_is_gone", 0)]
    public async Task An_alliance_takes_whom_it_wants(string gid, string answer, int isIn)
    {
        var reply = await Ask("GroupAction.join", "gid", gid);
        Assert.Equal((answer, isIn), (reply.GetString("msg"), reply.GetInt("info.pass")));
        Assert.Equal(isIn, (await Do("GroupAction.myGroup")).GetInt("isMember"));
    }

    [Fact]
    public async Task With_an_alliance_goes_its_land()
    {
        // High enough that the next one is recommended to him.
        Change(static player => player.SetInt("maincity.building_list.1.build_lv", 5));
        await Do("GroupAction.join", "gid", Watchers);
        // Dismissing is refused to those without a post, so he has to lead before the land can go.
        await Promote(9);
        Assert.NotEmpty(await Land());
        await Do("GroupAction.doDismiss");
        Assert.Empty(await Land());
        // Watchers is the fallback too, so a missing recommendation fails just like one that still
        // names the dismissed alliance.
        Assert.NotEqual(Watchers, Player.State.GetString("recommend_group.gid", Watchers));

        // Cells that carry the alliance's number but no building are left out, so an empty list
        // means that nothing of it stands any more.
        async Task<List<JsonTree>> Land() => (await Do("GroupAction.getMapViewPos", "new", 1)).GetSubJsonTreeList("map")
            .FindAll(static cell => cell.GetString("gId") == Watchers && cell.GetString("buildId") != "");
    }

    [Fact]
    public async Task Allies_help_each_other_until_nobody_is_left_and_helpers_earn_coins()
    {
        // Without an embassy the alliance's statue decides how many may help.
        Server.Tables["union_goddess"].SetInt("1.help_num", 3);
        await Do("GroupAction.join", "gid", Watchers);
        Change(static player => player.SetInt("maincity.building_list.1.build_lv", 5));
        await Do("BuildingAction.buildingUpgrade", "build_id", "B3", "build_idu", "62", "queue", 1);
        // The end is pushed far away, so that the work is still going on after three helps and the
        // 600 seconds below.
        Change(player => player.SetInt64("maincity.queue.1.time", Now + 50000));
        var asked = await Do("GroupAction.askGroupHelp", "build_idu", "62", "type", 1);
        Assert.Equal(3, asked.GetSubJsonTreeList($"help_list.{Player.Key}")[0].GetInt("max"));
        Server.Clock.Skip(600);
        Server.Tick();
        var plea = (await Do("GroupAction.checkGroupHelp")).GetSubJsonTreeList($"help_list.{Player.Key}")[0];
        Assert.Equal(3, plea.GetInt("current"));
        // Now has moved on by 600 since the end was set, so Now + 50000 - 600 is that very end.
        // The three helps together must have taken more than 2000 seconds off it.
        Assert.True(Player.State.GetInt64("maincity.queue.1.time") < Now + 50000 - 600 - 2000);

        // Nobody else has asked yet, so there is nothing to help with. The console's plead brings
        // one request, and helping with it counts 1 and pays 1000.
        Assert.Equal("msg_clan_help_done", await Refusal("GroupAction.helpAll"));
        Server.Console.Run("plead");
        var thanks = await Do("GroupAction.helpAll");
        Assert.Equal((1, 1000), (thanks.GetInt("help_num"), thanks.GetInt("group_gold")));

        // Nobody can ask twice for the same work, so his next allies know of it, and how many have helped.
        await Do("GroupAction.doQuit");
        await Do("GroupAction.join", "gid", "102");
        Assert.Equal(3, (await Do("GroupAction.checkGroupHelp")).GetSubJsonTreeList($"help_list.{Player.Key}")[0].GetInt("current"));
    }

    [Fact]
    public async Task Whoever_asks_for_help_before_anybody_has_come_gets_it_from_those_who_come()
    {
        Change(static player =>
        {
            player.SetInt("maincity.building_list.1.build_lv", 5);
            player.SetInt64("user_info.score.D", 1000);
        });
        await Do("GroupAction.create", "name", "Night Owls", "shortName", "OWL", "type", 1, "img", "BAN1", "lang", "en");
        await Do("BuildingAction.buildingUpgrade", "build_id", "B3", "build_idu", "62", "queue", 1);
        // A whole day is left, so that the work outlasts the hour that is skipped before the
        // check.
        Change(player => player.SetInt64("maincity.queue.1.time", Now + Span.Day));
        await Do("GroupAction.askGroupHelp", "build_idu", "62", "type", 1);
        Server.Clock.Skip(Span.Hour);
        Server.Tick();
        Assert.True((await Do("GroupAction.checkGroupHelp")).GetSubJsonTreeList($"help_list.{Player.Key}")[0].GetInt("current") > 0);
    }

    [Fact]
    public async Task On_Mondays_the_best_fighters_begin_anew()
    {
        await Do("GroupAction.join", "gid", Watchers);
        // The kills are credited directly, inside a turn of the server, instead of being fought
        // for.
        Server.InTurn(() => Server.Actions.Group<RankActions>().Count(Server.Players.Take(Player), Deed.Kill, Leader, 90_000));
        var (monday, mine) = await Rank();
        Assert.Equal((DayOfWeek.Monday, 90_000), (Server.Clock.DateOf(monday).DayOfWeek, mine));

        // Skips to the very second of the reset, which must already belong to the new week: the
        // score is 0 and the next date lies a week later.
        Server.Clock.Skip(monday - Now);
        Assert.Equal((monday + Span.Week, 0), await Rank());

        // Gives the time of the next reset and his own score. He has to be listed even with a
        // score of 0, since a missing row would end in an exception.
        async Task<(long Monday, long Mine)> Rank()
        {
            var ranking = await Do("GroupAction.memberRank", "gid", Watchers);
            return (ranking.GetInt64("dkp_time"), ranking.GetSubJsonTreeList("rank")
                .Find(member => member.GetString("uidk") == Player.Key)!.GetInt64("dkp_score.2"));
        }
    }

    /// <summary>
    /// Gives the message whatever it is, so an action that is wrongly allowed shows up as ok in the
    /// comparison.
    /// </summary>
    async Task<string> Refusal(string action, params object[] arguments) => (await Ask(action, arguments)).GetString("msg");

    async Task<List<JsonTree>> Members() => (await Do("GroupAction.member", "gid", Watchers)).GetSubJsonTreeList("member");

    /// <summary>
    /// Works only for a member, and asks the server afterwards, so that a command without effect
    /// fails here and not in a later, puzzling assertion.
    /// </summary>
    async Task Promote(int post)
    {
        Server.Console.Run($"post {post}");
        Assert.Equal(post, (await Do("GroupAction.myGroup")).GetInt("status"));
    }
}
