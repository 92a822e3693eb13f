/*
 * Keeps pages open while the game's state changes under them, and checks that they follow it
 * without losing the player's place. The broad test walks through all samples and switches the
 * player between two telltale amounts, with Own to set them and Says to find them in labels. The
 * others stage single cases: prices, boons, growing buildings, scrolled lists and tabs. Most
 * follow one path: open a sample, wait until it is ready, note what it shows, change the state,
 * let the client settle and compare.
 */
using System.Text.RegularExpressions;

namespace Crownmere.Tests;

/// <summary>Goods come and go while a page stays open: armies bring them home, robbers take them, windows above it spend them.</summary>
public sealed partial class OpenPageTests() : GameTest(asVeteran: true, byDay: true)
{
    /// <summary>The player has so much of everything, in turn. No page says these numbers by chance.</summary>
    static readonly (int Count, Regex Words)[] s_amounts = [(54321, Some()), (98765, More())];

    /// <summary>
    /// Set on number bars whose maximum is higher, so that it is neither their end nor out of their
    /// range.
    /// </summary>
    const int Chosen = 2;

    /// <summary>
    /// The items that Own hands out besides money. An id without a config gives null, which isn't
    /// greater than 0, and is left out.
    /// </summary>
    static readonly List<string> s_items = [.. ConfigManager.GetTable("item").GetKeysArray()
        .Where(static id => ZemItemController.GetItemCfg(id)?.GetInt("type") > 0 && !id.StartsWith("HALLOWS"))];

    /// <summary>What the pages are to follow is set in the game alone.</summary>
    protected override bool EndsInStep => false;

    /// <summary>
    /// The variable now is the index of the amount the player owns. With now at 0 a page says
    /// 54,321; Own(1) makes it 98,765, and any label where Says still finds amount 0 is a lie.
    /// </summary>
    [Fact]
    public void An_open_page_says_what_the_player_has_now()
    {
        var (now, pages, lies) = (0, 0, new List<string>());
        Own(now);
        foreach (var sample in Samples.Names.Order())
        {
            Screens.ResetAllUI();
            Samples.Open(sample);
            StepUntil(static () => Samples.AreReady, sample);
            Settle();
            // A page that doesn't name the amount has nothing to follow and is passed over.
            if (Says(sample, now).Count > 0)
            {
                pages++;
                var page = Screens.GetUI(Samples.ScreenOf(sample))!;
                // Nor does it forget what the player has chosen on it, or where he reads.
                var jumps = Browse(page);
                var choices = page.GetComponentsInChildren<XNumSelectProcessBar>().FindAll(static one => one.MaxNum > Chosen);
                choices.ForEach(static one => one.SetNum(Chosen));
                Own(1 - now);
                Step(0.1f);
                // Asked before the redraw below, so the page has to follow the push by itself;
                // asked again after it, since a redraw could bring old numbers back.
                lies.AddRange(Says(sample, now));
                // A boon may begin or end as well.
                Screens.ShowAllAnew();
                Settle();
                Step(0.1f);
                lies.AddRange(Says(sample, now));
                lies.AddRange(jumps().Select(list => $"{sample}: the player has scrolled {list}, and it jumps"));
                // A bar that is gone, or whose maximum has sunk to 2 or less, can't be expected to
                // keep the number.
                lies.AddRange(choices.Where(static one => one.IsAlive() && one.MaxNum > Chosen && one.curNum != Chosen)
                    .Select(one => $"{sample}: {one.curNum} was never chosen"));
                // Flipped only where Own has run, so the index stays true to what the player has.
                now = 1 - now;
            }
            // The tour tells what else is wrong with a page.
            Errors.Clear();
        }
        Assert.True(lies.Count == 0, string.Join("\n", lies));
        Assert.True(pages > 50, $"Only {pages} pages say what the player has.");
    }

    /// <summary>
    /// One open page sees the purse at 0 and then at 10,000, so its price has to change colour both
    /// ways. The last price tag of the page is the one examined, and it must not be grey in either
    /// case.
    /// </summary>
    [Theory]
    [InlineData("ChurchRevivalSoldierUI", "user_info.score.D")]
    [InlineData("ChurchRevivalSoldierUI emergency", "user_info.score.D")]
    [InlineData("FestivalActivityUI kings", "bagView.item_list.TREAT")]
    public void What_the_player_can_no_longer_pay_turns_red_and_not_grey(string page, string purse)
    {
        Samples.Open(page);
        StepUntil(static () => Samples.AreReady, page);
        Settle();
        foreach (var owned in (int[])[0, 10_000])
        {
            Player.SetInt(purse, owned, true);
            Settle();
            Step(0.1f);
            var price = Screens.GetUI(Samples.ScreenOf(page))!.GetComponentsInChildren<PriceTag>()[^1].Number!;
            Assert.Equal((PriceTag.ColorOf(owned > 0), false), (price.Color, price.Grey));
        }
    }

