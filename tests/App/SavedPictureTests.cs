using SkiaSharp;

namespace Crownmere.Tests.App;

/// <summary>Looks at the pictures that a run of the game has saved: PICTURES=FOLDER ./test --filter SavedPicture.</summary>
public sealed class SavedPictureTests
{
    const string Setting = "PICTURES";

    /// <summary>Clouds are bright nearly everywhere, and so is a page without anything on it.</summary>
    [SavedFact]
    public void They_show_a_place_and_no_clouds() =>
        Assert.All(Directory.GetFiles(Environment.GetEnvironmentVariable(Setting)!, "*.png"), static file =>
        {
            using var picture = SKBitmap.Decode(file);
            var pixels = picture.Pixels;
            Assert.InRange(pixels.Count(static pixel => Math.Min(pixel.Red, Math.Min(pixel.Green, pixel.Blue)) > 150) / (float)pixels.Length,
                0, 0.7f);
            Assert.True(pixels.Distinct().Count() > 1000, "plain");
        });

    sealed class SavedFact : FactAttribute
    {
        public SavedFact()
        {
            if (Environment.GetEnvironmentVariable(Setting) is null) Skip = $"Name the folder with the pictures in {Setting}.";
        }
    }
}
