/*
 * Plays the tavern's two kinds of draw, with seals and with stars, and checks costs, free draws,
 * limits and heroes. Gifts and notes are set up first, and HaveNoLuck loads the dice where a lucky
 * draw would change the result. The tests then tap through the screens, stepping long enough for
 * the cards to be shown. Counts in the bag tell whether a draw was free or paid.
 */
using Crownmere.Tests.Server;
using static Crownmere.Game;

namespace Crownmere.Tests;

public sealed class TavernJourneyTests : GameTest
{
    /// <summary>
    /// Seconds to wait for a hero to be revealed and for the cards to be dealt; tapping earlier
    /// would meet a screen that isn't ready.
    /// </summary>
    const float Reveal = 2, Cards = 6;

    [Fact]
    public void Ten_lots_bring_a_hero_whom_the_player_meets_before_the_rest()
    {
        // 19 pays for one draw of ten and leaves 9, one too few for another.
        Give("CALL_SEAL", 19);
        HaveNoLuck();
        GoHome();
        Tap("B15");
        Tap("TenBtn");
        Step(Cards);
        Assert.True(Screens.IsUIActive("ShowLotteryHeroUI"));
        Step(Reveal);
        Tap("buttomBg/Close");
        Step(Reveal);
        Assert.Equal(Truth.GetInt64("lord.sword"), Player.GetInt64("lord.sword"));
        // Both sides are sorted, because only the heroes matter and not the order in which they
        // were noted.
        Assert.Equal(Truth.GetSubJsonTree("heroView.had")!.GetKeys().Order(), Heroes.ownHero.GetKeys().Order());

        // Nine seals are too few for the same again; the free draw still waits.
        Tap("AgainBtn");
        Assert.True(Screens.IsUIActive("BuyItemsUI"));
        Screens.CloseUI("BuyItemsUI");
        Step(1);
        Tap("BtnInfo/Close");
        Tap("OnceBtn");
        // Still nine, so the single draw was the free one although the seals could have paid for
        // it.
        Assert.Equal(9, Bag.GetItemCount("CALL_SEAL"));
    }

    [Fact]
    public void Midnight_brings_the_next_free_draw_to_those_in_the_tavern_and_to_others()
    {
        Give("CALL_SEAL", 9);
        HaveNoLuck();
        GoHome();
        Tap("B15");
        Tap("OnceBtn");
        Assert.Equal(0, Player.GetInt("lottery.free_one"));
        Step(Cards);
        Wait(Span.Day);
        Assert.Equal(1, Player.GetInt("lottery.free_one"));
        Tap("AgainBtn");
        // The count stays at 9 and the free draw is gone, so midnight had really renewed it.
        Assert.Equal((9, 0), (Bag.GetItemCount("CALL_SEAL"), Player.GetInt("lottery.free_one")));
        Wait(Span.Day);
        // With the page closed, the draw goes straight to the server. The next midnight must bring
        // the free draw to him as well.
        Screens.CloseUI("PubLotteryUI");
        Do(static done => Tavern.Lottery(3, done));
        Do(Tavern.ViewLottery);
        Assert.Equal(0, Player.GetInt("lottery.free_one"));
        Wait(Span.Day);
        Assert.Equal(1, Player.GetInt("lottery.free_one"));
    }

    [Fact]
    public void Who_saves_his_seals_has_his_free_draw_all_the_same()
    {
        GrowTo(5);
        Give("CALL_SEAL", 12);
        GoHome();
        Tap("B15");
        Tap("OnceBtn");
        Assert.Equal(0, Player.GetInt("lottery.free_one"));
    }

    [Fact]
    public void The_stars_bring_the_chosen_hero()
    {
        Give("CALL_STAR", 10);
        GoHome();
        Tap("B15");
        Tap("mythBtn");
        Tap("heroHead");
        Tap("H16S");
        Tap("selectBtn");
        Screens.CloseUI("PubLotterySelectHeroUI");
        Step(1);
        Tap("TenBtn");
        Step(Cards);
        UIMgr.instance.CloseUI("ShowLotteryHeroUI");
        UIMgr.instance.CloseUI("ShowLotteryRewardsUI");
        Step(1);
        // Counted after the ten draws, since they may bring pieces of the same hero; only the
        // box's five are measured.
        var before = Bag.GetItemCount("H16S");
        Assert.True(Guide.IsNeedHandle("publotter.mythicHero"));
        Tap("MythicBoxBtn");
        Tap("boxes/BoxList/0/btnReward");
        // The mark must vanish once the box is taken, or it would go on calling him.
        Assert.False(Guide.IsNeedHandle("publotter.mythicHero"));
        Assert.Equal(before + 5, Bag.GetItemCount("H16S"));
    }

    /// <summary>It isn't counted among them.</summary>
    [Fact]
    public void Whoever_has_paid_for_all_draws_from_the_stars_still_has_the_free_one()
    {
        Server.InTurn(() => Server.Players.Take(TheLord).Notes.SetInt("tavern.call.day_num", 200));
        UIPubLottery.Show(UIPubLottery.LOTTERYTYPE.MYTHIC);
        Step(1);
        Tap("OnceBtn");
        // The free draw raises num to 1, while day_num stays at 200, so it doesn't use up a paid
        // one.
        Assert.Equal((1, 200), (Player.GetInt("lottery.mythic_call.num"), Player.GetInt("lottery.mythic_call.day_num")));
    }

    [Fact]
    public void Whoever_has_drawn_often_is_offered_no_more_draws_than_he_has_left()
    {
        Give("CALL_STAR", 100);
        // With 120 drawn, the choice of fifty brings him to 170. If 200 is the limit of a day, 30
        // remain, so the button must go back to ten.
        Server.InTurn(() => Server.Players.Take(TheLord).Notes.SetInt("tavern.call.day_num", 120));
        UIPubLottery.Show(UIPubLottery.LOTTERYTYPE.MYTHIC);
        Step(1);
        Tap("SelectNumBtn");
        Tap("SelectNumList/1");
        Tap("TenBtn");
        Screens.CloseUI("ShowLotteryRewardsUI");
        Step(1);
        Assert.Equal((50, "Draw 10 times"), (Bag.GetItemCount("CALL_STAR"), Text("tenDesc")));
    }

    [Fact]
    public void The_stars_fall_silent_and_call_again_while_the_player_is_in_the_tavern()
    {
        UIPubLottery.Show(UIPubLottery.LOTTERYTYPE.MYTHIC);
        Step(1);
        // The page stays open while the week ends, so the refusal has to come from the tap and not
        // from a hidden button.
        Wait(Span.Week);
        Tap("OnceBtn");
        Assert.Contains("msg_event_end", Messages);

        UIPubLottery.Show();
        Step(1);
        Wait(Span.Week);
        Tap("mythBtn");
    }

    /// <summary>Each lot brings the least that it can. He isn't a new guest, who would find a hero at once.</summary>
    void HaveNoLuck()
    {
        // The luck is set on the server first, and then the dice are loaded: 0.9999 lies at the
        // very top of the range, where the poorest lots are.
        Server.InTurn(() => Server.Players.Take(TheLord).Notes.SetInt("tavern.luck.3", 0));
        Server.Chance = new LoadedDice(0.9999);
    }
}
