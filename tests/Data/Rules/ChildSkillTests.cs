/*
 * Checks the value and power of children's skills, and which partners count when several have the
 * same skill, on a small table written into the test.
 */
namespace Crownmere.Tests;

public sealed class ChildSkillTests
{
    readonly ChildSkills m_skills = new(JsonTree.Parse("""
        { "P": { "A": { "1": { "skill_name": "attack", "effect": { "atk_a": 0.02 }, "point_add": 0.001, "strength": 60, "strength_add": 5 } },
                 "B": { "1": { "skill_name": "life", "effect": { "hp": 0.5 } } } } }
        """)!);

    [Fact]
    public void A_skill_grows_with_its_child()
    {
        // Level 1 has the base value and each further level adds once: 0.02 + 10 * 0.001 = 0.03,
        // and below 60 + 10 * 5 = 110. A skill that isn't in the table is worth 0.
        Assert.Equal(0.03f, m_skills.ValueOf(Child("A", 11)), 5);
        Assert.Equal(110, m_skills.PowerOf(Child("A", 11)));
        Assert.Equal(0, m_skills.ValueOf(Child("X", 5)));
    }

    /// <summary>Partners by skill and level ("" for nobody); the numbers of those who count.</summary>
    [Theory]
    [InlineData(1, "A5 A5 B1", "0 2")]
    [InlineData(2, "A5 A9 A7", "1 2")]
    [InlineData(3, "A5 A9 A7", "0 1 2")]
    [InlineData(1, "A5 - A9", "2")]
    public void Of_partners_who_can_do_the_same_the_best_count_and_of_equals_the_first(int limit, string partners, string counting)
    {
        // An empty place stays in the list, so later partners keep their index: in "A5 - A9" the
        // best one is number 2. The limit goes by skill, which is why B1 counts beside A5.
        List<JsonTree> children = [.. partners.Split(' ').Select(static partner => JsonTree.Create("CoupleInfo",
            partner == "-" ? null : Child(partner[..1], int.Parse(partner[1..]))))];
        Assert.Equal(counting, string.Join(' ',
            children.Index().Where(child => m_skills.DoesPartnerCount(children, child.Item, limit)).Select(static child => child.Index)));
    }

    /// <summary>
    /// The values fit the keys of the table above: "P", then the skill, then "1" for Qual.
    /// </summary>
    static JsonTree Child(string skill, int level) => JsonTree.Create("o_p", "P", "o_s", skill, "Qual", 1, "Level", level);
}
