/*
 * Tries the talents of heroes: opening places, studying with soul stones, reading books for a new
 * talent, choosing one and exchanging them between two heroes. The constructor leaves each test on
 * the talent page of H1. A talent that a book finds is not yet the hero's: it waits on the server
 * until the player saves or rejects it, and many tests turn on this time between. ReadBook,
 * SpendTries and Reopen are the steps that they share.
 */
using Crownmere.Server;
using Crownmere.Tests.Server;
using static Crownmere.Game;

namespace Crownmere.Tests;

public sealed class TalentTests : GameTest
{
    const string Hero = "H1", Other = "H9";

    public TalentTests() : base(asVeteran: true)
    {
        // Enough soul stones for the studies below, since each costs one.
        Give("H1S", 100);
        GoHome();
        UIHero.Show(Hero, null, true);
        Step(0.3f);
        Tap("btn_talent");
    }

    /// <summary>
    /// Asks the controller at each call, so that a test can compare the talent before and after a
    /// step.
    /// </summary>
    static string Talent(string slot) => Talents.HeroTalentIdBySlot(Hero, slot);

    [Fact]
    public void A_hero_opens_a_place_and_studies()
    {
        // Places open in order: the third is refused while the second is locked, and the message
        // names the second.
        Tap("rows/3/state_lock");
        Assert.Contains(Localization.Get("plzUnlockTeam", 2), Messages);
        Tap("rows/2/state_lock");
        Tap("OK");
        Tap("rows/3/state_lock");
        Tap("OK");
        // A place that has just been opened holds a talent at once.
        Assert.NotEqual("", Talent("3"));
        Tap("rows/1/state_unlock");

        var stones = Bag.GetItemCount("H1S");
        var power = Heroes.GetHeroByID(Hero)!.GetInt64("sword");
        Tap("btn_one");
        Tap("OK");
        // The result page has a button of the same name, so the path says which one is meant.
        Tap("ContainerBtn/btn_one");
        Tap("OK");
        Tap("btn_ok");
        Tap("btn_ten");
        Tap("OK");
        // One, one more and then ten make 12 studies for 12 stones.
        Assert.Equal((12, stones - 12), (Talents.ComprehendTimes(Hero, "1"), Bag.GetItemCount("H1S")));
        Tap("btn_ok");
        Screens.CloseUI("HeroTalentUI");
        Step(0.5f);
        Assert.True(Heroes.GetHeroByID(Hero)!.GetInt64("sword") > power);
        // The hero's page lies beneath and must show the new power once the talent page is closed.
        Assert.Equal(Heroes.GetHeroByID(Hero)!.GetInt("sword"), XUtil.NumStringToInt(Text("hero_power/value")));
        // Who is neither legend nor champion finds none, however far he has come.
        Assert.False(HeroTalentController.CheckHeroTalentFuncIsUnlock("H11"));
        Assert.Empty(Refused);
    }

    [Fact]
    public void Nobody_studies_for_the_third_place_in_a_young_kingdom()
    {
        Tap("rows/2/state_lock");
        Tap("OK");
        Tap("rows/3/state_lock");
        Tap("OK");
        var kingdom = ServerListController.GetServerInfo(Player.GetInt("lord.k"))!;
        // Kept so that the last line can put it back, as the entry comes from a static controller
        // and could outlast this test.
        var start = kingdom["start_time"];
        // Four days are too young for the third place.
        kingdom["start_time"] = Now - 4 * Span.Day;
        Tap("rows/3/state_unlock");
        Tap("btn_one");
        Assert.Contains(TalentCell.NotYet(Talents, "3"), Messages);
        kingdom["start_time"] = start;
    }

    [Fact]
    public void The_last_studies_are_listed_one_by_one()
    {
        // Seven studies are left, so the button for ten may bring seven lines and not ten.
        Given(static state => state.SetInt($"{HeroActions.Roster}.{Hero}.talent_data.1.times", Talents.MaxComprehendTimes(Hero, "1") - 7));
        // The page opened by the constructor knows the old state, so it is opened again.
        GoHome();
        UIHero.Show(Hero, null, true);
        Step(0.3f);
        Tap("btn_talent");
        Tap("btn_ten");
        Tap("OK");
        Assert.Equal(7, Screens.GetUI("HeroTalentAttrUI")!.GetWidget<XList>("list").count);
        // Then nobody is asked whether he wants to pay for more.
        Tap("btn_ok");
        Tap("btn_one");
        Assert.Equal((Localization.Get("heroTaComOver"), false), (Messages.LastOrDefault(), Screens.IsUIActive("MessageBox3UI")));
    }

    [Fact]
    public void What_a_book_has_found_waits_for_who_ends_the_game_before_he_decides()
    {
        var before = Talent("1");
        Wait(1);
        ReadBook();
        // Reading alone changes nothing; only saving puts the new talent in the place.
        Assert.Equal(before, Talent("1"));
        Reopen();
        Tap("btn_save");
        Assert.NotEqual(before, Talent("1"));
        // The decision has been made, so nothing waits any more.
        Reopen();
        Assert.False(Screens.IsUIActive("HeroTalentRefreshUI"));
    }

