/*
 * Sets items, heroes, skills and suit parts on the item boxes and reads back the sprites and
 * labels that result. Shown gives an empty text for a part that is hidden, so one comparison
 * covers both what a label says and whether it is there. Much of it is about reuse: a box is given
 * one item after another, and what belonged to the last must not stay behind.
 */
namespace Crownmere.Tests;

/// <summary>What the item box shows of items, skills and heroes, and what a tap on it does.</summary>
public sealed class ItemBoxTests : BoxTest
{
    const string Box = """<item_box name="it" stars="yes" sale="yes" size="76 76"/>""";

    /// <summary>
    /// Makes an item from pairs of key and value, and hangs the config entry of the id behind them
    /// as its prototype, so that a test needs to name only what differs.
    /// </summary>
    static JsonTree Item(string id, params ReadOnlySpan<object?> own)
    {
        var item = JsonTree.Create(own);
        item.prototype = ConfigManager.GetConfig("item", id);
        return item;
    }

    /// <summary>
    /// Times are in seconds: 172800 is 2 days, 5400 is 1.5 hours and 129600 is 1.5 days. What
    /// follows the first three values of a row is gathered into own.
    /// </summary>
    [Theory]
    // Type 3 is equipment, whose ten qualities are fewer on items.
    [InlineData("image_80_hui", "", "", "type", 3, "quality", 1)]
    [InlineData("image_80_huang", "", "", "type", 3, "quality", 7)]
    [InlineData("image_80_hui", "2d", "", "day_limit", 172800)]
    [InlineData("image_80_hui", "1.5h", "", "day_limit", 5400)]
    [InlineData("image_80_hui", "1.5d", "", "day_limit", 129600)]
    [InlineData("image_80_hui", "", "8h", "type", 307, "item_time", 28800)]
    public void An_item_shows_its_quality_and_times(string frame, string limit, string hours, params object[] own)
    {
        var (_, box) = Show<XZemViewBox>(Box);

        box.SetItem(Item("RW1", own));

        // The frame is the sprite of the box object itself, so it is looked up by name from the
        // parent.
        Assert.Equal(frame, SpriteOf(box.gameObject.Parent!, "it"));
        Assert.Equal(limit, Shown(box.gameObject, "dayLimit/Label"));
        // The unit is a translated word; putting "h" in its place keeps the expected text free of
        // the language.
        Assert.Equal(hours, Shown(box.gameObject, "Text/TMLbl").Replace(Localization.Get("word_hour"), "h"));
    }

    [Fact]
    public void Counts_stars_and_marks_go_with_the_next_item()
    {
        var (_, box) = Show<XZemViewBox>(Box);
        box.showCount = true;
        box.SetItem("RW1", 12345);
        // Six stars are written as "x6", while the five set at the end are drawn one by one in the
        // Star list.
        box.SetStar(6);
        box.SetTick(true);
        box.SetRedPoint(true);
        box.SetGray(true);
        Assert.Equal(("12,345", "x6", "shown"),
            (Shown(box.gameObject, "Text/Lbl"), Shown(box.gameObject, "StarValue/StarNum"), Shown(box.gameObject, "TopRightImg")));

        // An unknown id gets the common icon. The new item clears stars, tick, red point and grey,
        // but showCount belongs to the box and stays, so the 3 is seen.
        box.SetItem("unheard_of", 3);
        Assert.Equal("COMMONITEM", box.icon!.m_name);
        Assert.Equal(("3", "", "", ""), (Shown(box.gameObject, "Text/Lbl"), Shown(box.gameObject, "StarValue"),
            Shown(box.gameObject, "TopRightImg"), Shown(box.gameObject, "point")));
        Assert.False(box.icon.Grey);

        box.SetStar(5);
        Assert.Equal(5, box.gameObject.Find("Star")!.GetComponent<XList>()!.count);
    }

