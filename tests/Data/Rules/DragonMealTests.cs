/*
 * Checks which foods DragonMeal.Choose takes to meet a need, and what is left over.
 */
namespace Crownmere.Tests.Data;

/// <summary>What a dragon eats for a level.</summary>
public sealed class DragonMealTests
{
    /// <summary>
    /// For 250, two a give 200 and one c covers the last 50, which leaves 450. Three b are worth
    /// 750: enough for 701, but for 751 there is no meal at all.
    /// </summary>
    [Theory]
    [InlineData(250, 2, 0, 1, "a2 c1", 450)]
    [InlineData(200, 2, 9, 9, "a2", 0)]
    [InlineData(701, 0, 3, 0, "b3", 49)]
    [InlineData(751, 0, 3, 0, null, -1)]
    [InlineData(-40, 9, 9, 9, "", 40)]
    public void It_eats_what_there_is_in_order_and_never_less_than_nothing(
        int need, int geese, int boars, int rams, string? eaten, int surplus)
    {
        var meal = DragonMeal.Choose(need, [("a", geese, 100), ("b", boars, 250), ("c", rams, 500)], out var left);
        Assert.Equal((eaten, surplus), (meal is null ? null : string.Join(' ', meal.Select(static food => food.Key + food.Value)), left));
    }
}
