/*
 * Plays friendship through from request to parting, with gifts, refusals, blocking and full lists.
 * The lord acts by taps or through Friends, while other lords who join by Join send their actions
 * to the same server, so both sides of a bond can be compared. Settle or Wait stands between an
 * action of one side and the check on the other, since news has to arrive first. Befriend and
 * FillList set up the two common starting points: one friend, or a full list with a wish still
 * open.
 */
namespace Crownmere.Tests;

/// <summary>From strangers to friends and back.</summary>
public sealed class FriendJourneyTests : GameTest
{
    static FriendController Friends => Game.Friends;

    [Fact]
    public void A_neighbour_becomes_a_friend_who_sends_gifts()
    {
        GoHome();
        Tap("MORE");
        Tap("FRIEND");
        Tap("MgrBtn");
        Tap("FindBtn");
        Type("Input", "isol");
        Tap("CommitBtn");
        Assert.Equal(("Asked", "msg_addFriend_tips7"), (Text("CommitBtn/Label"), Messages[^1]));
        // Isolde is no second player here, so her answer comes by itself and only needs time.
        Wait(70);
        Assert.Equal("Isolde", Friends.FriendList.Single().GetString("name"));
        Tap("Close");
        Tap("SendAndGetBtn");
        // The one gift taken is worth 2 points, and the one sent adds none. That is why the count
        // goes on to 4 and 6 below, by 2 for each gift taken.
        Assert.Equal(("word_ClaimAndGift_Suc", 2, "Good neighbour"),
            (Messages[^1], Friends.HasFriendPointCount, UIFriendList.GetHuDongZhiTag(10)));
        Assert.False(Screens.GetUI("FriendListUI")!.GetWidget<Button>("SendAndGetBtn").IsEnabled);
        // Logging in anew shows that the counts of the day come from the server and not from what
        // the client remembers.
        LogIn();
        Assert.Equal((1, 1, 1), (Friends.FriendCount, Friends.CurGetFriendPointCount, Friends.CurSendFriendPointCount));

        // A new day brings new gifts.
        Wait(Span.Day);
        Do(cb => Friends.GetFriendGift(Friends.FriendList[0].GetString("uidk"), cb, true));
        Assert.Equal(4, Friends.HasFriendPointCount);

        // One that still waits isn't lost when they part.
        Wait(Span.Day);
        Do(cb => Friends.DelFriend(Friends.FriendList[0].GetString("uidk"), cb, true));
        Assert.Equal(6, Friends.HasFriendPointCount);
    }

    /// <summary>
    /// The limit holds both ways. Asking somebody ends in a message, and agreeing to Isolde's wish
    /// is refused, with the number of friends unchanged.
    /// </summary>
    [Fact]
    public void A_full_list_takes_nobody_more()
    {
        FillList();
        GoHome();
        Tap("MORE");
        Tap("FRIEND");
        Tap("MgrBtn");
        Type("Input", "isol");
        Tap("CommitBtn");
        Assert.Equal("msg_addFriend_tips2", Messages[^1]);
        Tap("Requests");
        Tap("AgreeBtn");
        Assert.Equal((Friends.MaxFriendCount, "msg_addFriend_tips2"), (Friends.FriendCount, Refused[^1]));
    }

    /// <summary>
    /// Friends with any intimacy are counted, not gifts. The count can only double on the second
    /// day if the gifts go to friends who had none on the first, and the list must hold at least
    /// twice the daily number.
    /// </summary>
    [Fact]
    public void Who_got_no_gift_yesterday_gets_one_today()
    {
        FillList();
        for (var day = 1; day <= 2; day++)
        {
            Do(cb => Friends.GetAndSendGift(cb, true));
            Assert.Equal(day * Friends.MaxSendFriendPointCount, Friends.FriendList.Count(static friend => friend.GetInt("intimacy") > 0));
            Wait(Span.Day);
        }
    }

