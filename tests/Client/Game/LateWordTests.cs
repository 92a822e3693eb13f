/*
 * Lets news and answers overtake each other and checks that the game still ends with the latest
 * state. xUnit makes a new instance for each test, so the constructor puts the lord into alliance
 * 101 every time. A test then sets LateNews, lets something change at the server while other word
 * of it is under way, and reads what the game holds.
 */
namespace Crownmere.Tests;

/// <summary>News and answers go different ways. Whatever comes last, the newest word holds, as the end of each journey shows.</summary>
public sealed class LateWordTests : GameTest
{
    const int Slow = 60;

    const string Gid = "101";

    public LateWordTests() => Do(static cb => Game.Alliance.JoinUnion(Gid, cb));

    [Fact]
    public void Whoever_leaves_while_he_still_hears_of_his_alliance_is_in_none()
    {
        LateNews = Slow;
        // The friend's joining makes news of the alliance that is still on its way when the lord
        // quits. Booked after that, it must not bring the alliance back.
        Join().Do("GroupAction.join", "gid", Gid);
        Do(static cb => Game.Alliance.QuitUnion(cb, 0));
        Assert.Equal("", Player.GetJson("group"));
    }

    [Fact]
    public void Whoever_is_dismissed_while_his_page_loads_is_in_none()
    {
        LateNews = -Slow;
        Game.Alliance.GetMyUnionInfo(null);
        // The request has to be out before the dismissal, so that its answer can still describe an
        // alliance he has lost by then.
        Step();
        Assert.Equal("", Server.Console.Run("expel"));
        Settle();
        Assert.Equal("", Player.GetJson("group"));
    }

    [Fact]
    public void Whoever_helps_when_he_has_just_been_dismissed_is_in_none()
    {
        Server.Console.Run("plead");
        Do(Game.Alliance.GetUnionHelpInfo);
        LateNews = Slow;
        Assert.Equal("", Server.Console.Run("expel"));
        // That nobody needs his help any more he knows before he hears why.
        Do(Game.Alliance.GetUnionHelpInfo);
        Assert.Equal("", Player.GetJson("group"));
    }

    [Fact]
    public void Who_has_left_while_the_members_load_is_none_of_them()
    {
        var friend = Join();
        friend.Do("GroupAction.join", "gid", Gid);
        LateNews = -Slow;
        var members = Do(cb =>
        {
            Game.Alliance.GetUnionMemberPostInfo(Gid, cb);
            // This step lies between asking and quitting, so that the list can be written with the
            // friend still on it. Only later word of his leaving can then take him off.
            Step();
            friend.Do("GroupAction.doQuit");
        });
        Assert.DoesNotContain(members!.GetSubJsonTreeList("member"), member => member.GetString("uid") == friend.Player.Key);
    }

    [Fact]
    public void Whose_city_has_moved_while_his_own_page_loads_is_led_to_its_new_place()
    {
        Server.Console.Run("realm 90");
        // From here on news lags, so the answer about his own page can be the first to tell of the
        // new place.
        LateNews = Slow;
        Server.Console.Run("join 90");
        Do(static cb => Game.Lord.ViewLordInfo(cb));
        Wait(5);
        Assert.True(Game.WorldMap.IsInAncientKingdom());
        Assert.True(Screens.IsUIActive("WorldMapUI"));
    }

    [Fact]
    public void Whose_alliance_ends_while_his_line_is_gone_learns_so_with_the_next_one()
    {
        var leader = Join();
        Server.InTurn(() => Server.Players.Take(leader.Player).Change("D", 5000));
        leader.Do("GroupAction.create", "name", "Night Owls", "shortName", "OWL", "type", 0, "img", "BAN1", "lang", "en");
        // The constructor has put him into alliance 101, so he leaves that one before he joins the
        // leader's.
        Do(static cb => Game.Alliance.QuitUnion(cb, 0));
        Do(cb => Game.Alliance.JoinUnion(leader.Player.State.GetString("group.gid"), cb));
        Assert.Equal("Night Owls", Game.Alliance.gname);

        // Closed before the dismissal, so that word of it can't reach him over this line.
        Actor.GetComponent<ZemSocketController>()!.CloseSocketByUser(false);
        leader.Do("GroupAction.doDismiss");
        Step(1);
        Settle();
        Assert.Equal("", Player.GetJson("group"));
    }

    /// <summary>An answer that nobody books, one that is booked wrongly, and what the player hasn't asked for.</summary>
    [Theory]
    [InlineData(0)]
    [InlineData(Slow)]
    [InlineData(-Slow)]
    public void What_changes_is_known_whoever_books_it(int late)
    {
        const string Sex = "lord.sex";
        LateNews = late;
        Do(static cb => Game.Ask("LordAction.setSex", JsonTree.Create("sex", 1), cb));
        Assert.Equal(1, Player.GetInt(Sex));
        Do(static cb => Game.Ask("LordAction.setSex", JsonTree.Create("sex", 2), info =>
        {
            // Booked wrongly on purpose: 1 becomes 3, or 4 if the game already knows of the 2. The
            // server's 2 must hold in the end.
            Player.SetInt(Sex, Player.GetInt(Sex) + 2, true);
            cb(info);
        }));
        Assert.Equal(2, Player.GetInt(Sex));
        Server.InTurn(() => Server.Players.Take(TheLord).State.SetInt(Sex, 0));
        Settle();
        Assert.Equal(0, Player.GetInt(Sex));
    }

    [Fact]
    public void Bonuses_that_change_while_the_tasks_load_are_not_kept_with_them()
    {
        var friend = Join();
        // The VIP time has one minute left and the clock then moves on by two, so it is already
        // over when the friend asks.
        Server.InTurn(() => Server.Players.Take(friend.Player).State.SetInt64("user_info.vip_time", Now + Span.Minute));
        // The server notices the end of his VIP time when he asks.
        Clock.Advance(2 * Span.Minute);
        var reply = friend.Ask("DailyTaskAction.TaskView");
        // The changed bonuses stand beside "info" and not in it, so whoever keeps the task page
        // doesn't keep them too.
        Assert.Equal((true, false), (reply.ContainsKey("update_buff"), reply.GetTree("info").ContainsKey("update_buff")));
    }

    [Fact]
    public void A_new_hero_makes_his_lord_stronger_once()
    {
        Given(static state => state.SetInt("login_days", 7));
        LateNews = -Slow;
        Game.Bag.GetLoginInsReward(1, null);
        Settle();
        // This only shows that the hero is there. That his strength wasn't added twice shows when
        // both sides are compared at the journey's end.
        Assert.NotNull(Game.Heroes.GetHeroByID("H7"));
    }
}
