/*
 * Registers recipes for equipment pictures, so that a name such as "HEQ2_1" alone settles shape,
 * material, trim and jewel. Add sets the patterns and turns the digits of a name, which count from
 * 1, into indexes from 0. Graded then picks the shape and the finishes from the tables, and Piece
 * makes the recipe that draws them. The tables are tied together by position: s_shapes follows the
 * order of Gear, and the lists of pieces follow the places, so reordering one alone gives wrong
 * pictures.
 */
using SkiaSharp;

namespace Crownmere;

/// <summary>
/// Pictures of what the lord and his heroes wear. A piece has the shape of its name; its grade decides what it is made of, its line the
/// trim.
/// </summary>
sealed class EquipmentArt : IRecipes
{
    /// <summary>
    /// Width and height of each recipe; the drawing itself scales with the box it is given.
    /// </summary>
    const int Side = 56;

    /// <summary>The shapes; the first six are the usual ones for the places.</summary>
    internal enum Gear { Helm, Sword, Gloves, Armour, Boots, Ring, Hood, Cap, Spear, Hammer, Blade, Lance, Coat, Apron }

    /// <summary>The shapes in their order on 64 x 64 units: the body, the trim, and where a jewel sits.</summary>
    static readonly (string Body, string Trim, SKPoint Jewel)[] s_shapes =
    [
        ("M9 42 Q6 9 32 6 Q58 9 55 42 L53 52 L41 58 L41 40 L36 36 L36 49 L28 49 L28 36 L23 40 L23 58 L11 52 Z",
            "M9 29 Q32 18 55 29 L55 36 Q32 25 9 36 Z M28 3 L36 3 L36 22 L28 22 Z", new(32, 28)),
        ("M51 4 L60 4 L60 13 L29 45 L19 35 Z", "M13 31 L33 51 L28 56 L8 36 Z M16 43 L21 48 L11 58 L6 53 Z", new(8, 56)),
        ("M16 48 L15 19 Q15 14 19 14 Q23 14 23 19 L23 11 Q23 6 27 6 Q31 6 31 11 L31 9 Q31 4 35 4 Q39 4 39 9 L39 13 Q39 8 43 8 Q47 8 47 13 "
            + "L47 31 L53 26 Q58 24 59 29 L48 45 L48 48 Z", "M13 45 L50 45 L54 60 L9 60 Z", new(31, 31)),
        ("M18 7 Q24 15 32 15 Q40 15 46 7 L59 15 L55 30 L50 31 L52 58 Q32 64 12 58 L14 31 L9 30 L5 15 Z",
            "M13 45 Q32 51 51 45 L52 52 Q32 58 12 52 Z M18 7 Q24 15 32 15 Q40 15 46 7 L51 10 Q42 22 32 22 Q22 22 13 10 Z", new(32, 34)),
        ("M20 8 L40 8 L39 32 Q55 36 57 50 L57 54 L15 54 Q20 32 20 8 Z",
            "M17 4 L43 4 L43 14 L17 14 Z M14 53 L58 53 L58 60 L38 60 L36 57 L26 57 L26 60 L14 60 Z", new(30, 27)),
        ("M32 19 A21 21 0 1 1 31.9 19 Z M32 28 A12 12 0 1 0 32.1 28 Z", "M21 11 L27 3 L37 3 L43 11 L32 24 Z", new(32, 11)),
        ("M32 4 Q58 10 56 44 Q56 56 50 60 L14 60 Q8 56 8 44 Q6 10 32 4 Z M32 25 Q25 28 25 42 Q26 50 32 51 Q38 50 39 42 Q39 28 32 25 Z",
            "M32 18 Q47 22 46 42 Q45 55 32 57 Q19 55 18 42 Q17 22 32 18 Z M32 25 Q25 28 25 42 Q26 50 32 51 Q38 50 39 42 Q39 28 32 25 Z",
            new(32, 56)),
        ("M7 40 Q4 14 32 12 Q60 12 57 40 Z",
            "M5 37 Q32 31 57 37 L62 49 Q46 53 31 47 Q17 46 5 47 Z M27 7 L37 7 L37 14 L27 14 Z", new(32, 25)),
        ("M61 3 L58 20 L46 27 L37 18 L44 6 Z", "M5 54 L36 23 L34 18 L39 15 L49 25 L46 30 L41 28 L10 59 Z", new(50, 14)),
        ("M22 16 L36 2 L62 28 L48 42 Z", "M4 54 L32 26 L38 32 L10 60 Z M27 11 L31 7 L57 33 L53 37 Z", new(42, 22)),
        ("M57 3 Q66 26 33 49 L20 36 Q42 22 45 7 Z", "M12 32 L34 54 L29 59 L7 37 Z M15 44 L21 50 L11 60 L5 54 Z", new(8, 57)),
        ("M61 3 L34 44 L20 30 Z", "M12 28 Q16 22 21 26 L38 43 Q42 48 36 52 Q20 46 12 28 Z M16 42 L22 48 L10 60 L4 54 Z", new(26, 38)),
        ("M20 6 L44 6 L60 18 L56 40 L49 38 L54 61 L10 61 L15 38 L8 40 L4 18 Z",
            "M20 6 L32 20 L44 6 L49 9 L36 26 L36 61 L28 61 L28 26 L15 9 Z M13 41 L51 41 L52 47 L12 47 Z", new(32, 44)),
        ("M21 12 L43 12 L45 29 L57 33 L54 61 L10 61 L7 33 L19 29 Z",
            "M19 15 Q19 2 32 2 Q45 2 45 15 L40 15 Q40 7 32 7 Q24 7 24 15 Z M7 32 L57 32 L57 37 L7 37 Z M20 42 L44 42 L42 55 L22 55 Z",
            new(32, 23)),
    ];

