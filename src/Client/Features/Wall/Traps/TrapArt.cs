/*
 * Draws the traps by joining small drawing actions. Methods such as Pool, Pot and Ballista build
 * an Action<SKCanvas> when s_traps is set up, and Add later picks one by the number in the
 * sprite's name. The actions reckon in a square of 64 units from its top left corner and know
 * nothing of the real box, to which Add shifts and scales them.
 */
using SkiaSharp;
using static Crownmere.SubjectArt;
using F = Crownmere.Engine.Finish;
using K = Material.Icons.MaterialIconKind;

namespace Crownmere;

/// <summary>The traps of the wall by their ids, "T1" to "T15", each as what its name says.</summary>
sealed class TrapArt : IRecipes
{
    const float Size = 64;

    /// <summary>
    /// The place in this array is the id less one, so a new trap belongs at the end; one put in
    /// between would shift the pictures of those after it.
    /// </summary>
    static readonly Action<SKCanvas>[] s_traps =
    [
        Pin(K.Fence, F.Wood), Caltrops(), Pool(Palette.Ink), Logs(), Pin(K.ArrowProjectileMultiple, F.Copper), Pot(F.Copper),
        Stones(), Ballista(F.Wood, F.Steel), Pool(Palette.Amber, 24), Pin(K.Gate, F.Steel), Ballista(F.Steel, F.Gold),
        All(Shine(Palette.Leaf, 32, 34, 34), Pin(K.Fire, F.Leaf)), Jaws(), All(Ballista(F.Magic, F.Gold), Pin(K.LightningBolt, F.Gold, 30,
            52, 48)),
        All(Shine(Palette.Violet, 32, 34, 34), Pin(K.Fire, F.Magic)),
    ];

    /// <summary>
    /// "T4" and "RectT4" both lead to index 3, the logs. For "T0" or "T16" ElementAtOrDefault finds
    /// nothing, and the recipe is null instead of an exception.
    /// </summary>
    public void Add(SpriteBook.Writer book) => book.AddPattern(@"(?:Rect)?T(\d+)", static match =>
        s_traps.ElementAtOrDefault(int.Parse(match.Groups[1].ValueSpan) - 1) is { } trap ? new(Size, Size, (canvas, box) =>
        {
            // Save and Restore keep the shift and scale away from whatever is drawn on this canvas
            // next. Translate has to come before Scale, or the box's offset would be scaled too.
            canvas.Save();
            canvas.Translate(box.Left, box.Top);
            canvas.Scale(box.Width / Size, box.Height / Size);
            trap(canvas);
            canvas.Restore();
        }) : null);

    static Action<SKCanvas> Caltrops() => All(Pin(K.StarThreePoints, F.Steel, 34, 18, 24), Pin(K.StarThreePoints, F.Steel, 34, 46, 22, 40),
        Pin(K.StarThreePoints, F.Steel, 36, 32, 46, 80));

    /// <summary>Something that one doesn't want to step into, and how high it burns.</summary>
    static Action<SKCanvas> Pool(SKColor what, float fire = 0) => All(Oval(F.Stone, 32, 44, 29, 15),
        Oval(new(what.Tone(0.2f), what.Tone(-0.2f)), 32, 43, 23, 10), fire > 0 ? All(Flame(20, 46, fire), Flame(43, 45, fire), Flame(32,
            49, fire * 1.4f))
            : All(Disc(new(Palette.Slate, Palette.Ink), 24, 41, 5), Disc(new(Palette.Slate, Palette.Ink), 40, 45, 3.6f)));

    /// <summary>
    /// Each log lies 6 to the right of and 16 above the one before. The path needs the invariant
    /// culture: the first log gives "M38 47.5 L44 47.5", which a decimal comma would spoil.
    /// </summary>
    static Action<SKCanvas> Logs() => All([.. new (float X, float Y)[] { (4, 40), (10, 24), (16, 8) }
        .Select(static log => All(Block(F.Wood, log.X, log.Y, 40, 15, 7), Disc(F.Cream, log.X + 37, log.Y + 7.5f, 7.5f),
            Line(Palette.Wood, 1.4f, FormattableString.Invariant($"M{log.X + 34} {log.Y + 7.5f} L{log.X + 40} {log.Y + 7.5f}"))))]);

    /// <summary>
    /// The flame comes first, so that the pot and its rim are painted over it.
    /// </summary>
    static Action<SKCanvas> Pot(F clay) => All(Flame(32, 28, 26), Shape(clay, "M18 26 L46 26 Q62 42 46 60 L18 60 Q2 42 18 26 Z"),
        Block(clay, 14, 22, 36, 7, 3), Pin(K.Fire, F.Gold, 20, 32, 44));

    static Action<SKCanvas> Stones() => All(Disc(F.Stone, 43, 18, 12), Disc(F.Stone, 18, 42, 16), Disc(F.Stone, 47, 46, 14),
        Trace(Palette.Umber, 2, "M12 38 L18 44 L15 50 M44 40 L49 46 M40 14 L44 20"));

    static Action<SKCanvas> Ballista(F frame, F bolt) => All(Line(Palette.Vellum, 1.6f, "M5 30 L32 48 L59 30"),
        Shape(frame, "M28 16 L36 16 L37 61 L27 61 Z"), Shape(frame, "M3 32 Q12 10 32 12 Q52 10 61 32 L55 32 Q46 19 32 20 Q18 19 9 32 Z"),
        Block(bolt, 30, 8, 4, 42, 1), Shape(bolt, "M32 -2 L39 12 L25 12 Z"));

    static Action<SKCanvas> Jaws() => All(Shape(F.Stone, "M4 4 L60 4 L60 12 L54 30 L46 14 L39 30 L32 14 L25 30 L18 14 L10 30 L4 12 Z"),
        Shape(F.Stone, "M4 60 L60 60 L60 52 L53 34 L46 50 L39 34 L32 50 L25 34 L18 50 L11 34 L4 52 Z"));
}
