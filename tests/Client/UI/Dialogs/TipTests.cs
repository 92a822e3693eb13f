/*
 * Checks the bubbles that explain a touched thing: plain texts, items and hero skills. The
 * constructor puts two things on the screen that can be touched, and a test gives the first a
 * listener that opens a tip. Tests on items and skills first replace config tables through Table,
 * then open the tip through Show and read the labels of the bubble. Dispose takes the tables out
 * again, since they are registered for the whole process.
 */
namespace Crownmere.Tests;

public sealed class TipTests : ScreenTest
{
    readonly List<string> m_tables = [];
    readonly GameObject m_thing;

    public TipTests()
    {
        GlobalManager.root.AddComponent<UIObjectPool>();
        m_thing = new("thing", GlobalManager.uiRoot);
        m_thing.AddComponent<Widget>();
        Collider.Ensure(m_thing);
        // Stands apart from the first thing, so that a tap on it counts as a touch elsewhere.
        var other = new GameObject("thing2", GlobalManager.uiRoot) { LocalPosition = new(0, 250, 0) };
        other.AddComponent<Widget>();
        Collider.Ensure(other);
    }

    public override void Dispose()
    {
        // The tables go first, because the base class ends with an assertion that can throw and
        // would skip whatever came after it.
        m_tables.ForEach(BuiltIn.Remove<TextAsset>);
        ConfigManager.ClearScript();
        base.Dispose();
    }

    [Theory]
    [InlineData(0, 0)]
    [InlineData(300, 0)]
    [InlineData(-300, -520)]
    [InlineData(250, 540)]
    public void A_tip_belongs_to_what_was_touched_stays_on_the_screen_and_goes_with_the_next_touch(float x, float y)
    {
        // No touch has happened yet, so there is nothing a tip could belong to and none opens.
        UITip.ShowTextTip("nobody touches anything");
        Assert.False(Screens.IsUIActive("TipUI"));

        m_thing.LocalPosition = new(x, y, 0);
        m_thing.SetListener(_ => UITip.ShowTextTip("Two of them close a street, and three close a gate for good."));
        Tap(GlobalManager.uiRoot, "thing");
        Step();
        // Corners 1 and 3 lie opposite each other. In window coordinates the first has the smaller
        // values and the other the larger, so these two are enough to check all four sides.
        var corners = Bubble("lbl").GetComponent<Widget>()!.WorldCorners;
        var (low, high) = (Desktop.ToWindow(corners[1]), Desktop.ToWindow(corners[3]));
        Assert.True(low.X >= 0 && low.Y >= 0 && high.X <= Desktop.Size.X && high.Y <= Desktop.Size.Y, $"{low} {high}");

        Tap(GlobalManager.uiRoot, "thing2");
        Assert.False(Screens.IsUIActive("TipUI"));
    }

    [Fact]
    public void A_tip_with_a_time_closes_when_it_is_over()
    {
        m_thing.SetListener(_ => UITip.ShowTextTip("text", "Free in", 3));
        Tap(GlobalManager.uiRoot, "thing");
        Step(0.5f);
        // About 2.5 of the 3 seconds are left, and the clock rounds them up.
        Assert.Equal("00:03", Text(Bubble("lbl"), "count_down"));
        Step(3);
        Assert.False(Screens.IsUIActive("TipUI"));
    }

    [Fact]
    public void An_item_tells_what_it_does_and_where_it_comes_from()
    {
        // The name and description are keys into the dictionary, so the expected texts come from
        // there, while "Attack  +12" is made from cp.
        Table("item", """
            {"A": {"id": "A", "type": 4, "quality": 3, "name": "item_name_EXP1", "describe": "item_desc_EXP1", "iconName": "EXP1",
                "cp": {"atk_p": 12}, "get_way_tips": {"1": 1, "2": 2}}}
            """);
        Show(() => UITip.ShowZemItemTip("A"));
        Assert.Equal("Short Tale", Markup.Strip(Text(Bubble("zemItem"), "name")));
        Assert.Equal(
            ["Effect", "Gives your lord 100 experience.", "Qualities", "Attack  +12", "Where to get it", "Campaign"],
            Rows("zemItem"));

        // One that isn't in the table has nothing to tell.
        Show(() => UITip.ShowZemItemTip("nothing"));
        Assert.False(Screens.IsUIActive("TipUI"));
    }

    /// <summary>
    /// Damage is 1 + 0.1 * level: 130% at level 3 and 140% at level 4. A hero of level 10 sees the
    /// next level with 20, from the row that unlocks skill level 4. At level 4 he is below every
    /// row, so the next level is left out and 15, from the row for level 3, is shown.
    /// </summary>
    [Theory]
    [InlineData(10, 3, true, "At level 3: 130% more damage | At level 4: 140% more damage | (Hero level: 20)")]
    [InlineData(10, 3, false, "At level 3: 130% more damage")]
    [InlineData(4, 3, true, "At level 3: 130% more damage | (Hero level: 15)")]
    public void A_skill_tells_what_it_does_now_and_next(int heroLevel, int level, bool showNext, string expected)
    {
        Table("hero", """{"H1": {"type": "hero", "sk1": "K", "grow_up": {}}}""");
        Table("hero_exp", """
            {"a": {"hero_lv": 5, "unlock_lv_sk1": 1}, "b": {"hero_lv": 15, "unlock_lv_sk1": 3}, "c": {"hero_lv": 20, "unlock_lv_sk1": 4}}
            """);
        Table("skill", """{"K": {"desc": "Hits hard.", "levelup_desc": "%dmg_E% more %note%damage"}}""");
        Table("effect", """{"E": {"unit": 2, "base_value_added": 1, "level_grow": 0.1, "max_level": 9}}""");
        GlobalManager.main_actor.AddComponent<HeroController>();
        Player.SetSubJsonTree("heroView.had.H1", JsonTree.Create("id", "H1", "lv", heroLevel), false);
        var skill = JsonTree.Create("id", "K", "name", "Blow", "level", level, "show_next_lv_desc", showNext);
        Show(() => UITip.ShowZemHeroSkillTip(skill));
        // Colours, line breaks after colons and empty decimals are removed, so that only the
        // wording is compared.
        var text = Markup.Strip(Text(Bubble("zemHeroSkill"), "label_effect")).Replace(":\n", ": ").Replace(".00", "");
        Assert.Equal(expected, string.Join(" | ", text.Split('\n', StringSplitOptions.RemoveEmptyEntries)));
    }

    /// <summary>
    /// Opens a tip from inside a real tap, as it needs a touched thing to belong to.
    /// </summary>
    void Show(Action open)
    {
        m_thing.SetListener(_ => open());
        Tap(GlobalManager.uiRoot, "thing");
        Step();
    }

    void Table(string name, string rows)
    {
        m_tables.Add("localization/" + name);
        BuiltIn.Add("localization/" + name, () => new TextAsset(rows));
        // Tables that were already loaded would hide the new rows, so both the cached assets and
        // the parsed configs are dropped after the new one is registered.
        ResourceManager.UnloadUnUsedAssetCache(immediately: true);
        ConfigManager.ClearScript();
    }

    /// <summary>
    /// Works only once a tip has been opened; before that there is no TipUI to search.
    /// </summary>
    static GameObject Bubble(string kind) => Screens.GetUI("TipUI")!.Find("UI/" + kind)!;

    static IEnumerable<string> Rows(string kind) =>
        Bubble(kind).Find("xlayout")!.GetComponentsInChildren<Label>().Select(label => Markup.Strip(label.Text));
}
