/*
 * Covers the daily activities from the deed to the reward: tasks that fill up, coins spent in the
 * store, the wheel, the ranking and the mail for what nobody collected. Open starts an activity on
 * the server and brings the player home at level 14, ready to tap his way in. One test feeds
 * DailyEvents with data of its own instead, to try the borders of time and progress.
 */
using static Crownmere.Game;

namespace Crownmere.Tests;

/// <summary>The activities of the days, their store and their wheel.</summary>
public sealed class DailyTests : GameTest
{
    [Fact]
    public void Deeds_are_rewarded_with_coins_and_these_buy_goods()
    {
        Open(4);
        Give("CALL_SEAL", 10);
        Do(static cb => Tavern.Lottery(4, cb));
        // The prizes of the lottery cover the city, so they are closed before its buttons are
        // tapped.
        Screens.CloseUI("ShowLotteryRewardsUI");
        Assert.True(Guide.IsNeedHandle("activityCalendar.daily_activity_4"));
        Tap("ACTIVITY");
        Tap("btn_daily_activity_4/Icon");
        Tap("AllBtn");
        Assert.Equal((25, false), (Bag.GetItemCount("AC"), Guide.IsNeedHandle("dailyActivity.4")));
        Tap("StoreBtn");
        Step(2);
        // The first goods cost more than the 25 coins, so only a message comes. Row 8 costs 10,
        // which leaves 15 and shows that the first tap took nothing.
        Tap("StoreList/view/rows/0/buy_btn");
        Assert.Equal(Localization.Get("activity_currency_tips", Localization.Get("item_name_AC")), Messages[^1]);
        Tap("StoreList/view/rows/8/buy_btn");
        Assert.Equal((15, "15"), (Bag.GetItemCount("AC"), Text("StoreItemNum")));
        // The cross leads back to the tasks first.
        Tap("Close");
        Assert.Equal((Localization.Get("daily_activity_4"), true), (Text("TitleBG/title"), Screens.IsUIActive("DailyActivityUI")));
    }

    [Fact]
    public void The_first_turn_of_the_wheel_is_free_and_its_boxes_count_all()
    {
        Give("D", 5000);
        Open(10);
        Tap("ACTIVITY");
        Tap("btn_daily_activity_10/Icon");
        var diamonds = TheLord.Count("D");
        Tap("TurnBtn");
        Step(5);
        Tap("OK");
        var (now, won) = (TheLord.Count("D"), Server.Tables["turntable"].GetInt("1.reward.D"));
        // A free turn changes the diamonds by nothing or by the prize in the wheel's first field.
        // A price would show as some other difference.
        Assert.Contains(now - diamonds, new long[] { 0, won });
        Tap("TurnManyBtn");
        // Two quick clicks show all prizes at once.
        Step(20);
        Assert.True(Screens.IsUIActive("SpecialRewardUI"));
        // Many turns cost 225, but some may win diamonds back. What is missing is then 225 less a
        // few times the prize, and the remainder takes these out again. Five prizes are added
        // first because the remainder of a negative number would be negative: with two wins, 225 -
        // 2 × won + 5 × won still leaves 225, as long as a prize is larger than that.
        Assert.Equal(225, (now - TheLord.Count("D") + 5 * won) % won);
        Assert.True(Guide.IsNeedHandle("dailyActivity.10"));
    }

    [Fact]
    public void Whoever_has_just_moved_to_a_kingdom_waits_a_day_for_its_contests()
    {
        // The server is told that the lord moved in just now, which spares the test a real move.
        Server.InTurn(() => Server.Players.Take(TheLord).Notes["moved_in"] = (long)Now);
        Open(4);
        Tap("ACTIVITY");
        Tap("DateXlist/1");
        Tap("btn_daily_activity_4/Icon");
        Assert.Equal((true, false), (Screens.IsUIActive("CrossKLockedMessageBox"), Screens.IsUIActive("DailyActivityUI")));
        Give("CALL_SEAL", 10);
        Do(static cb => Tavern.Lottery(4, cb));
        // Deeds done in the waiting time mustn't light a mark for a page that can't be opened.
        Assert.False(Guide.IsNeedHandle("dailyActivity.4"));

        Wait(Span.Day);
        LogIn();
        GoHome();
        Tap("ACTIVITY");
        Tap("btn_daily_activity_4/Icon");
        Assert.True(Screens.IsUIActive("DailyActivityUI"));
    }

    /// <summary>
    /// The goal is 5. The first row is open and reached, and its start at this very second counts
    /// as begun. Each of the others fails for one reason: the end is now, only 4 are done, or the
    /// reward has been taken.
    /// </summary>
    [Theory]
    [InlineData(0, Span.Day, 5, 0, true)]
    [InlineData(-Span.Day, 0, 5, 0, false)]
    [InlineData(-Span.Day, Span.Day, 4, 0, false)]
    [InlineData(-Span.Day, Span.Day, 5, 1, false)]
    public void A_reward_waits_while_the_activity_goes_on(int start, int end, int done, int taken, bool waits)
    {
        DailyEvents.UpdateData(JsonTree.Create(
            "periodActivityData", new List<JsonTree>
            {
                JsonTree.Create("activity_id", 2, "open_status", 1,
                    "period", JsonTree.Create("start_time", Now + start, "end_time", Now + end),
                    "level", JsonTree.Create("1", JsonTree.Create("index", 1, "goalnum", 5))),
            },
            "userActivityData", new List<JsonTree>
            {
                JsonTree.Create("activityId", 2,
                    "index_arr", new List<JsonTree> { JsonTree.Create("index", 1, "hasNum", done, "status", taken) }),
            }));
        // An activity that ends at this second is dropped from the open ones, so the count is 0
        // for that row and 1 for the rest.
        Assert.Equal((waits, end > 0 ? 1 : 0), (DailyEvents.HasReward("2"), DailyEvents.m_openActvityData.Count));
    }

    [Fact]
    public void What_was_done_and_not_collected_comes_by_mail_and_the_best_get_prizes()
    {
        Open(5);
        Server.InTurn(() =>
        {
            // Counts 400 monsters straight into every group on the server. That reaches the goals
            // and the first rank without a fight, and nothing is collected, so both letters are
            // due at the end.
            foreach (var group in Server.Actions.Groups)
                group.Count(Server.Players.Take(TheLord), Deed.MonsterKind, "", 400);
        });
        var ranking = Do(static cb => RankController.DailyActivityRank(5, 1, cb))!;
        Assert.Equal(1, ranking.GetInt("my_rank"));
        Server.Console.Run("events daily_activity_5 end");
        Settle();
        var mails = $"{Mails()}";
        Assert.Contains("daily_left", mails);
        Assert.Contains("daily_rank", mails);
    }

    /// <summary>Lets an activity begin for a player who has come far enough, and goes to the city.</summary>
    void Open(int activity)
    {
        // Fails here if the server doesn't begin a round, and not later at a button that isn't
        // there.
        Assert.StartsWith("Round", Server.Console.Run($"events daily_activity_{activity} start"));
        GrowTo(14);
        GoHome();
    }
}
