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
            var covered = bust.Pixels.Count(static pixel => pixel.Alpha > 0) / (60f * 67);
            Assert.True(covered is > 0.12f and < 0.95f, $"{row.Id} covers {covered:P0}");
            Assert.True(bust.GetPixel(30, 33).Alpha > 0, $"{row.Id} is not in the middle");
        }
    }
}
