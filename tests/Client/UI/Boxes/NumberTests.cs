/*
 * Checks the boxes in which a player picks a number: a bar with a slider, step buttons, a bounded
 * field and a keypad. A test lays out one box with Show, gives it bounds where it takes them,
 * drives it by taps, slider or setters, and compares the number kept with the text shown.
 */
namespace Crownmere.Tests;

/// <summary>Choosing, stepping and typing numbers.</summary>
public sealed class NumberTests : BoxTest
{
    [Fact]
    public void The_slider_and_its_buttons_choose_up_to_the_largest_number()
    {
        var (screen, bar) = Show<XNumSelectProcessBar>("""<num_bar name="it" most="Max"/>""");
        var slider = screen.GetWidget<Slider>("slider");
        var changes = 0;
        // Setting up starts at the largest number without calling back, so changes is still 0.
        bar.SetNum(4, XNumSelectProcessBar.NumDisplayFormat.Num_MaxNum, () => changes++);
        Assert.Equal(("4/4", 1f, 0), (Text(screen, "num"), slider.Value, changes));
        Assert.Equal((true, false, false), (On("Reduce"), On("Add"), On("Max")));

        // Halves go to the even neighbour.
        slider.Value = 0.625f;
        Assert.Equal((2, 1), (bar.curNum, changes));
        // During a drag the slider may stand between two numbers; the end of the drag moves it
        // from 0.625 to 2/4.
        slider.OnDragFinished!();
        Assert.Equal(0.5f, slider.Value);

        Tap(screen, "Reduce");
        Assert.Equal(("1/4", 0.25f, 2), (Text(screen, "num"), slider.Value, changes));
        // 15 is cut to 4, and false keeps the callback from hearing of it.
        bar.SetNum(15, false);
        Assert.Equal((4, 2), (bar.curNum, changes));

        // Setting it up again must not count each change twice.
        bar.SetNum(10, XNumSelectProcessBar.NumDisplayFormat.Num, () => changes++);
        slider.Value = 0.3f;
        Assert.Equal((3, 3), (bar.curNum, changes));

        // A slider has fewer places than there are millions.
        bar.SetNum(200_000_001, XNumSelectProcessBar.NumDisplayFormat.Num);
        // A float holds about seven digits, so a number worked back from the slider's share could
        // miss this one.
        bar.SetNum(33_333_333);
        Assert.Equal(33_333_333, bar.curNum);
        slider.Value = 1;
        Assert.Equal(200_000_001, bar.curNum);

        bar.SetNum(0, XNumSelectProcessBar.NumDisplayFormat.Num);
        slider.Value = 0.7f;
        Assert.Equal(("0", 0, false), (Text(screen, "num"), bar.curNum, On("Reduce")));

        bool On(string button) => Elements.Find(screen, button)!.GetComponent<Button>()!.IsEnabled;
    }

    [Fact]
    public void News_leave_the_player_his_number_as_far_as_there_is_so_much()
    {
        var (_, bar) = Show<XNumSelectProcessBar>("""<num_bar name="it"/>""");
        Start(300);
        bar.SetNum(3);
        // A quiet set-up keeps the 3 under 400, cuts it to 2, and does not bring 3 back when there
        // are 400 again. The same call outside Quietly starts afresh at the largest number, 50.
        foreach (var (most, left) in ((int, int)[])[(400, 3), (2, 2), (400, 2)])
        {
            ZemBridge.Quietly(() => Start(most));
            Assert.Equal(left, bar.curNum);
        }
        Start(50);
        Assert.Equal(50, bar.curNum);

        void Start(int most) => bar.SetNum(most, XNumSelectProcessBar.NumDisplayFormat.Num);
    }

    [Fact]
    public void Costs_beyond_the_stock_are_red_and_offer_more()
    {
        var (screen, bar) = Show<XNumSelectProcessBar>("""
            <box name="it" add="XNumSelectProcessBar" resUpdate="yes">
              <button name="Reduce"/><button name="Add"/>
              <box name="ResInfo"><label name="G"/><box name="GIcon"><box name="Add" active="no"/></box></box>
            </box>
            """);
        // The first tree is the cost of one, the second the stock: 10 x 100 is more than 700 and
        // turns red, while 7 x 100 is just covered.
        bar.SetNum(10, XNumSelectProcessBar.NumDisplayFormat.Num, null, JsonTree.Create("G", 100), JsonTree.Create("G", 700));
        Assert.Equal("shown", Shown(bar.gameObject, "ResInfo/GIcon/Add"));
        Assert.StartsWith(Tints.Worse, Text(screen, "G"));
        bar.SetNum(7);
        Assert.Equal(("", "700"), (Shown(bar.gameObject, "ResInfo/GIcon/Add"), Text(screen, "G")));
    }

    [Fact]
    public void Steps_stop_at_the_bounds_and_tell_each_number()
    {
        var (screen, steps) = Show<XSelectNumWidget>("""<num_steps name="it"/>""");
        var told = new List<int>();
        // Bounds 1 and 10, start 9, step 3. The set-up itself tells 9; 9 + 3 is cut to 10, and a
        // tap at a bound tells the same number again.
        steps.SetSelectNumWidget(1, 10, 9, 3, ps => told.Add(ps.GetInt("num")));
        Tap(screen, "AddBtn");
        Tap(screen, "AddBtn");
        for (var i = 0; i < 4; i++)
            Tap(screen, "ReduceBtn");
        Assert.Equal([9, 10, 10, 7, 4, 1, 1], told);
    }

    [Theory]
    [InlineData(20, 8, 8, Tints.Plain + "8/20[-]")]
    [InlineData(20, 8, 9, $"{Tints.Quiet}9[-]{Tints.Plain}/20[-]")]
    [InlineData(20, -1, 25, Tints.Plain + "20/20[-]")]
    [InlineData(0, -1, 5, $"{Tints.Worse}0[-]{Tints.Plain}/1[-]")]
    public void A_field_keeps_its_number_within_bounds(int max, int dividing, int number, string shown)
    {
        var (_, field) = Show<XInputNumLrCtrl>("""<num_field name="it"/>""");
        // Up to the dividing value a number is plain, above it quiet, as 8 and 9 show; with -1
        // there is no such border. A largest number of 0 wins over the least of 5 and is written
        // as 0/1.
        field.SetMinMax(5, max);
        field.SetDividingValue(dividing);
        field.ShowMax = true;
        field.Number = number;
        Assert.Equal(shown, Shown(field.gameObject, "NumBtn/num"));
    }

    [Fact]
    public void The_keypad_types_up_to_two_thousand_millions()
    {
        var (screen, keypad) = Show<XCalculator>("""<keypad name="it"/>""");
        Assert.Equal("0", keypad.GetNum());
        keypad.Clearn();
        // The tenth digit would make 2,147,483,647, which is cut to 2,000,000,000.
        foreach (var key in "2147483647")
            Tap(screen, $"{key}Btn");
        Assert.Equal(("2000000000", "2000000000"), (keypad.GetNum(), Text(screen, "num")));
        // Twelve taps are more than the ten digits, so the number must stay at 0 once nothing is
        // left to take away.
        for (var i = 0; i < 12; i++)
            Tap(screen, "clearBtn");
        Assert.Equal(("0", "0"), (Text(screen, "num"), keypad.GetNum()));
    }
}
