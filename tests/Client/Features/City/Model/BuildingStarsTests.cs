/*
 * Checks how levels above 30 are written as stars, and that the level bands of two tables cover
 * the castle levels and can be told apart in that writing.
 */
namespace Crownmere.Tests;

public sealed class BuildingStarsTests : ScreenTest
{
    /// <summary>
    /// Level 41 is 11 steps above 30: one star and 1 of 10. At 40 no step is left over, so the
    /// fraction is dropped.
    /// </summary>
    [Theory]
    [InlineData(30, "30", "30")]
    [InlineData(31, "0★ 1/10", "0★")]
    [InlineData(39, "0★ 9/10", "0★")]
    [InlineData(40, "1★", "1★")]
    [InlineData(41, "1★ 1/10", "1★")]
    public void Ten_steps_above_level_30_are_a_star(int level, string steps, string sign) =>
        Assert.Equal((steps, sign), (BuildingStars.Steps(level), BuildingStars.Sign(level)));

    /// <summary>A band that begins within a star would read like the one before it.</summary>
    [Theory]
    [InlineData("craze_buff", "limit_min", "limit_max")]
    [InlineData("arms_race_type", "lv_min", "lv_max")]
    public void Each_castle_belongs_to_one_band_and_each_band_reads_different(string table, string first, string last)
    {
        var bands = ConfigManager.GetTable(table).Values.OfType<JsonTree>().ToList();
        // Joined in table order, the bands must give every level up to 60 once, without gap or
        // overlap.
        Assert.Equal(Enumerable.Range(bands[0].GetInt(first), 61 - bands[0].GetInt(first)),
            bands.SelectMany(band => Enumerable.Range(band.GetInt(first), band.GetInt(last) - band.GetInt(first) + 1)));
        Assert.Distinct(bands.Select(band => BuildingStars.Range(band.GetInt(first), band.GetInt(last))));
    }
}