    /// <summary>
    /// Doubles the boons and expects the named label to read differently. The names serve both as
    /// sample and as screen, so GetUI takes them as they are.
    /// </summary>
    [Fact]
    public void An_open_page_follows_the_boons_that_last()
    {
        foreach (var (page, label) in new[] { ("SelectArmyToMarchUI", "soldierLimitLbl"), ("TransportResourcesUI", "TransportSpeed"),
            ("ResourceOverviewUI", "lab_protect_limit"), ("SupportLegionUI", "SupportNum"), ("ForgeEquipUI", "btn_forge/time"),
            ("TrapWorkShopUI", "realTime"), ("ChurchRevivalSoldierUI", "CurWater") })
        {
            Samples.Open(page);
            StepUntil(static () => Samples.AreReady, page);
            var before = Text(Screens.GetUI(page)!, label);
            // A clone, or the client's own tree would change before the news arrives.
            var boons = Player.GetTree("update_buff").Clone();
            boons.GetKeys().ForEach(boon => boons[boon] = boons.GetFloat(boon) * 2);
            Server.InTurn(() => Server.Players.Take(TheLord).Push(ZemMsgNo.ACK_EFFECT, JsonTree.Create("update_buff", boons.ToString())));
            Settle();
            // The page stands in both pairs, so it can't make them differ; it is there to name the
            // culprit on failure.
            Assert.NotEqual((page, before), (page, Text(Screens.GetUI(page)!, label)));
            Screens.ResetAllUI();
        }
    }

    /// <summary>
    /// Raises all buildings by one level under each open page and expects some label without a
    /// colon to change.
    /// </summary>
    [Fact]
    public void An_open_page_follows_the_buildings_that_grow()
    {
        // Set before the login, so that the client starts with level 24 and Grow(1) brings the
        // buildings to 25.
        Change(static state =>
        {
            foreach (var building in state.GetTree("maincity.building_list").Values.OfType<JsonTree>())
                building["build_lv"] = 24;
        });
        LogIn();
        var stale = new List<string>();
        foreach (var page in new[]
        {
            "CastleBuildingInfoUI", "WatchTowerBuildingInfoUI", "AltarSacrificeUI", "CityDefenseWallUI", "PrisonUI", "ResourceOverviewUI",
            "TransportResourcesUI", "WelfareActivityUI growth", "QuickEquipUI", "CityWallStatisticsUI",
        })
        {
            Samples.Open(page);
            StepUntil(static () => Samples.AreReady, page);
            Step(0.5f);
            var before = Words(page);
            Grow(1);
            if (Words(page) == before)
                stale.Add(page);
            Screens.ResetAllUI();
            // Takes the level back once the page is closed, so the next one starts at 24 again.
            Grow(-1);
        }
        Assert.Empty(stale);

        // Tasks that are done with them don't move the others under the finger.
        Samples.Open("TaskUI");
        StepUntil(static () => Samples.AreReady, "TaskUI");
        Step(0.5f);
        var jumps = Browse(Screens.GetUI("TaskUI")!);
        Grow(1);
        Assert.Empty(jumps());

        // Clocks go on in any case.
        static string Words(string page) => string.Join('\n', Screens.GetUI(Samples.ScreenOf(page))!.GetComponentsInChildren<Label>()
            .Select(static label => label.Text).Where(static text => !text.Contains(':')));

        void Grow(int levels)
        {
            // ToList reads all levels before the first is written; a lazy query would walk the
            // list while it is being changed.
            var buildings = Player.GetTree("maincity.building_list").Rows
                .Select(static building => ($"maincity.building_list.{building.Id}.build_lv", building.Row.GetInt("build_lv"))).ToList();
            foreach (var (path, level) in buildings)
                Player.SetInt(path, level + levels, true);
            Settle();
            Step(0.1f);
        }
    }

