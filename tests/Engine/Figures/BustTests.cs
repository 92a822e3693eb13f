/*
 * Checks painted busts by counting their pixels, and the store of likenesses by whether it hands
 * back the same object.
 */
using Crownmere.Engine.Figures;

namespace Crownmere.Tests;

public sealed class BustTests
{
    /// <summary>A head that isn't in the picture, or fills all of it, is aimed at wrongly.</summary>
    [Fact]
    public void Every_figure_has_a_face()
    {
        foreach (var row in FigureTable.Rows)
        {
            using var bust = FigureBust.Paint(row, 60, 67);
            // Of the 4020 pixels, more than 482 and fewer than 3819 have to be covered.
            var covered = bust.Pixels.Count(static pixel => pixel.Alpha > 0) / (60f * 67);
            Assert.True(covered is > 0.12f and < 0.95f, $"{row.Id} covers {covered:P0}");
            Assert.True(bust.GetPixel(30, 33).Alpha > 0, $"{row.Id} is not in the middle");
        }
    }

    [Fact]
    public void A_likeness_is_painted_once_until_later_ones_need_its_room()
    {
        const int Large = 1024;
        var (first, second) = (FigureTable.Rows[0], FigureTable.Rows[1]);
        var painted = Likenesses.Find(first, 60, 67);
        Assert.Same(painted, Likenesses.Find(first with { }, 60, 67));
        Assert.NotSame(painted, Likenesses.Find(second, 60, 67));
        // The differing last argument makes five separate requests for large pictures, which must
        // be enough to push the small one out.
        for (var i = 0; i < 5; i++) Likenesses.Find(first, Large, Large, 1 + i);
        Assert.NotSame(painted, Likenesses.Find(first, 60, 67));
    }
}