    /// <summary>
    /// Indexed by grade less one, so grade 3 is steel. The patterns in Add admit grades 1 to 6,
    /// which needs all six entries.
    /// </summary>
    static readonly Finish[] s_grades = [Finish.Leather, Finish.Copper, Finish.Steel, Finish.Magic, Finish.Gold, Finish.Blood];

    /// <summary>What the lines of equipment are trimmed with, and their pieces by their places.</summary>
    static readonly Dictionary<string, (Finish Trim, Gear[] Pieces)> s_lines = new()
    {
        ["EQ"] = (Finish.Gold, [Gear.Helm, Gear.Sword, Gear.Gloves, Gear.Armour, Gear.Boots, Gear.Ring]),
        ["HEQ"] = (Finish.Leaf, [Gear.Hood, Gear.Spear, Gear.Gloves, Gear.Coat, Gear.Boots, Gear.Ring]),
        ["MEQ"] = (Finish.Water, [Gear.Cap, Gear.Hammer, Gear.Gloves, Gear.Apron, Gear.Boots, Gear.Ring]),
        ["AEQ"] = (Finish.Jade, [Gear.Helm, Gear.Blade, Gear.Gloves, Gear.Armour, Gear.Boots, Gear.Ring]),
    };

    /// <summary>The trim and the pieces of gear for heroes of might, wits and speed.</summary>
    static readonly (Finish Trim, Gear[] Pieces)[] s_heroTypes =
    [
        (Finish.Blood, [Gear.Sword, Gear.Helm, Gear.Armour, Gear.Boots, Gear.Ring]),
        (Finish.Water, [Gear.Sword, Gear.Helm, Gear.Coat, Gear.Boots, Gear.Ring]),
        (Finish.Leaf, [Gear.Blade, Gear.Helm, Gear.Coat, Gear.Boots, Gear.Ring]),
    ];

