/*
 * Gives each picture the same region with its own margin, so tests draw without painting.
 */
namespace Crownmere.Tests;

/// <summary>Has every picture at once.</summary>
sealed class PlainBakery : Bakery
{
    public override float Scale { get; set; } = 1.125f;

    public override int Version => 0;

    public override Region? Find(Picture picture, bool urgent = false) => new(0, 0, 0, 1, 1, picture.Margin, new(0, 0, 1, 1));
}
