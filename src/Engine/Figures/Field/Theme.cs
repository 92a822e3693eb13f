namespace Crownmere.Engine.Figures;

/// <summary>What a battlefield looks like: five colours, the radius of its stone floor (0 is open ground) and a seed.</summary>
public sealed record Theme(SKColor Grass, SKColor Soil, SKColor Stone, SKColor Inlay, SKColor Haze, float Stones = 7.3f, int Seed = 1)
{
    // Stone stays darker than sand, or rings and effects fade on it.
    public static readonly Theme
        Meadow = new(Palette.Grass.Mix(Dyes.Jade, 0.3f).Mix(Palette.Forest, 0.35f), Palette.Sand.Tone(-0.3f),
            Palette.Sand.Mix(Dyes.Steel, 0.5f).Mix(Palette.Slate, 0.2f), Palette.Teal, Dyes.Frost.Mix(Palette.Sand, 0.35f), Seed: 7),
        Snow = new(Palette.Snow.Mix(Dyes.Steel, 0.35f), Dyes.Steel.Mix(Palette.Slate, 0.4f), Dyes.Steel.Mix(Palette.Slate, 0.45f),
            Dyes.Azure, Dyes.Frost, Seed: 11),
        Desert = new(Palette.Sand.Mix(Dyes.Tan, 0.4f), Dyes.Tan.Tone(-0.2f), Palette.Sand.Mix(Palette.Slate, 0.3f), Dyes.Ember,
            Dyes.Gold.Mix(Palette.Snow, 0.5f), Seed: 5),
        Underworld = new(Palette.Grape.Mix(Dyes.Mulberry, 0.25f), Palette.Plum, Palette.Slate.Mix(Palette.Grape, 0.45f), Palette.Crimson,
            Dyes.Mulberry, Seed: 3);
}
