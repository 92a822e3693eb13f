/*
 * Holds the shapes of the item bodies as SVG path data and paints them in a given finish.
 * ItemLook.Draw calls Draw for the body and then asks Emblem where the glyph goes, which it paints
 * itself. Draw maps the 64 by 64 units of the data onto the box, while Emblem answers in shares of
 * the box, so both follow its size. The table of parts is only read after it has been built.
 */
namespace Crownmere.Engine;

/// <summary>The bodies that items are made of. A glyph on the body says what it holds.</summary>
public enum Vessel
{
    /// <summary>
    /// These names are also part of sprite names, since ItemRecipes parses them out of
    /// "item_Flask_Blood": renaming one changes which sprites are found. A new vessel needs an
    /// entry in Parts, or it draws nothing; None is the only one without. If it gets no line in
    /// Emblem either, its glyph goes to the lower left, from -.02 to .52 of the width, a little
    /// past the box.
    /// </summary>
    None, Sack, Chest, Flask, Scroll, Tome, Coin, Crystal, Shard, Hourglass, Orb, Boot, Bucket, Hide, Ore, Horn, Spool, Drop, OpenChest,
    Comb,
}

/// <summary>The vector data of the vessels: 64 x 64 units, drawn in order, each part embossed.</summary>
public static class Vessels
{
    /// <summary>A part in the item's own material, or in a fixed one for trims, corks and paper.</summary>
    readonly record struct Part(string Data, Finish? Fixed = null);

    /// <summary>
    /// Order matters, as later parts cover earlier ones: the flask paints its cream glass, then the
    /// filling, then cork and collar. Each vessel has at least one part without a fixed finish, or
    /// the item's own would not show. Circles such as "M32 5 A27 27 0 1 1 31.9 5 Z" stop .1 short
    /// of their start because an SVG arc with equal end points is left out; the Z closes the gap.
    /// </summary>
    static readonly Dictionary<Vessel, Part[]> Parts = new()
    {
        [Vessel.Sack] =
        [
            new("M24 18 Q18 6 24 5 Q28 9 32 5 Q36 9 40 5 Q46 6 40 18 Z"), new("M24 18 Q6 30 8 48 Q10 59 32 59 Q54 59 56 48 Q58 30 40 18 Z"),
            new("M22 16 L42 16 L42 21 L22 21 Z", Finish.Gold),
        ],
        [Vessel.Chest] =
        [
            new("M7 30 Q7 12 20 12 L44 12 Q57 12 57 30 Z"), new("M7 32 L57 32 L55 56 L9 56 Z"),
            new("M14 12 L21 12 L21 56 L14 56 Z M43 12 L50 12 L50 56 L43 56 Z", Finish.Gold),
            new("M7 28 L57 28 L57 34 L7 34 Z", Finish.Gold),
            new("M26 25 L38 25 L38 38 L32 42 L26 38 Z", Finish.Gold),
        ],
        [Vessel.OpenChest] =
        [
            new("M8 26 Q8 3 21 3 L43 3 Q56 3 56 26 Z"), new("M15 24 Q16 9 23 9 L41 9 Q48 9 49 24 Z", Finish.Leather),
            new("M9 24 L55 24 L58 34 L6 34 Z", new(Palette.Ink, Palette.Plum)), new("M7 34 L57 34 L55 58 L9 58 Z"),
            new("M14 34 L21 34 L21 58 L14 58 Z M43 34 L50 34 L50 58 L43 58 Z M7 33 L57 33 L57 38 L7 38 Z", Finish.Gold),
        ],
        [Vessel.Flask] =
        [
            new("M26 8 L38 8 L38 24 Q56 31 55 45 Q53 60 32 60 Q11 60 9 45 Q8 31 26 24 Z", Finish.Cream),
            new("M13 38 Q32 43 51 38 Q53 44 50 49 Q45 57 32 57 Q19 57 14 49 Q11 44 13 38 Z"),
            new("M27 3 L37 3 L36 12 L28 12 Z", Finish.Wood), new("M24 14 L40 14 L40 18 L24 18 Z", Finish.Gold),
        ],
        [Vessel.Scroll] =
        [
            new("M13 12 L51 12 L51 52 L13 52 Z", Finish.Paper),
            new("M7 6 L57 6 Q61 11 57 16 L7 16 Q3 11 7 6 Z"),
            new("M7 48 L57 48 Q61 53 57 58 L7 58 Q3 53 7 48 Z"),
        ],
        [Vessel.Tome] =
        [
            new("M16 8 L56 8 L56 56 L16 56 Z", Finish.Paper),
            new("M10 5 L52 5 L52 51 L16 51 Q10 51 10 57 Z"),
            new("M10 57 Q10 51 16 51 L52 51 L52 54 L17 54 Q14 56 17 59 L56 59 L56 61 L14 61 Q10 60 10 57 Z"),
            new("M10 5 L17 5 L17 51 L10 55 Z", Finish.Gold),
        ],
        [Vessel.Coin] = [new("M32 5 A27 27 0 1 1 31.9 5 Z"), new("M32 11 A21 21 0 1 1 31.9 11 Z")],
        [Vessel.Crystal] =
        [
            new("M32 3 L51 20 L45 49 L32 61 L19 49 L13 20 Z"),
            new("M32 3 L38 22 L32 61 L26 22 Z"),
            new("M13 20 L26 22 L32 3 Z"),
            new("M51 20 L38 22 L32 3 Z"),
        ],
        [Vessel.Shard] = [new("M12 6 L50 6 L46 20 L54 30 L46 42 L50 58 L30 52 L14 58 L18 40 L8 30 L16 18 Z")],
        [Vessel.Hourglass] =
        [
            new("M16 10 L48 10 Q48 25 36 32 Q48 39 48 54 L16 54 Q16 39 28 32 Q16 25 16 10 Z", Finish.Cream),
            new("M21 18 L43 18 Q41 25 32 30 Q23 25 21 18 Z M32 36 Q42 44 44 52 L20 52 Q22 44 32 36 Z"),
            new("M10 4 L54 4 L54 12 L10 12 Z M10 52 L54 52 L54 60 L10 60 Z", Finish.Gold),
        ],
        [Vessel.Orb] = [new("M18 46 L46 46 L52 60 L12 60 Z", Finish.Gold), new("M32 4 A23 23 0 1 1 31.9 4 Z")],
        [Vessel.Boot] =
        [
            new("M20 8 L40 8 L39 32 Q55 36 57 50 L57 54 L15 54 Q20 32 20 8 Z"),
            new("M14 53 L58 53 L58 60 L38 60 L36 57 L26 57 L26 60 L14 60 Z", Finish.Wood),
            new("M17 4 L43 4 L43 13 L17 13 Z", Finish.Gold),
        ],
        [Vessel.Bucket] =
        [
            new("M12 20 Q32 -2 52 20 Z", Finish.Cloth), new("M10 18 L54 18 L47 59 L17 59 Z"),
            new("M9 16 L55 16 L54 23 L10 23 Z M14 42 L50 42 L49 48 L15 48 Z", Finish.Steel),
        ],
        [Vessel.Hide] =
        [
            new(
                "M13 6 L24 13 L40 13 L51 6 L58 15 L49 26 L49 40 L58 52 L49 59 L38 50 "
                + "L35 58 L29 58 L26 50 L15 59 L6 52 L15 40 L15 26 L6 15 Z"),
            new("M24 21 L40 21 L41 32 L39 43 L25 43 L23 32 Z"),
        ],
        [Vessel.Ore] =
        [
            new("M6 42 L15 20 L33 8 L51 17 L58 40 L47 56 L17 57 Z", Finish.Stone), new("M20 24 L31 17 L37 26 L28 34 Z"),
            new("M38 33 L49 29 L50 42 L41 46 Z"), new("M17 42 L27 40 L30 50 L19 51 Z"),
        ],
        [Vessel.Horn] =
        [
            new("M8 14 Q22 2 36 11 Q34 36 58 58 Q18 54 8 14 Z"), new("M6 18 Q20 4 37 15 L37 22 Q22 12 9 27 Z", Finish.Gold),
        ],
        [Vessel.Spool] =
        [
            new("M18 12 L46 12 L46 52 L18 52 Z"),
            new("M17 22 L47 18 L47 23 L17 27 Z M17 34 L47 30 L47 35 L17 39 Z M17 46 L47 42 L47 47 L17 51 Z"),
            new("M11 5 L53 5 L53 14 L11 14 Z M11 50 L53 50 L53 59 L11 59 Z", Finish.Wood),
        ],
        [Vessel.Comb] =
        [
            new("M6 24 Q32 -6 58 24 L58 58 L51 58 L51 32 L46 32 L46 56 L40 56 L40 32 L35 32 L35 56 L29 56 L29 32 L24 32 L24 56 L18 56 "
                + "L18 32 L13 32 L13 58 L6 58 Z"),
        ],
        [Vessel.Drop] =
        [
            new("M33 3 Q55 27 54 43 Q51 60 32 60 Q12 60 10 43 Q10 27 33 3 Z"),
            new("M24 30 Q17 40 21 49 Q26 53 27 47 Q22 41 24 30 Z", Finish.Cream),
        ],
    };

