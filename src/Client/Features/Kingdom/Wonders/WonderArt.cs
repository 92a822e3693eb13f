/*
 * Draws the backgrounds that wonders stand on, and two signs that go with them, as recipes for the
 * sprite book. Add enters each land twice, as listed and with its growth moved for a wonder in the
 * middle, and then the camps and the pole. Grove, Stones and Stars only return drawing actions,
 * which the recipes run later. WonderPage asks for "land_" and the row's pic_key, so a land's name
 * has to match that key.
 */
using SkiaSharp;
using static Crownmere.Engine.Palette;
using static Crownmere.SubjectArt;

namespace Crownmere;

/// <summary>The land of each wonder by the picture that stands there, and the camps of those who fight for it.</summary>
sealed class WonderArt : IRecipes
{
    /// <summary>Ends the name of a land whose wonder stands in the middle.</summary>
    public const string Middle = "_middle";

    /// <summary>
    /// Counts from 32, the middle of a drawing, so the growth moves 87 - 32 = 55 to the right: what
    /// lay around -23 comes to 32.
    /// </summary>
    const float ToMiddle = 87;

    /// <summary>All that lies in front of its shore.</summary>
    const string River = "M-200 58 L-150 59 Q-110 55 -70 57 Q-20 60 30 57 Q80 54 120 58 L200 58 L200 70 L-200 70 Z";

    /// <summary>What grows or lies there stands beside and behind the wonder, which is at the left.</summary>
    static readonly EventPicture[] s_lands =
    [
        new("land_building_castle", Glow, Meadow, Grove(Grass, 1), Tint(Dune, "M-30 52 L-14 52 L4 70 L-44 70 Z")),
        new("land_building_startower", Water, Snow, Peaks(Rock, (28, 30), (-70, 36), (52, 42))),
        new("land_building_oldhall", Heather, Rock, Stones(-52, 1.5f), Stones(8, 1.9f), Stones(22, 1.2f)),
        new("land_building_forge", Tile, Umber, Peaks(Umber, (-72, 38), (46, 30)),
            Line(Crimson, 5, "M-60 58 Q-40 50 -28 60 Q-10 68 24 58"), Trace(Glow, 3, "M-60 58 Q-40 50 -28 60 Q-10 68 24 58")),
        new("land_building_magetower", Sky, Meadow, Tint(Water, "M-200 55 Q-100 52 -21 54 Q60 56 200 54 L200 70 L-200 70 Z"),
            Trace(Snow.Fade(0.7f), 1.4f, "M-52 58 Q-46 55 -40 58 Q-34 61 -28 58 M2 60 Q8 57 14 60 Q20 63 26 60 M-46 65 Q-40 62 -34 65")),
        new("land_building_elventower", Leaf, Forest, Grove(Forest, 1.5f)),
        new("land_building_portalgate", Ink, Violet.Tone(-0.3f), Shine(Violet.Tone(0.4f), -23, 26, 46), Stars()),
        new("land_building_church", Glow, Grass, Grove(Leaf, 0.8f)),
        new("land_building_warhall", Parchment, Dune, Stones(-54, 1.2f), Stones(20, 1.4f)),
        new("land_building_gate", Sky, Meadow, Tint(Meadow.Tone(0.15f), "M-110 60 C-80 30 -60 31 -21 31 S40 32 72 60 Z"),
            Tint(Dune, River), At(32, 34, 1, 0, Tint(Water, River))),
    ];

    public void Add(SpriteBook.Writer book)
    {
        foreach (var land in s_lands)
        {
            book.Add(land.Name, land.Recipe);
            // The copy made by "with" leaves the entry in s_lands as it was. Only the subject
            // moves; the colours behind it stay.
            book.Add(land.Name + Middle, (land with { Subject = [At(ToMiddle, 32, 1, 0, land.Subject)] }).Recipe);
        }
        // Camps divides by this height of 110, and its places count on the width of 240; change
        // them together.
        book.Add("wonder_camps", new(240, 110, margin: 30, Camps) { Floor = 0.4f });
        book.Add("wonder_pole", new(70, 120, margin: 6, Pole));
    }

    /// <summary>
    /// The six feet are fixed and leave a gap from -51 to 14 for the wonder. The size changes the
    /// trees, not where they stand.
    /// </summary>
    static Action<SKCanvas> Grove(SKColor leaves, float size) =>
        All([.. (((float X, float Y)[])[(-102, 54), (-78, 52), (-56, 51), (14, 51), (36, 52), (60, 54)])
            .Select(foot => Made(kit => kit.Tree(0, 0, size, leaves), 0.9f, foot.X, foot.Y))]);

    static Action<SKCanvas> Stones(float x, float size) => Made(kit => kit.Rock(0, 0, size * 1.5f), 0.8f, x, 52);

    static Action<SKCanvas> Stars() => canvas =>
    {
        // Scattered without chance, so each drawing is the same. The remainders keep x within -56
        // to 33 and y within -4 to 35; i = 3 gives -35, 25 and the size 0.4.
        for (var i = 0; i < 40; i++)
            canvas.Dot(-56 + i * 37 % 90, -4 + i * 23 % 40, 0.4f + i % 3 * 0.3f, Snow);
    };

    /// <summary>Tents of two sides, each with its banner.</summary>
    static void Camps(SKCanvas canvas, SKRect box)
    {
        var scale = box.Height / 110;
        var scene = new Landscape();
        // 46 and 194 lie equally far from the middle at 120.
        foreach (var (x, color) in (ReadOnlySpan<(float, SKColor)>)[(46, Crimson), (194, Sky)])
        {
            scene.Add(box.Left + x * scale, box.Top + 78 * scale, 0.72f * scale, static kit => kit.Build(BuildingKind.Tent, look: 0));
            // Banners stand 36 nearer the middle than their tents, at 82 and 158, and lower.
            scene.Add(box.Left + (x < 120 ? x + 36 : x - 36) * scale,
                box.Top + 96 * scale, 1.3f * scale, kit => kit.Flag(0, 0, 0, 46, color));
        }
        scene.Draw(canvas, 1.2f, scale);
    }

    /// <summary>What the holder's banner hangs on.</summary>
    static void Pole(SKCanvas canvas, SKRect box) =>
        At(box.MidX, box.MidY, box.Height / 120, 0, Line(Wood, 5, "M32 -24 L32 88"), Line(Wood, 4, "M6 -14 L58 -14"),
            Disc(Finish.Gold, 32, -25, 4))(canvas);
}
