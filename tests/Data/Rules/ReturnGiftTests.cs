/*
 * Checks the extra goods for players who return after some days.
 */
namespace Crownmere.Tests.Data;

public sealed class ReturnGiftTests
{
    static readonly JsonTree s_rules = JsonTree.Parse("""{ "return_gift_discount": { "7": 1.125, "15": 1.5 } }""")!;

    /// <summary>
    /// Below 7 days there is nothing extra. From 7 on 8 * 0.125 = 1 is added, from 15 on 3 * 0.5 =
    /// 1.5, which becomes 2. Sort "1" gets none.
    /// </summary>
    [Theory]
    [InlineData("2", 6, 8, 0)]
    [InlineData("2", 7, 8, 1)]
    [InlineData("2", 20, 3, 2)]
    [InlineData("1", 20, 3, 0)]
    public void The_longer_a_player_was_away_the_more_there_is(string sort, int days, int count, int more) =>
        Assert.Equal(more,
            ReturnGifts.More(count, ReturnGifts.Factor(JsonTree.Create("type", "return_gift", "sort", sort), s_rules, days)));
}
