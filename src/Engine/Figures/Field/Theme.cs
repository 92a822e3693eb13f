namespace Crownmere.Engine.Figures;

/// <summary>What stands around a battlefield: gate and banners of an arena, a ring of old pillars, or trees and rocks alone.</summary>
public enum Surroundings { Arena, Ruins, Wild }

/// <summary>
/// What a battlefield looks like: five colours, the radius of its stone floor (0 is open ground), a seed and its surroundings.
/// Palms and cacti grow where it is dry.
/// </summary>
public sealed record Theme(SKColor Grass, SKColor Soil, SKColor Stone, SKColor Inlay, SKColor Haze, float Stones = 7.3f, int Seed = 1,
    Surroundings Around = Surroundings.Arena, bool IsDry = false)
{
    // Stone stays darker than sand, or rings and effects fade on it.
    public static readonly Theme
        Meadow = new(Palette.Grass.Mix(Dyes.Jade, 0.3f).Mix(Palette.Forest, 0.35f), Palette.Sand.Tone(-0.3f),
            Palette.Sand.Mix(Dyes.Steel, 0.5f).Mix(Palette.Slate, 0.2f), Palette.Teal, Dyes.Frost.Mix(Palette.Sand, 0.35f), Seed: 7),
        Snow = new(Palette.Snow.Mix(Dyes.Steel, 0.35f), Dyes.Steel.Mix(Palette.Slate, 0.4f), Dyes.Steel.Mix(Palette.Slate, 0.45f),
            Dyes.Azure, Dyes.Frost, Seed: 11),
        Desert = new(Palette.Sand.Mix(Dyes.Tan, 0.4f), Dyes.Tan.Tone(-0.2f), Palette.Sand.Mix(Palette.Slate, 0.3f), Dyes.Ember,
            Dyes.Gold.Mix(Palette.Snow, 0.5f), Seed: 5, IsDry: true),
        Underworld = new(Palette.Grape.Mix(Dyes.Mulberry, 0.25f), Palette.Plum, Palette.Slate.Mix(Palette.Grape, 0.45f), Palette.Crimson,
            Dyes.Mulberry, Seed: 3),
        Glade = Meadow with
        {
            Grass = Palette.Grass.Mix(Palette.Forest, 0.3f),
            Soil = Palette.Earth.Mix(Palette.Grass, 0.35f),
            Stones = 0,
            Seed = 21,
            Around = Surroundings.Wild,
        },
        Autumn = new(Palette.Straw.Mix(Palette.Tile, 0.38f).Tone(-0.12f), Palette.Umber.Mix(Palette.Earth, 0.5f),
            Palette.Sand.Mix(Palette.Umber, 0.35f), Dyes.Ember, Dyes.Gold.Mix(Palette.Vellum, 0.5f), Seed: 17),
        Ruins = new(Palette.Grass.Mix(Dyes.Jade, 0.2f).Mix(Palette.Slate, 0.3f), Palette.Earth.Mix(Palette.Slate, 0.3f),
            Palette.Sand.Mix(Palette.Slate, 0.4f), Palette.Violet, Dyes.Gold.Mix(Palette.Vellum, 0.7f),
            Seed: 9, Around: Surroundings.Ruins);
}
