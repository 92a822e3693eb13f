using static Crownmere.Game;

namespace Crownmere.Tests;

/// <summary>
/// Everyday ways, tapped without a pause by somebody who means each tap: at any usual pace, on a quick line and on a slow one, he is heard.
/// Where his finger trembles, the second tap spends nothing.
/// </summary>
public sealed class SteadyHandTests() : GameTest(asVeteran: true)
{
    const int OneIn = 20;

    /// <summary>So long a finger lies on what it taps.</summary>
    const float Touch = 2 * Frame;

    /// <summary>Seconds from one tap to the next, and from the first to the second one of a double click.</summary>
    static readonly float[] s_paces = [0.4f, 0.6f, 1], s_trembles = [0.1f, 0.2f, 0.3f];

    /// <summary>So many frames each answer takes.</summary>
    static readonly int[] s_lines = [0, 3];

    /// <summary>What is open when he begins, and what he taps then.</summary>
    static readonly Dictionary<string, (Action<SteadyHandTests> Begin, string[] Taps)> s_ways = new()
    {
        ["claim rewards"] = (static game =>
        {
            game.Tap("CELEBRATION");
            game.Tap("CastleGift");
        }, Times(6, "targer_list/view/rows/0/TakeBtn")),
        ["raise a hero"] = (static game =>
        {
            game.Give("HEP", 100_000);
            game.Give("M", 100_000);
            UIHero.Show("H1", null, true);
        }, Times(5, "UpgradeBtn")),
        ["make medals"] = (static game =>
        {
            const string Medal = "HERO_MEDAL";
            var materials = ConfigManager.GetRow("hero_mr", Medal).GetTree("need_item");
            foreach (var material in materials.GetKeys())
                game.Give(material, 6 * materials.GetInt(material));
            game.Give("G", 1_000_000);
            UIMilitaryItemCompound.Show("H1", Medal, 1);
        }, Times(6, "CompoundBtn")),
        ["close windows"] = (static game =>
        {
            Screens.ShowUI("AllHeroListUI");
            game.Step(1);
            UIHero.Show("H1", null, true);
            game.Step(1);
            UIRule.Show(-1, "Rules", "Title");
        }, ["RuleUI/Close", "HeroUI/Close", "AllHeroListUI/Close"]),
        ["buy things"] = (static game =>
        {
            game.Tap("MYSTERY_SHOP");
            game.Tap("Shop");
        }, Times(3, "ShopList/view/rows/0/buy_btn", "use", "btn")),
        ["ask for help and hurry"] = (static game =>
        {
            game.Do(static then => City.UpgradeBuilding(City.GetBuildByIdu("1")!.GetString("build_id"), "1", then));
            City.ShowBuildUpgradePanel("61");
        }, Times(2, "AddResBtn")),
        ["open chests"] = (static game =>
        {
            game.Give("CHEST1", 9);
            UIPacket.ShowUI(enPackType.Special);
        }, Times(3, "tip_useBtn", "UseItemsUI/use", "ShowItemFrameUI/takeBtn")),
    };

    public static TheoryData<string> Ways => [.. s_ways.Keys];

    [Theory]
    [MemberData(nameof(Ways))]
    public void Each_tap_that_is_meant_counts_and_no_other_one_spends_anything(string way)
    {
        var (taps, lost) = (0, new List<string>());
        foreach (var line in s_lines)
        {
            foreach (var pace in s_paces)
                taps += Walk(way, line, pace, lost);
            Walk(way, line, s_paces[^1], [], trembles: true);
        }
        Assert.True(lost.Count * OneIn <= taps, $"{lost.Count} of {taps} taps are lost:\n{string.Join('\n', lost)}");
    }

    static string[] Times(int times, params string[] taps) => [.. Enumerable.Repeat(taps, times).SelectMany(static one => one)];

    /// <summary>Goes a way as another lord, and gives how many taps that took.</summary>
    int Walk(string way, int line, float pace, List<string> lost, bool trembles = false)
    {
        var lord = $"{way} {line} {pace} {trembles}";
        LogIn(lord);
        Change(static state => state.SetInt("maincity.building_list.1.build_lv", 16));
        LogIn(lord);
        Screens.ResetAllUI();
        GoHome();
        s_ways[way].Begin(this);
        Step(2);
        Settle();
        var taps = 0;
        Lag = line;
        foreach (var name in s_ways[way].Taps)
            for (var isHeard = false; !isHeard; taps++)
            {
                var target = default(GameObject);
                StepUntil(() => (target = Find(name)) is not null && Reach(target).Under?.IsInside(target) == true, $"{way}: no {name}");
                var at = Reach(target!).At;
                isHeard = TapAt(at);
                if (!isHeard)
                    lost.Add($"{name}, {pace} s after the last one, where answers take {line} frames");
                var tremble = trembles ? s_trembles[taps % s_trembles.Length] : 0;
                if (trembles)
                {
                    Step(tremble - Touch);
                    var before = Goods();
                    TapAt(at);
                    Step(Touch);
                    var after = Goods();
                    Assert.Equal("", string.Join(' ', before.Where(good => after.GetValueOrDefault(good.Key) < good.Value)));
                }
                Step(pace - tremble - Touch);
            }
        Lag = 0;
        Settle();
        return taps;
    }

    Dictionary<string, long> Goods() => ((string[])["user_info.score", "bagView.item_list"]).SelectMany(place => Truth.GetTree(place))
        .ToDictionary(static good => good.Key, static good => Convert.ToInt64(good.Value));

    /// <param name="name">That of a screen may stand before it.</param>
    static GameObject? Find(string name) => FrontToBack.Select(screen => Elements.Find(screen, name.Replace(screen.Name + "/", "")))
        .FirstOrDefault(static found => found is { Active: true });

    /// <summary>Whether anything has felt the finger.</summary>
    bool TapAt(Vector2 at)
    {
        Touches.Down(0, at.X, at.Y);
        Step(Touch);
        var isHeard = Touches.Current.Pressed is not null;
        Touches.Up(0, at.X, at.Y);
        return isHeard;
    }
}
