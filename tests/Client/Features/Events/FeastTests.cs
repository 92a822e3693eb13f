/*
 * Follows the eggs of an alliance from the bag to its score, and on to the places, the rewards
 * with and without the pass, and the beast that armies hunt. Eggs are brought either through the
 * window or by EasterDonate, and GetEasterInfo tells what the server made of them. Several tests
 * leave a window open while the alliance, the beast or the day changes, to see that it follows by
 * itself.
 */
using static Crownmere.Game;

namespace Crownmere.Tests;

/// <summary>The egg hunt of an alliance.</summary>
public sealed class FeastTests() : GameTest(asVeteran: true)
{
    const string Egg = "mystical_egg";

    [Fact]
    public void Eggs_raise_the_alliance_and_their_lord()
    {
        GoHome();
        Tap("Easter");
        var eggs = Bag.GetItemCount(Egg);
        var score = Do(Activities.GetEasterInfo)!.GetInt("group_score");
        Tap("AwakenBtn");
        Tap("btn1");
        Tap("btn2");
        // Each egg is worth one point: the bag is emptied and the score rises by just as many. The
        // next tap therefore finds nothing to give.
        Assert.Equal((0, score + eggs), (Bag.GetItemCount(Egg), Do(Activities.GetEasterInfo)!.GetInt("group_score")));
        Tap("btn1");
        Assert.Equal("no_enough_item", Messages[^1]);
        Screens.CloseUI("EasterCelebrationMessageBox");
        Step(1);

        Tap("RankBtn");
        Assert.Equal("Your place: 1", Text("MyRankingNo"));
        Tap("Toggle/Union");
        Assert.Contains("Leader", Text("list/view/rows/0/Info2"));

        Server.Console.Run("events THEME_ACTIVITY end");
        // The letters are written after the end of the event, so they get a minute before they are
        // read.
        Wait(60);
        var letters = $"{Mails()}";
        Assert.All((string[])["easter_left", "easter_rank_1", "easter_rank_3", "easter_rank_4"],
            letter => Assert.Contains(letter, letters));
    }

    [Fact]
    public void What_eggs_have_reached_comes_once_more_with_the_pass()
    {
        Do(static cb => Activities.EasterDonate(400, cb));
        GoHome();
        Tap("Easter");
        Tap("AwardBtn");
        Tap("list/view/rows/0/Btn1");
        Tap("list/view/rows/0/Btn2");
        Assert.True(Reads("These rewards come with the egg pass."));
        Screens.CloseUI("MessageBox");
        Step(1);
        // Counted after the free reward was taken and the pass refused, so the two more below can
        // only come with the pass.
        var glasses = Bag.GetItemCount("SPDA4");
        Buy("5601");
        Tap("list/view/rows/0/Btn2");
        Assert.Equal(glasses + 2, Bag.GetItemCount("SPDA4"));
    }

    [Fact]
    public void Eggs_wake_a_beast_that_armies_hunt()
    {
        Do(static cb => Activities.EasterDonate(400, cb));
        GoHome();
        Tap("Easter");
        Tap("Summon");
        Tap("SummonBtn");
        Assert.StartsWith("k:", Text("StateTip"));
        var place = Do(Activities.GetEasterInfo)!.GetSubJsonTree("boss_pos")!;
        // The first tap called the beast. Now that it has a place, the same button is tapped again
        // to go there.
        Tap("SummonBtn");
        Step(2);
        // The window is opened from the place the server gave, and opened again after the battle
        // so that it reads the health anew.
        UIEasterMonster.Show(place);
        Settle();
        Assert.Equal("100%", Text("MonsterHPProgress"));
        Tap("Hunting");
        Tap("BattleBtn");
        Wait(Span.Hour);
        UIEasterMonster.Show(place);
        Settle();
        // One army must hurt the beast but not slay it: some health is gone, yet most of it is
        // left.
        Assert.InRange(int.Parse(Text("MonsterHPProgress").TrimEnd('%')), 85, 99);
    }

    [Fact]
    public void An_officer_calls_the_beast_for_members_who_may_not()
    {
        // Another player may call it, but he doesn't come any more.
        Join().Player.Gate!.End();
        Wait(Span.Day + 1);
        // The lord himself has to be one of those who may not call the beast, so the call must
        // come from somebody else. He never taps the button for it here.
        Server.Console.Run("post 1");
        Do(static cb => Activities.EasterDonate(400, cb));
        GoHome();
        Tap("Easter");
        Tap("Summon");
        WakeNeighbours();
        Watch(Span.Hour);
        // Whoever looks on sees where it stands.
        Assert.StartsWith("k:", Text("StateTip"));
        Assert.True(Do(Activities.GetEasterInfo)!.ContainsKey("boss_pos"));
        Assert.Contains("easter_called", $"{Mails()}");
    }

    [Fact]
    public void Open_windows_of_the_feast_follow_what_allies_bring_and_where_the_beast_has_gone()
    {
        GoHome();
        Tap("Easter");
        Tap("AwakenBtn");
        var (level, friend) = (Text("LevelLbl"), Join());
        // The friend gets his eggs on the server first, since he can only bring what he owns.
        Server.InTurn(() => Server.Players.Take(friend.Player).Change(Egg, 250));
        friend.Do("ActivityAction.easterDonate", "num", 250);
        Settle();
        Step();
        var shown = Text("LevelLbl");
        Assert.NotEqual(level, shown);
        Screens.CloseUI("EasterCelebrationMessageBox");
        Step(1);
        // Both windows have a label of this name. The box in front was read first; with it closed
        // the same name finds the window behind, which must have followed too.
        Assert.Equal(Text("LevelLbl"), shown);

        Tap("Summon");
        Tap("SummonBtn");
        Assert.StartsWith("k:", Text("StateTip"));
        Wait(4 * Span.Hour);
        // Nobody has touched the window for these four hours, so the text has changed by itself
        // once the beast was gone.
        Assert.StartsWith("Hatchlings awake", Text("StateTip"));
    }

    [Fact]
    public void The_egg_pass_is_for_sale_until_play_ends()
    {
        GoHome();
        Tap("Easter");
        Tap("AwardBtn");
        Server.Console.Run("events THEME_ACTIVITY claim");
        // Stops three seconds before the day changes: with 6,000 seconds to go it waits 5,997. The
        // price is still there then, and the ten seconds after cross midnight and must remove it.
        var evening = TimeMgr.instance.GetNextDayStartTimeStamp() - Now - 3;
        Time.Rest(evening);
        Wait(evening);
        Assert.True(Reads("$"));
        Step(10);
        Assert.False(Reads("$"));
    }
}
