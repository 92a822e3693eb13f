/*
 * Turns a reel of five things in both directions, towards a chosen thing or the one it already
 * shows, and checks what ends up in the middle. The callback counts the stops, which tells a reel
 * that ran out from one that was cut short.
 */
namespace Crownmere.Tests;

public sealed class ReelTests : ScreenTest
{
    const string King = "guo_wang";

    [Theory]
    [InlineData(XLuckyDrawItem.ScrollType.UP, "DIA2", false)]
    [InlineData(XLuckyDrawItem.ScrollType.DOWN, "DIA2", false)]
    [InlineData(XLuckyDrawItem.ScrollType.UP, King, false)]
    [InlineData(XLuckyDrawItem.ScrollType.DOWN, "EXP2", true)]
    public void A_reel_turns_for_its_time_and_stops_with_the_right_thing_in_the_middle(XLuckyDrawItem.ScrollType way, string thing,
        bool isSkipped)
    {
        Layouts.Add("ReelUI", """<screen name="ReelUI" class="XUI"><slot_reel name="reel"/></screen>""");
        Step();
        var (reel, stops) = (Open("ReelUI").GetWidget<XLuckyDrawItem>("reel"), 0);
        reel.scrollType = way;
        reel.SetItem([King, "wang_hou", "CALL_STAR", "DIA2", "EXP2"], King);
        Assert.Equal(King, InTheMiddle());
        reel.StartScroll(thing, 0.5f, () => stops++);
        Step(2);
        // The reel still turns after 2 seconds and has stopped by 4.2. Finish(false) puts the
        // thing in place at once and leaves the callback out, hence 0 stops.
        Assert.Equal(0, stops);
        if (isSkipped)
            reel.Finish(false);
        else
            Step(2.2f);
        Assert.Equal((thing, isSkipped ? 0 : 1), (InTheMiddle(), stops));

        // The middle is where Y is within 1 of zero. Single throws when no cell or more than one
        // is there, so a reel that halts between two cells fails as well.
        string InTheMiddle() => reel.gameObject.GetComponentInChildren<XList>()!.Single(static cell =>
            Math.Abs(cell.gameObject.LocalPosition.Y) < 1).gameObject.Name;
    }
}
