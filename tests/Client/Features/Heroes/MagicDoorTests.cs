/*
 * Tries the magic door, where a weak hero takes a place and borrows the level of the strong ones.
 * While he is a guest, lv holds the lent level and old_lv his own; when he leaves, lv is his own
 * again. Some tests walk through the building's screens, and others call the controller directly
 * and let the server answer through Settle or Do. Invite prepares a roster with known levels for
 * those that need exact numbers.
 */
using static Crownmere.Game;

namespace Crownmere.Tests;

public sealed class MagicDoorTests() : GameTest(asVeteran: true)
{
    [Fact]
    public void A_weak_hero_borrows_a_level_and_gives_it_back()
    {
        GoHome();
        Tap("29/buildIcon");
        Tap("9/btn_unlock");
        Tap("btn");
        // One place has a guest from the beginning, and the ninth has just been opened.
        Assert.Equal("1/9", Text("label_hero_count"));

        Tap("xlist_hero/2/btn_add");
        var guest = UIHeroSelect.Candidates()[^1].GetString("id");
        // Read from the server before he enters, because lv shows the lent level afterwards.
        var own = Truth.GetInt($"heroView.had.{guest}.lv");
        Tap(guest);
        Tap("btnOK");
        Tap("btn_ok");
        var lent = Heroes.GetHeroByID(guest)!;
        // The lent level goes no higher than his grade, quality and star allow.
        Assert.Equal((HeroController.GetHeroMaxGradeQualityStarLevel(lent), own), (lent.GetInt("lv"), lent.GetInt("old_lv")));
        AssertInStep();

        UIHero.Show(guest, null, true);
        Step(0.3f);
        Tap("UpgradeBtn");
        // A guest can't be raised by himself, and a message tells so.
        Assert.Contains("msg_magicGate_tips_5", Messages);
        UIMgr.instance.CloseUI("HeroUI");

        Tap("xlist_hero/2/vb");
        Tap("btn_ok");
        Assert.Equal(own, Heroes.GetHeroByID(guest)!.GetInt("lv"));
        Assert.True(UIHeroSelect.Candidates().Exists(hero => hero.GetString("id") == guest));
        // The place must rest after its guest has left; this second visit pays to end the rest,
        // and then the place is empty.
        Tap("xlist_hero/2/vb");
        Tap("btn");
        Assert.Equal(MagicDoorController.S_LAN_TYPE_NO_HERO, MagicDoor.GetLanInfoById("2").GetString("type"));
        Assert.Empty(Refused);
    }

    [Fact]
    public void A_place_that_has_rested_enough_while_the_player_reads_the_price_is_free()
    {
        GoHome();
        Tap("29/buildIcon");
        Tap("xlist_hero/1/vb");
        Tap("btn_ok");
        Tap("xlist_hero/1/vb");
        var diamonds = Truth.GetInt64("user_info.score.D");
        // The rest ends one second before he taps, while the price is still on the screen, so no
        // diamonds may go.
        Wait(4 * Span.Hour + 1);
        Tap("btn");
        Assert.Equal(diamonds, Truth.GetInt64("user_info.score.D"));
        Assert.Empty(Refused);
    }

    [Fact]
    public void The_door_takes_only_what_it_can_help()
    {
        var best = Player.GetSubJsonTree("hero_slot_view.hero_strong_list")!.GetKeys()[0];
        // Both calls go past the screens, so that the server has to judge: first one of the best,
        // then a place that hasn't been opened.
        MagicDoor.HeroUpToLan("2", best);
        Settle();
        MagicDoor.HeroUpToLan("9", UIHeroSelect.Candidates()[0].GetString("id"));
        Settle();
        Assert.Equal(2, Refused.Count);
    }

    [Fact]
    public void Guests_rise_with_the_last_of_the_best()
    {
        var guest = Invite();
        Assert.Equal(20, Heroes.GetHeroByID(guest)!.GetInt("lv"));
        // All five must rise, since the guest follows the lowest of them: he goes from 20 to 21
        // and his own 10 stays.
        foreach (var best in MagicDoor.GetStrongeHero()!.GetKeys())
            Do(done => Heroes.HeroUpLv(best, 21, done));
        Assert.Equal((21, 10), (Heroes.GetHeroByID(guest)!.GetInt("lv"), Heroes.GetHeroByID(guest)!.GetInt("old_lv")));
    }

    /// <summary>As far as his own stars allow, whatever level he has meanwhile.</summary>
    [Fact]
    public void What_a_guest_learns_there_stays_with_him()
    {
        var guest = Invite();
        Given(state =>
        {
            state.SetInt($"heroView.had.{guest}.quality", 1);
            state.SetInt($"heroView.had.{guest}.star", 3);
            state.SetInt($"heroView.had.{guest}.exp", 12_000);
        });
        UIAddHeroExp.Show(guest);
        Step(0.3f);
        Tap("btn");
        var own = Heroes.GetHeroByID(guest)!.GetInt("old_lv");
        // He entered with 10, so a higher old_lv shows that the experience reached his own level
        // and not just the lent one.
        Assert.InRange(own, 11, 20);
        Assert.Equal(Truth.GetInt($"heroView.had.{guest}.old_lv"), own);
    }

    [Fact]
    public void Who_begins_anew_is_no_longer_one_of_the_best()
    {
        Invite();
        foreach (var best in MagicDoor.GetStrongeHero()!.GetKeys())
            Do(done => Heroes.HeroUpLv(best, 21, done));
        // All five stand at 21 here, so whoever is reset falls behind the others.
        var first = MagicDoor.GetStrongeHero()!.GetKeys()[0];
        Do(done => Heroes.reqResetHeroLv(first, done));
        Assert.False(MagicDoor.CheckHeroIsStronge(first));
    }

    /// <summary>Five heroes have level 20 and all others 10. One of these comes through the door.</summary>
    string Invite()
    {
        Given(static state =>
        {
            // Empty places and no old_lv: no guest of the veteran's state may disturb the numbers.
            state.SetSubJsonTree("hero_slot_view.hero_slot_list", new());
            foreach (var (place, hero) in state.GetSubJsonTreeList("heroView.had").Index())
            {
                hero.Remove("old_lv");
                // The first five in the order of the roster become the best, whatever they were
                // before.
                hero["lv"] = place < 5 ? 20 : 10;
                hero["skills"] = HeroController.FirstSkills(ConfigManager.GetRow("hero", hero.GetString("id")));
            }
        });
        var guest = UIHeroSelect.Candidates()[0].GetString("id");
        MagicDoor.HeroUpToLan("1", guest);
        Settle();
        return guest;
    }
}
