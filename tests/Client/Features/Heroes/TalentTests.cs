using Crownmere.Server;
using Crownmere.Tests.Server;
using static Crownmere.Game;

namespace Crownmere.Tests.Client;

public sealed class TalentTests : GameTest
{
    const string Hero = "H1", Other = "H9";

    public TalentTests() : base(asVeteran: true)
    {
        Give("H1S", 100);
        GoHome();
        UIHero.Show(Hero, null, true);
        Step(0.3f);
        Tap("btn_talent");
    }

    static string Talent(string slot) => Talents.HeroTalentIdBySlot(Hero, slot);

    [Fact]
    public void A_hero_opens_a_place_and_studies()
    {
        Tap("rows/3/state_lock");
        Assert.Contains(Localization.Get("plzUnlockTeam", 2), Messages);
        Tap("rows/2/state_lock");
        Tap("OK");
        Tap("rows/3/state_lock");
        Tap("OK");
        Assert.NotEqual("", Talent("3"));

        // The third place waits for an older kingdom.
        var kingdom = ServerListController.GetServerInfo(Player.GetInt("lord.k"))!;
        var start = kingdom["start_time"];
        kingdom["start_time"] = Now - 4 * Span.Day;
        Tap("rows/3/state_unlock");
        Tap("btn_one");
        Assert.Contains(TalentCell.NotYet(Talents, "3"), Messages);
        kingdom["start_time"] = start;
        Tap("rows/1/state_unlock");

        var stones = Bag.GetItemCount("H1S");
        var power = Heroes.GetHeroByID(Hero)!.GetInt64("sword");
        Tap("btn_one");
        Tap("OK");
        Tap("ContainerBtn/btn_one");
        Tap("OK");
        Tap("btn_ok");
        Tap("btn_ten");
        Tap("OK");
        Assert.Equal((12, stones - 12), (Talents.ComprehendTimes(Hero, "1"), Bag.GetItemCount("H1S")));
        Tap("btn_ok");
        Screens.CloseUI("HeroTalentUI");
        Step(0.5f);
        Assert.True(Heroes.GetHeroByID(Hero)!.GetInt64("sword") > power);
        Assert.Equal(Heroes.GetHeroByID(Hero)!.GetInt("sword"), XUtil.NumStringToInt(Text("hero_power/value")));
        // Who is neither legend nor champion finds none, however far he has come.
        Assert.False(HeroTalentController.CheckHeroTalentFuncIsUnlock("H11"));
        Assert.Empty(Refused);
        AssertInStep();
    }

    [Fact]
    public void The_last_studies_are_listed_one_by_one()
    {
        Given(static state => state.SetInt($"{HeroActions.Roster}.{Hero}.talent_data.1.times", Talents.MaxComprehendTimes(Hero, "1") - 7));
        GoHome();
        UIHero.Show(Hero, null, true);
        Step(0.3f);
        Tap("btn_talent");
        Tap("btn_ten");
        Tap("OK");
        Assert.Equal(7, Screens.GetUI("HeroTalentAttrUI")!.GetWidget<XList>("list").count);
    }

    [Fact]
    public void Books_find_talents_until_the_day_is_over_and_then_the_lord_chooses()
    {
        var before = Talent("1");
        Wait(1);
        Tap("rows/1/state_unlock/btn_refresh");
        Tap("OK");
        Assert.Equal(before, Talent("1"));
        // The player ends the game before he decides.
        Reopen();
        Tap("btn_save");
        Assert.NotEqual(before, Talent("1"));
        Reopen();
        Assert.False(Screens.IsUIActive("HeroTalentRefreshUI"));

        // He keeps the old one, and isn't asked again.
        var kept = Talent("1");
        Tap("rows/1/state_unlock/btn_refresh");
        Tap("OK");
        Tap("Close");
        Tap("OK");
        Reopen();
        Assert.Equal((false, kept), (Screens.IsUIActive("HeroTalentRefreshUI"), Talent("1")));

        SpendTries();
        Tap("btn_one");
        Tap("btn");
        var wanted = (string)ConfigManager.GetConfig("hero_gift_odds")!.GetKeys().Last(id => id != Talent("1"));
        Do(done => Talents.SelectSlotTalent(Hero, "1", wanted, done));
        Assert.Equal(wanted, Talent("1"));
        AssertInStep();

        Wait(Span.Day);
        Assert.False(Screens.IsUIActive("HeroTalentSelectUI"));
        Assert.Equal(0, Talents.GetHeroTalentRefreshTime(Hero, "1"));
        Assert.Equal($"0/{Talents.MaxHeroSlotRefreshTimesDaily()}", Screens.FindUI("HeroTalentUI").GetWidget<Label>("label_times").Text);
        AssertInStep();

        // With the new tries of the next day there is nothing to choose, although he was asked before.
        SpendTries();
        Tap("btn_one");
        Wait(Span.Day);
        Tap("btn");
        Assert.False(Screens.IsUIActive("HeroTalentSelectUI"));
        Assert.StartsWith("Tries today", Messages[^1]);

        void SpendTries()
        {
            for (var i = Talents.GetHeroTalentRefreshTime(Hero, "1"); i < Talents.MaxHeroSlotRefreshTimesDaily(); i++)
                Do(done => Talents.RefreshSlotTalent(Hero, "1", Talent("1"), 0, done));
        }

        // He may come back on another machine.
        void Reopen()
        {
            PlayerPrefs.Open(null);
            Screens.ResetAllUI();
            LogIn();
            UIHeroTalent.Show(Hero);
            Step(1);
        }
    }

    /// <summary>He leaves what was found for the first one undecided.</summary>
    [Fact]
    public void No_talent_comes_to_two_places()
    {
        Server.Chance = new LoadedDice(0.5);
        var first = Find("1");
        Tap("rows/2/state_lock");
        Tap("OK");
        Assert.NotEqual(first, Talent("2"));
        while (Talents.GetHeroTalentRefreshTime(Hero, "2") < Talents.MaxHeroSlotRefreshTimesDaily())
            Assert.NotEqual(first, Find("2"));
        Do(done => Talents.SelectSlotTalent(Hero, "2", first, done));
        Screens.CloseUI("HeroTalentUI");
        Step(1);
        UIHeroTalent.Show(Hero);
        Step(1);
        Assert.Equal((first, false), (Talent("2"), Screens.IsUIActive("HeroTalentRefreshUI")));

        string Find(string slot)
        {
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
        var found = Lord.Notes.GetString($"heroView_talent_found.{Hero}.2");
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
        Assert.Equal(found, Talents.HeroTalentIdBySlot(Other, "2"));
        Assert.Empty(Refused);
        AssertInStep();
    }
}
