/*
 * Checks what HuntRules.Energy asks for hunts.
 */
namespace Crownmere.Tests;

public sealed class HuntRulesTests
{
    /// <summary>
    /// The first kind rounds the whole, 50 / 1.5 to 33; the other rounds each beast, 5 / 2 to 2,
    /// times 5.
    /// </summary>
    [Theory]
    [InlineData(MARCH_TP.MARCH_TP_MONSTER, 10, 5, 0.5f, 1, 33)]
    [InlineData(MARCH_TP.MARCH_TP_MONSTER_NEW, 7, 5, 0.4f, 1, 25)]
    [InlineData(MARCH_TP.MARCH_TP_MONSTER_NEW, 5, 5, 1, 1, 10)]
    [InlineData(MARCH_TP.MARCH_TP_MONSTER_NEW, 5, 5, 1, 7, 0)]
    public void Beasts_are_paid_one_by_one_and_cost_nothing_in_the_mine_war(MARCH_TP kind, float each, int times, float bonus, int map,
        int energy) =>
            Assert.Equal(energy, HuntRules.Energy(kind, each, times, bonus, map));
}
