/*
 * Follows the welfare boxes from the tasks that earn them to the tickets that raise them and to
 * their opening, in the running event and in its last phase. The constructor starts the event and
 * grows the castle before each test, since xUnit makes a new instance for each.
 */
using Crownmere.Server;
using static Crownmere.Game;

namespace Crownmere.Tests;

public sealed class BenefitsTests : GameTest
{
    public BenefitsTests()
    {
        Server.Console.Run("events WELFARE_BOX start");
        GrowTo(23);
    }

    /// <summary>
    /// Reads the dot on the open button, so the page has to be open.
    /// </summary>
    static bool IsCalledToTake => Screens.GetUI("BenefitsBoxUI")!.GetElement("OpenBtn/point").Active;

    [Fact]
    public void Tasks_earn_boxes_and_tickets_make_them_more_precious()
    {
        GoHome();
        Give("WELFARE_SCROLL", 2);
        Tap("ACTIVITY");
        Tap("btn_WELFARE_BOX/Icon");
        Tap("OpenBtn");
        Assert.Equal("benefitsBoxFirst", Messages[^1]);
        Tap("TaskBtn");
        Tap("tasks/view/rows/0/TakeBtn");
        Step(2);
        Tap("Close");
        // While the event runs, a waiting box shows no dot, as it can still be raised. In the
        // claim phase below the same button has one.
        Assert.Equal(("×1", false), (Text("BoxNum"), IsCalledToTake));
        Tap("LevelBtn");
        Tap("LevelBtn");
        Tap("OpenBtn");
        Assert.Equal((1, 0), (Bag.GetItemCount("WELFARE_FOX2"), Bag.GetItemCount("WELFARE_SCROLL")));
        // What is certain in a box is in it.
        var gold = Bag.GetItemCount("RG3");
        Bag.Openbag(1, "WELFARE_FOX2");
        Settle();
        Assert.Equal(2, Bag.GetItemCount("RG3") - gold);
    }

    [Fact]
    public void A_ticket_that_has_raised_no_box_comes_back()
    {
        Give("WELFARE_SCROLL", 1);
        // The ticket is spent before any box is earned. When the event ends it comes back by
        // letter.
        Do(static cb => Activities.BenefitsBoxLevel(cb));
        Server.Console.Run("events WELFARE_BOX end");
        Wait(60);
        Assert.Equal(1, Letter("benefits_left").GetInt("WELFARE_SCROLL"));
    }

    [Fact]
    public void What_was_done_is_paid_for_while_only_prizes_wait()
    {
        GoHome();
        Tell<BenefitsActions>(Deed.MonsterKind, 5);
        Server.Console.Run("events WELFARE_BOX claim");
        // The pages are built anew, so that they show the phase that has begun meanwhile.
        Screens.ResetAllUI();
        GoHome();
        UIBenefitsBox.Show();
        Settle();
        Tap("TaskBtn");
        Tap("tasks/view/rows/0/TakeBtn");
        Step(2);
        Tap("Close");
        Assert.True(IsCalledToTake);
        Tap("OpenBtn");
        Assert.Equal("×0", Text("BoxNum"));
    }
}