    public void Add(SpriteBook.Writer book)
    {
        // Type, place and grade of a hero's gear. There are five places here and not six, matching
        // the length of the lists in s_heroTypes.
        book.AddPattern("GEAR([1-3])([1-5])_([1-6])", static match =>
        {
            // Subtracting '1' makes an index of a digit: "GEAR23_5" gives type 1, place 2 and
            // grade 4, which is a golden coat trimmed with water.
            var (type, place, grade) = (match.Groups[1].Value[0] - '1', match.Groups[2].Value[0] - '1', match.Groups[3].Value[0] - '1');
            return Graded(s_heroTypes[type], place, grade);
        });
        // The letters before the place are the key in s_lines, so a new prefix needs both a change
        // to this pattern and an entry there. Place 0 is left out, as it stands for an empty place
        // below.
        book.AddPattern(@"([HMA]?EQ)([1-6])_([1-6])", static match =>
        {
            var (place, grade) = (match.Groups[2].Value[0] - '1', match.Groups[3].Value[0] - '1');
            // "HEQ2_1" gives place 1 and grade 0: a leather spear with a trim of leaf.
            return Graded(s_lines[match.Groups[1].Value], place, grade);
        });
        // A place where nothing is worn.
        book.AddPattern(@"A?EQ0_([1-6])", static match => Piece((Gear)(match.Groups[1].Value[0] - '1'), Finish.Stone, Finish.Stone, null));
    }

    /// <summary>
    /// A trim like the body would vanish into it, so cream takes its place: "EQ1_5" is gold on gold
    /// and gets cream, as does "GEAR11_6", blood on blood. The jewel shows the quality, for which
    /// the index is turned back into a grade from 1 on.
    /// </summary>
    static SpriteRecipe Graded((Finish Trim, Gear[] Pieces) line, int place, int grade) => Piece(line.Pieces[place], s_grades[grade],
        line.Trim == s_grades[grade] ? Finish.Cream : line.Trim, Finish.Of(Palette.Quality(grade + 1)));

    /// <summary>
    /// Nothing is drawn here yet; the recipe keeps the finishes and draws when it is given a
    /// canvas. Without a jewel, as for empty places, only body and trim appear.
    /// </summary>
    internal static SpriteRecipe Piece(Gear piece, Finish body, Finish trim, Finish? jewel) => new(Side, Side, (canvas, box) =>
    {
        // Works only while Gear and s_shapes have the same order and length.
        var shape = s_shapes[(int)piece];
        canvas.Save();
        // Leaves a margin of a twentieth of the width and fits the 64 units into the rest. In a
        // box 56 wide the offset is 2.8 and the scale 0.7875, so the shape spans 50.4. Height
        // takes no part, which keeps the proportions.
        canvas.Translate(box.Left + box.Width * 0.05f, box.Top + box.Width * 0.05f);
        canvas.Scale(box.Width * 0.9f / 64);
        // Later parts cover earlier ones, so the body comes first, then the trim, and the jewel
        // last.
        Part(shape.Body, body);
        Part(shape.Trim, trim);
        if (jewel is { } stone)
        {
            var (x, y) = (shape.Jewel.X, shape.Jewel.Y);
            // A rhombus reaching 5 units from its centre each way; the helm's, at 32 28, runs
            // through 32 23, 37 28, 32 33 and 27 28. Invariant formatting keeps the decimal point,
            // as a comma would split a fraction into two numbers.
            Part(FormattableString.Invariant($"M{x} {y - 5} L{x + 5} {y} L{x} {y + 5} L{x - 5} {y} Z"), stone);
        }
        // Undoes the shift and the scale, so that later drawing on the same canvas isn't affected.
        canvas.Restore();

        // Takes path data in the 64 units of the shapes and relies on the transform set above, so
        // it has to be called between Save and Restore.
        void Part(string data, Finish finish)
        {
            // The path is disposed of when Part ends and is parsed anew for each drawing.
            using var path = Brush.Svg(data);
            Icons.Emboss(canvas, path, finish, 1);
        }
    });
}
