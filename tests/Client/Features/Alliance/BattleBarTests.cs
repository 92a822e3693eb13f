/*
 * Checks the bar against boxes at 100, 300 and 400 points on page 0 and 600, 700 and 900 on page
 * 1. Between boxes it grows evenly: 500 is halfway from 400 to 600, so it gives half of 0.13.
 */
namespace Crownmere.Tests;

/// <summary>How far the bars of the alliance battle are filled.</summary>
public sealed class BattleBarTests
{
    [Theory]
    [InlineData(0, 0, 0)]
    [InlineData(0, 50, 0.065)]
    [InlineData(0, 100, 0.13)]
    [InlineData(0, 200, 0.315)]
    [InlineData(0, 400, 0.85)]
    [InlineData(0, 1400, 0.95)]
    [InlineData(1, 300, 0)]
    [InlineData(1, 500, 0.065)]
    public void A_bar_grows_from_box_to_box(int page, int score, float bar)
    {
        var rows = new JsonTree();
        foreach (var (i, points) in new[] { 100, 300, 400, 600, 700, 900 }.Index())
            rows.SetInt($"{i + 1}.point", points);
        Assert.Equal(bar, UIUnionBattleMain.GetRewardProcess(page, score, rows), 4);
    }
}
