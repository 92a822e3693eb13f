/*
 * Checks the three research windows: the fields of the institute, the tree of a field and the page
 * of one technology. The constructor gives the player an institute, plenty of goods and an empty
 * bag, and a fact changes through Given only what it needs otherwise. OpenTechnology goes straight
 * to a page, Press taps and lets the server answer, and Shows and Row read what the page offers.
 */
namespace Crownmere.Tests;

public sealed class ResearchScreenTests : GameTest
{
    const string Institute = "20";

    public ResearchScreenTests() => Given(state =>
    {
        state.SetSubJsonTree($"maincity.building_list.{Institute}",
            JsonTree.Create("build_idu", Institute, "build_id", "B19", "build_lv", 5));
        state.SetSubJsonTree("user_info.score", JsonTree.Create("R", 900000, "G", 900000, "D", 90000));
        // Emptied so that the hourglass facts know exactly how many there are.
        state.SetSubJsonTree("bagView.item_list", new());
    });

    [Fact]
    public void A_field_opens_with_the_institute_and_leads_to_a_technology()
    {
        // Names the part of the state that this test itself writes further down, when it sets G to
        // 0 on the player.
        SetsByHand("user_info.score");
        UIInstituteTech.Show(Institute, "BLADES");
        Step(0.3f);
        var fields = Screens.GetUI("InstituteTechUI")!;
        Assert.Equal("Institute Level 13", Text(fields, "6/Lock/lockTip"));
        // BLADES belongs to field 1, so the arrow points to the field first and to the technology
        // once the tree is open.
        Assert.Equal("1", ArrowManager.GetNameArrowShow());
        Tap(fields, "list/6");
        // Field 6 asks for level 13 and the institute has 5, so the tap brings only a message.
        Assert.Equal((false, "msg_code_7"), (Screens.IsUIActive("TechnologyTechUI"), Messages.Last()));

        Tap(fields, "list/1");
        Step(0.3f);
        var tree = Screens.GetUI("TechnologyTechUI")!;
        Assert.Equal("BLADES", ArrowManager.GetNameArrowShow());
        // Collects the names of the technologies whose mark is lit. BLADES stays under its mask
        // and has none.
        var marked = tree.FindDeep("list")!.Children.Where(node => node.Find("point")!.Active).Select(node => node.Name);
        Assert.Equal(["DRILL"], marked);
        Assert.Equal((true, false), (tree.FindDeep("BLADES")!.Find("mask")!.Active, tree.FindDeep("DRILL")!.Find("mask")!.Active));
        // The tree is not opened again: the mark must go out as soon as the goods are gone.
        Player.SetInt("user_info.score.G", 0, true);
        Step(0.1f);
        Assert.False(tree.FindDeep("DRILL")!.Find("point")!.Active);
    }

    [Fact]
    public void Who_plans_ahead_keeps_his_place_when_a_research_ends()
    {
        UIInstituteTech.Show(Institute);
        Step(0.3f);
        foreach (var what in new[] { "list/1", "DRILL", "UpgradeBtn" })
            Tap(what);
        Tap("list/1");
        Tap("BLADES");
        // The research must still be running here, or the long step that follows would prove
        // nothing about its end.
        Assert.True(City.GetBuildByIdu(Institute)!.GetInt("end_time") > Now);
        Step(20);
        Assert.All(["InstituteTechUI", "TechnologyTechUI", "TechnologyTechItemUI"],
            static screen => Assert.True(Screens.IsUIActive(screen)));
        // Marks come back once the institute is free, which shows that the open tree has noticed
        // the end.
        Assert.Contains(Screens.GetUI("TechnologyTechUI")!.FindDeep("list")!.Children, static node => node.Find("point")!.Active);
    }

