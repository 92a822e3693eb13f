namespace Crownmere.Engine;

/// <summary>Takes pictures of what the game draws. Whoever opens a window brings the camera; tests need none.</summary>
public static class Photos
{
    /// <summary>The picture of a part of the window, in design units, as it would look with nothing but this list.</summary>
    public static Func<DrawList, SKRect, SKImage>? Take { get; set; }
}
