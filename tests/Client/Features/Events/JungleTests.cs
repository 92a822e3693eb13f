/*
 * Sends parties into the jungle and fuses their boxes on the screen, then checks the tables behind
 * the boxes. The first test leaves something uncollected when the event ends and looks for it in
 * the mail. The second needs no screen, as it compares two configurations.
 */
using static Crownmere.Game;

namespace Crownmere.Tests;

/// <summary>Parties that explore the jungle, and their boxes.</summary>
public sealed class JungleTests() : GameTest(asVeteran: true)
{
    [Fact]
    public void Parties_bring_boxes_out_of_the_jungle_and_boxes_are_fused()
    {
        GoHome();
        Tap("ACTIVITY");
        Tap("btn_JUNGLE_EXPLORE/Icon");
        Tap("AllBtn");
        Wait(1800);
        var horns = Bag.GetItemCount("ACCELERATOR");
        Tap("party1");
        Tap("use");
        // Finishing the first party early uses four of these items.
        Assert.Equal(4, horns - Bag.GetItemCount("ACCELERATOR"));
        Tap("party1");
        Step(2);
        Buy("21210");
        Tap("party2");
        Tap("BoxBtn");
        var boxes = Bag.GetItemCount("JUNGLE4");
        // Rows count from 0, so row 3 is the fourth kind of box, JUNGLE4, of which one fusion
        // takes two.
        Tap("Boxes/view/rows/3/ways/Fuse");
        Tap("use");
        Tap("takeBtn");
        Step(2);
        Assert.Equal(boxes - 2, Bag.GetItemCount("JUNGLE4"));
        AssertInStep();
        Server.Console.Run("events JUNGLE_EXPLORE end");
        Wait(60);
        Assert.Contains("jungle_left", $"{Mails()}");
    }

    [Fact]
    public void A_box_of_the_jungle_holds_what_is_shown()
    {
        foreach (var (id, row) in ConfigManager.GetConfig("jungle_lottery")!)
        {
            var drawn = new JsonTree();
            // The item names its list of lots in funct_id. Adding up the items of every lot must
            // give the very reward that the box shows, so a lot changed in one table alone fails
            // here.
            var lots = ConfigManager.GetConfig("f_lottery_list", ZemItemController.GetItemCfg(id)!.GetString("funct_id"))!;
            foreach (var lot in lots.Values.OfType<JsonTree>())
                drawn.AddNumberic(lot.GetSubJsonTree("item")!);
            Assert.Equal(((JsonTree)row!).GetSubJsonTree("reward")!.ToString(), drawn.ToString());
        }
    }
}