    /// <summary>
    /// Expects a square box, as ItemLook.Draw passes: the scale comes from the width alone and the
    /// height is not looked at.
    /// </summary>
    public static void Draw(SKCanvas canvas, Vessel vessel, SKRect box, Finish material)
    {
        // This is the way out for Vessel.None, whose glyph stands alone. It comes before Save, so
        // there is nothing to restore.
        if (!Parts.TryGetValue(vessel, out var parts)) return;
        // A box of 56 gives .875, which puts the middle of the data, 32, at 28.
        var scale = box.Width / 64;
        canvas.Save();
        // Moving must come before scaling. The other way round the offset would be scaled too, and
        // a left edge of 12 would land at 10.5 in a box of 56.
        canvas.Translate(box.Left, box.Top);
        canvas.Scale(scale);
        foreach (var part in parts)
        {
            // The path is parsed anew for each part at each drawing and disposed of at the end of
            // its round, so nothing native is kept between calls.
            using var path = Brush.Svg(part.Data);
            // A fixed finish wins over the item's: a steel chest still has gold bands. The canvas
            // is scaled here, so the 1 counts in units of the data and grows with the box.
            Icons.Emboss(canvas, path, part.Fixed ?? material, 1);
        }
        // The caller goes on to place the glyph in the coordinates of its own box, so the move and
        // the scale must be undone first.
        canvas.Restore();
    }

    /// <summary>
    /// Where the glyph sits, as a share of the whole box: centre x, centre y, size. What has no room for one has it at its foot.
    /// </summary>
    public static (float X, float Y, float Size) Emblem(Vessel vessel) => vessel switch
    {
        Vessel.Sack => (.5f, .62f, .5f),
        Vessel.Chest => (.5f, .72f, .34f),
        Vessel.Flask => (.5f, .7f, .42f),
        Vessel.Scroll => (.5f, .5f, .5f),
        Vessel.Tome => (.55f, .44f, .5f),
        Vessel.Coin => (.5f, .5f, .5f),
        Vessel.Shard => (.49f, .5f, .5f),
        Vessel.Orb => (.5f, .43f, .46f),
        Vessel.None => (.5f, .48f, .98f),
        _ => (.25f, .74f, .54f),
    };
}