    /// <summary>
    /// Notes the positions of scrolled lists, brings news or a redraw, and allows them to move by
    /// no more than one unit.
    /// </summary>
    [Fact]
    public void News_never_lead_the_player_back_to_what_he_has_opened_but_a_new_tab_begins_at_its_start()
    {
        var traps = Visit("TrapWorkShop1UI");
        Tap("T1");
        Screens.CloseUI("TrapWorkShopUI");
        var jumps = Browse(traps);
        Player.SetInt("wall_data.traps_list.T2.sum", 77, true);
        Settle();
        Step(0.1f);
        Assert.Empty(jumps());

        var tabs = Visit("WelfareActivityUI").GetWidget<ScrollView>("TogglePanel");
        tabs.ScrollBy(Key.Right);
        var place = tabs.gameObject.LocalPosition;
        Screens.ShowAllAnew();
        Settle();
        Step(0.1f);
        // Only the sideways position matters, for the strip was scrolled to the right.
        Assert.Equal(place.X, tabs.gameObject.LocalPosition.X, 1f);

        // Children in a strip, lords who are asked for anew, and boxes on pages that a button turns.
        foreach (var (page, tap) in new[] { ("LoverChildUI bed", ""), ("TransportCartUI", "3"), ("UnionBattleMainUI theme", "RightArrow") })
        {
            var screen = Visit(page);
            if (tap != "")
                Tap(tap);
            var lists = screen.GetComponentsInChildren<ScrollView>().FindAll(static list => list.CanScroll);
            // After RightArrow the button has already turned the page, and scrolling as well would
            // hide whether that place is kept.
            if (tap != "RightArrow")
                lists.ForEach(static list => list.ScrollBy(list.CanMoveVertically ? Key.PageDown : Key.Right));
            var places = lists.ConvertAll(static list => list.gameObject.LocalPosition);
            Screens.ShowAllAnew();
            Settle();
            Step(0.5f);
            // Without a list that can scroll, the count below would be 0 and prove nothing.
            Assert.NotEmpty(places);
            Assert.Equal((page, 0), (page, lists.Zip(places).Count(static one =>
                (one.First.gameObject.LocalPosition - one.Second).Length() > 1)));
        }

        // He stays at his pack, not at its place, when one before it is sold out.
        var shop = Visit("StoredValueNewUI");
        Tap("btn_next");
        // The text behind the arrow tells which pack he is at. If the place were kept by index,
        // the sale of an earlier pack would shift it.
        var behind = Text(shop, "label_next");
        Buy("111");
        Assert.Equal(behind, Text(shop, "label_next"));

        var goods = Visit("StoreUI").GetWidget<ScrollView>("CommonList");
        Tap("ResBtn");
        goods.ScrollBy(Key.PageDown);
        Tap("BattleBtn");
        // The position right after the change of tab is compared with the one that Begin and
        // ResetPosition give, so the start needn't be known as a number.
        place = goods.gameObject.LocalPosition;
        goods.Begin();
        goods.ResetPosition();
        Assert.Equal(place.Y, goods.gameObject.LocalPosition.Y, 1f);

        GameObject Visit(string sample)
        {
            Screens.ResetAllUI();
            Samples.Open(sample);
            StepUntil(static () => Samples.AreReady, sample);
            Step(0.5f);
            return Screens.GetUI(Samples.ScreenOf(sample))!;
        }
    }

    /// <summary>
    /// Change takes a difference, not a total: from 54,321 to 98,765 it is given 44,444. All goods
    /// go out in one push, so pages see them change together.
    /// </summary>
    void Own(int which)
    {
        Server.InTurn(() =>
        {
            var player = Server.Players.Take(TheLord);
            var goods = player.Money.GetKeys().Concat(s_items);
            player.Push(ZemMsgNo.ACK_ITEM_DATA_SYNC, JsonTree.Create("resItem",
                goods.Select(good => player.Change(good, s_amounts[which].Count - player.Count(good))).ToList()));
        });
        Settle();
        Step(0.1f);
    }

    /// <summary>Where a page speaks of one of the amounts.</summary>
    static List<string> Says(string sample, int which) => Screens.GetUI(Samples.ScreenOf(sample)) is not { Active: true } page ? []
        : [.. page.GetComponentsInChildren<Label>().Select(static label => (label.gameObject.Name, Text: Markup.Strip(label.Text)))
            .Where(label => s_amounts[which].Words.IsMatch(label.Text)).Select(label => $"{sample}: {label.Name} says {label.Text}")];

    /// <summary>
    /// Matches 54321, 54,321 and 54.3K. The word boundaries keep it from finding the amount inside
    /// a longer number such as 154321.
    /// </summary>
    [GeneratedRegex(@"\b54(,?321|\.3K)\b")]
    private static partial Regex Some();

    /// <summary>
    /// 98,765 shortens to 98.7K when cut and to 98.8K when rounded, so both are accepted.
    /// </summary>
    [GeneratedRegex(@"\b98(,?765|\.[78]K)\b")]
    private static partial Regex More();
}
