/*
 * Checks the wording of property values, skill descriptions, bad words and notices. The
 * constructor supplies small tables for them, and the expected texts below follow from their
 * numbers. PropertyFormatMgr reads property_desc, TagParser fills in values from effect, and
 * BadWordManager uses bad_word together with the publisher, platform and language.
 */
namespace Crownmere.Tests;

public sealed class PropertyTextTests : ResourceTest
{
    public PropertyTextTests()
    {
        AddText("property_desc",
            """{ "hp": { "display_format": "int", "sort": 2 }, "miss": { "display_format": "percent", "sort": 1, "is_show_prop_rate": true, "prop_rate_display_format": "percent" } }""");
        AddText("effect",
            """{ "atk_1": { "base_value_added": 10, "level_grow": 5, "max_level": 3 }, "share": { "base_value_added": 0.2 } }""");
        AddText("bad_word", """{ "bad_word": { "words": "fool|knave" } }""");
    }

    /// <summary>
    /// The mode alone doesn't decide: 1234.4 as int loses its fraction, but 0.35 as int turns into
    /// 35%.
    /// </summary>
    [Theory]
    [InlineData(0.5f, "percent", "50%")]
    [InlineData(3f, "second", "3.0s")]
    [InlineData(1234.4f, "int", "1,234")]
    [InlineData(0.35f, "int", "35%")]
    [InlineData(2.5f, "0.000", "2.500")]
    public void Values_are_shown_in_their_way(float value, string mode, string expected) =>
        Assert.Equal(expected, PropertyFormatMgr.FormatZemPropValue(value, mode, false));

    [Fact]
    public void Properties_have_an_order_and_some_are_hidden()
    {
        List<string> names = ["other", "hp", "miss"];
        PropertyFormatMgr.SortPropNameList(names);
        // miss has sort 1 and hp 2; other has no row in the table and comes last.
        Assert.Equal(["miss", "hp", "other"], names);
        Assert.Equal((true, false), (PropertyFormatMgr.IsShowProp("hp", false), PropertyFormatMgr.IsShowProp("other", false)));
        // The limit lies between 0.0005 and 0.002, that is between 0.05% and 0.2%.
        Assert.Equal((true, false),
            (PropertyFormatMgr.IsValueTooSmall("miss", false, 0.0005f), PropertyFormatMgr.IsValueTooSmall("miss", false, 0.002f)));
        // hp has no is_show_prop_rate and gets an empty text; for miss, 0 of 1 is still written
        // out.
        Assert.Equal(("", "0%"), (PropertyFormatMgr.GetPropRate("hp", 1, 1), PropertyFormatMgr.GetPropRate("miss", 0, 1)));
    }

    /// <summary>
    /// Level 7 is held at max_level 3, so atk_1 gives 10 + 3 * 5 = 25. The share doesn't grow, and
    /// its % form writes 0.2 as 20%. An unknown tag such as target leaves nothing behind.
    /// </summary>
    [Fact]
    public void Descriptions_of_skills_tell_the_values_of_their_level() => Assert.Equal("Deals 25 and 20% to .",
        TagParser.ParseSkillDesc(JsonTree.Create("level", 7), "Deals {dmg_atk_1} and %dmg_share} to {target}."));

    /// <summary>
    /// Case doesn't matter, so FOOL matches fool. For the publisher dorn a Chinese name is refused
    /// although the table doesn't hold it, and on marlo the same words pass in English but not in
    /// Chinese-S.
    /// </summary>
    [Theory]
    [InlineData("dorn", "dorn", "English", "Arthur", false)]
    [InlineData("dorn", "dorn", "English", "亚瑟", true)]
    [InlineData("us", "dorn", "English", "a FOOL", true)]
    [InlineData("us", "marlo", "English", "a fool", false)]
    [InlineData("us", "marlo", "Chinese-S", "a fool", true)]
    [InlineData("us", "mobile", "English", "a fool", false)]
    public void Publishers_refuse_bad_words(string publisher, string platform, string language, string word, bool isBad)
    {
        ResourceManager.serverConfig = JsonTree.Create("publisher_name", publisher, "login_platform", platform);
        LocalizationMgr.language = language;
        Assert.Equal(isBad, BadWordManager.Instance.isBadWord(word));
        LocalizationMgr.language = "English";
    }

    /// <summary>
    /// The first id counts, but both tags are removed, and the spaces around them stay. A tag
    /// without a number is ordinary text.
    /// </summary>
    [Theory]
    [InlineData("Hello [tid=42] world [tid=7]", "42", "Hello  world ")]
    [InlineData("Hello [tid=]", "", "Hello [tid=]")]
    public void A_text_can_stand_for_a_notice(string text, string id, string rest) =>
        Assert.Equal((id, rest), (TranslateMgr.ExtractTid(text), TranslateMgr.RemoveTid(text)));
}