    [Fact]
    public void What_is_missing_flashes_and_leads_on_while_diamonds_buy_goods()
    {
        Given(state =>
        {
            state.SetInt("user_info.score.G", 0);
            state.SetInt("techView.tech.DRILL", 1);
        });
        var screen = OpenTechnology("BUNKS");
        Press(screen, "UpgradeBtn");
        // The last row of the goods is the one that falls short; it turns red and nothing is
        // studied.
        Assert.True(screen.FindDeep("Goods")!.Children[^1].Find("red")!.Active);
        Assert.Equal(0, City.TechLv("BUNKS"));

        // Price and diamonds are read before the purchase, because the page goes on to another
        // level afterwards.
        var price = XUtil.NumStringToInt(Text(screen, "diamond_value"));
        var diamonds = City.SelfRes.GetInt("D");
        Press(screen, "SpeedDiamondBtn");
        Press(Screens.GetUI("BuyItemMessageBox")!, "btn");
        Assert.Equal((1, diamonds - price), (City.TechLv("BUNKS"), City.SelfRes.GetInt("D")));
        Assert.Equal("More Bunks Level 1", Text(screen, "title"));

        // A technology that must come first isn't for sale; its row leads there.
        screen = OpenTechnology("BOOTS");
        Press(screen, "SpeedDiamondBtn");
        var needed = Row(screen, "Tempered Blades");
        // Diamonds cover goods but not a missing technology, so the level stays 0.
        Assert.Equal((0, false), (City.TechLv("BOOTS"), needed.Find("done")!.Active));
        Press(needed, "AddResBtn");
        // The page is the same one, now filled with the technology that was needed.
        Assert.Equal("Tempered Blades Level 0", Text(screen, "title"));
    }

    [Fact]
    public void A_research_counts_down_on_its_technology_and_ends_for_free()
    {
        var screen = OpenTechnology("DRILL");
        Assert.Equal(("None yet", "Training speed +3%"), (Text(screen, "CurEffect"), Text(screen, "NextEffect")));
        Press(screen, "UpgradeBtn");
        Assert.False(Screens.IsUIActive("TechnologyTechItemUI"));

        screen = OpenTechnology("DRILL");
        // While much time is left the page offers items; after the step below, near the end, the
        // free button takes their place.
        Assert.Equal((false, true), (Shows(screen, "FreeBtn"), Shows(screen, "ItemSpeedBtn")));
        Assert.Equal("None yet", Text(screen, "CurEffect"));
        Step(6);
        Assert.Equal((true, false), (Shows(screen, "FreeBtn"), Shows(screen, "ItemSpeedBtn")));
        Press(screen, "FreeBtn");
        // The effect moves from next to current only when the research has been taken, not when it
        // was begun.
        Assert.Equal((true, "Training speed +3%"), (City.IsStudyTech("DRILL"), Text(screen, "CurEffect")));
    }

    [Fact]
    public void Hourglasses_need_cover_no_more_than_the_time_that_is_left_by_bonuses()
    {
        Given(static state =>
        {
            state.SetInt("techView.tech.DRILL", 3);
            state.SetInt("bagView.item_list.SPDR1", 10);
        });
        var screen = OpenTechnology("DRILL");
        // The bonus shortens 620 seconds to 590. Hourglasses are counted against the 590, which
        // takes all ten.
        Assert.Equal(("10:20", "09:50"), (Text(screen, "OriginalTime"), Text(screen, "RealTime")));
        Press(screen, "UseItemSpeedBtn");
        Tap("YesBtn");
        Assert.Equal((4, 0), (City.TechLv("DRILL"), Game.Bag.GetItemCount("SPDR1")));
    }

