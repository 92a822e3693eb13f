/*
 * Plays a long-grown account and checks what its screens make of so much: the columns and drawer
 * of the main screen, the map, the calendar, and how seldom its state changes. All tests but the
 * one about items begin with GoHome, since they find widgets by name on screens that must be built
 * first. They act through Tap and OnEscape, and Step lets time pass before the result is read.
 */
namespace Crownmere.Tests;

public sealed class VeteranTests() : GameTest(asVeteran: true)
{
    [Fact]
    public void His_many_buttons_give_way_to_the_work_above_them()
    {
        GoHome();
        var hud = Screens.GetUI(UIMain.Name)!;
        var column = hud.FindDeep("LeftBox")!.Find("Container")!.GetComponent<Widget>()!;
        var work = hud.FindDeep("BuildQueueList")!.GetComponent<XList>()!;
        // Taken before the queue shows, as both later checks measure against it.
        var tall = column.Height;
        while (work.count < 9)
            work.AddElement(false);
        hud.GetComponent<UIMain>()!.ShowQueueList(true);
        // The column must give up something but keep at least half: from 600 it may shrink to
        // anything between 300 and 599.
        Assert.InRange(column.Height, tall / 2, tall - 1);
        hud.GetComponent<UIMain>()!.ShowQueueList(false);
        Assert.Equal(tall, column.Height);
    }

    [Fact]
    public void What_finds_no_room_on_the_left_lies_in_a_drawer_that_counts_its_news()
    {
        GoHome();
        var hud = Screens.GetUI(UIMain.Name)!;
        var buttons = hud.FindDeep("leftList")!.GetComponent<XList>()!;
        var door = hud.FindDeep("LeftArrow")!;
        // Hidden is whatever has a Y no greater than the door's. FindAll makes a list of its own
        // at once, so the same buttons are meant after the drawer has opened.
        var hidden = buttons.children.FindAll(button => button.gameObject.Position.Y <= door.Position.Y);
        Assert.NotEmpty(hidden);
        Assert.Equal(hidden.Count(static button => button.gameObject.Find("point")!.ActiveSelf), int.Parse(Text(hud, "leftArrowNews")));

        Tap("LeftArrow");
        Assert.False(door.Active);
        Tap(hidden[^1].gameObject.Name);
        // The first escape closes only the event and must leave the drawer open; the second one
        // closes the drawer and brings the door back.
        Screens.OnEscape();
        Step(1);
        Assert.True(hud.FindDeep("drawer")!.Active, "the next event is one tap away");
        Screens.OnEscape();
        Step(1);
        Assert.True(door.Active);
    }

    [Fact]
    public void On_the_map_his_columns_are_short_and_what_they_leave_out_lies_in_the_drawer()
    {
        GoHome();
        UIWorldMap.Show();
        StepUntil(static () => UIWorldMap.isCastleShow && !Screens.IsUIActive("CloudLoadingUI"), "The world doesn't show.");
        Step(1);
        var hud = Screens.GetUI(UIMain.Name)!;
        const int World = 3;
        var wanted = Game.Features.getCfgByType(World, (int)UIdir.RIGHT, true);
        // The first two wanted names must stand in the right column in just this order. The rest
        // need only be somewhere in the left list, which may hold others too: of five names, three
        // are looked up there.
        Assert.Equal(wanted.Take(2), Names("rightList"));
        Assert.Empty(wanted.Skip(2).Except(Names("leftList")));
        Assert.True(wanted.Count > 3 && hud.FindDeep("LeftArrow")!.Active);

        IEnumerable<string> Names(string list) => hud.FindDeep(list)!.GetComponent<XList>()!.children.Select(static one => one.gameObject.Name);
    }

    [Fact]
    public void Buttons_still_tell_their_news_after_a_visit_to_the_welcome()
    {
        GoHome();
        var buttons = Screens.GetUI(UIMain.Name)!.FindDeep("leftList")!.GetComponent<XList>()!;
        var news = News();
        // Without this, two empty lists would pass as equal news.
        Assert.NotEmpty(news);
        Tap("CELEBRATION");
        Screens.OnEscape();
        Step(2);
        Assert.False(Screens.IsUIActive("CelebrationUI"));
        Assert.Equal(news, News());

        List<string> News() => [.. buttons.children.Where(static button => button.gameObject.Find("point")!.ActiveSelf)
            .Select(static button => button.gameObject.Name)];
    }

    /// <summary>What changes is written to the disk at once.</summary>
    [Fact]
    public void Nothing_of_his_changes_from_second_to_second_while_he_only_looks_on()
    {
        GoHome();
        var states = new HashSet<string>();
        for (var second = 0; second < 20; second++)
        {
            Clock.UtcNow = Clock.UtcNow.AddSeconds(1);
            Server.Tick();
            // The set keeps each different state once. Something that counted along with the clock
            // would leave twenty of them, and at most five are allowed.
            states.Add($"{Truth}{TheLord.Notes}");
        }
        Assert.InRange(states.Count, 1, 5);
    }

    [Fact]
    public void The_calendar_begins_with_all_that_goes_on_today()
    {
        GoHome();
        Tap("ACTIVITY");
        var (calendar, key) = (Screens.GetUI("ActivityDateUI")!, "btn_ARMS_RACE");
        var today = calendar.FindDeep("TodayXlist")!.GetComponent<XList>()!;
        Assert.Contains(today.children, cell => cell.gameObject.Name == key);
        // Another day puts the icons in place of today's list, so the test has to go back to today
        // before it can tap a cell there.
        Tap(calendar, "DateXlist/3");
        Assert.True(calendar.FindDeep("BtnIconXlist")!.Active && !today.gameObject.Active);
        Tap(calendar, "today");
        Tap($"TodayXlist/{key}/Icon");
        Assert.True(Screens.IsUIActive("ArmsRaceUI"));
    }

    [Fact]
    public void Nothing_is_for_later_any_more()
    {
        Server.Console.Run("post 9");
        Settle();
        // Asks for every key of the item table. Any answer but the empty text fails the test and
        // shows up in its message.
        Assert.Empty(ConfigManager.GetTable("item").GetKeys().Select(ZemItemController.Needs).Distinct().Except([""]));
    }

    [Fact]
    public void A_veteran_has_done_it_all_and_plays_on()
    {
        GoHome();
        Assert.Equal((30, 60), (City.castleLevel, Truth.GetInt("lord.lv")));
        Assert.False(TaskController.isGuiding);
        Assert.True(Server.Realm.Born < Now - 365 * Span.Day, "the kingdom is old");

        Tap("HERO");
        Tap("Close");
        Tap("PACK");
    }
}
