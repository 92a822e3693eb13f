/*
 * Paints flat faces of buildings and props from a colour and a pattern. Paint fills the shape, has
 * Draw lay the pattern over it within the outline, and strokes the edge last, so that the pattern
 * cannot cover it. The pattern spans 0, 0 to width, height, so the shape has to lie in that same
 * space. The tone shifts the colours, which lets one material serve lit and shaded walls.
 */
namespace Crownmere.Engine;

/// <summary>
/// Plain has no case in Draw, so it leaves just the gradient and the edge. A new value without a
/// case would look the same.
/// </summary>
public enum Pattern { Plain, Stone, Plank, Timber, Shingle, Thatch }

/// <summary>A building material: a colour and the pattern that is drawn over it.</summary>
public readonly record struct Surface(SKColor Color, Pattern Pattern)
{
    public static readonly Surface
        Masonry = new(Palette.Stone, Pattern.Stone), Planks = new(Palette.Wood, Pattern.Plank),
        Frame = new(Palette.Plaster, Pattern.Timber), Tiles = new(Palette.Tile, Pattern.Shingle),
        Slates = new(Palette.Slate, Pattern.Shingle), Straw = new(Palette.Straw, Pattern.Thatch);

    /// <summary>
    /// Returns a changed copy; the shared materials above stay as they are.
    /// </summary>
    public Surface In(SKColor color) => this with { Color = color };

    /// <summary>Paints a flat face of the given size: a gradient, the pattern, and a light upper edge.</summary>
    public void Paint(SKCanvas canvas, SKPath shape, float width, float height, float tone)
    {
        // A lambda in a struct cannot capture this, so it works on a copy.
        var self = this;
        canvas.Fill(shape, Color.Tone(tone + .06f), Color.Tone(tone - .12f));
        canvas.Inside(shape, () => self.Draw(canvas, width, height, tone));
        canvas.Line(shape, Color.Tone(tone + .3f).Fade(.55f), .7f);
    }

    void Draw(SKCanvas canvas, float width, float height, float tone)
    {
        // The seed depends on the size alone, so a face keeps its pattern each time it is drawn,
        // and faces of equal size share one.
        var random = new Random((int)(width * 7 + height * 13));
        var (dark, light) = (Color.Tone(tone - .2f), Color.Tone(tone + .14f));
        switch (Pattern)
        {
            case Pattern.Stone:
                // One stone for each 90 units of area, rounded up: 40 by 20 gives 9.
                for (var i = width * height / 90; i > 0; i--)
                {
                    var row = random.Next((int)(height / 5) + 1);
                    var x = random.NextSingle() * width;
                    using var brick = Brush.Round(Brush.Box(x, row * 5, 5 + random.NextSingle() * 5, 4), 1);
                    canvas.Fill(brick, (random.Next(3) == 0 ? light : dark).Fade(.55f));
                }
                break;
            case Pattern.Plank:
                for (var x = 4f; x < width; x += 5) canvas.Line(x, 0, x, height, dark.Fade(.8f), 1);
                break;
            case Pattern.Timber:
                var beam = Palette.Wood.Tone(tone - .25f);
                foreach (var y in new[] { 1.5f, height * .5f, height - 1.5f }) canvas.Line(0, y, width, y, beam, 3);
                // A width of 40 gives 2 bays and 3 posts. At least one bay is kept, because the
                // steps below divide by the count.
                var bays = Math.Max(1, (int)(width / 18));
                for (var i = 0; i <= bays; i++) canvas.Line(width * i / bays, 0, width * i / bays, height, beam, 3);
                canvas.Line(0, height, width / bays, height * .5f, beam, 2.2f);
                canvas.Line(width, height, width - width / bays, height * .5f, beam, 2.2f);
                break;
            case Pattern.Shingle:
                // Every second row is moved by 3, half a tile, so the joints do not line up. The
                // loop runs 5 past the height to fill a last row that is cut off.
                for (var (y, odd) = (5f, 0); y < height + 5; y += 5, odd ^= 1)
                {
                    canvas.Line(0, y, width, y, dark.Fade(.75f), 1.1f);
                    for (var x = odd * 3f; x < width; x += 6)
                    {
                        canvas.Line(x, y - 5, x, y, dark.Fade(.45f), .8f);
                        if (random.Next(7) > 0) continue;
                        using var tile = Brush.Rect(Brush.Box(x, y - 4.5f, 6, 4));
                        canvas.Fill(tile, light.Fade(.5f));
                    }
                }
                break;
            case Pattern.Thatch:
                // Straws may start anywhere and hang 7 down; the clip set in Paint cuts what
                // passes the lower edge.
                for (var i = width * height / 16; i > 0; i--)
                {
                    var (x, y) = (random.NextSingle() * width, random.NextSingle() * height);
                    canvas.Line(x, y, x, y + 7, (random.Next(2) == 0 ? light : dark).Fade(.6f), 1);
                }
                for (var y = height * .33f; y < height; y += height * .33f) canvas.Line(0, y, width, y, dark.Fade(.7f), 1.6f);
                break;
        }
    }
}