    [Fact]
    public void A_box_that_was_grey_gets_its_colours_back()
    {
        var (_, box) = Show<XZemViewBox>(Box);
        box.showCount = true;
        box.SetItem("RW3", 5);
        // Read before greying, which swaps the frame's sprite for another. Both a new SetItem and
        // SetGray(false) have to bring this one back.
        var frame = SpriteOf(box.gameObject.Parent!, "it");
        box.SetGray(true);
        Assert.NotEqual(frame, SpriteOf(box.gameObject.Parent!, "it"));
        box.SetItem("RW3", 5);
        Assert.Equal(frame, SpriteOf(box.gameObject.Parent!, "it"));
        box.SetGray(true);
        box.SetGray(false);
        Assert.Equal(frame, SpriteOf(box.gameObject.Parent!, "it"));
    }

    [Fact]
    public void The_last_action_that_was_set_answers_a_tap_and_one_box_is_the_chosen_one()
    {
        var screen = Show("""<row><item_box name="a"/><item_box name="b"/></row>""");
        var (a, b) = (screen.GetWidget<XZemViewBox>("a"), screen.GetWidget<XZemViewBox>("b"));
        var taps = new List<string>();
        foreach (var box in (XZemViewBox[])[a, b])
        {
            box.SetItem("RW1", 1);
            // The listener comes after SetItem, because SetItem replaces the action of a tap.
            box.SetListener(JsonTree.Create("who", box.gameObject.Name), ps => taps.Add(ps.GetString("who")));
        }

        Tap(screen, "a");
        Tap(screen, "b");
        Assert.Equal(["a", "b"], taps);
        // The choice is shared by all boxes through s_current, so tapping "b" takes the mark from
        // "a".
        Assert.Equal(("", "shown"), (Shown(a.gameObject, "selected"), Shown(b.gameObject, "selected")));
        Assert.Same(b, XZemViewBox.s_current);

        b.showTip = false;
        // This drops the listener, and with showTip off nothing takes its place: the tap adds no
        // entry, and no box is the chosen one afterwards.
        b.SetItem("RS1", 1);
        Tap(screen, "b");
        Assert.Equal(2, taps.Count);
        Assert.Null(XZemViewBox.s_current);
    }

    [Fact]
    public void Heroes_skills_and_parts_of_suits_have_frames_and_numbers_of_their_own()
    {
        var (_, box) = Show<XZemViewBox>("""<hero_box name="it"/>""");
        box.SetHero(JsonTree.Create("id", "", "icon", "S1", "quality", 9, "lv", 12, "star", 3));
        Assert.Equal("hero_quality_border_6", SpriteOf(box.gameObject.Parent!, "it"));
        Assert.EndsWith("12", Shown(box.gameObject, "Text/TLLbl"));

        box.showCount = true;
        var skill = JsonTree.Create("icon", "S2");
        // At level 0 the skill's icon is grey and no number shows, although showCount is on.
        box.SetHeroSkill(skill, 0);
        Assert.Equal(("", true, 0), (Shown(box.gameObject, "Text/Lbl"), box.icon!.Grey, skill.GetInt("level", 0)));

        // The set needs 3 and he has 1, so the 1 is tinted as too few; "[-]" ends the tint before
        // the "/3". A complete set is written plain.
        box.SetSuitPart("RW1", 3, 1);
        Assert.Equal(Tints.WorseOnDark + "1[-]/3", Shown(box.gameObject, "Text/Lbl"));
        box.SetSuitPart("RW1", 3, 3);
        Assert.Equal("3/3", Shown(box.gameObject, "Text/Lbl"));
    }

    [Fact]
    public void The_plainer_box_has_its_plate_as_a_part()
    {
        var (_, box) = Show<XZemViewBox2>("""<item_box2 name="it" stars="yes"/>""");
        box.showCount = true;
        // The count comes from the item's own values here, and the quality from its prototype.
        box.SetItem(Item("RW3", "count", 12345, "day_limit", 172800));
        box.SetStar(7);
        // Unlike the other box, this one has its frame on the child "bg", and it draws seven stars
        // one by one.
        Assert.Equal(("image_80_lan", "12,345", "2d"),
            (SpriteOf(box.gameObject, "bg"), Shown(box.gameObject, "Text/Lbl"), Shown(box.gameObject, "dayLimit/Label")));
        Assert.Equal(7, box.gameObject.Find("Star")!.GetComponent<XList>()!.count);
    }
}
