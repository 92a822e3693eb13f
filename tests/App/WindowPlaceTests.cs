using Crownmere.App;
using SkiaSharp;

namespace Crownmere.Tests.App;

public sealed class WindowPlaceTests
{
    [Theory]
    [InlineData(300, 40, true)]
    [InlineData(-400, 0, true)]
    [InlineData(1910, 40, false)]
    [InlineData(300, -30, false)]
    public void A_window_comes_back_where_it_was_unless_nobody_could_reach_it(int x, int y, bool comes)
    {
        var file = Path.GetTempFileName();
        var place = new WindowPlace(x, y, 540, 960, IsFull: true);
        place.Write(file);

        Assert.Equal(comes ? place : null, WindowPlace.Read(file, [SKRectI.Create(1920, 1200)]));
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

        Assert.InRange(place.Y, above, height - below - place.Height);
    }
}