    [Fact]
    public void Hourglasses_are_offered_as_soon_as_they_suffice_for_the_rest_of_a_research()
    {
        Given(static state =>
        {
            state.SetInt("techView.tech.DRILL", 3);
            state.SetInt("bagView.item_list.SPDR1", 8);
        });
        Press(OpenTechnology("DRILL"), "UpgradeBtn");
        UIInstituteTech.Show(Institute);
        Settle();
        // Both windows stay open through the loop, so they must bring up the button by themselves.
        List<GameObject> pages = [Screens.GetUI("InstituteTechUI")!, OpenTechnology("DRILL")];
        // Eight hourglasses fall short of the 590 seconds at the start. After two minutes about
        // 470 are left, and they suffice. The wait after the second check has no further use.
        foreach (var isOffered in (bool[])[false, true])
        {
            Assert.All(pages, page => Assert.Equal(isOffered, Shows(page, "UseItemSpeedBtn")));
            Time.Rest(2 * Span.Minute);
            Wait(2 * Span.Minute);
            Step(10);
        }
    }

    // Rows of the table: id, column, row, what it needs. The rest counts bars, other pieces and stones.
    [Theory]
    [InlineData("P 2 0; A 1 1 P; B 3 1 P", 2, 3, 4)]
    [InlineData("P 1 0; Q 3 0; A 2 1 P Q", 2, 3, 4)]
    [InlineData("P 1 0; Q 3 1; A 2 2 P Q", 2, 4, 4)]
    [InlineData("P 1 0; A 3 0 P", 1, 0, 0)]
    [InlineData("P 1 0; A 1 1 P X", 0, 1, 0)]
    public void Technologies_share_the_lines_to_what_they_need(string tree, int bars, int pieces, int stones)
    {
        var technologies = new JsonTree();
        foreach (var words in tree.Split("; ").Select(row => row.Split(' ')))
        {
            // Position and needs go under level 0 of the technology, with the column as x and the
            // row as y.
            technologies.SetInt(words[0] + ".0.pos.x", int.Parse(words[1]));
            technologies.SetInt(words[0] + ".0.pos.y", int.Parse(words[2]));
            foreach (var need in words[3..])
                technologies.SetInt($"{words[0]}.0.need_tech.{need}", 1);
        }
        // Opened with empty data, since the window only lends its lists; the lines come from the
        // call below.
        var screen = Open("TechnologyTechUI", "build_idu", Institute, "techType", 1, "titleName", "Institute_2", "data", new JsonTree());
        var (lines, points) = (screen.GetWidget<XList>("lineList"), screen.GetWidget<XList>("pointList"));
        UITechnologyTech.LineList(technologies, lines, null, points, 3);

        var shown = lines.Where(line => line.gameObject.ActiveSelf).ToList();
        // Lines that are turned are the level bars; the others stand upright. Hidden ones are left
        // out beforehand, as the list may hold spare ones.
        var level = shown.Count(line => line.gameObject.LocalAngles.Z != 0);
        // In the first case A and B share the upright piece below P, which makes 3 pieces where
        // two separate lines would take 4. Neighbours in one row need a single bar. A need that
        // isn't in the table, such as X, draws nothing.
        Assert.Equal((bars, pieces, stones), (level, shown.Count - level, points.count));
    }

    /// <summary>
    /// Matches a part of the text, as a row may say more than the name. It throws when no row fits.
    /// </summary>
    static GameObject Row(GameObject screen, string text) =>
        screen.FindDeep("DemandInfo")!.FindDeep("list")!.Children.First(row => Text(row, "need").Contains(text));

    static bool Shows(GameObject screen, string name) => screen.FindDeep(name)!.Active;

    /// <summary>
    /// Looks up the field of the technology from its id, so a test needs to know only the id. If
    /// the page is already open, the same window shows the new technology.
    /// </summary>
    GameObject OpenTechnology(string id)
    {
        var data = ZemCityController.FindInstituteTechData(id);
        UITechnologyTechItem.Show(data.GetInt("tech_type"), id, data.GetSubJsonTree(id), Institute);
        Step(0.3f);
        return Screens.GetUI("TechnologyTechItemUI")!;
    }

    /// <summary>Taps an element and lets the server answer.</summary>
    void Press(GameObject screen, string name) => Do(_ => Tap(screen, name));
}
