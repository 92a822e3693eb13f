/*
 * Checks the view box, the row of stars and the countdown that it can carry. The frame test runs
 * once for each key of a dictionary, which is both the expected border and the way to the call
 * that should produce it. The tests on stars and countdowns let time pass with Step and look at
 * what is visible then.
 */
namespace Crownmere.Tests;

/// <summary>The older box: its frames for each kind of thing, and what emptying it leaves.</summary>
public sealed class ViewBoxTests : BoxTest
{
    /// <summary>
    /// The key is the sprite expected on Border, and an empty key means that no border is visible.
    /// Keys have to differ: a second entry with the same key would silently replace the first, and
    /// its case would not run.
    /// </summary>
    static readonly Dictionary<string, Action<XViewBox>> s_subjects = new()
    {
        ["item_frame_blue"] = box => box.SetItem(JsonTree.Create("icon", "RW1", "quality", 3)),
        ["skill_quality_blue"] = box => box.SetItem(JsonTree.Create("icon", "RW1", "type", 6, "quality", 4)),
        ["fragment_frame_green"] = box => box.SetItem(JsonTree.Create("icon", "RW1", "type", 4, "quality", 2)),
        ["hero_quality_orange_2"] = box => box.SetHero(JsonTree.Create("icon", "S1", "quality_level_show", 12, "level", 40, "star", 3)),
        ["hero_circle_quality_qianzise"] = box => box.SetHeroCircle(JsonTree.Create("icon", "S1", "quality", 9)),
        ["sequip_quality_green"] = box => box.SetSoulEquip(JsonTree.Create("icon", "S1", "enchant_level", 6, "star_level", 5), true, 2),
        ["item_frame_orange"] = box => box.SetReward(JsonTree.Create("diamond", 10, "money", 5)),
        [""] = box => box.SetHero(JsonTree.Create("icon", "S1", "quality", 2)),
    };

    public static TheoryData<string> Frames => [.. s_subjects.Keys];

    [Theory]
    [MemberData(nameof(Frames))]
    public void Each_thing_has_the_frame_of_its_kind(string frame)
    {
        var (_, box) = Show<XViewBox>("""<view_box name="it"/>""");
        // The box is filled and ticked first, so that anything left over from its former use would
        // show in the checks below.
        box.SetItem("RW5");
        box.SetTick(true);

        s_subjects[frame](box);

        // The sprite is read only while the border is visible, since a hidden one may still carry
        // a name. The hero without quality_level_show is the case that has none.
        Assert.Equal(frame, Shown(box.gameObject, "Border") == "" ? "" : SpriteOf(box.gameObject, "Border"));
        Assert.Equal("", Shown(box.gameObject, "FrontImg"));
    }

    /// <summary>
    /// Levels go in fives: 5 fills the first colour, 6 begins the second with one star, and 30
    /// fills the sixth.
    /// </summary>
    [Theory]
    [InlineData(5, 5, "enchant_level_white")]
    [InlineData(6, 1, "enchant_level_green")]
    [InlineData(30, 5, "enchant_level_red")]
    public void Five_levels_of_enchantment_are_five_stars_of_a_colour(int level, int stars, string sprite)
    {
        var (_, box) = Show<XViewBox>("""<view_box name="it"/>""");

        box.SetSoulEquipEnchantLevel(level);
        Step();

        var row = box.gameObject.Find("StarLevel")!.GetComponent<XStarLevel>()!;
        var shown = row.GetComponent<XList>()!.Select(star => star.gameObject.Find("star")!.GetComponent<Sprite>()!).ToList();
        Assert.Equal(stars, shown.Count(star => star.Enabled));
        // Stars that are not lit carry the colour as well.
        Assert.All(shown, star => Assert.Equal(sprite, star.SpriteName));
    }

    [Fact]
    public void A_countdown_on_a_box_goes_when_it_ends()
    {
        var (_, box) = Show<XViewBox>("""<view_box name="it"/>""");
        box.StartCD(2, XCountdown.MODE.S);
        Assert.Equal("02", Shown(box.gameObject, "cd/time"));
        Step(2.5f);
        Assert.Equal("", Shown(box.gameObject, "cd"));
    }

    [Fact]
    public void Stars_pop_in_one_after_another()
    {
        var (_, row) = Show<XStarLevel>("""<star_level name="it" m_maxStarCount="5"/>""");
        // With the second argument the stars come in over time: none at once, two after 0.5
        // seconds, all four after 2.
        row.SetStarLevel(4, "1");
        Assert.Equal(0, Full());
        Step(0.5f);
        Assert.Equal(2, Full());
        Step(1.5f);
        Assert.Equal(4, Full());

        // Without it one step is enough, and 12 is cut to the 5 of m_maxStarCount.
        row.SetStarLevel(12);
        Step();
        Assert.Equal(5, Full());

        int Full() => row.GetComponent<XList>()!.Count(star => star.gameObject.Find("star")!.GetComponent<Sprite>()!.Enabled);
    }
}
