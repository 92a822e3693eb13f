/*
 * Fills a gallery page with item and hero boxes, number pickers, controls and bars, all from fixed
 * sample data. OnStart calls one method for each group and fills the heroes itself. ShowItems
 * first gives each box an item and then changes single boxes by their position, while Glide keeps
 * one bar moving without end.
 */
namespace Crownmere;

/// <summary>Shows the boxes and small controls with things to try.</summary>
public sealed class UIGalleryBoxes : XUI
{
    /// <summary>
    /// The order matters: ShowItems picks boxes 1 to 6 and 9 by their place here, counted from 0,
    /// so at least ten entries must stay. Moving an entry gives its mark to another item.
    /// </summary>
    static readonly (string Id, int Count)[] s_items =
    [
        ("RR1", 24), ("RW2", 12), ("RS3", 5), ("RI4", 5), ("RG5", 2), ("DIA3", 1), ("CHEST1", 12),
        ("SPDA3", 8), ("SPDB4", 30), ("SPDT5", 3), ("SPDR2", 7), ("SPDH3", 15), ("BUILD_HIRE", 1), ("CHEST5", 3),
        ("EXP2", 41), ("VIPS3", 1), ("TRUCE_2", 2), ("ATTACK_BOON", 6), ("TRANSFER_RANDOM", 4), ("MAT_HORN5", 1250), ("CALL_STAR", 3),
    ];

    public override void OnStart()
    {
        ShowItems();
        ShowNumbers();
        ShowControls();
        ShowBars();
        // One hero for each quality from 1 to 5. Quality 3, for example, gives the icon
        // portrait_hero3@3, level 36 and 4 stars.
        xWidget<XList>("heroes").Fill(Enumerable.Range(1, 5), static (at, quality) =>
        {
            var box = at.GetComponent<XZemViewBox>()!;
            box.SetHero(JsonTree.Create("id", "", "icon", $"portrait_hero{quality}@{quality}", "quality", quality,
                "lv", quality * 12, "star", quality + 1));
        });
    }

    void ShowNumbers()
    {
        xWidget<XNumSelectProcessBar>("count").SetNum(250, XNumSelectProcessBar.NumDisplayFormat.Num_MaxNum);
        xWidget<XSelectNumWidget>("steps").SetSelectNumWidget(1, 10, 4, 3, null);
        if (Optional<XInputNumLrCtrl>("field") is { } field)
        {
            field.SetMinMax(1, 20);
            (field.ShowMax, field.Number) = (true, 8);
        }
    }

    void ShowControls()
    {
        // Widgets fetched with Optional may be missing from the layout; their samples are then
        // skipped.
        if (Optional<XPageBtn>("pages") is { } pages)
            pages.Max = 10;
        xWidget<XCheckBox>("check").Init(true);
        xWidget<XDropList>("drop").SetInfo(["Newest first", "Strongest first", "By name"],
            static choice => (choice["cell"] as GameObject).GetWidget<Label>("name").SetText(choice.GetString("data")),
            choice => xLabel("drop/value").SetText(choice.GetString("data")));
    }

    void ShowBars()
    {
        xWidget<XProgressSlideBar>("work").StartProgress(90, 120, false);
        Glide(0.9f);
        if (Optional<XGrowSlideBar>("levels") is { } levels)
        {
            levels.speed = 0.5f;
            levels.SetTargetValue(250, 1, true, 4, new Dictionary<int, int> { [1] = 100, [2] = 200, [3] = 300, [4] = 400 });
        }
        if (Optional<XMultiSmoothSlideBar>("layers") is { } layers)
        {
            // Set to 1 first, so that the last call has a full bar to come down from on its way to
            // 0.3.
            layers.SetTargetValue(1, false, 5);
            layers.ShowBarInfo(true);
            layers.SetTargetValue(0.3f, true, 5);
        }
    }

    /// <summary>
    /// Each arrival starts the way back: from 0.9 to 1 - 0.9 = 0.1, then to 0.9 again.
    /// </summary>
    void Glide(float to) => xWidget<XSmoothSlideBar>("glide").SetTargetValue(to, true, new(this, _ => Glide(1 - to)));

    void ShowItems()
    {
        var list = xWidget<XList>("items");
        list.Fill(s_items, (at, item) =>
        {
            var box = at.GetComponent<XZemViewBox>()!;
            box.showCount = true;
            box.SetItem(item.Id, item.Count);
            box.SetListener(JsonTree.Empty, static _ => { });
        });
        // The marks below reach their boxes through the list's index, so without a list there is
        // nothing to mark.
        if (list is null)
            return;
        // Must come after Fill, which makes the cells and sets their items.
        Box(1).SetRedPoint(true);
        Box(2).SetTick(true);
        Box(3).SetGray(true);
        Box(4).SetStar(3);
        Box(5).SetStar(7);
        var lent = JsonTree.Create("count", 1, "day_limit", 2 * Span.Day);
        lent.prototype = ConfigManager.GetConfig("item", "HERO_MEDAL");
        // Replaces the CHEST1 that Fill put here with an item built by hand, whose prototype comes
        // from the item configuration.
        Box(6).SetItem(lent);
        // The field is static, so the choice is shared by the boxes and not bound to this page.
        XZemViewBox.s_current = Box(9);

        XZemViewBox Box(int index) => list[index].gameObject.GetComponent<XZemViewBox>()!;
    }
}
