/*
 * Checks how new heroes are presented and how the text about a hero's effect on his army is put
 * together. The first test feeds a reply with two heroes to the player's properties while another
 * screen is open, and follows the queue through both. The second replaces two configuration tables
 * through Table and compares the lines of LegionText. Dispose takes these tables out again.
 */
namespace Crownmere.Tests;

public sealed class HeroRevealTests : RoadTest
{
    /// <summary>
    /// The tables that a test may replace. A name missing here would stay replaced after the test.
    /// </summary>
    static readonly string[] s_tables = ["skill_legion", "skill_hero_unlock"];

    /// <summary>
    /// The replaced tables are shared beyond this instance, so they are removed and the parsed
    /// configuration is dropped before the base class cleans up. Other tests would otherwise read
    /// these rows.
    /// </summary>
    public override void Dispose()
    {
        foreach (var table in s_tables)
            BuiltIn.Remove<TextAsset>("localization/" + table);
        ConfigManager.ClearScript();
        base.Dispose();
    }

    [Fact]
    public void Heroes_who_come_with_a_reply_are_presented_in_turn_once_nothing_else_is()
    {
        GoToCity();
        UIShowQueueMgr.instance!.ShowUI("TaskRewardUI", JsonTree.Create("reward", JsonTree.Create("M", 1)));
        Run(2);
        var player = GlobalManager.main_actor.GetComponent<ZemPropController>()!;
        var changes = new JsonTree();
        var types = (List<int>?)null;
        // H1's data serves as a model, so the newcomers have the fields of a real hero and differ
        // only in id.
        var hero = GlobalManager.main_actor.GetHeroController().GetHeroServerDataByID("H1")!.Clone();
        var news = new[] { "H5", "H4" }.Select(id =>
        {
            // Each gets a copy of his own; with a shared one, the second id would overwrite the
            // first.
            var one = hero.Clone();
            one["id"] = id;
            return JsonTree.Create("itemId", id + "S", "num", 1, "newHeroInfo", one);
        });
        player.FillSyncItemsUpdatePropertySet([.. news], changes, ref types);
        Run(2);
        // The reward is still on the screen, so both heroes have to wait for it to close.
        Assert.False(UIMgr.instance.IsUIActive("ShowLotteryHeroUI"));

        UIMgr.instance.CloseUI("TaskRewardUI");
        RunUntilOpen("ShowLotteryHeroUI");
        var screen = UIMgr.instance.FindUI("ShowLotteryHeroUI")!;
        Assert.Equal("Aurelie", Markup.Strip(screen.GetWidget<Label>("HeroName").Text));
        // He has his moment before the player can go on.
        RunSeconds(1);
        Assert.False(screen.FindDeep("Close")!.Active);
        RunSeconds(1);
        Assert.True(screen.FindDeep("Close")!.Active);

        UIMgr.instance.CloseUI("ShowLotteryHeroUI");
        Run(30);
        RunUntilOpen("ShowLotteryHeroUI");
        // Closing the first presentation must bring the other hero, not the same one again.
        Assert.NotEqual("Aurelie", Markup.Strip(UIMgr.instance.FindUI("ShowLotteryHeroUI")!.GetWidget<Label>("HeroName").Text));
        Assert.Empty(Errors);
    }

    [Fact]
    public void What_a_hero_does_for_his_army_is_told_with_what_it_takes()
    {
        // The effects are fractions: 0.25 is told as 25%.
        Table("skill_legion",
            """{"A":{"desc_name":"hero_type_1","target_f":"1","effect":{"x":0.05}},"B":{"desc_name":"hero_type_2","target_f":"1","effect":{"x":0.25}}}""");
        Table("skill_hero_unlock",
            """{"sk6":{"need_quality":1,"need_star":1},"sk11":{"need_quality":3,"need_star":1},"sk12":{"need_quality":6,"need_star":6}}""");
        GoToCity();
        var hero = JsonTree.Create("grade", 2, "quality", 2, "star", 1, "sk6", "A", "sk7", "A", "sk11", "B", "sk12", "B");
        var lines = Markup.Strip(LegionText.Of(hero)).Split('\n');
        // The second line is sk12, whose need of six stars he doesn't meet, so the text names the
        // condition. The text ends with a line break, which leaves the empty string after the
        // split.
        Assert.Equal(["Wits +30%", "Wits+25% (Mythic, 6★)", ""], lines);
    }

    /// <summary>
    /// Puts the rows in place of a built-in table. The cached asset and the parsed configuration
    /// must both go, or the next read could still find the old rows.
    /// </summary>
    static void Table(string name, string rows)
    {
        BuiltIn.Add("localization/" + name, () => new TextAsset(rows));
        ResourceManager.UnloadUnUsedAssetCache(immediately: true);
        ConfigManager.ClearScript();
    }
}
