using SkiaSharp;

namespace Crownmere;

/// <summary>
/// Pictures of what the lord and his heroes wear. A place has its shape; a piece's grade decides what it is made of, its line the trim.
/// </summary>
sealed class EquipmentArt : IRecipes
{
    const int Side = 56;

    /// <summary>Helmet, weapon, gloves, armour, boots and ring on 64 x 64 units: the body, the trim, and where a jewel sits.</summary>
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
    ];

    static readonly Finish[] s_grades = [Finish.Leather, Finish.Copper, Finish.Steel, Finish.Magic, Finish.Gold, Finish.Blood];

    /// <summary>What the lines of equipment are trimmed with.</summary>
    static readonly Dictionary<string, Finish> s_lines = new()
    {
        ["EQ"] = Finish.Gold, ["HEQ"] = Finish.Leaf, ["MEQ"] = Finish.Water, ["AEQ"] = Finish.Jade,
    };

    /// <summary>The places of heroes among the shapes.</summary>
    static readonly int[] s_heroPlaces = [1, 0, 3, 4, 5];

    /// <summary>The trim for heroes of might, wits and speed.</summary>
    static readonly Finish[] s_heroTypes = [Finish.Blood, Finish.Water, Finish.Leaf];

    public void Add(SpriteBook.Writer book)
    {
        book.AddPattern("GEAR([1-3])([1-5])_([1-6])", static match =>
        {
            var (type, place, grade) = (match.Groups[1].Value[0] - '1', match.Groups[2].Value[0] - '1', match.Groups[3].Value[0] - '1');
            var trim = s_heroTypes[type];
            return Piece(s_heroPlaces[place], s_grades[grade], trim == s_grades[grade] ? Finish.Cream : trim,
                Finish.Of(Palette.Quality(grade + 1)));
        });
        book.AddPattern(@"([HMA]?EQ)([1-6])_([1-6])", static match =>
        {
            var (place, grade) = (match.Groups[2].Value[0] - '1', match.Groups[3].Value[0] - '1');
            var trim = s_lines[match.Groups[1].Value];
            return Piece(place, s_grades[grade], trim == s_grades[grade] ? Finish.Cream : trim, Finish.Of(Palette.Quality(grade + 1)));
        });
        // The sets and the outfits on the lord's page.
        foreach (var (name, picture) in new[] { ("btn_putongzhuangbei", "EQ1_3"), ("btn_yuanguzhuangbei", "AEQ1_5"),
            ("btn_zhuangbei", "icon_Hanger@Gold") })
            book.AddLater(name, () => SpriteBook.Find(picture)!);
        // A place where nothing is worn.
        book.AddPattern(@"A?EQ0_([1-6])", static match => Piece(match.Groups[1].Value[0] - '1', Finish.Stone, Finish.Stone, null));
    }

    /// <param name="place">From the helmet, which is 0.</param>
    internal static SpriteRecipe Piece(int place, Finish body, Finish trim, Finish? jewel) => new(Side, Side, (canvas, box) =>
    {
        var shape = s_shapes[place];
        canvas.Save();
        canvas.Translate(box.Left + box.Width * 0.05f, box.Top + box.Width * 0.05f);
        canvas.Scale(box.Width * 0.9f / 64);
        Part(shape.Body, body);
        Part(shape.Trim, trim);
        if (jewel is { } stone)
        {
            var (x, y) = (shape.Jewel.X, shape.Jewel.Y);
            Part(FormattableString.Invariant($"M{x} {y - 5} L{x + 5} {y} L{x} {y + 5} L{x - 5} {y} Z"), stone);
        }
        canvas.Restore();

        void Part(string data, Finish finish)
        {
            using var path = Brush.Svg(data);
            Icons.Emboss(canvas, path, finish, 1);
        }
    });
}
