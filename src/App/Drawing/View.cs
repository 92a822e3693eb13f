namespace Crownmere.App;

/// <summary>
/// Where the game lies in the window: its whole width, except that very wide windows keep bars at both sides while it stands upright.
/// </summary>
readonly record struct View(int WindowWidth, int Left, int Width, int Height, float Scale)
{
    /// <summary>The width that every screen is laid out for, in design units.</summary>
    public const float UnitWidth = 640;

    /// <summary>The highest windows, such as the list of heroes, need all of this.</summary>
    const float LeastUnitHeight = 1138;

    /// <summary>What lies on its side is at least so long, and as high as others are wide.</summary>
    const float LeastWideWidth = 1024;

    /// <param name="windowWidth">In pixels.</param>
    /// <param name="windowHeight">In pixels, too.</param>
    /// <param name="isWide">The game lies on its side.</param>
    public static View For(int windowWidth, int windowHeight, bool isWide = false)
    {
        var height = Math.Max(windowHeight, 1);
        if (isWide)
        {
            var all = Math.Max(windowWidth, 1);
            return new View(windowWidth, 0, all, height, Math.Min(height / UnitWidth, all / LeastWideWidth));
        }
        var width = Math.Clamp(windowWidth, 1, Math.Max((int)MathF.Round(height * UnitWidth / LeastUnitHeight), 1));
        return new View(windowWidth, (windowWidth - width) / 2, width, height, width / UnitWidth);
    }

    /// <summary>All that the game shows, in design units.</summary>
    public SKRect Area => new(0, 0, Width / Scale, Height / Scale);

    public Vector2 ToUnits(Vector2 pixel) => new((pixel.X - Left) / Scale, pixel.Y / Scale);

    /// <summary>Whether a pixel of the window belongs to the game, not to the bars beside it.</summary>
    public bool Shows(Vector2 pixel) => pixel.X >= Left && pixel.X < Left + Width && pixel.Y >= 0 && pixel.Y < Height;

    /// <summary>The pixels of the window that a box touches, cut at the borders of the game.</summary>
    public SKRectI ToPixels(SKRect box) => new(
        Left + (int)Math.Clamp(MathF.Round(box.Left * Scale), 0, Width), (int)Math.Clamp(MathF.Round(box.Top * Scale), 0, Height),
        Left + (int)Math.Clamp(MathF.Round(box.Right * Scale), 0, Width), (int)Math.Clamp(MathF.Round(box.Bottom * Scale), 0, Height));
}
