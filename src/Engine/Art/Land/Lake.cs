/*
 * Paints a lake in one call from an outline that the caller supplies, layer over layer, so the
 * order of the calls in Draw decides what stays visible.
 */
namespace Crownmere.Engine;

/// <summary>Water of any shape with a sandy bank: lighter towards the shore, and a little below the land.</summary>
public sealed class Lake(SKPath shore)
{
    public SKPath Shore => shore;

    public void Draw(SKCanvas canvas, SKRect area)
    {
        canvas.Line(shore, Palette.Dune.Mix(Palette.Grass, .35f), 18);
        canvas.Fill(shore, Palette.Water.Tone(-.35f));
        canvas.Inside(shore, () =>
        {
            // Moves the picture but not the clip already set, so a strip of the darker fill stays
            // visible along the upper shore.
            canvas.Translate(0, 5);
            canvas.Fill(shore, Palette.Water.Tone(-.1f));
            canvas.Line(shore, Palette.Water.Tone(0), 110);
            canvas.Line(shore, Palette.Water.Tone(.09f), 62);
            canvas.Line(shore, Palette.Water.Tone(.34f), 5);
            foreach (var (random, patch) in Ground.Patches(area, 10, 7))
                for (var i = 0; i < 13; i++)
                {
                    var (x, y) = Ground.Spot(random, patch);
                    canvas.Line(x - 5, y, x + 5, y, Palette.Snow.Fade(.4f), 1.2f);
                }
        });
    }
}