    /// <summary>
    /// The gift goes to the second row and raises its intimacy. The names of the rows are the keys
    /// of the friends, so equal lists mean an equal order.
    /// </summary>
    [Fact]
    public void A_gift_moves_no_friend_from_under_the_finger()
    {
        FillList();
        UIFriendList.Show();
        Settle();
        var rows = Rows();
        Do(cb => Friends.SendFriendGift(rows[1], cb, true));
        Assert.Equal(rows[1], Friends.FriendList.Single(static friend => friend.GetInt("intimacy") > 0).GetString("uidk"));
        Assert.Equal(rows, Rows());

        static List<string> Rows() => [.. Screens.GetUI("FriendListUI")!.GetWidget<XList>("xList")
            .Where(static row => row.gameObject.Active).Select(static row => row.gameObject.Name)];
    }

    [Fact]
    public void Whoever_has_sent_all_gifts_of_a_day_hears_only_of_those_that_he_takes()
    {
        // Set before FillList, because the login at its end is what brings the changed count to
        // the client.
        Server.InTurn(() => Server.Players.Take(TheLord).Notes.SetInt("friendship.day.sent", Friends.MaxSendFriendPointCount));
        FillList();
        Do(cb => Friends.GetAndSendGift(cb, true));
        Assert.Equal("word_ClaimSuc", Messages[^1]);
    }

    /// <summary>
    /// The height of the first wish on the screen is measured before two more arrive. It may differ
    /// by a thousandth at most, so a new row must not push the others along.
    /// </summary>
    [Fact]
    public void A_wish_that_comes_moves_none_from_under_the_finger()
    {
        var lords = new[] { Join(), Join("device-3"), Join("device-4") };
        Ask(lords[0]);
        UIFriendMgr.Show(UIFriendMgr.s_APPLY_FIREND);
        Settle();
        Step(1);
        var place = Place();
        foreach (var lord in lords[1..])
        {
            Ask(lord);
            Step(1);
            Assert.Equal(place, Place(), 0.001f);
        }

        void Ask(OtherLord lord)
        {
            lord.Do("FriendAction.friendApply", "fuidk", TheLord.Key);
            Settle();
        }

        float Place() => Screens.GetUI("FriendMgrUI")!.GetElement("ApplyList")
            .GetWidget<Widget>(lords[0].Player.Key).WorldCorners[0].Y;
    }

    [Fact]
    public void A_lord_agrees_to_one_wish_and_refuses_another()
    {
        GoHome();
        var (one, two) = (Join(), Join("device-3"));
        foreach (var lord in new[] { one, two })
            lord.Do("FriendAction.friendApply", "fuidk", TheLord.Key);
        Settle();
        // The mark on the menu has to light up by the wishes alone, before any page of friends was
        // opened.
        Assert.True(Actor.GetGuideController().IsNeedHandle("MORE.friend"));
        // One letter names both.
        Tap("MAIL");
        Tap("From Crownmere");
        Tap("Friend Requests");
        Assert.True(Reads($"{one.Player.Name}, {two.Player.Name}"));
        UIFriendMgr.Show(UIFriendMgr.s_APPLY_FIREND);
        Settle();
        // The order matters: the button at the bottom agrees to all wishes that are left, so the
        // second lord must be refused first.
        Tap(two.Player.Key + "/RefusedBtn");
        Tap("Bottom/AgreeBtn");
        Assert.Equal("msg_addFriend_tips4", Messages[^1]);
        // The state is asked for by the encrypted key, so this also checks that the shown form of
        // a key finds the right lord.
        Assert.Equal((one.Player.Key, FriendController.Bond.Stranger),
            (Friends.FriendList.Single().GetString("uidk"), Friends.GetFriendBtnState(MainActorController.UidkEncryption(two.Player.Key))));
        Assert.Equal([1, 0], new[] { one, two }.Select(static lord =>
            lord.Do("FriendAction.friendList").GetSubJsonTree("friendList")!.Count));
    }

    [Fact]
    public void Blocking_ends_a_friendship_on_both_sides()
    {
        var friend = Befriend();
        Do(_ => BlackListMgr.Instance.AddBlackMem(friend.Player.Key, null, false));
        Assert.Equal((0, 0), (Friends.FriendCount, friend.Do("FriendAction.friendList").GetSubJsonTree("friendList")!.Count));
    }

