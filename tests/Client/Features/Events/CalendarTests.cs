/*
 * Checks two calculations that place things on a page, without starting a game: the bar of an
 * event in the calendar and the mark of a score between its boxes.
 */
namespace Crownmere.Tests;

public sealed class CalendarTests
{
    /// <summary>
    /// The calendar shows 14 days from today. An event from day 10 to 20 is cut to 14 - 10 = 4, and
    /// one that began three days ago starts at 0 and keeps its two days.
    /// </summary>
    [Theory]
    [InlineData(-3, 2, 0, 2)]
    [InlineData(-3, 0, 0, 0)]
    [InlineData(0, 20, 0, 14)]
    [InlineData(5, 7, 5, 2)]
    [InlineData(10, 20, 10, 4)]
    [InlineData(14, 20, 14, 0)]
    public void A_bar_covers_the_days_of_its_event_that_the_calendar_shows(int start, int end, int space, int length)
    {
        var today = new DateTime(2027, 1, 15, 0, 0, 0, DateTimeKind.Local);
        Assert.Equal((space, length), ActivityTimeLine.Measure(today.AddHours(9), today.AddDays(start), today.AddDays(end)));
    }

    /// <summary>
    /// The boxes at 100, 300 and 600 stand at 0.29, 0.65 and 1. A score of 200 lies halfway between
    /// the first two: (0.29 + 0.65) / 2 = 0.47. Beyond the last box the mark stays at 1.
    /// </summary>
    [Theory]
    [InlineData(0, 0)]
    [InlineData(100, 0.29)]
    [InlineData(200, 0.47)]
    [InlineData(450, 0.825)]
    [InlineData(700, 1)]
    public void Points_stand_between_the_boxes_that_they_lie_between(int score, double place) =>
        Assert.Equal(place, XArmsRaceProcessChange.PlaceOf(JsonTree.Create("1", 100, "2", 300, "3", 600), score), 3);
}
