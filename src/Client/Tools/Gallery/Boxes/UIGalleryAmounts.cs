/*
 * Fills a gallery page with fixed sample values for items, chests, bars and running numbers.
 * OnStart sets up everything but the "left" countdown, which OnShow starts. Run keeps itself
 * going: when the ring reaches its target, its callback calls Run again with the opposite end.
 */
namespace Crownmere;

/// <summary>Shows the widgets for a single item, number or bar with things to try.</summary>
public sealed class UIGalleryAmounts : XUI
{
    static readonly (string Id, int Count)[] s_items = [("RW1", 12345), ("CHEST3", 2), ("SPDB2", 8), ("STONE1", 1), ("EXP3", 40),
        ("MAT_ORE2", 7), ("EN2", 3)];

    /// <summary>
    /// Counts the calls of the "castle" countdown's interval callback; the label "asked" shows the
    /// number.
    /// </summary>
    int m_asked;

    public override void OnStart()
    {
        xWidget<XList>("plain").Fill(s_items, static (at, item) =>
        {
            var box = at.GetComponent<XZemViewBox2>()!;
            box.showCount = true;
            box.SetItem(item.Id, item.Count);
        });
        ShowThings();
        ShowChests();
        ShowNumbers();
        Run(1);
    }

    public override void OnShow(XEvent e) => xWidget<XCountDownSlideBar>("left").StartCountDown(30, 40, true);

    void ShowThings()
    {
        xWidget<XItem>("item").data = JsonTree.Create("id", "SPDA3", "num", 5);
        xWidget<XItemNums>("nums").SetItem("MAT_ORE1", 24);
        // A layout may lack this widget; then the sample is left out and the rest of the page is
        // still filled.
        if (Optional<XItemNeed>("need") is { } need)
            (need.item_id, need.need_count) = ("RW2", 5);
        xWidget<XMoneyNeed>("price").SetMoneyCount("user_info.score.G", 250);
        var door = xWidget<XIconButton>("door");
        door.SetLabel("Mail");
        door.button.SetGuideCount(3);
        xWidget<XTitleLable>("title").SetTitle("Alliance:");
        xWidget<XTitleLable>("title").SetText("Watchers");
        xWidget<XNameAndNum>("named").SetNameAndNumInfo("Members:", "38", "60");
    }

    void ShowChests()
    {
        // One chest for each look: 0 is shut and plain, 1 open, 2 shut but highlighted. Both
        // setters run for each cell, so none depends on what the cell showed before.
        xWidget<XList>("chests").Fill(Enumerable.Range(0, 3), static (at, state) =>
        {
            var box = at.GetOrAdd<XBox>();
            box.SetBoxOpen(state == 1);
            box.SetHighlight(state == 2);
        });
        var scores = xWidget<XBoxProgressBar2>("scores");
        // Four boxes at 25, 50, 75 and 100 points. The first callback labels each box with its
        // score.
        scores.InitBox([.. Enumerable.Range(1, 4).Select(static i => new BoxItem { id = $"{i}", score = i * 25, reward = new() })],
            static (at, box) => at.GetWidget<Label>("Lblnum").SetText($"{box.score}%"));
        // A box is grey while the current score is below its own: at 60 the boxes for 75 and 100
        // are grey, those for 25 and 50 are not.
        scores.UpdateProgress(60, (at, box) => at.GetWidget<Sprite>("btnReward").SetGrey(scores.curScore < box.score));
    }

    void ShowNumbers()
    {
        xWidget<XNumIncrease>("rise").StartIncrease(0, 7, 9999, null, 0.2f);
        xWidget<XFloatIncrease>("float").StartIncrease(0, 0.4f, 5000, null, 0.2f);
        xWidget<XDate>("date").StartDateTimeIncrease(DeviceClock.Now.Date, null, null, "{0}", "d MMMM, HH:mm", Span.Hour);
        xWidget<XCastleCountDown>("castle").StartCountdownAndIntervalUpdate(600, XCountdown.MODE.M_S, null, 3,
            () => xLabel("asked").SetInt(++m_asked));
    }

    /// <summary>Lets the bars go to and fro.</summary>
    void Run(float to)
    {
        // The target alternates between 1 and 0. With 1 the memory bar goes to 0.2 + 0.6 = 0.8 and
        // the counter from 200 to 800; with 0 the bar returns to 0.2 and the counter runs from 800
        // to 200. Only the ring's callback starts the next round, so its pace sets that of the
        // others.
        xWidget<XSmoothCircleSliderBar>("ring").speed = 0.3f;
        xWidget<XSmoothCircleSliderBar>("ring").SetTargetValue(to, true, new(this, _ => Run(1 - to)));
        var memory = xWidget<XSmoothMemorySlideBar>("memory");
        memory.speed = 0.3f;
        memory.SetTargetValue(0.2f + to * 0.6f, true);
        xLabel("fixed_count").SetText("Before: 200");
        xWidget<XCounter>("new_count").StartCount(to > 0 ? 200 : 800, to > 0 ? 800 : 200, 2);
    }
}