    [Fact]
    public void What_a_friend_has_not_sent_does_not_show_as_taken()
    {
        var friend = Befriend();
        UIFriendList.Show();
        Settle();
        Assert.False(Reads("Take"));
        friend.Do("FriendAction.sendFriendGift", "fuidk", TheLord.Key);
        Settle();
        Assert.True(Reads("Take"));
    }

    /// <summary>
    /// The first bond must leave nothing behind. A leftover wish or consent would show in the end
    /// as something other than Stranger.
    /// </summary>
    [Fact]
    public void Whoever_has_agreed_and_then_left_can_be_asked_again()
    {
        var friend = Befriend();
        friend.Do("FriendAction.delFriend", "fuidk", TheLord.Key);
        Settle();
        Do(cb => Friends.FriendApply(friend.Player.Key, cb, true));
        friend.Do("FriendAction.agreeApply", "fuidk", TheLord.Key);
        friend.Do("FriendAction.delFriend", "fuidk", TheLord.Key);
        Settle();
        Assert.Equal(FriendController.Bond.Stranger, Friends.GetFriendBtnState(friend.Player.Key));
    }

    /// <summary>
    /// The page stays open throughout. The button is locked after the first wish, and the refusal
    /// must unlock it without a new search. Then the lord's info page, also open, must turn its
    /// button to parting when the wish is granted.
    /// </summary>
    [Fact]
    public void Whoever_refuses_can_be_asked_again_on_the_same_page()
    {
        var stranger = Join();
        UIFriendMgr.Show(UIFriendMgr.s_ADD_FIREND);
        Step(1);
        Type("Input", stranger.Player.Name);
        Tap("CommitBtn");
        Assert.False(Screens.GetUI("FriendMgrUI")!.GetWidget<Button>("CommitBtn").IsEnabled);
        stranger.Do("FriendAction.ignoreApply", "fuidk", TheLord.Key);
        Settle();
        Tap("CommitBtn");
        Assert.Equal(FriendController.Bond.Asked, Friends.GetFriendBtnState(stranger.Player.Key));
        UIChatInfo.Show(JsonTree.Create("uid", stranger.Player.Key));
        Step(1);
        stranger.Do("FriendAction.agreeApply", "fuidk", TheLord.Key);
        Settle();
        Assert.Equal(Localization.Get("word_deleteFriend"), Text("friendBtn/Label"));
    }

    /// <summary>Whoever asks a lord that has asked him needs no answer.</summary>
    OtherLord Befriend()
    {
        var friend = Join();
        friend.Do("FriendAction.friendApply", "fuidk", TheLord.Key);
        Do(cb => Friends.FriendApply(friend.Player.Key, cb, true));
        Assert.Equal((1, "msg_addFriend_tips4"), (Friends.FriendCount, Messages[^1]));
        return friend;
    }

    /// <summary>He has as many friends as he can have, and Isolde would like to be one too.</summary>
    void FillList()
    {
        Server.Console.Run("neighbours");
        // Lords without an account are those that the server plays itself, so neither the player
        // nor lords who joined are taken as friends.
        var neighbours = Server.Players.All.Where(static lord => !lord.HasAccount).ToList();
        Server.InTurn(() =>
        {
            // Writes the friendships straight into the notes of the lord, on his side only. Isolde
            // is left out because her wish, entered below, must come from a stranger.
            foreach (var lord in neighbours.Where(static lord => lord.Name != "Isolde").Take(Friends.MaxFriendCount))
                Server.Players.Take(TheLord).Notes.SetSubJsonTree($"friendship.friends.{lord.Id}", JsonTree.Create("close", 0));
            Server.Players.Take(TheLord).Notes.SetInt64($"friendship.asks.{neighbours.First(static lord => lord.Name == "Isolde").Id}", Now);
        });
        // The notes were changed behind the client's back, so it has to load them anew.
        LogIn();
    }
}
