/*
 * Checks that a window's place survives being written to a file and read again, and that it is
 * corrected when the monitor can't show it. WindowPlace.On gives the place for a monitor without
 * any history, and Find falls back to it when the file says nothing usable.
 */
using Crownmere.App;
using SkiaSharp;

namespace Crownmere.Tests.App;

public sealed class WindowPlaceTests
{
    static readonly SKRectI s_monitor = SKRectI.Create(1920, 1200);

    /// <summary>On a monitor of 1920 x 1200; the last one comes from a larger one.</summary>
    [Theory]
    [InlineData(300, 40, 540, 960, 300, 40, 540, 960)]
    [InlineData(-50, 0, 540, 960, -50, 0, 540, 960)]
    [InlineData(-400, 100, 540, 960, 0, 100, 540, 960)]
    [InlineData(3100, 40, 540, 960, 1380, 72, 540, 960)]
    [InlineData(300, -30, 540, 960, 300, 72, 540, 960)]
    [InlineData(1200, 130, 1032, 1836, 674, 72, 573, 1020)]
    public void A_window_comes_back_where_it_was_if_it_can_be_seen_there(
        int x, int y, int width, int height, int foundX, int foundY, int foundWidth, int foundHeight)
    {
        var file = Path.GetTempFileName();
        new WindowPlace(x, y, width, height, IsFull: true).Write(file);

        // A window that is too tall shrinks in proportion: 1032 x 1836 becomes 573 x 1020, centred
        // at (1920 - 573) / 2, about 674. One that sticks out by 50 on the left stays, one that
        // sticks out by 400 returns to 0.
        Assert.Equal(new(foundX, foundY, foundWidth, foundHeight, IsFull: true), WindowPlace.Find(file, [s_monitor]));
        File.Delete(file);
    }

    [Fact]
    public void A_place_that_can_be_neither_read_nor_kept_ends_no_game()
    {
        var file = Path.GetTempFileName();
        foreach (var text in (string[])["", "{", """{"x":"left"}""", """{"x":1}"""])
        {
            File.WriteAllText(file, text);
            Assert.Equal(WindowPlace.On(s_monitor), WindowPlace.Find(file, [s_monitor]));
        }
        // There is no folder in a file.
        WindowPlace.On(s_monitor).Write(Path.Combine(file, "window.json"));
        File.Delete(file);
    }

    /// <summary>Laptops with the bars of Windows at 100, 150 and 200%, and of macOS.</summary>
    [Theory]
    [InlineData(1366, 768, 31, 48)]
    [InlineData(1920, 1080, 45, 72)]
    [InlineData(1920, 1080, 60, 96)]
    [InlineData(1440, 900, 53, 75)]
    public void At_the_first_start_no_bar_covers_the_window(int width, int height, int above, int below)
    {
        var place = WindowPlace.On(SKRectI.Create(width, height));

        // At 1366 x 768 the top must lie between 31 and 720 less the window's height.
        Assert.InRange(place.Y, above, height - below - place.Height);
    }
}