    [Fact]
    public void Whoever_keeps_his_old_talent_is_not_asked_again()
    {
        var kept = Talent("1");
        ReadBook();
        // Closing needs a second word, because what was found is lost with it.
        Tap("Close");
        Tap("OK");
        Reopen();
        Assert.Equal((false, kept), (Screens.IsUIActive("HeroTalentRefreshUI"), Talent("1")));
    }

    [Fact]
    public void Whoever_has_used_all_books_of_a_day_chooses_a_talent()
    {
        SpendTries();
        Tap("btn_one");
        Tap("btn");
        // Another talent than the present one, for otherwise the choice would leave no trace.
        var wanted = (string)ConfigManager.GetConfig("hero_gift_odds")!.GetKeys().Last(id => id != Talent("1"));
        Do(done => Talents.SelectSlotTalent(Hero, "1", wanted, done));
        Assert.Equal(wanted, Talent("1"));
        AssertInStep();

        // A new day gives all tries back, and the open page must follow by itself.
        Wait(Span.Day);
        Assert.False(Screens.IsUIActive("HeroTalentSelectUI"));
        Assert.Equal(0, Talents.GetHeroTalentRefreshTime(Hero, "1"));
        Assert.Equal($"0/{Talents.MaxHeroSlotRefreshTimesDaily()}", Screens.FindUI("HeroTalentUI").GetWidget<Label>("label_times").Text);
    }

    [Fact]
    public void With_the_books_of_a_new_day_nobody_chooses_although_he_was_asked_before()
    {
        SpendTries();
        Tap("btn_one");
        // The question was asked on the old day and is answered on the new one, so the answer must
        // be judged by the new tries.
        Wait(Span.Day);
        Tap("btn");
        Assert.False(Screens.IsUIActive("HeroTalentSelectUI"));
        Assert.StartsWith("Tries today", Messages[^1]);
    }

    /// <summary>He leaves what was found for the first one undecided.</summary>
    [Fact]
    public void No_talent_comes_to_two_places()
    {
        // The dice are loaded, so that luck can't hide a talent that would come twice.
        Server.Chance = new LoadedDice(0.5);
        var first = Find("1");
        Tap("rows/2/state_lock");
        Tap("OK");
        Assert.NotEqual(first, Talent("2"));
        // Uses up the tries of the second place, since only then may he choose, and checks each
        // find on the way.
        while (Talents.GetHeroTalentRefreshTime(Hero, "2") < Talents.MaxHeroSlotRefreshTimesDaily())
            Assert.NotEqual(first, Find("2"));
        // What only waits for the first place may still be chosen for the second. It then belongs
        // there, and the open question of the first must vanish.
        Do(done => Talents.SelectSlotTalent(Hero, "2", first, done));
        Screens.CloseUI("HeroTalentUI");
        Step(1);
        UIHeroTalent.Show(Hero);
        Step(1);
        Assert.Equal((first, false), (Talent("2"), Screens.IsUIActive("HeroTalentRefreshUI")));

        string Find(string slot)
        {
            // The answer names the talent that was found; closing the page leaves it undecided.
            var found = Do(done => Talents.RefreshSlotTalent(Hero, slot, Talent(slot), 0, done))!.GetString("talent_id");
            Screens.CloseUI("HeroTalentRefreshUI");
            Step(1);
            return found;
        }
    }

    [Fact]
    public void Two_heroes_exchange_their_talents()
    {
        var (mine, theirs) = (Talent("1"), Talents.HeroTalentIdBySlot(Other, "1"));
        // The other one has no second place, and so no tries there.
        Tap("rows/2/state_lock");
        Tap("OK");
        Do(done => Talents.RefreshSlotTalent(Hero, "2", Talent("2"), 0, done));
        // Taken from the server's notes, where a find waits under its hero and place.
        var found = TheLord.Notes.GetString($"heroView_talent_found.{Hero}.2");
        Screens.CloseUI("HeroTalentRefreshUI");
        Tap("btn_exchange");
        Tap(Other);
        Tap("btn_change");
        Tap("OK");
        Assert.Equal((theirs, mine), (Talent("1"), Talents.HeroTalentIdBySlot(Other, "1")));
        Assert.Equal(49, Bag.GetItemCount(HeroTalentController.GIFT_EXCHANGE));
        // What a book has found for the second place goes with it.
        UIHeroTalent.Show(Other);
        Step(1);
        Tap("btn_save");
        // The other hero had one place before; now he has the second too, with the choice still
        // open.
        Assert.Equal(found, Talents.HeroTalentIdBySlot(Other, "2"));
        Assert.Empty(Refused);
    }

    void ReadBook()
    {
        Tap("rows/1/state_unlock/btn_refresh");
        Tap("OK");
    }

    void SpendTries()
    {
        // Begins with the tries already used, so it also ends rightly when some are spent. Each
        // find is left undecided.
        for (var i = Talents.GetHeroTalentRefreshTime(Hero, "1"); i < Talents.MaxHeroSlotRefreshTimesDaily(); i++)
            Do(done => Talents.RefreshSlotTalent(Hero, "1", Talent("1"), 0, done));
    }

    /// <summary>Ends the game and comes back, on another machine.</summary>
    void Reopen()
    {
        // With an empty store on this machine, whatever still waits must come from the server.
        PlayerPrefs.Open(null);
        Screens.ResetAllUI();
        LogIn();
        UIHeroTalent.Show(Hero);
        Step(1);
    }
}
